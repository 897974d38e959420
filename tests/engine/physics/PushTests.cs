/*
 * Checks what pushes, twists and blasts do to a body's velocity and spin, and which ones must be
 * ignored. The first test applies one push to an upright crate and its equivalent to a turned one,
 * reads both at once and again after a step, and so tells a change within the call from one that
 * waits for the solver. The others work out a blast from its distance, and feed the body values
 * and states that must leave it as it was.
 */
namespace Tests.engine.physics;

public class PushTests : PhysicsTest
{
    /// <summary>A crate of 2 kg and 1 m, pushed with 3; its inertia is 1/3 kg m².</summary>
    [Theory]
    [InlineData("Push", PushKind.Force, 0.03, 0)]
    [InlineData("Push", PushKind.Acceleration, 0.06, 0)]
    [InlineData("Push", PushKind.Impulse, 1.5, 0)]
    [InlineData("Push", PushKind.Velocity, 3, 0)]
    [InlineData("PushAt", PushKind.Force, 0.03, -0.09)]
    [InlineData("PushAt", PushKind.Acceleration, 0.06, -0.18)]
    [InlineData("PushAt", PushKind.Impulse, 1.5, -4.5)]
    [InlineData("PushAt", PushKind.Velocity, 3, -9)]
    [InlineData("Twist", PushKind.Force, 0, 0.18)]
    [InlineData("Twist", PushKind.Acceleration, 0, 0.06)]
    [InlineData("Twist", PushKind.Impulse, 0, 9)]
    [InlineData("Twist", PushKind.Velocity, 0, 3)]
    public void A_push_changes_the_velocity_within_the_call(string how, PushKind kind, float speed, float spin)
    {
        // The expected numbers: Force gives 3 * 0.02 / 2 = 0.03 m/s, Acceleration leaves out the
        // mass, 3 * 0.02 = 0.06, Impulse leaves out the time, 3 / 2 = 1.5, and Velocity is taken
        // as it is.
        var crate = Crate(new Vector3(0, 5, 0), mass: 2);
        crate.UsesGravity = false;
        // Drag would change the spin between the two readings, and the limit has to lie above the
        // highest one expected, 9 rad/s.
        crate.SpinDrag = 0;
        crate.SpinLimit = 100;
        // In its own directions the same push goes along the turned axes.
        var turned = Crate(new Vector3(9, 5, 0), mass: 2);
        turned.UsesGravity = false;
        turned.SpinDrag = 0;
        turned.SpinLimit = 100;
        // A quarter turn about Z: the crate's own X axis now points along the world's Y.
        turned.Rotation = Maths.FromEuler(0, 0, 90);

        var along = new Vector3(3, 0, 0);
        switch (how)
        {
            case "Push":
                crate.Push(along, kind);
                turned.PushLocal(along, kind);
                break;
            case "PushAt":
                // Half a metre above the centre, 3 along X turns by -1.5 about Z. Divided by the
                // inertia of 1/3 this is -4.5 for an impulse, and times 0.02 s it is -0.09 for a
                // force.
                crate.PushAt(along, new Vector3(0, 5.5f, 0), kind);
                // The same push turned by hand, as PushAt takes world axes: up, and at the left
                // side, where the crate's own top now lies.
                turned.PushAt(new Vector3(0, 3, 0), new Vector3(8.5f, 5, 0), kind);
                break;
            default:
                // Here the mass plays no part, only the inertia: an impulse of 3 gives 3 / (1/3) =
                // 9 rad/s.
                crate.Twist(along, kind);
                turned.TwistLocal(along, kind);
                break;
        }

        // The first pass reads before any step, the second after one. A push that was applied once
        // more by the solver would show in the second.
        for (var steps = 0; steps < 2; steps++)
        {
            Near(new Vector3(speed, 0, 0), crate.Velocity);
            Near(new Vector3(0, speed, 0), turned.Velocity);
            Near(how == "Twist" ? new Vector3(spin, 0, 0) : new Vector3(0, 0, spin), crate.Spin);
            Near(how == "Twist" ? new Vector3(0, spin, 0) : new Vector3(0, 0, spin), turned.Spin);
            Steps(1);
        }
        // Two steps of 0.02 s have passed, and the push counts from the first.
        Near(new Vector3(speed * 0.04f, 5, 0), crate.Position);
    }

    [Fact]
    public void A_blast_pushes_away_from_its_centre_weaker_with_the_distance()
    {
        var (near, far, above) = (Crate(new Vector3(2, 5, 0)), Crate(new Vector3(-9, 5, 0)), Crate(new Vector3(0, 7, 0)));
        // A trigger is no surface that a blast could push.
        above.GameObject.Add<SphereCollider>(sphere => (sphere.Radius, sphere.Trigger) = (1.9f, true));
        // The reach is 3 m. The near crate's closest point is 1.5 m away, which halves the
        // strength: 10 / 10 kg * 0.5 = 0.5 m/s. The far one begins at 8.5 m and gets nothing.
        foreach (var crate in new[] { near, far, above }) crate.Blast(10, new Vector3(0, 5, 0), 3, lift: 1.5f);
        // The lift moves the origin of the push 1.5 m down, so (1.5, 0, 0) becomes (1.5, 1.5, 0),
        // a rise of 45 degrees.
        var way = Vector3.Normalize(new Vector3(1.5f, 1.5f, 0));
        Near(way * 0.5f, near.Velocity);
        Near(Vector3.Zero, far.Velocity);
        // The crate's lower side is 1.5 m away, too. Counting the trigger, which reaches down to
        // 0.1 m from the centre, would give almost 1 m/s.
        Near(new Vector3(0, 0.5f, 0), above.Velocity);
        // The body turns as well: the side that was hit rises faster than the middle.
        Assert.True(near.VelocityAt(new Vector3(1.5f, 5, 0)).Y > near.Velocity.Y + 0.1f);
    }

    [Fact]
    public void Pushes_on_kinematic_or_destroyed_bodies_and_non_finite_ones_do_nothing()
    {
        var crate = Crate(new Vector3(0, 5, 0));
        crate.UsesGravity = false;
        crate.Push(new Vector3(float.NaN, 0, 0));
        crate.Velocity = new Vector3(float.PositiveInfinity, 0, 0);
        crate.Position = new Vector3(0, float.NaN, 0);
        crate.Mass = 0;
        Steps(1);
        Near(new Vector3(0, 5, 0), crate.Position);
        // This goes round the body and writes its transform; the next step must still leave the
        // body at its last valid place.
        crate.Transform.Position = new Vector3(0, float.NaN, 0);
        Steps(1);
        Near(new Vector3(0, 5, 0), crate.Position);
        Assert.Equal(10, crate.Mass);
        // All the bad values above lead to one report in all, and the calls below add none.
        Assert.Single(Complaints);

        crate.Kinematic = true;
        crate.Push(new Vector3(100, 0, 0), PushKind.Velocity);
        Assert.Equal(Vector3.Zero, crate.Velocity);
        crate.Destroy();
        // Calling a destroyed body must neither throw nor report.
        crate.Push(new Vector3(100, 0, 0), PushKind.Velocity);
        Steps(1);
        Assert.Single(Complaints);
    }
}
