using KZ.Content;

namespace KZ.Show;

// The crane's second arrangement.
public sealed partial class Workshop
{
    /// <summary>
    /// A rail turns about the middle of the ceiling, and a trolley with a claw runs on it. The pilot sits down and steers.
    /// </summary>
    static void ClawMachine(Station at)
    {
        const float height = 5.5f, link = 0.8f;
        var stage = at.Stage;
        var start = at.Middle + new Vector3(1, 0, 1);
        var crane = stage.Group("Claw machine")
            .Add<CraneController>(static made => (made.moveBackground, made.fakeSwingForce) = (true, 0.1f));
        crane.craneTarget = stage.Group("Claw's aim", start).Transform;
        crane.machineDeck = stage.Cylinder("Hub", new(0, height + 0.2f, 0), 0.6f, 0.6f, Stuff.Tin).Kinematic(synced: false).Body;

        var rail = stage.Group("Rail", new(0, height + 0.3f, 0), Maths.ToEuler(Maths.LookRotation(start, Vector3.UnitY)));
        rail.Rod("Rail", default, Vector3.UnitZ * 27.5f, 0.1f, Stuff.Steel);
        crane.craneBase = rail.Kinematic(synced: false).Body;
        var above = stage.Block("Trolley", start with { Y = height }, new(0.8f, 0.6f, 0.8f), Stuff.Tin.Dyed(Dyes.Coral))
            .Kinematic(synced: false);
        crane.craneArm = above.Body;

        crane.craneCableParts = new Body?[4];
        for (var i = 0; i < crane.craneCableParts.Length; i++)
        {
            var top = start with { Y = height - i * link };
            above = stage.Rod("Link", top - Vector3.UnitY * (link - 0.08f), top - Vector3.UnitY * 0.08f, 0.07f, Stuff.Steel)
                .BallJointed(new(0, link / 2, 0), mass: 10, to: above);
            (crane.craneCableParts[i] = above.Body).Drag = 1;
        }
        above.Ring(3, default, 0, (_, _) => above.Group("Finger").Merged()).ToList().ForEach(static finger =>
            finger.Tube("Finger", 0.06f, Stuff.Steel.Dyed(Dyes.Ochre), new(0, -0.4f, 0), new(0, -0.65f, 0.45f), new(0, -1.1f, 0.5f),
                new(0, -1.35f, 0.2f)).Scenery());

        DriversSeat.Build(stage, crane, at.Site, new(-2.5f, 0, -1));
        // Seated, it goes on pushing the stick towards its stops, and never gets there.
        at.Visit((-2.5f, -3, 1), (-2.5f, -0.8f, 0), (-3.5f, -2.5f, 0));
    }
}
