/*
 * Times three changes to a navigation mesh as fractions of one engine step: rebuilding a bridge,
 * switching a hole and adding a boat at a new pose. The measurements share one global mesh, so
 * their order matters.
 */
using Tests.engine.paths;

namespace Bench;

/// <summary>Measures the cost of the navigation mesh where stages change it in the middle of a round.</summary>
sealed class PathsGroup : Group
{
    public override string Name => "paths";

    public override void Run()
    {
        Engine.Start(new EngineOptions { Arguments = Arguments(), Headless = true });
        var bridge = SlabTable.Bridge;
        var chute = SlabTable.Chute.Build();
        var boat = SlabTable.Boat.Build();
        var data = bridge.Build();
        Share("rebuilding the bridge", () => data.Rebuild(bridge.Sources, bridge.Bounds, bridge.Settings), 0.5);

        NavMesh.Add(chute);
        var hole = new GameObject("Hatch") { Transform = { Position = new Vector3(0.95f, 1.3f, 3.75f) } }
            .Add<NavHole>(static made => made.Size = new Vector3(0.9f, 1, 6.3f));
        Share("a hole in the chute", () =>
        {
            // Each call flips the hole, so opening and closing are both among the samples.
            hole.Enabled = !hole.Enabled;
            // The answer is dropped; the query brings the first lookup after the change into the
            // measured time.
            NavMesh.NearestPoint(Vector3.Zero, 1, out _);
        }, 0.25);

        // Takes the chute away, so that the boat is measured alone.
        NavMesh.RemoveAll();
        var instance = NavMesh.Add(boat);
        Share("adding the boat anew", () =>
        {
            (var old, instance) = (instance, NavMesh.Add(boat, Vector3.One, Maths.FromEuler(0, 0, 8)));
            old.Remove();
            NavMesh.NearestPoint(Vector3.Zero, 1, out _);
        }, 0.01);
        Engine.Close();
    }

    void Share(string name, Action call, double most) => Figure(name, Seconds(call, 61) / Clock.Step, "of a step", most);
}
