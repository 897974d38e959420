/*
 * Checks that joints hold, limit, drive and break as their settings say, mostly against figures
 * worked out by hand. Each test hangs crates on the world or on each other, lets the simulation
 * settle, and compares angles, places, speeds or loads with the expected value. Gravity is 20, so
 * the usual crate of 10 kg pulls with 200 N, and a joint without a connected body is tied to the
 * world. A joint takes the pose in which it is made as its zero, so bodies are placed before their
 * joints are added.
 */
namespace Tests.engine.physics;

public class JointTests : PhysicsTest
{
    /// <summary>A crate of 10 kg on a fixed joint weighs 200 N.</summary>
    [Theory]
    [InlineData(190, 10, true)]
    [InlineData(210, 10, false)]
    [InlineData(0, 10, true)]
    [InlineData(-5, 10, false)]
    [InlineData(float.PositiveInfinity, 1000, false)]
    public void A_joint_breaks_above_its_limit_and_not_below(float limit, float mass, bool breaks)
    {
        var crate = Crate(new Vector3(0, 5, 0), mass);
        var told = crate.GameObject.Add<Witness>();
        // A limit of 0 gives way to any load, while a negative one counts as no limit. The
        // infinite limit must bear 1000 kg, which is 20000 N.
        var joint = crate.GameObject.Add<FixedJoint>(joint => joint.BreakForce = limit);
        Seconds(1);
        Assert.Equal(breaks ? ["broke True"] : [], told.Heard);
        // Breaking destroys the joint, which then compares equal to null.
        Assert.Equal(breaks, joint == null);
        Assert.Equal(breaks, crate.Position.Y < 4.9f);
    }

    [Fact]
    public void A_limit_of_0_breaks_a_sleeping_joint_and_the_callback_still_finds_it()
    {
        var crate = Crate(new Vector3(0, 5, 0));
        var joint = crate.GameObject.Add<FixedJoint>();
        Seconds(2);
        Assert.True(crate.Asleep);
        var told = crate.GameObject.Add<Finder>();
        // Nothing moves or strains the sleeping crate any more, so the new limit itself has to
        // bring about the break in the next step.
        joint.BreakForce = 0;
        Steps(1);
        Assert.True(told.Found);
        // The joint is removed only after the callback, in which Finder could still reach it.
        Assert.True(joint == null && crate.Get<FixedJoint>() == null);
        Seconds(0.5);
        Assert.True(crate.Position.Y < 4);
    }

    /// <summary>Prop and limit stop a flap at the same angle, from opposite sides. The beam makes one linkage of all hinges.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Hinges_at_their_limits_hold_flaps_that_are_propped_along_one_axis(int count)
    {
        var beam = Crate(new Vector3(-3, 0, 0), mass: 100);
        beam.GameObject.Add<FixedJoint>();
        var props = Enumerable.Range(0, count).Select(Flap).ToList();
        for (var step = 0; step < 50; step++)
        {
            Steps(1);
            // The flaps start level, so any drift in height means that limit and prop fight each
            // other.
            Assert.All(props, static prop => Assert.InRange(prop.Body!.Position.Y, -0.01f, 0.01f));
        }

        ConfigurableJoint Flap(int number)
        {
            // A spacing of 1.1 leaves 0.1 between flaps that are 1 wide, so they cannot hold each
            // other up.
            var flap = Crate(new Vector3(0, 0, number * 1.1f), mass: 40).GameObject;
            flap.Get<BoxCollider>()!.Size = new Vector3(3, 0.2f, 1);
            flap.Add<HingeJoint>(hinge =>
            {
                hinge.Connected = beam;
                hinge.Anchor = new Vector3(-1.5f, 0.1f, 0);
                // About -Z, positive angles lower the free end. The lower limit of 0 therefore
                // stops the flap from rising, while the prop keeps it from sinking.
                hinge.Axis = -Vector3.UnitZ;
                (hinge.UseLimits, hinge.Limits) = (true, new HingeLimits(0, 35));
            });
            // Only the height of the free end is locked, and it is tied to the world. The opposite
            // end hangs on the beam.
            return flap.Add<ConfigurableJoint>(static prop => (prop.Anchor, prop.MoveY) = (new(1.5f, 0.1f, 0), JointMotion.Locked));
        }
    }

    /// <summary>
    /// Notes whether, during the break callback, the joint is still alive and still found on its
    /// object.
    /// </summary>
    sealed class Finder : Component
    {
        public bool Found;

        protected override void OnJointBroke(Joint joint, float force) => Found = joint != null && Get<FixedJoint>() == joint;
    }

    [Fact]
    public void A_joint_goes_with_the_body_that_it_is_tied_to_without_a_break_callback()
    {
        // Centres 1.1 apart leave 0.1 between the crates, so the joint alone carries the lower
        // one.
        var (upper, lower) = (Crate(new Vector3(0, 5, 0)), Crate(new Vector3(0, 3.9f, 0)));
        upper.GameObject.Add<FixedJoint>();
        var joint = lower.GameObject.Add<FixedJoint>(joint => joint.Connected = upper);
        var told = lower.GameObject.Add<Witness>();
        Steps(20);
        Near(new Vector3(0, 3.9f, 0), lower.Position);
        upper.GameObject.Destroy();
        // Checked before any step: the joint must go at once with the body, not at the next
        // simulation.
        Assert.True(joint == null);
        Steps(10);
        Assert.True(lower.Position.Y < 3.85f);
        Assert.Empty(told.Heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_joint_rests_while_one_of_its_bodies_is_away_and_holds_again_when_it_is_back(bool own)
    {
        var (upper, lower) = (Crate(new Vector3(0, 5, 0)), Crate(new Vector3(0, 3.9f, 0)));
        upper.Kinematic = true;
        upper.GameObject.SetActive(false);
        // Kinematic, the lower crate stays in place while its partner is inactive and the joint
        // cannot hold it. It is let go once both are there.
        lower.Kinematic = true;
        var joint = lower.GameObject.Add<FixedJoint>(joint => joint.Connected = upper);
        Steps(2);
        upper.GameObject.SetActive(true);
        lower.Kinematic = false;
        Seconds(0.5);
        Near(new Vector3(0, 3.9f, 0), lower.Position);

        var away = own ? lower : upper;
        away.GameObject.SetActive(false);
        // If the upper crate is away, the lower one falls for these three steps. Ending at 3.9
        // again shows that the joint kept its first pose instead of taking a new one.
        Steps(3);
        away.GameObject.SetActive(true);
        Seconds(0.5);
        Assert.True(joint != null);
        Near(new Vector3(0, 3.9f, 0), lower.Position, 0.01f);
        // The load is the lower crate's weight, 10 kg × 20 = 200 N.
        Assert.InRange(joint.Load, 190, 210);
    }

    [Fact]
    public void A_weld_bears_100_kg_on_an_arm_of_a_metre_without_bending()
    {
        var crate = Crate(new Vector3(1, 5, 0), mass: 100);
        // The anchor lies at (0, 5, 0), a metre from the centre, so the weld has to resist 2000 N
        // m. The check on Right.X below allows a tilt of less than one degree.
        crate.GameObject.Add<FixedJoint>(joint => joint.Anchor = new Vector3(-1, 0, 0));
        Seconds(2);
        Near(new Vector3(1, 5, 0), crate.Position, 0.01f);
        Assert.True(crate.Transform.Right.X > 0.9999f);
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(1)]
    public void Joints_that_contradict_each_other_come_to_rest(float apart)
    {
        var (a, b) = (Crate(new Vector3(0, 5, 0)), Crate(new Vector3(1.2f, 5, 0)));
        a.UsesGravity = b.UsesGravity = false;
        a.GameObject.Add<FixedJoint>(joint => joint.Connected = b);
        // This step runs with the first joint alone, at a distance of 1.2. The second joint is
        // made after the move and wants 1.2 + apart, so the two can never both be satisfied.
        Steps(1);
        b.Teleport(new Vector3(1.2f + apart, 5, 0), Maths.FromEuler(0, apart * 20, 0));
        b.GameObject.Add<FixedJoint>(joint => joint.Connected = a);
        Seconds(3);
        // The solver may settle on any compromise, but must not keep pumping energy into the pair.
        Assert.True(a.Velocity.Length() + b.Velocity.Length() + a.Spin.Length() < 0.01f);
    }

    [Theory]
    [InlineData(30, 1)]
    [InlineData(-70, -1)]
    public void A_hinge_stops_at_its_limits_which_count_like_its_angle(float limit, int push)
    {
        var door = Crate(new Vector3(0.5f, 5, 0));
        door.UsesGravity = false;
        var hinge = door.GameObject.Add<HingeJoint>(hinge =>
        {
            hinge.Anchor = new Vector3(-0.5f, 0, 0);
            hinge.Axis = Vector3.UnitY;
            hinge.Limits = new HingeLimits(-70, 30);
            hinge.UseLimits = true;
        });
        // The constant torque presses the door against one end: +50 towards 30 degrees, -50
        // towards -70.
        door.ConstantTorque = new Vector3(0, push * 50, 0);
        Seconds(2);
        Assert.InRange(hinge.Angle, limit - 1, limit + 1);
        // Positive is the sense in which rotations turn.
        Assert.InRange(door.Transform.Forward.X, MathF.Sin(limit * Maths.ToRadians) - 0.02f, MathF.Sin(limit * Maths.ToRadians) + 0.02f);
        // The hinge's pin must not have been dragged away by the push against the limit.
        Near(new Vector3(0, 5, 0), door.Transform.PointToWorld(new Vector3(-0.5f, 0, 0)), 0.01f);

        // Settings act on the living joint.
        hinge.UseLimits = false;
        Seconds(1);
        // The torque still acts, so without the limit the door speeds up. The sign depends on the
        // push, hence the absolute value.
        Assert.True(MathF.Abs(hinge.Speed) > 60);
    }

    [Fact]
    public void A_hinge_spring_sags_as_its_strength_says_and_a_motor_reaches_its_speed()
    {
        var arm = Crate(new Vector3(1, 5, 0), mass: 10);
        var hinge = arm.GameObject.Add<HingeJoint>(hinge =>
        {
            hinge.Anchor = new Vector3(-1, 0, 0);
            hinge.Axis = Vector3.UnitZ;
            hinge.Spring = new HingeSpring(2000, 300);
            hinge.UseSpring = true;
        });
        Seconds(3);
        // 200 N on an arm of a metre against 2000 N m per radian.
        Assert.InRange(hinge.Angle, -6, -5.4f);

        hinge.UseSpring = false;
        // Gravity now helps the arm on one half of each turn and hinders it on the other, and the
        // motor has to even that out.
        hinge.Motor = new HingeMotor(180, 5000);
        hinge.UseMotor = true;
        Seconds(2);
        Assert.InRange(hinge.Speed, 175, 185);

        // A motor that spins freely leaves a faster wheel alone.
        arm.UsesGravity = false;
        // Without gravity and drag, only the motor could slow the arm. Its target is now half the
        // speed, yet the arm must keep about 180.
        arm.SpinDrag = 0;
        hinge.Motor = new HingeMotor(90, 5000, SpinsFreely: true);
        Steps(25);
        Assert.InRange(hinge.Speed, 170, 190);
    }

    [Fact]
    public void Drives_pull_to_places_rotations_and_speeds_with_the_given_strength()
    {
        var hand = Crate(new Vector3(0, 5, 0), mass: 3);
        var joint = hand.GameObject.Add<ConfigurableJoint>(joint =>
        {
            joint.DriveX = joint.DriveY = joint.DriveZ = new JointDrive(1500, 40, 3000);
            joint.TurnDrive = new JointDrive(500, 50);
        });
        Seconds(2);
        // The weight of 3 kg is 60 N, which stretches a drive of 1500 N per metre by 0.04.
        Near(new Vector3(0, 5 - 60 / 1500f, 0), hand.Position, 2e-3f);

        joint.TargetPosition = new Vector3(0.5f, 0, -0.3f);
        // Not normalised.
        joint.TargetRotation = new Quaternion(0, 0.4f, 0, 1);
        Seconds(2);
        Near(new Vector3(0.5f, 4.96f, -0.3f), hand.Position, 0.01f);
        Assert.InRange(hand.Transform.EulerAngles.Y, 42.5f, 44.7f);

        // With no strength towards a place, the drive pulls only towards the target velocity. The
        // Y and Z drives keep their places.
        joint.DriveX = new JointDrive(0, 500);
        joint.TargetVelocity = new Vector3(2, 0, 0);
        joint.TurnDrive = new JointDrive(0, 50);
        joint.TargetSpin = new Vector3(0, 3, 0);
        Seconds(1);
        Assert.InRange(hand.Velocity.X, 1.9f, 2.1f);
        Assert.InRange(hand.Spin.Y, 2.8f, 3.1f);
    }

    [Fact]
    public void Each_turn_is_locked_limited_or_free_by_itself()
    {
        for (var kinds = 0; kinds < 27; kinds++)
        {
            // The three digits of the number in base 3 pick the motions, so 27 rounds cover every
            // combination. For example, 14 gives 2, 1 and 1.
            JointMotion[] turns = [(JointMotion)(kinds % 3), (JointMotion)(kinds / 3 % 3), (JointMotion)(kinds / 9)];
            for (var axis = 0; axis < 3; axis++)
            {
                var crate = Crate(new Vector3(0, 5, 0));
                crate.UsesGravity = false;
                crate.GameObject.Add<ConfigurableJoint>(joint =>
                {
                    joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
                    joint.TurnX = turns[0];
                    joint.TurnY = turns[1];
                    joint.TurnZ = turns[2];
                    (joint.TurnXLowest, joint.TurnXHighest) = (new JointLimit(-20), new JointLimit(30));
                    joint.TurnYLimit = joint.TurnZLimit = new JointLimit(30);
                });
                var torque = Vector3.Zero;
                torque[axis] = 8;
                crate.ConstantTorque = torque;
                Steps(50);
                // The whole angle of the rotation, whatever its axis. W and -W stand for the same
                // rotation, so the absolute value keeps the result between 0 and 180.
                var turned = 2 * MathF.Acos(MathF.Abs(crate.Rotation.W)) * Maths.ToDegrees;
                var (least, most) = turns[axis] switch { JointMotion.Locked => (0f, 0.5f), JointMotion.Limited => (29f, 31f), _ => (60f, 180f) };
                Assert.True(turned >= least && turned <= most, $"{string.Join(' ', turns)} about axis {axis}: {turned} degrees");
                // The next crate appears at the same place and would collide with this one.
                crate.GameObject.Destroy();
            }
        }
    }

    [Fact]
    public void A_slider_runs_to_its_end_and_no_further()
    {
        var crate = Crate(new Vector3(0, 5, 0));
        crate.GameObject.Add<ConfigurableJoint>(joint =>
        {
            joint.MoveX = JointMotion.Limited;
            joint.MoveY = joint.MoveZ = JointMotion.Locked;
            joint.MoveLimit = new JointLimit(0.5f);
        });
        // Pushes along all three axes, so that the locked ones are tested too. Only X may give
        // way, up to 0.5.
        crate.ConstantForce = new Vector3(300, 300, 300);
        Seconds(2);
        Near(new Vector3(0.5f, 5, 0), crate.Position, 0.02f);
    }

    [Fact]
    public void Soft_limits_give_way_as_their_springs_say()
    {
        var lamp = Crate(new Vector3(0, 5, 0));
        var joint = lamp.GameObject.Add<ConfigurableJoint>(joint =>
        {
            joint.MoveX = joint.MoveZ = JointMotion.Locked;
            joint.TurnZ = JointMotion.Locked;
            joint.MoveY = joint.TurnX = joint.TurnY = JointMotion.Limited;
            // The weight of 200 N presses 200 / 2000 = 0.1 past the end at 0.5, so the lamp hangs
            // at 4.4.
            joint.MoveLimit = new JointLimit(0.5f, 2000, 200);
            joint.TurnXHighest = joint.TurnYLimit = new JointLimit(20, 500, 50);
        });
        lamp.ConstantTorque = new Vector3(50, 0, 0);
        Seconds(3);
        Assert.Equal(5 - 0.5f - 200 / 2000f, lamp.Position.Y, 2);
        // 50 N m against 500 N m per radian is 0.1 radian, 5.7 degrees beyond the limit of 20.
        Assert.InRange(lamp.Transform.EulerAngles.X, 25, 26.5f);
        lamp.ConstantTorque = new Vector3(0, 50, 0);
        Seconds(3);
        Assert.InRange(lamp.Transform.EulerAngles.Y, 25, 26.5f);

        // A rope: free within a sphere, whatever the direction.
        joint.MoveX = joint.MoveZ = JointMotion.Limited;
        // Without a spring the end is hard. The weight and an equal sideways force draw the lamp
        // down at a slant, so the limit must hold for the combined distance and not for each axis.
        joint.MoveLimit = new JointLimit(0.5f);
        lamp.ConstantForce = new Vector3(200, 0, 0);
        Seconds(5);
        Assert.Equal(0.5f, Vector3.Distance(lamp.Position, new Vector3(0, 5, 0)), 2);
    }

    [Fact]
    public void Projection_pulls_a_torn_joint_back_together()
    {
        var anvil = Crate(new Vector3(0, 5, 0), mass: 1000);
        // At a mass ratio of 2000 to 1, the light crate has to be the one that moves.
        var held = Crate(new Vector3(0, 3.9f, 0), mass: 0.5f);
        held.GameObject.Add<ConfigurableJoint>(joint =>
        {
            joint.Connected = anvil;
            joint.Anchor = new Vector3(0, 0.55f, 0);
            joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
            (joint.ProjectionDistance, joint.ProjectionAngle) = (0.05f, 5);
        });
        Steps(2);
        // Tears the anchors 3 metres apart, far beyond the projection distance of 0.05, and leaves
        // a single step to close the gap.
        held.Position += new Vector3(3, 0, 0);
        Steps(1);
        // Nothing holds the anvil, so both points are falling. They are compared with each other,
        // not with a fixed place.
        Near(anvil.Transform.PointToWorld(new Vector3(0, -0.55f, 0)), held.Transform.PointToWorld(new Vector3(0, 0.55f, 0)), 0.06f);
    }

    [Fact]
    public void A_joint_can_be_copied_to_another_object_and_with_its_whole_tree()
    {
        var door = Crate(new Vector3(0, 5, 0));
        var knob = new GameObject("Knob", door.Transform);
        knob.Transform.LocalPosition = new Vector3(0.8f, 0, 0);
        knob.Add<SphereCollider>(sphere => sphere.Radius = 0.1f);
        knob.Add<Body>();
        knob.Add<FixedJoint>(joint => joint.Connected = door);
        var hinge = door.GameObject.Add<HingeJoint>(hinge =>
        {
            hinge.Axis = Vector3.UnitY;
            hinge.Limits = new HingeLimits(-20, 20);
            hinge.UseLimits = true;
        });

        var gate = Crate(new Vector3(5, 5, 0));
        // Copies only the hinge, onto a body that stands elsewhere. The gate must then turn about
        // its own place with the same limits.
        var copied = (HingeJoint)Copier.CopyTo(hinge, gate.GameObject);
        var twin = door.GameObject.Copy();
        twin.Transform.Position = new Vector3(10, 5, 0);
        foreach (var body in new[] { gate, twin.Get<Body>()! }) body.ConstantTorque = new Vector3(0, 50, 0);
        Seconds(1);
        Near(new Vector3(5, 5, 0), gate.Position, 0.01f);
        Assert.InRange(copied.Angle, 19, 21);
        Assert.InRange(twin.Get<HingeJoint>()!.Angle, 19, 21);
        // The copied knob must be tied to the copied door. Tied to the first door, it would not
        // follow the twin's turn.
        Near(twin.Transform.PointToWorld(new Vector3(0.8f, 0, 0)), twin.Transform.Find("Knob")!.Position, 0.01f);
        // The first door gets no torque, so any angle here would mean that the copies still share
        // something with it.
        Assert.Equal(0, hinge.Angle, 0);
    }

    [Fact]
    public void Anchors_can_be_read_on_inactive_objects()
    {
        var (a, b) = (Crate(new Vector3(0, 5, 0)), Crate(new Vector3(2, 5, 0)));
        a.GameObject.SetActive(false);
        var joint = a.GameObject.Add<FixedJoint>(joint => (joint.Connected, joint.Anchor) = (b, new Vector3(1, 0, 0)));
        // The anchor is at x = 1 in the world and b stands at x = 2, which gives -1 seen from b.
        // No step has run, so the value cannot come from the simulation.
        Near(new Vector3(-1, 0, 0), joint.ConnectedAnchor);
    }
}
