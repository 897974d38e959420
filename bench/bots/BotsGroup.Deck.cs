/*
 * Tests whether a bot can chase a player round an obstacle on a moving deck. The navigation mesh
 * is built once in the deck's own frame; Boat moves the deck in each step and puts the mesh in
 * again at the new pose when it has strayed too far. Follows spawns both on the deck and moves the
 * player from corner to corner.
 */
using KZ.Content;
using KZ.Networking.Utils;
using KZ.Show;
using Voriz;

namespace Bench;

// A boat beside the arena, whose mesh does not follow it but is added anew now and then.
partial class BotsGroup
{
    void RollingDeck()
    {
        var boat = Solids.Box("Deck", Boat.Home, new Vector3(8, 1, 14), isTarget: false);
        boat.Get<InteractableObject>()!.movingPlatform = true;
        boat.Add<Body>(static body => body.Kinematic = true);
        // The obstacle reaches from 0.5 to 3 above the deck's centre, so it stands on the deck and
        // blocks the straight way between opposite corners.
        boat.Add<BoxCollider>(static box => (box.Size, box.Centre) = (new Vector3(3, 2.5f, 6), new Vector3(0, 1.75f, 0)));
        var sources = boat.GetAllInChildren<Collider>().ConvertAll(collider => NavSource.Of(collider, frame: boat.Transform));
        boat.Add<Boat>().Data = new NavMeshData(sources, new Bounds(default, new Vector3(9, 2, 15)));
        Figure("follows a player round a deck that drifts and rolls", Count(20, _ => Follows(boat.Transform)), "of 20", least: 18);
    }

    /// <summary>The player is put at one corner after another, and must be reached at each within ten seconds.</summary>
    bool Follows(Transform deck)
    {
        Clear();
        // The bot starts at the corner diagonally opposite the player: with first = 1 it stands at
        // (2, -5) and the player at (-2, 5).
        var first = dice.Range(0, 4);
        player = Spawn(KZNetUtils.LoadPlayerPrefab()!, Corner(first + 2), Actor.ControlledTypes.Human);
        bots.Add(Spawn(Enemies.Template(0), Corner(first), Actor.ControlledTypes.AI));
        var (mine, theirs) = (bots[0].bodyHandeler.Ball, player.bodyHandeler.Ball);
        for (var corner = first + 3; corner < first + 7; corner++)
        {
            // The wait also ends when the bot is out, so that has to be asked again to tell a fall
            // from a success.
            if (!Within(10, () => IsOut(bots[0]) || Vector3.Distance(mine.Position, theirs.Position) < 1.5f) || IsOut(bots[0])) return false;
            player.bodyHandeler.PlaceAt(Corner(corner) + Vector3.UnitY * 0.3f);
        }
        return true;

        // Worked out from the deck's pose at the moment of the call, so a corner has to be asked
        // for anew each time.
        Vector3 Corner(int index) => deck.PointToWorld(new Vector3(index % 4 < 2 ? 2 : -2, 0.6f, index % 4 is 0 or 3 ? 5 : -5));
    }

    sealed class Boat : Component
    {
        public static readonly Vector3 Home = new(0, 0, -28);

        readonly double began = Clock.StepNow;
        (NavInstance Instance, Vector3 Position, Quaternion Rotation)? added;
        int steps;

        public NavMeshData Data { get; set; } = null!;

        protected override void OnStep()
        {
            var time = (float)(Clock.StepNow - began);
            var body = Get<Body>()!;
            body.MoveTo(Home + new Vector3(5 * MathF.Sin(time / 8), 0.2f * MathF.Sin(time), 0));
            body.TurnTo(Maths.FromEuler(3 * MathF.Sin(time * 0.7f), 20 * MathF.Sin(time / 11), 8 * MathF.Sin(time)));
            // True at the first step, so the mesh is there from the start, and then at every 25th.
            if (steps++ % 25 != 0) return;

            var (position, rotation) = (Transform.Position, Transform.Rotation);
            // Small drifts are left alone. A roll of up to 8 degrees a second makes about 4 in
            // half a second, which is over the limit.
            if (added is { } old && Vector3.Distance(old.Position, position) <= 0.3f && Maths.Angle(old.Rotation, rotation) <= 2) return;
            // The new mesh goes in before the old one is taken out, so the deck is not without one
            // in between.
            var instance = NavMesh.Add(Data, position, rotation);
            added?.Instance.Remove();
            added = (instance, position, rotation);
        }
    }
}
