/*
 * Moves the bruiser in its running state, one physics step for each call of Run. Run picks the
 * starting poses on the first step of the state, advances them on a timer, spins the ball, tries a
 * stair hop and shapes the trunk, then poses the limbs that no action has taken over. The ball
 * does the travelling, while most pushes on the body come in opposite pairs that only shape it. A
 * crouch replaces the stride, and a crouch out of a long enough sprint becomes a dive, which
 * changes the actor's state.
 */
namespace Voriz;

// Walking and running. The bruiser rolls on the ball under its hips, while arms and legs step through four poses that look like walking.
partial class MovementHandeler_HumanoidMediumEctomorph
{
    /// <summary>The lift of the chest, the pull on hips and ball that balances it, and the push of a step.</summary>
    static readonly Vector3 runVectorForce10 = new(0, 16, 0), runVectorForce5 = new(0, 8, 0), runVectorForce2 = new(0, 4, 0);

    /// <summary>A factor on the spin of the ball. Slow computer bruisers have a smaller one.</summary>
    public float _cycleModifer = 1;

    /// <summary>
    /// The stair height is measured from a point 0.2 below the centre of the ball. The hop is the
    /// push on the torso, of which the ball gets a third.
    /// </summary>
    const float HighestStair = 0.38f, StairHop = 15;

    /// <summary>
    /// Leaves the Actor layer out of the stair rays, so that another bruiser in the way isn't taken
    /// for a stair.
    /// </summary>
    static readonly int StageLayers = Physics.SeenLayers & ~(1 << Layers.Find("Actor"));

    /// <summary>
    /// Seconds until the next hop is allowed. It falls only while Run is called, and may go below
    /// zero.
    /// </summary>
    float stairDelay;
    float cycleTimer, cycleSpeed = 0.23f, runForce;
    Pose leftLegPose = Pose.Straight, rightLegPose = Pose.Bent, leftArmPose = Pose.Bent, rightArmPose = Pose.Straight;

    public override void Run()
    {
        // Seconds for one pose. Four poses make a full cycle, so it takes at least 0.6 s in a
        // sprint and 0.8 s in a walk.
        cycleSpeed = Driver.run ? 0.15f : 0.2f;
        if (stateChange)
        {
            stateChange = false;
            var leftFirst = Dice.Range(0, 2) == 1;
            // Each leg swings with the opposite arm. The pairs start two poses apart and advance
            // together, so they keep alternating.
            leftLegPose = rightArmPose = leftFirst ? Pose.Bent : Pose.Straight;
            rightLegPose = leftArmPose = leftFirst ? Pose.Straight : Pose.Bent;
        }
        RunCycleUpdate();
        RunCycleRotateBall();
        HopUpStair();
        RunCyclePoseBody();

        var crouching = Driver.duck || Driver.kickDuck;
        // A crouched sprint leaves the limbs alone. This also covers the step in which a dive
        // starts, whose leg alignments the walking poses would otherwise oppose.
        if (crouching && Driver.run) return;
        if (!crouching)
        {
            if (!Driver.leftArmOverride) RunCyclePoseArm(Side.Left, leftArmPose);
            if (!Driver.rightArmOverride) RunCyclePoseArm(Side.Right, rightArmPose);
        }
        if (!Driver.leftLegOverride) RunCyclePoseLeg(Side.Left, leftLegPose);
        if (!Driver.rightLegOverride) RunCyclePoseLeg(Side.Right, rightLegPose);
    }

    void RunCycleUpdate()
    {
        if (cycleTimer < cycleSpeed)
        {
            cycleTimer += Clock.Step;
            return;
        }
        cycleTimer = 0;
        // The order is Bent, Forward, Straight, Behind, and the modulo leads back to Bent.
        leftLegPose = Next(leftLegPose);
        rightLegPose = Next(rightLegPose);
        leftArmPose = Next(leftArmPose);
        rightArmPose = Next(rightArmPose);

        static Pose Next(Pose pose) => (Pose)(((int)pose + 1) % 4);
    }

    void RunCycleRotateBall()
    {
        var direction = Driver.direction;
        if (Driver.onMovingPlatform) Body.Chest.Push(direction);

        var facing = Body.Hips.Forward with { Y = 0 };
        // Degrees between the hips and the wanted direction. The lower bound keeps the division
        // below from dividing by zero when they agree.
        var off = Math.Clamp(Maths.Angle(facing, direction), 0.01f, 180);
        var crouching = Driver.duck || Driver.kickDuck;
        var spin = (crouching ? 2.5f : Driver.run ? 20 : 15) * _cycleModifer;
        // Walking and sprinting share this top speed. They differ in the spin, and so in how hard
        // the ball drives.
        var fastest = (crouching ? 2.5f : 5) * _cycleModifer * Strength;

        var ball = Body.Ball.PartRigidbody!;
        // Speed is measured against the platform, or its own motion would use up the allowance and
        // the bruiser couldn't walk on it.
        var floor = Driver.onMovingPlatform ? Body.GroundVelocity() : Vector3.Zero;
        if ((ball.Velocity - floor).Length() >= fastest) return;
        // With the hips in the right direction this is far beyond the spin limit, so the limit sets the speed.
        ball.SpinLimit = spin;
        // The axis lies level and at right angles to the direction: to roll along Z the ball spins
        // about X. Being off course weakens the drive. Walking with a factor of 1 and a direction
        // of length 1, a step adds 15 / 4.5, about 3.3, at 180 degrees, and 15 at 40 degrees.
        ball.Spin += new Vector3(direction.Z, 0, -direction.X) / (off / 40) * spin;
    }

    /// <summary>Hops up a stair that is too high for the ball to roll over.</summary>
    void HopUpStair()
    {
        stairDelay -= Clock.Step;
        var ball = Body.Ball.PartRigidbody!;
        if (stairDelay > 0 || !Driver.onGround || Driver.duck || Driver.kickDuck) return;
        var toes = ball.Position + Down * 0.2f;
        // The stair must block the low ray while the ray 0.38 higher finds nothing. The upper ray
        // reaches 0.15 further, so a wall set back slightly still counts as too high.
        if (!IsWall(toes, 0.45f) || IsWall(toes + Up * HighestStair, 0.6f)) return;
        // Without the pause the same stair would trigger a hop in each step until the ball had
        // cleared it.
        stairDelay = 0.2f;
        PushTorso((Up + Driver.direction * 0.5f) * StairHop);
        // Gives the ball a velocity of 5 upwards and 2.5 ahead, for a direction of length 1.
        ball.Push((Up + Driver.direction * 0.5f) * StairHop / 3, PushKind.Velocity);

        // A normal with Y below 0.3 means a face steeper than about 73 degrees, so slopes the ball
        // can roll up don't count.
        bool IsWall(Vector3 from, float reach) =>
            Physics.Ray(from, Driver.direction, out var hit, reach, StageLayers) && hit.Normal.Y < 0.3f && Footholds.IsFirm(hit.Body);
    }

    void RunCyclePoseBody()
    {
        // Builds up to 1 over a second of sprinting and fades as slowly at a walk, so the lean of
        // the stride doesn't jump.
        runForce = Math.Clamp(runForce + (Driver.run ? Clock.Step : -Clock.Step), 0, 1);
        if (!Driver.duck && !Driver.kickDuck)
        {
            Stride();
            return;
        }
        var dives = Driver.run && Driver.canDive && Driver.runTimer >= 0.8f;
        if (Driver.duck)
        {
            if (dives) DiveOff(feetFirst: false);
            else Crouch();
            // DiveOff clears canDive. With both crouch keys held, this keeps the second branch
            // from launching another dive in the same step.
            dives &= Driver.canDive;
        }
        if (Driver.kickDuck)
        {
            if (dives) DiveOff(feetFirst: true);
            else KickCrouch();
        }
    }

    void Stride()
    {
        var a = Strength;
        var direction = Driver.direction;
        // The pushes on chest, hips and ball add up to zero: 16 - 8 - 8 upwards, and runForce
        // ahead on the chest against the same backwards on the hips. They hold the body upright
        // and lean it.
        Body.Chest.Push((runVectorForce10 + direction * runForce) * a);
        Body.Hips.Push((-direction * runForce - runVectorForce5) * a);
        Body.Ball.Push(-runVectorForce5 * a);
        LookAhead(a * 2.5f);
        Align(Body.Chest, Body.Chest.Forward, direction * 0.25f - Up, a * 4);
        Align(Body.Chest, Body.Chest.Up, Up, a * 8);
        Align(Body.Waist, Body.Waist.Forward, direction * 0.25f - Up, a * 4);
        Align(Body.Waist, Body.Chest.Up, Up, a * 8);
        Align(Body.Hips, Body.Hips.Forward, direction, a * 8);
        Align(Body.Hips, Body.Hips.Up, Up, a * 8);
    }

    /// <summary>
    /// Starts a dive out of the run, head or feet first. The state changes to a jump here, so the jump adds no take-off of its own.
    /// </summary>
    void DiveOff(bool feetFirst)
    {
        actor.actorState = Actor.ActorState.Jump;
        // Spends the dive. Run can't start another until something sets this again.
        Driver.canDive = false;
        Driver.jump = true;
        Driver.groundCheckDelay = 0.2f;

        var a = Strength;
        var slide = Driver.slideDirection;
        // Any higher, and the feet would fly over everybody's head.
        PushTorso(Up * (feetFirst ? 24 : 20));
        Align(Body.Head, Body.Head.Forward, Driver.lookDirection, a * 4);
        if (feetFirst)
        {
            // Turning the front of the chest upwards lays the bruiser on its back. The head-first
            // branch turns the back upwards instead, so it flies belly down.
            Align(Body.Chest, Body.Chest.Forward, Up, a * 4);
            Align(Body.Waist, Body.Waist.Forward, Up - slide * 0.5f, a * 4);
            Align(Body.Hips, Body.Hips.Forward, Up - slide, a * 4);
        }
        else
        {
            Align(Body.Chest, -Body.Chest.Forward, Up, a * 4);
            Align(Body.Waist, -Body.Waist.Forward, Up - slide * 0.25f, a * 4);
            Align(Body.Hips, -Body.Hips.Forward, Up - slide * 0.5f, a * 4);
        }
        // Turning the upper ends of the legs downwards swings the feet up.
        Align(Body.LeftThigh, Body.LeftThigh.Up, Down, 4);
        Align(Body.LeftLeg, Body.LeftLeg.Up, Down, 4);
        Align(Body.RightThigh, Body.RightThigh.Up, Down, 4);
        Align(Body.RightLeg, Body.RightLeg.Up, Down, 4);
        // The leading end is pushed along the slide and the trailing end against it. Either way
        // the three pushes leave one slide of forward push.
        Body.Chest.Push(feetFirst ? -slide : slide);
        Body.Waist.Push(slide);
        Body.Hips.Push(feetFirst ? slide : -slide);
    }

    void Crouch()
    {
        const float a = 0.5f;
        actor.applyedForce = a;
        var direction = Driver.direction;
        // The pushes here come in opposite pairs and add up to zero. Together they lift the hips
        // and move them ahead of the ball, while the chest goes ahead of the waist.
        Body.Hips.Push((runVectorForce5 + Body.Hips.Up) * a);
        Body.Ball.Push((-runVectorForce5 - Body.Hips.Up) * a);
        Body.Chest.Push(direction * 2);
        Body.Waist.Push(direction * -2);
        Body.Hips.Push((direction + Up) * 4);
        Body.Ball.Push((Down - direction) * 4);
        LookAhead(a * 4);
    }

    void KickCrouch()
    {
        const float a = 0.5f;
        actor.applyedForce = a;
        var direction = Driver.direction;
        Body.LeftLeg.Push(Up);
        Body.LeftFoot.Push(Down);
        Body.RightLeg.Push(Up);
        Body.RightFoot.Push(Down);
        Body.Chest.Push(direction * -2);
        Body.Waist.Push(direction * 2);
        // The reverse of Crouch: the hips go back and the ball ahead, which brings the feet to the
        // front. The pairs again cancel.
        Body.Hips.Push((Up * 0.5f - direction) * 4);
        Body.Ball.Push((direction + Down * 0.5f) * 4);
        LookAhead(a * 4);
    }

    void RunCyclePoseArm(Side side, Pose pose)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        var direction = Driver.direction;
        var up = Body.Chest.Up;
        var outward = Outwards(side);
        var speed = Strength * 4;
        // The targets are for the upper ends, so the elbow goes the other way. In Behind, the
        // upper end points along the direction and the elbow trails.
        switch (pose)
        {
            case Pose.Bent:
                Align(arm, arm.Up, outward + up, speed);
                Align(forearm, forearm.Up, Driver.run ? -direction : direction * -0.25f, speed);
                break;
            case Pose.Forward:
                Align(arm, arm.Up, direction - outward, speed);
                Align(forearm, forearm.Up, (Driver.run ? direction : direction * 0.25f) - up - outward, speed);
                break;
            case Pose.Straight:
                Align(arm, arm.Up, outward + up, speed);
                Align(forearm, forearm.Up, up, speed);
                break;
            case Pose.Behind:
                Align(arm, arm.Up, direction, speed);
                Align(forearm, forearm.Up, up, speed);
                break;
        }
        if (!Driver.run) return;

        // Arms that sprint also get a swing.
        switch (pose)
        {
            // Each swing is a pair of opposite pushes, so it turns the arm without moving the
            // body. The default case serves Forward and Behind.
            case Pose.Bent:
                arm.Push(-direction);
                hand.Push(direction);
                break;
            case Pose.Straight:
                arm.Push(Up);
                forearm.Push(Down);
                break;
            default:
                arm.Push(Down);
                hand.Push(Up);
                break;
        }
    }

    void RunCyclePoseLeg(Side side, Pose pose)
    {
        var (thigh, leg, foot) = Body.Leg(side);
        var direction = Driver.direction;
        var a = Strength;
        var speed = a * (Driver.run ? 3 : 2);
        switch (pose)
        {
            case Pose.Bent:
                Align(thigh, -thigh.Up, direction, speed);
                Align(leg, leg.Up, direction, speed);
                break;

            // Has to stand before the plain Forward case, which would otherwise take sprinting
            // legs too.
            case Pose.Forward when Driver.run:
                Align(thigh, -thigh.Up, direction, speed);
                Align(leg, -leg.Up, direction, speed);
                thigh.Force(direction * -2 * a);
                foot.Force(direction * 2 * a);
                break;

            case Pose.Forward:
                // Aims knee and foot ahead and a little down, so that the leg reaches for the
                // ground in front.
                var reach = direction - Body.Hips.Up * 0.5f;
                Align(thigh, -thigh.Up, reach, a * 4);
                Align(leg, -leg.Up, reach, a * 4);
                if (Driver.duck) break;
                thigh.Push(direction * -0.5f);
                foot.Push(direction * 0.5f);
                break;

            case Pose.Straight:
                Align(thigh, thigh.Up, Up, a * 2);
                Align(leg, leg.Up, Up, a * 2);
                // A ducked leg is only aligned. Stretching it would push the hips up out of the
                // crouch.
                if (Driver.duck && !Driver.run) break;
                thigh.Force(Body.Hips.Up * 2 * a);
                foot.Force(Body.Hips.Up * -2 * a);
                // Comes on top of the balanced stretch and has no counterpart, so it plants the
                // foot on the ground.
                foot.Push(-runVectorForce2);
                break;

            case Pose.Behind:
                Align(thigh, thigh.Up, direction * 2, speed);
                Align(leg, leg.Up, direction * 2, speed);
                if (Driver.run)
                {
                    // Hips and ball are pushed apart by equal amounts, while the foot kicks
                    // backwards. An upright walk gets neither, only the alignment above.
                    Body.Hips.Push(runVectorForce2 * a);
                    Body.Ball.Push(-runVectorForce2 * a);
                    foot.Push(-Body.Hips.Forward);
                }
                else if (Driver.duck)
                {
                    Body.Hips.Push(runVectorForce2);
                    Body.Ball.Push(-runVectorForce2);
                    foot.Push(-runVectorForce2);
                }
                break;
        }
    }

    /// <summary>The direction from an arm to the chest, in which the arm poses turn the arm's upper end.</summary>
    Vector3 Outwards(Side side) => side == Side.Left ? Body.Chest.Right : -Body.Chest.Right;
}
