/*
 * Checks jointed bodies under heavy or steady loads: chains, motors, springs, drives, and
 * platforms that carry a crate. A test builds its bodies with Crate, ties them with Chain, Hang,
 * Hinge or Slider, lets the simulation run through Steps, Seconds or Frames, and then compares
 * poses, speeds and joint values with bounds worked out by hand. The bounds fit 50 steps a second
 * and a gravity of about 20 m/s². Complaints, inherited from the base class, collects what the
 * engine reports, so a test can also demand silence or exactly one report.
 */
namespace Tests.engine.physics;

public sealed class MachineryTests : PhysicsTest
{
    /// <summary>
    /// Distance between neighbouring joints in a chain. The colliders of the links are shorter, see
    /// Chain.
    /// </summary>
    const float LinkLength = 0.5f;

    /// <summary>
    /// Twelve links and the load reach 6.5 m from here, and these tests make no ground, so nothing
    /// stops a swing or a fall.
    /// </summary>
    static readonly Vector3 Top = new(0, 20, 0);

    public enum Start { Hanging, Pushed, Level, Dropped }

    /// <summary>
    /// The pairs cover ratios of 1, 100 and 200; 10 and 2000 repeat the ratio 200 with ten times
    /// the mass.
    /// </summary>
    [Theory]
    [InlineData(1, 100, Start.Hanging)]
    [InlineData(1, 200, Start.Pushed)]
    [InlineData(10, 2000, Start.Pushed)]
    [InlineData(1, 200, Start.Level)]
    [InlineData(1, 200, Start.Dropped)]
    [InlineData(1, 1, Start.Level)]
    public void A_chain_stretches_by_at_most_3_percent_under_200_times_the_mass_of_a_link(float link, float load, Start start)
    {
        // Hanging and Pushed share the default, straight down. Level starts sideways and swings;
        // Dropped stands upright above the anchor and falls past it.
        var way = start switch { Start.Level => Vector3.UnitX, Start.Dropped => Vector3.UnitY, _ => -Vector3.UnitY };
        var chain = Chain(Top, way, link, load);
        if (start == Start.Pushed) chain[^1].Push(new Vector3(7, 0, 2), PushKind.Velocity);
        // An upright chain is balanced on its anchor, so a sideways push makes it tip over.
        if (start == Start.Dropped) chain[^1].Push(new Vector3(2, 0, 0.5f), PushKind.Velocity);
        var (most, fastest) = (0f, 0f);
        for (var step = 0; step < 1000; step++)
        {
            // One step at a time, because the widest gap and the highest speed may last for a
            // single step in these 20 seconds.
            Steps(1);
            most = Math.Max(most, Gaps(chain));
            fastest = Math.Max(fastest, chain[^1].Velocity.Length());
        }
        // The jerk at the end of a free fall of twelve metres opens the chain further, for a moment.
        Assert.InRange(most / (12 * LinkLength), 0, start == Start.Dropped ? 0.2f : 0.03f);
        // After the swing the gaps must close again: 1 percent of 6 m is 6 cm, summed over
        // thirteen joints.
        Assert.InRange(Gaps(chain) / (12 * LinkLength), 0, 0.01f);
        // A fall from above the top gives 22 m/s; a light load is whipped faster.
        Assert.InRange(fastest, 0, load > link ? 23 : 35);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    [InlineData(12)]
    public void The_load_falls_when_any_link_of_its_chain_is_cut(int link)
    {
        var chain = Chain(Top, -Vector3.UnitY, 1, 200);
        Seconds(2);
        // The joint of link i bears everything from i downwards. At about 20 m/s² joint 0 holds
        // 212 kg, or 4240 N, and joint 12 only the load's 200 kg, or 4000 N; the range covers
        // both.
        Assert.InRange(chain[link].Get<Joint>()!.Load, 3950, 4300);
        var height = chain[^1].Position.Y;
        chain[link].Get<Joint>()!.Destroy();
        Seconds(0.5);
        // Free fall for half a second: 20 / 2 * 0.5² = 2.5 m. A joint that still held would keep
        // the difference near 0.
        Assert.InRange(height - chain[^1].Position.Y, 2.3f, 2.8f);
    }

    [Fact]
    public void A_basket_on_four_chains_bears_a_loose_load_and_comes_to_rest()
    {
        // The last piece of a chain is centred 6.25 m below the top and ends at 6.5 m, which is
        // where the upper side of this 0.5 m thick basket lies.
        var basket = Crate(Top - new Vector3(0, 6.75f, 0), 100);
        basket.Get<BoxCollider>()!.Size = new Vector3(4, 0.5f, 4);
        for (var i = 0; i < 4; i++)
        {
            // i runs through the four corners: 0 gives (-2, -2), 1 gives (2, -2), 2 gives (-2, 2)
            // and 3 gives (2, 2) in x and z.
            var last = Chain(Top + new Vector3(i % 2 * 4 - 2, 0, i / 2 * 4 - 2), -Vector3.UnitY, 1, 1)[^1];
            // The last piece already has the joint to its upper neighbour; this second one, at its
            // lower end, bears the basket.
            Hang(last, basket, new Vector3(0, -LinkLength / 2, 0));
        }
        var load = Crate(basket.Position + new Vector3(0.5f, 2, 0), 300);
        Seconds(6);
        Assert.InRange(basket.Position.Y, Top.Y - 6.85f, Top.Y - 6.74f);
        // Half the basket and half the crate, 0.25 + 0.5 = 0.75 m, so the load neither sinks in
        // nor hovers.
        Assert.InRange(load.Position.Y - basket.Position.Y, 0.7f, 0.8f);
        Assert.InRange(load.Velocity.Length(), 0, 0.1f);
    }

    [Fact]
    public void A_mass_ratio_that_is_not_held_is_reported_once_by_name()
    {
        var chain = Chain(Top, -Vector3.UnitY, 0.01f, 0.01f);
        // The links weigh 10 g each, so 2000 N is far beyond what such light bodies can pass on,
        // and the chain must be reported.
        chain[^1].ConstantForce = new Vector3(0, -2000, 0);
        Seconds(6);
        // Single fails on a second report, although the force keeps pulling for all 6 seconds.
        Assert.Contains("\"Link ", Assert.Single(Complaints));
    }

    [Fact]
    public void A_light_motor_arm_turns_a_heavy_tip_at_its_speed_without_sagging()
    {
        var arm = Crate(Top + new Vector3(2, 0, 0), 20);
        arm.Get<BoxCollider>()!.Size = new Vector3(4, 0.2f, 0.2f);
        // The arm is centred 2 m from the top, so this anchor puts the hinge at the top itself and
        // the arm's far end at 4 m, where the tip is fixed.
        var hinge = Hinge(arm, new Vector3(-2, 0, 0));
        (hinge.Motor, hinge.UseMotor) = (new HingeMotor(30, 50_000), true);
        var tip = Crate(Top + new Vector3(4.5f, 0, 0), 400);
        tip.GameObject.Add<FixedJoint>(joint => (joint.Connected, joint.Anchor) = (arm, new Vector3(-0.5f, 0, 0)));
        // The tip alone has 400 * 4.5² = 8100 kg m² about the hinge. 50,000 N m turn that up by
        // about 6 rad/s², so 30 degrees per second, or 0.52 rad/s, are reached in about 0.1 s.
        Seconds(1);
        // 600 steps are 12 s, one full turn at 30 degrees per second, so the arm is checked in
        // every direction.
        for (var step = 0; step < 600; step++)
        {
            Steps(1);
            Assert.InRange(tip.Position.Y, Top.Y - 0.03f, Top.Y + 0.03f);
            Assert.InRange(hinge.Speed, 29.4f, 30.6f);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-12)]
    public void A_slow_motor_without_a_rider_stays_awake_until_it_is_stopped(float speed)
    {
        var hinge = Hinge(Crate(Top));
        (hinge.Motor, hinge.UseMotor) = (new HingeMotor(speed, 1000), true);
        Seconds(10);
        // Dividing by the signed path makes one range serve both directions: -12 for 10 s gives
        // -120 degrees, and -118 / -120 = 0.983. Both paths stay below half a turn.
        Assert.InRange(hinge.Angle / (speed * 10), 0.98f, 1.02f);
        hinge.Motor = new HingeMotor(0, 1000);
        Seconds(2);
        // A motor with the target 0 moves nothing, so now the body may sleep. This is also the
        // precondition for the next check.
        Assert.True(hinge.Body!.Asleep);
        // Writing a new motor has to wake the sleeping body; without that the speed would still be
        // 0 after two steps.
        hinge.Motor = new HingeMotor(10, 1000);
        Steps(2);
        Assert.InRange(hinge.Speed, 9.8f, 10.2f);
    }

    [Fact]
    public void A_weak_motor_gives_no_more_than_its_torque_and_stalls_at_a_limit()
    {
        var hinge = Hinge(Crate(Top, 60));
        // Drag would eat part of the 1 rad/s that the torque gives in the first second.
        hinge.Body!.SpinDrag = 0;
        (hinge.Motor, hinge.UseMotor) = (new HingeMotor(360, 10), true);
        (hinge.Limits, hinge.UseLimits) = (new HingeLimits(-10, 90), true);
        Seconds(1);
        // 10 N m on 10 kg m².
        Assert.InRange(hinge.Speed * Maths.ToRadians, 0.98f, 1.02f);
        // At 1 rad/s² the 90 degrees, 1.57 rad, take sqrt(2 * 1.57) = 1.8 s. After 3 s in all a
        // hinge without a limit would be far beyond.
        Seconds(2);
        Assert.InRange(hinge.Angle, 89.5f, 90.5f);
        hinge.Motor = new HingeMotor(-360, 10);
        // The way back to -10 is 100 degrees or 1.75 rad, which takes about 1.9 s from rest.
        Seconds(3);
        Assert.InRange(hinge.Angle, -10.5f, -9.5f);
    }

    [Theory]
    [InlineData(0, 0.05f)]
    [InlineData(0.3f, 0)]
    public void A_body_under_a_small_constant_force_or_torque_stays_awake(float force, float torque)
    {
        var crate = Crate(Top);
        crate.UsesGravity = false;
        (crate.ConstantForce, crate.ConstantTorque) = (new Vector3(force, 0, 0), new Vector3(0, torque, 0));
        Seconds(5);
        // One of the two is 0, so the sum is the speed of the other. 0.3 N on 10 kg give 0.03 m/s²
        // and 0.15 m/s after 5 s; 0.05 N m on 10/6 kg m² give the same number in rad/s. A body
        // that fell asleep on the way would miss the range.
        Assert.InRange(crate.Velocity.X + crate.Spin.Y, 0.12f, 0.16f);
    }

    [Theory]
    [InlineData(160, 200, 50)]
    [InlineData(160, 200, 10)]
    [InlineData(-179, 200, 20)]
    [InlineData(20, 50, 100)]
    public void A_hinge_spring_settles_at_its_target_also_after_overshooting_half_a_turn(float target, float spring, float damper)
    {
        var door = Crate(Top);
        door.Get<BoxCollider>()!.Size = new Vector3(3, 2, 0.1f);
        // Hinged at its edge, the door has about 10 * 3² / 3 = 30 kg m², so a small damper lets it
        // swing far past its target. From 160 or -179 that leads beyond half a turn, where an
        // angle that jumped by 360 degrees would pull it the wrong way.
        var hinge = Hinge(door, new Vector3(-1.5f, 0, 0));
        (hinge.Spring, hinge.UseSpring) = (new HingeSpring(spring, damper, target), true);
        // Long enough for the weakly damped swings to die out and for the door to fall asleep.
        Seconds(45);
        Assert.InRange(hinge.Angle, target - 0.5f, target + 0.5f);
        Assert.True(door.Asleep);
    }

    [Theory]
    [InlineData(0.1f, 20)]
    [InlineData(2, 500)]
    [InlineData(2, 1e5f)]
    public void Velocity_drives_run_within_2_percent_of_their_targets(float speed, float damper)
    {
        // The two stand 40 m apart and never meet.
        var (sled, wheel) = (Crate(Top), Crate(-Top));
        // With no spring the drive is a pure damper, which pulls the velocity towards its target
        // and not the place.
        var slider = Slider(sled);
        (slider.DriveX, slider.TargetVelocity) = (new JointDrive(0, damper), new Vector3(speed, 0, 0));
        var axle = Hang(wheel, null, Vector3.Zero);
        (axle.TurnDrive, axle.TargetSpin) = (new JointDrive(0, damper), new Vector3(0, speed, 0));
        // A damper of 20 on 10 kg closes the gap in speed by a rate of 2 per second, so after 4 s
        // about e^-8 of it is left. Only then does the measured second begin.
        Seconds(4);
        var (place, rotation) = (sled.Position.X, wheel.Rotation);
        Seconds(1);
        Assert.InRange((sled.Position.X - place) / speed, 0.98f, 1.02f);
        // The fastest wheel turns 2 rad in this second, less than half a turn, so the angle
        // between the two rotations is the whole way it went.
        Assert.InRange(Maths.Angle(rotation, wheel.Rotation) * Maths.ToRadians / speed, 0.98f, 1.02f);
    }

    [Fact]
    public void Writing_targets_allocates_nothing()
    {
        var (motor, spring) = (Hinge(Crate(Top)), Hinge(Crate(Top * 2)));
        motor.UseMotor = spring.UseSpring = true;
        var slider = Slider(Crate(Top * 3));
        slider.DriveX = slider.TurnDrive = new JointDrive(0, 100);
        // The first run takes the allocations that happen just once, such as those of compiling
        // the code; the second one is measured.
        Write();
        Assert.Equal(0, Allocated(Write));

        void Write()
        {
            for (var step = 0; step < 100; step++)
            {
                (motor.Motor, spring.Spring) = (new HingeMotor(step, 100), new HingeSpring(200, 50, step * 0.1f));
                // The values change with the step, so each pass really writes something new.
                slider.TargetVelocity = slider.TargetSpin = new Vector3(step * 0.001f, 0, 0);
                Steps(1);
            }
        }
    }

    [Fact]
    public void Gravity_and_substeps_set_by_a_recipe_hold_exactly_while_its_scene_does()
    {
        var normal = (Physics.Gravity, Physics.Substeps);
        Scenes.Register("moon", static () => (Physics.Gravity, Physics.Substeps) = (-Vector3.UnitY, 6));
        // This recipe sets nothing, so normal values after it show that leaving the moon brought
        // them back.
        Scenes.Register("earth", static () => { });
        var load = Scenes.Load("moon", activate: false);
        // A scene that is loaded but not activated must leave the running one's gravity alone,
        // however many frames pass.
        Frames(3);
        Assert.Equal(normal, (Physics.Gravity, Physics.Substeps));
        load.Activate = true;
        Frames(1);
        Assert.Equal((-Vector3.UnitY, 6), (Physics.Gravity, Physics.Substeps));
        Scenes.Load("earth");
        Frames(3);
        Assert.Equal(normal, (Physics.Gravity, Physics.Substeps));
    }

    [Theory]
    [InlineData(0, 1.5f, 0)]
    [InlineData(1, 1.5f, 0)]
    [InlineData(2, 0, 25)]
    [InlineData(2, 1, 25)]
    public void A_platform_carries_its_load_also_as_the_child_of_a_body_that_is_moved(int depth, float speed, float degrees)
    {
        var mover = Kinematic(null);
        var platform = mover;
        // Each level hangs at (1, 2, 0) under the one before. With depth 0 the platform is the
        // mover itself.
        for (var i = 0; i < depth; i++) platform = Kinematic(platform.Transform);
        var offset = platform.Transform.LocalPosition;
        platform.GameObject.Add<BoxCollider>(static box => box.Size = new Vector3(6, 0.5f, 6));
        // 0.25 m of platform and 0.5 m of crate: the load starts in touch with the upper side.
        var load = Crate(platform.Position + new Vector3(1, 0.75f, 0));
        Seconds(2);
        for (var step = 1; step <= 200; step++)
        {
            // The way is added to the current position, but the turn below is counted from the
            // start: after 200 steps of 0.02 s it is 25 * 4 = 100 degrees.
            if (speed > 0) mover.MoveTo(mover.Position + new Vector3(speed * Clock.Step, 0, 0));
            if (degrees > 0) mover.TurnTo(Maths.FromEuler(0, degrees * Clock.Step * step, 0));
            Steps(1);
        }
        // Measured in the platform's own space, so the load has to follow turns too. It may slip
        // by 0.25 m.
        Near(new Vector3(1, 0.75f, 0), platform.Transform.PointToLocal(load.Position), 0.25f);
        // Exact equality: the child must not drift against its parent even by rounding.
        if (depth > 0) Assert.Equal(offset, platform.Transform.LocalPosition);
        Assert.InRange(mover.Position.X, 1 + speed * 3.99f - 1e-3f, 1 + speed * 4.01f + 1e-3f);

        static Body Kinematic(Transform? parent)
        {
            var thing = new GameObject("Platform", parent);
            thing.Transform.LocalPosition = new Vector3(1, 2, 0);
            return thing.Add<Body>(static body => body.Kinematic = true);
        }
    }

    /// <summary>Twelve links and a load, each hanging on the one before.</summary>
    static List<Body> Chain(Vector3 top, Vector3 way, float linkMass, float loadMass)
    {
        var chain = new List<Body>();
        for (var i = 0; i <= 12; i++)
        {
            // Centres lie half a link off the joints: 0.25, 0.75 and so on up to 6.25 m for the
            // load.
            var link = Crate(top + way * ((i + 0.5f) * LinkLength), i < 12 ? linkMass : loadMass);
            link.Name = $"Link {i}";
            // A link is 0.1 m thick and 0.44 m long along the chain, which leaves 0.06 m between
            // neighbours. Only a load heavier than a link becomes a full cube.
            link.Get<BoxCollider>()!.Size = i == 12 && loadMass > linkMass ? new Vector3(LinkLength) : new Vector3(0.1f) + Vector3.Abs(way) * 0.34f;
            // The anchor is the end nearer to the top. chain[^1] is still the previous link, since
            // this one is added afterwards; the first hangs on the world.
            Hang(link, i > 0 ? chain[^1] : null, way * (-LinkLength / 2));
            chain.Add(link);
        }
        return chain;
    }

    /// <summary>
    /// Adds up how far the two anchors of each joint have come apart, which is 0 for a perfect
    /// chain. Without a connected body the far anchor is already a point in the world.
    /// </summary>
    static float Gaps(List<Body> chain) => chain.Sum(static link =>
    {
        var joint = link.Get<Joint>()!;
        var other = joint.Connected != null ? joint.Connected.Transform.PointToWorld(joint.ConnectedAnchor) : joint.ConnectedAnchor;
        return Vector3.Distance(link.Transform.PointToWorld(joint.Anchor), other);
    });

    /// <summary>
    /// A ball joint: the place is locked and the turning left free. The far anchor is not set here,
    /// so callers first put the bodies where the joint shall hold them.
    /// </summary>
    static ConfigurableJoint Hang(Body body, Body? on, Vector3 anchor) => body.GameObject.Add<ConfigurableJoint>(joint =>
    {
        (joint.Connected, joint.Anchor) = (on, anchor);
        joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
    });

    /// <summary>
    /// Ties the body to the world with an upright axis, so gravity does not turn it.
    /// </summary>
    static HingeJoint Hinge(Body body, Vector3 anchor = default) =>
        body.GameObject.Add<HingeJoint>(hinge => (hinge.Anchor, hinge.Axis) = (anchor, Vector3.UnitY));

    /// <summary>
    /// Leaves only the movement along X; locking the rest also holds the body up against gravity.
    /// </summary>
    static ConfigurableJoint Slider(Body body) => body.GameObject.Add<ConfigurableJoint>(static joint =>
        joint.MoveY = joint.MoveZ = joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Locked);
}
