/*
 * Tests rigid bodies: mass properties, drag and limits, kinematic motion, parenting, smoothing,
 * sleep and parking. Crate, Ball, Ground and Near come from the base class; a test sets bodies up,
 * lets steps or frames pass and compares poses and speeds. The expected numbers rest on a step of
 * 0.02 s and a gravity of -20. Steps runs physics alone, while Frames with a given length also
 * decides how far drawing has come between two steps.
 */
namespace Tests.engine.physics;

public class BodyTests : PhysicsTest
{
    [Fact]
    public void Mass_properties_follow_from_the_colliders()
    {
        var body = Crate(new Vector3(0, 5, 0), mass: 12);
        // A unit cube of mass 12 has 12 × (1 + 1) / 12 = 2 about each axis.
        Near(new Vector3(2), body.Inertia);
        body.InertiaScale = new Vector3(10, 1, 1);
        Near(new Vector3(20, 2, 2), body.Inertia);
        body.InertiaScale = Vector3.One;

        // A second box beside the first one: 2 x 1 x 1 m in all.
        var wing = new GameObject("Wing", body.Transform);
        wing.Transform.LocalPosition = new Vector3(1, 0, 0);
        wing.Add<BoxCollider>();
        Near(new Vector3(0.5f, 0, 0), body.CentreOfMass);
        // The mass stays 12 and is spread over both boxes: 12 × (4 + 1) / 12 = 5 about y and z.
        Near(new Vector3(2, 5, 5), body.Inertia);

        // Scale reaches the colliders, not the mass; a hull counts like the box that it is.
        wing.Get<BoxCollider>()!.Destroy();
        wing.Add<MeshCollider>(hull => (hull.Mesh, hull.Convex) = (Meshes.Cube(), true));
        body.Transform.LocalScale = new Vector3(2, 1, 1);
        Near(new Vector3(0.5f, 0, 0), body.CentreOfMass);
        Near(new Vector3(1, 5, 0), body.WorldCentreOfMass);
        // Scaled to 4 × 1 × 1 at the same mass: 12 × (16 + 1) / 12 = 17.
        Near(new Vector3(2, 17, 17), body.Inertia, 0.01f);

        // Turned in the air it spins about its centre of mass, and the object follows.
        body.UsesGravity = false;
        body.SpinDrag = 0;
        // Half a turn in one second about the centre of mass at x = 1 carries the object from x =
        // 0 to x = 2. Spin drag is off, as it would cut the turn short.
        body.Spin = new Vector3(0, MathF.PI, 0);
        Seconds(1);
        Near(new Vector3(1, 5, 0), body.WorldCentreOfMass, 0.02f);
        Near(new Vector3(2, 5, 0), body.Position, 0.05f);
    }

    [Fact]
    public void Drag_and_spin_limit_hold_back_and_frozen_axes_stand_still()
    {
        var crate = Crate(new Vector3(0, 5, 0));
        crate.UsesGravity = false;
        (crate.Drag, crate.SpinDrag) = (5, 0);
        crate.Velocity = new Vector3(10, 0, 0);
        crate.Spin = new Vector3(0, 50, 0);
        Steps(1);
        // One step keeps 1 - 5 × 0.02 = 0.9 of the speed. The spin of 50 is cut to the default
        // limit of 7.
        Near(new Vector3(9, 0, 0), crate.Velocity);
        Near(new Vector3(0, 7, 0), crate.Spin);
        crate.SpinLimit = 2.5f;
        // Here the same factor would be 1 - 200, so it must stop at zero and not throw the body
        // backwards.
        crate.Drag = 10000;
        Steps(1);
        Assert.Equal(Vector3.Zero, crate.Velocity);
        Near(new Vector3(0, 2.5f, 0), crate.Spin);

        crate.Drag = 0;
        crate.UsesGravity = true;
        crate.Frozen = FrozenAxes.MoveY | FrozenAxes.Turn;
        crate.Velocity = new Vector3(1, 1, 0);
        Steps(10);
        Near(new Vector3(1, 0, 0), crate.Velocity);
        Assert.Equal(5, crate.Position.Y, 3);
        Assert.Equal(Vector3.Zero, crate.Spin);
    }

    [Fact]
    public void A_kinematic_body_travels_within_the_step_pushes_carries_and_stands_still()
    {
        var lift = Crate(new Vector3(0, 0, 0), size: 2);
        lift.Kinematic = true;
        // Half a crate above the lift's top at 1 would be 1.5; starting 0.01 lower gives contact
        // from the first step.
        var rider = Crate(new Vector3(0, 1.49f, 0));
        Seconds(1);
        // The rider has to be asleep, so that the moves below also show that a moving support
        // wakes it.
        Assert.True(rider.Asleep);
        for (var i = 1; i <= 50; i++)
        {
            // A second target within the same step replaces this one; otherwise the lift would
            // head for 99.
            lift.MoveTo(new Vector3(99));
            lift.MoveTo(new Vector3(i * 0.04f, i * 0.02f, 0));
            lift.TurnTo(Maths.FromEuler(0, i, 0));
            Steps(1);
            Near(new Vector3(i * 0.04f, i * 0.02f, 0), lift.Position, 1e-5f);
        }
        // 0.04 and 0.02 metres per step of 0.02 s are 2 and 1 per second.
        Near(new Vector3(2, 1, 0), lift.Velocity, 1e-3f);
        Near(new Vector3(2, 2.49f, 0), rider.Position, 0.1f);
        Assert.InRange(rider.Transform.EulerAngles.Y, 45, 52);
        // With no new target the lift must stop, not coast on at its last speed.
        Seconds(1);
        Near(new Vector3(2, 1, 0), lift.Position, 1e-5f);
        Assert.Equal(Vector3.Zero, lift.Velocity);
    }

    [Fact]
    public void A_dynamic_body_keeps_its_pose_when_physics_moves_its_parent_and_follows_when_code_does()
    {
        var wheel = Crate(Vector3.Zero);
        wheel.Kinematic = true;
        var child = Crate(new Vector3(5, 0, 0));
        child.UsesGravity = false;
        child.Transform.SetParent(wheel.Transform);
        var decoration = new GameObject("Lamp", wheel.Transform);
        decoration.Transform.LocalPosition = new Vector3(0, 3, 0);
        Seconds(1);
        for (var i = 1; i < 20; i++)
        {
            wheel.MoveTo(new Vector3(0, i * 0.1f, 0));
            Steps(1);
            // Both the body and its transform are checked, since the parent's motion could shift
            // either. The lamp has no body and therefore goes along: 3 + 19 × 0.1 = 4.9.
            Near(new Vector3(5, 0, 0), child.Position);
            Near(new Vector3(5, 0, 0), child.Transform.Position);
        }
        Near(new Vector3(0, 4.9f, 0), decoration.Transform.Position);

        // Moved through the transform, the wheel takes its dynamic child along, unlike a move by
        // physics or through the body's position below.
        wheel.Transform.Position += new Vector3(0, 0, 10);
        Steps(1);
        Near(new Vector3(5, 0, 10), child.Position);
        wheel.Kinematic = false;
        wheel.Position = Vector3.Zero;
        Near(new Vector3(5, 0, 10), child.Position);
    }

    [Fact]
    public void A_teleport_is_drawn_without_a_sweep_and_motion_between_two_steps()
    {
        var crate = Crate(new Vector3(0, 50, 0));
        crate.UsesGravity = false;
        crate.Velocity = new Vector3(5, 0, 0);
        var lamp = new GameObject("Lamp", crate.Transform);
        lamp.Transform.LocalPosition = new Vector3(0, 1, 0);
        Steps(5);
        // Drawing lags one step behind. The last step went from 0.4 to 0.5, and 0.005 s is a
        // quarter of a step, so 0.425 is drawn.
        Frames(1, 0.005);
        Near(new Vector3(0.5f, 50, 0), crate.Transform.Position);
        Near(new Vector3(0.425f, 50, 0), crate.Transform.DrawnPosition);
        Near(new Vector3(0.425f, 51, 0), lamp.Transform.DrawnPosition);

        crate.Position = new Vector3(100, 50, 0);
        Near(new Vector3(100, 50, 0), crate.Transform.DrawnPosition);
        Near(new Vector3(5, 0, 0), crate.Velocity);
        Frames(1, 0.005);
        Near(new Vector3(100, 50, 0), crate.Transform.DrawnPosition);
        // Together with the 0.01 s already waiting this completes one step and leaves 0.005 s, so
        // about 100.025 is drawn. Blending from the old place would show a point far below 100.
        Frames(1, 0.015);
        Assert.InRange(crate.Transform.DrawnPosition.X, 100, 100.1f);

        // Set by a move it is drawn on its way, as other machines' bodies are.
        crate.Velocity = Vector3.Zero;
        crate.MoveTo(new Vector3(101, 50, 0));
        // The first frame runs the step that reaches 101; the second runs none and only brings the
        // drawing to about three quarters of the way.
        Frames(1, 0.02);
        Frames(1, 0.01);
        Near(new Vector3(101, 50, 0), crate.Position);
        Assert.InRange(crate.Transform.DrawnPosition.X, 100.4f, 100.8f);

        crate.Smoothed = false;
        Frames(1, 0.025);
        Assert.Equal(crate.Transform.Position, crate.Transform.DrawnPosition);
    }

    [Fact]
    public void A_bouncy_body_bounces_for_everybody_and_ice_is_slippery_for_everybody()
    {
        Ground().Friction = 0;
        var ball = Ball(new Vector3(0, 2.25f, 0));
        ball.Bounciness = 0.8f;
        var crate = Crate(new Vector3(5, 0.49f, 0));
        Steps(5);
        crate.Velocity = new Vector3(3, 0, 0);
        var highest = 0f;
        for (var i = 0; i < 60; i++)
        {
            Steps(1);
            // Recorded once the fall is over, so the release height is not taken for the bounce.
            // Returning with 0.8 of its speed, the ball regains about 0.64 of the height it fell.
            if (i > 25) highest = Math.Max(highest, ball.Position.Y);
        }
        Assert.InRange(highest, 1.4f, 1.6f);
        Assert.InRange(crate.Velocity.X, 2.9f, 3);

        Find.First<BoxCollider>()!.Friction = 0.6f;
        Seconds(1);
        Assert.Equal(0, crate.Velocity.X, 2);
    }

    [Fact]
    public void A_ragdoll_moves_by_one_offset_without_a_kick()
    {
        var parts = new List<Body> { Ball(new Vector3(0, 3, 0)) };
        for (var i = 1; i < 6; i++)
        {
            var part = Ball(new Vector3(i * 0.5f, 3, 0));
            part.GameObject.Add<ConfigurableJoint>(joint =>
            {
                // The list still ends with the previous part here, because the new one is added
                // after its joint is set up.
                joint.Connected = parts[^1];
                joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
            });
            part.Transform.SetParent(parts[^1].Transform);
            parts.Add(part);
        }
        foreach (var part in parts) part.UsesGravity = false;
        Steps(10);
        // Each part is a child of the one before, yet its position must take the offset once. Were
        // parents to carry their children, the last part would get it six times over.
        foreach (var part in parts) part.Position += new Vector3(40, 0, 7);
        for (var i = 0; i < parts.Count; i++) Near(new Vector3(40 + i * 0.5f, 3, 7), parts[i].Position);
        // A joint stretched by the move would pull in these steps and show up as speed.
        Steps(2);
        Assert.All(parts, part => Assert.True(part.Velocity.Length() < 0.01f));
    }

    [Theory]
    [InlineData("push")]
    [InlineData("push of zero")]
    [InlineData("neighbour moved")]
    [InlineData("neighbour destroyed")]
    [InlineData("gravity")]
    [InlineData("joint")]
    [InlineData("layer")]
    [InlineData("ignored")]
    public void A_sleeping_body_wakes_when_it_or_its_support_changes(string what)
    {
        var ground = Ground();
        var lower = Crate(new Vector3(0, 0.49f, 0));
        var upper = Crate(new Vector3(0, 1.48f, 0));
        var joint = upper.GameObject.Add<FixedJoint>(joint => joint.Connected = lower);
        // The whole stack must come to rest first, or being awake later would prove nothing.
        Seconds(2);
        Assert.True(upper.Asleep);
        switch (what)
        {
            case "push": upper.Push(new Vector3(1, 0, 0)); break;
            case "push of zero": upper.Push(Vector3.Zero, PushKind.Impulse); break;
            case "neighbour moved": lower.Position += new Vector3(3, 0, 0); break;
            case "neighbour destroyed": lower.GameObject.Destroy(); break;
            case "gravity": Physics.Gravity = new Vector3(0, 5, 0); break;
            case "joint": joint.Anchor = Vector3.UnitX; break;
            // Layer and ignored pair concern the contact between the ground and the lower crate,
            // so for these two cases the lower crate is asked.
            case "layer": ground.GameObject.Layer = 4; break;
            default: Physics.Ignore(ground, lower.Get<BoxCollider>()!); break;
        }
        Steps(1);
        Assert.False(what is "layer" or "ignored" ? lower.Asleep : upper.Asleep);
    }

    [Fact]
    public void Parked_and_inactive_bodies_cost_nothing_and_come_back_as_they_were()
    {
        var crate = Crate(new Vector3(0, 5, 0), mass: 7);
        crate.Velocity = new Vector3(0, 3, 0);
        Steps(2);
        // A body placed this far out is parked: 20 steps of gravity leave its position exactly as
        // set, and a ray finds nothing at its old place.
        crate.Transform.Position = new Vector3(999999);
        Steps(20);
        Assert.Equal(new Vector3(999999), crate.Position);
        Assert.False(Physics.Ray(new Vector3(0, 9, 0), -Vector3.UnitY, out _));
        crate.GameObject.SetActive(false);
        crate.Transform.Position = new Vector3(0, 8, 0);
        crate.GameObject.SetActive(true);
        // Found by a ray before any step, so switching on puts the collider back at its new place
        // at once.
        Assert.True(Physics.Ray(new Vector3(0, 9, 0), -Vector3.UnitY, out _));
        Assert.Equal((7, Vector3.Zero), (crate.Mass, crate.Velocity));
        Steps(1);
        // One step of gravity from rest, 20 × 0.02, shows that the fall begins anew and the old
        // speed is gone.
        Near(new Vector3(0, -0.4f, 0), crate.Velocity);
    }

    [Fact]
    public void A_mesh_on_a_body_that_becomes_dynamic_turns_into_its_hull()
    {
        Ground();
        var plate = new GameObject("Plate");
        plate.Transform.Position = new Vector3(0, 3, 0);
        plate.Add<MeshCollider>(mesh => mesh.Mesh = Meshes.Grid(2));
        var body = plate.Add<Body>(body => body.Kinematic = true);
        Steps(10);
        Assert.Equal(3, body.Position.Y);
        // From here the flat mesh has to collide as a hull. It must land on the ground without
        // sinking in or tipping over.
        body.Kinematic = false;
        Seconds(2);
        Assert.InRange(body.Position.Y, -0.02f, 0.03f);
        Assert.True(body.Transform.Up.Y > 0.999f);
    }

    [Fact]
    public void A_single_scene_load_restores_gravity_and_an_additive_one_does_not()
    {
        Scenes.Register("a", () => { });
        Physics.Gravity = new Vector3(0, -3, 0);
        Scenes.Load("a", LoadMode.Additive);
        // Loading needs frames to take effect, so gravity is read only afterwards.
        Frames(3);
        Assert.Equal(-3, Physics.Gravity.Y);
        Scenes.Load("a");
        Frames(3);
        Assert.Equal(-20, Physics.Gravity.Y);
    }

    [Fact]
    public void A_hand_with_continuous_detection_does_not_fly_through_a_thin_floor()
    {
        new GameObject("Floor").Add<MeshCollider>(floor => floor.Mesh = Meshes.Grid(10));
        var hand = Ball(new Vector3(0.3f, 4, 0.4f), radius: 0.08f);
        hand.Continuous = true;
        // At 50 per second the ball covers a metre in each step, many times its own size, so
        // checks at the step ends alone could miss the floor.
        hand.Velocity = new Vector3(0, -50, 0);
        Seconds(1);
        Assert.InRange(hand.Position.Y, 0.05f, 1);
    }
}
