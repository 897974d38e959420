using KZ.Stages.Train;
using static KZ.Content.CircusTrain;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The landslide: marbles that fall from the top of the wall, each with a growing shadow where it will land.</summary>
static class Marbles
{
    /// <summary>The radius of the mesh. In play a marble is at most a quarter as large.</summary>
    const float Radius = 4.2f;

    const float DropHeight = 12;

    public static Stuff Glaze(int number, float radius = 0.65f) =>
        Stuff.China.Dyed(number % 3 == 0 ? Teal : number % 3 == 1 ? Slate : Coral).Printed(Print.Stripes(White, radius * 0.45f, 35, 0.3f));

    /// <summary>Adds the marbles. Returns an action that makes all of them fall on the engine.</summary>
    public static Action Drop(Stage stage, TrackPool line, Piece[] cars)
    {
        var made = 0;
        line.boulderPool = [Pools.Synced<BoulderTracker>("Marbles", 6, () => Marble(stage, made++))];
        var spawns = Array.ConvertAll(cars, static car => car.Group("Marble spawn", new(3, DeckTop + DropHeight, 0)).Transform);
        line.landSlideBoulderSpawns = spawns;

        // A lost car would take its spawn point along, and marbles that appear behind the train are removed at once.
        stage.HostScript(FollowTheTrain);
        return () =>
        {
            foreach (var spawn in spawns) spawn.SetParent(cars[0].Transform, keepWorld: false);
        };

        IEnumerator<Wait> FollowTheTrain()
        {
            for (var last = cars.Length - 1; last > 0; last--)
            {
                yield return Wait.Until(() => cars[last].Joint == null);
                line.landSlideBoulderSpawns = spawns[..last];
            }
        }
    }

    static GameObject Marble(Stage stage, int number)
    {
        var marble = Piece.Make("Marble", marble =>
        {
            marble.Ball("Glass", default, Radius, Glaze(number, Radius));
            marble.Toy(100).Target(false).With<BoulderTracker>(static boulder => (boulder.despawnHeight, boulder.despawnDistance) = (-10, -40));
            marble.Body.Bounciness = 0.35f;
            // A machine that joins while a marble is in the air does not know its size, so it starts with a usual one.
            marble.Transform.LocalScale = new Vector3(0.2f);
        });
        stage.VisualOnly(() => Shadow(stage, marble.Get<Body>()!));
        return marble;
    }

    static void Shadow(Stage stage, Body marble)
    {
        var shadow = stage.Group("Marble shadow");
        var disc = shadow.Add<MeshRenderer>(static disc =>
        {
            disc.Mesh = MeshKit.Lathe([new(1, 0), new(0.8f, 0), new(0, 0)], 20);
            disc.Mesh.Colours = [.. disc.Mesh.Positions.Select(static at => Plum.Toned(0.2f).WithAlpha(at.Length() > 0.9f ? 0 : 0.7f))];
            disc.SharedMaterial = Material.Make("Toybox/Particle");
            disc.CastsShadows = false;
            disc.Enabled = false;
        });
        shadow.Animated((place, _) =>
        {
            var from = marble.Transform.DrawnPosition;
            var speed = marble.Velocity;
            var pull = -Physics.Gravity.Y;
            var height = from.Y - DeckTop;
            disc.Enabled = height is > 1 and <= DropHeight + 1 && speed.Y < 0;
            if (!disc.Enabled) return;

            var seconds = (speed.Y + MathF.Sqrt(speed.Y * speed.Y + 2 * pull * height)) / pull;
            var landing = (from + speed * seconds) with { Y = DeckTop + 0.5f };
            var below = Physics.Ray(landing, -Vector3.UnitY, out var hit, 4, Physics.SeenLayers & ~Layers.Mask("Actor")) ? hit.Point : landing;
            place.Position = below + Vector3.UnitY * 0.05f;
            place.LocalScale = marble.Transform.LocalScale * (Radius * (1.5f - height / DropHeight));
        });
    }
}
