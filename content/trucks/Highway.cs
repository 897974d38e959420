using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The road: one conveyor belt that carries off whatever falls on it, and stretches of mat that only show its speed.</summary>
static class Highway
{
    /// <summary>Half the size of the belt.</summary>
    public const float Reach = 50;

    const int Stretches = 6;

    /// <summary>
    /// The metres in a step, the distance between two stretches, and the place of the first. The distance is a whole number of steps, so
    /// that each stretch returns exactly behind the last.
    /// </summary>
    const float Stride = Trucks.Speed * Clock.Step, Apart = 122 * Stride, First = -150;

    public static void Build(Stage stage)
    {
        var belt = stage.Block("Road", x: (-60, 75), y: (-2, 0), z: Reach, Stuff.Felt).Unseen().Kinematic(synced: false).Ungrabbable();
        belt.Interactable.damageModifier = InteractableObject.Damage.Special_Road;
        belt.Add<ConvayorBelt>(static moving => moving.direction = -Vector3.UnitX * Trucks.Speed);
        // Things that the belt has carried off come to rest out of view, while their place can still be synced.
        stage.Block("Lay-by", x: (75, 96), y: (-2, -0.1f), z: Reach, Stuff.Felt).Unseen().Target(false);
        stage.Block("Buffer", x: (96, 98), y: (-2, 12), z: Reach, Stuff.Felt).Unseen().Target(false);
        stage.VisualOnly(() =>
        {
            Mat(stage);
            Desert.Skyline().Show("Skyline", castsShadows: false);
            Airstream(stage);
        });
    }

    /// <summary>Adds bumps in the road. They have no collider: a trigger makes the lorries jump.</summary>
    public static void Humps() => Pools.Local<Hump>("Humps", 3, static () => Piece.Make("Hump", static hump =>
    {
        hump.Trigger("Jolt", x: 0.5f, y: (0, 1.3f), z: 5).With<Jolt>();
        hump.Kinematic().With<Hump>(static moving => moving.Speed = Trucks.Speed);
        var router = hump.Object.Get<RigidbodySyncRouter>()!;
        (router.CustomSyncRange, router.SyncRange) = (true, 320);
        hump.VisualOnly(() =>
        {
            var fold = hump.Group("Fold");
            fold.Rod("Fold", new(0, 0, -4.8f), new(0, 0, 4.8f), 0.6f,
                Stuff.Felt.Dyed(Butter).Printed(Print.Stripes(Cocoa, 0.6f, slant: 90)))
                .Scaled(1, 1, 0.35f).Shadowless();
            var before = 0f;
            hump.Animated((place, _) =>
            {
                // On a remote machine a bump may be seen on its way into the pool and out, so it is hidden there.
                fold.Object.SetActive(MathF.Abs(place.Position.Y) < 0.1f);
                if (before < -6 && place.Position.X is >= -6 and < 0) MachineSounds.Play("road-hump", place.Position, 0.4f);
                before = place.Position.X;
            });
        });
    })).Spawning(new(-110, 0, 0), 6, 14);

    static void Mat(Stage stage)
    {
        // The end lies so that a stretch jumps back in the last step before it.
        var start = stage.Group("Road's start", new(First, 0, 0)).Transform;
        var end = stage.Group("Road's end", new(First + Stretches * Apart - 1.5f * Stride + 1, 0, 0)).Transform;
        Mesh[] models = [.. Enumerable.Range(0, 4).Select(static number => SharedAssets.GetOrAdd($"Desert {number}", () => Desert.Stretch(number)))];
        for (var i = 0; i < Stretches; i++)
        {
            var stretch = stage.Group("Stretch", new(First + i * Apart, 0, 0));
            var look = stretch.Add<MeshRenderer>(static mat => (mat.SharedMaterial, mat.CastsShadows) = (Desert.Felt.Material, false));
            stretch.Add<Body>().Kinematic = true;
            stretch.Add<Road>(road =>
            {
                road.start = start;
                road.end = end;
                road.speed = Trucks.Speed;
                road.BackgroundObject = look;
                road.roadModels = models;
            });
        }
        stage.Group("Swell").Add<TrucksMoveRoadVertex>().RoadMaterials = [Desert.Felt.Material];
    }

    /// <summary>Adds streaks of wind, and a wind zone that also pulls the ribbons straight.</summary>
    static void Airstream(Stage stage)
    {
        stage.Group("Wind", new(0, 3, 0), new(0, 90, 0))
            .Add<WindZone>(static wind => (wind.Size, wind.Strength) = (new Vector3(30), Trucks.Speed));
        stage.Group("Streaks", new(-22, 1.2f, 0), new(0, 90, 0)).Add<ParticleSystem>(static air =>
        {
            air.SharedMaterial = ParticleMaterials.Paper;
            air.Colour = Cream;
            air.Shape = EmissionShape.Box(new(26, 2, 30));
            air.Prewarm = true;
            air.Rate = 36;
            air.Lifetime = 1.3f;
            air.Speed = (22, 28);
            air.Size = (0.03f, 0.06f);
            air.TrailTime = 0.12f;
            air.SizeOverLife = new Curve(new(0, 0), new(0.2f, 1), new(0.8f, 1), new(1, 0));
        });
    }

    sealed class Jolt : Component
    {
        protected override void OnTriggerEntered(Collider other)
        {
            if (other.Name == "Bonnet") other.Body!.Push(Vector3.UnitY, PushKind.Velocity);
        }
    }
}
