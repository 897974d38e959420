/*
 * Turns climbing, swimming and driving into pushes and alignments, and ends strikes when the body
 * goes limp. Climb works from the driver's direction and the held bodies. Swim steps four pose
 * fields on a timer, then poses the trunk and those limbs whose override flags are clear. Drive
 * keeps a seated posture. Dead and Unconscious act only while stateChange is set and leave it set,
 * whereas Swim clears it once it has chosen its starting poses.
 */
namespace Voriz;

// Climbing, swimming, driving a machine, and lying limp.
partial class MovementHandeler_HumanoidMediumEctomorph
{
    /// <summary>A factor on the pushes of a bruiser that swings from its hands.</summary>
    public float airSpeed = 4;

    /// <summary>
    /// Seconds counted in the current pose, and the seconds it lasts. Swim overwrites the second
    /// value in each step, so the one given here has no effect on the stroke.
    /// </summary>
    float swimCycleTimer, swimCycleSpeed = 0.2f;
    Pose swimLeftLegPose, swimRightLegPose, swimLeftArmPose, swimRightArmPose;

    public override void Climb()
    {
        var direction = Driver.direction;
        var duck = Driver.duck;
        // Becomes an upward push of six times this value: 3.6 when just hanging, 9 when pulling
        // up, 4.2 when pulling up ducked.
        var lift = !Driver.liftSelf ? 0.6f : duck ? 0.7f : 1.5f;

        if (Moving)
        {
            // With both hands full, only the body in the left one gets the swing.
            var held = Body.leftGrabRigidbody != null ? Body.leftGrabRigidbody : Body.rightGrabRigidbody;
            if (held != null) held.Push(direction * airSpeed * 4, PushKind.Impulse);
            // The shares of chest, waist and hips are 0.5, -1 and 0.5. They add up to zero, so
            // they bend the trunk and leave the swing itself to the impulse on the held body.
            Body.Chest.Push(direction * 0.5f * airSpeed);
            Body.Waist.Push(-direction * airSpeed);
            Body.Hips.Push(direction * 0.5f * airSpeed);
            Align(Body.Hips, -Body.Hips.Up, direction, 6);
            Align(Body.Waist, -Body.Waist.Up, direction, 6);
            Align(Body.Chest, -Body.Chest.Up, direction, 6);
        }
        (duck ? Body.Hips : Body.Head).Push(Up * lift * 6);

        if (Driver.liftSelf)
        {
            // The leg opposite the holding hand steps up. With two holds both legs step, and the
            // pull in PullUp is applied twice.
            if (Body.leftGrabJoint != null) PullUp(Body.leftGrabRigidbody, Side.Right);
            if (Body.rightGrabJoint != null) PullUp(Body.rightGrabRigidbody, Side.Left);
        }

        // Swings the body up over the edge, once the hold cannot give way.
        var steers = actor.inputHandler != null &&
            (actor.inputHandler.GetAnalogueInput("HoriMove") != 0 || actor.inputHandler.GetAnalogueInput("VertMove") != 0);
        // Needs analogue input as well as a firm hold, so a bruiser without an input handler gets
        // no further than this.
        if (duck || !steers || !(Footholds.HoldsFirm(Body.Grab(Side.Left)) || Footholds.HoldsFirm(Body.Grab(Side.Right)))) return;
        Body.Chest.Push(-direction);
        Body.Hips.Push(direction);
        Align(Body.Chest, Body.Chest.Forward, direction, 10);
        Align(Body.Hips, Body.Hips.Forward, direction, 10);

        void PullUp(Body? held, Side steppingLeg)
        {
            var (thigh, _, foot) = Body.Leg(steppingLeg);
            foot.Push(direction);
            thigh.Push(-direction);
            // At a stamina of 5 or less the leg still steps, but the body is no longer pulled up.
            if (Status.stamina > 5)
            {
                if (duck) Body.Hips.Push(Up * lift * 1.5f);
                else Body.Head.Push(Up * lift * 3);
                // Presses the hold down while the body goes up: an impulse of 1.5 * 24 = 36, or
                // 0.7 * 32 = 22.4 when ducked.
                if (held != null) held.Push(Down * lift * (duck ? 32 : 24), PushKind.Impulse);
            }
            Align(thigh, -thigh.Up, Body.Chest.Forward, 4);
        }
    }

    public override void Swim()
    {
        swimCycleSpeed = 0.15f;
        if (stateChange)
        {
            stateChange = false;
            var leftFirst = Dice.Range(0, 2) == 1;
            // A leg shares its pose with the arm of the other side. Bent and Straight lie two
            // apart in the cycle of four, and all four limbs advance together, so the two pairs
            // stay half a cycle apart.
            swimLeftLegPose = swimRightArmPose = leftFirst ? Pose.Bent : Pose.Straight;
            swimRightLegPose = swimLeftArmPose = leftFirst ? Pose.Straight : Pose.Bent;
        }
        SwimCycleUpdate();
        SwimCyclePoseBody();
        if (!Driver.leftArmOverride) SwimCyclePoseArm(Side.Left, swimLeftArmPose);
        if (!Driver.rightArmOverride) SwimCyclePoseArm(Side.Right, swimRightArmPose);
        if (!Driver.leftLegOverride) SwimCyclePoseLeg(Body.LeftLeg, swimLeftLegPose);
        if (!Driver.rightLegOverride) SwimCyclePoseLeg(Body.RightLeg, swimRightLegPose);
    }

    void SwimCycleUpdate()
    {
        // The timer is tested before it grows, so a pose lasts a little longer than
        // swimCycleSpeed. If a step took 0.02 s, eight steps would bring it to 0.16 and the ninth
        // would change the pose.
        if (swimCycleTimer < swimCycleSpeed)
        {
            swimCycleTimer += Clock.Step;
            return;
        }
        swimCycleTimer = 0;
        // Adding 3 modulo 4 goes back by one without a negative number: Bent (0) becomes Behind
        // (3), then Straight (2), then Forward (1).
        swimLeftLegPose = Next(swimLeftLegPose);
        swimRightLegPose = Next(swimRightLegPose);
        swimLeftArmPose = Next(swimLeftArmPose);
        swimRightArmPose = Next(swimRightArmPose);

        // Steps through the poses in the opposite order to walking.
        static Pose Next(Pose pose) => (Pose)(((int)pose + 3) % 4);
    }

    void SwimCyclePoseBody()
    {
        var direction = Driver.direction;
        LookAhead(2.5f);
        // In a crawl the short arms don't get past the big head, so a bruiser that reaches for something comes upright.
        if (Moving && !Driver.leftGrab && !Driver.rightGrab)
        {
            // The vertical pushes of 5 cancel and only tilt the trunk. Of the forward ones, half
            // of the direction is left to carry the swimmer on. Turning Up to the direction lays
            // the body flat.
            Body.Chest.Push(new Vector3(0, 5, 0) + direction);
            Body.Hips.Push(new Vector3(0, -5, 0) + direction * -0.5f);
            Align(Body.Chest, Body.Chest.Up, direction, 10);
            Align(Body.Waist, Body.Waist.Up, direction, 10);
            Align(Body.Hips, Body.Hips.Up, direction, 10);
        }
        else
        {
            Body.Chest.Push(Up * 2);
            Body.Hips.Push(Down * 2);
            if (Moving) Body.Waist.Push(direction * 0.5f);
            Align(Body.Chest, Body.Chest.Forward, direction, 10);
            Align(Body.Waist, Body.Waist.Forward, direction, 10);
            Align(Body.Hips, Body.Hips.Forward, direction, 10);
        }
    }

    void SwimCyclePoseArm(Side side, Pose pose)
    {
        var (arm, forearm, _) = Body.Arm(side);
        var direction = Driver.direction;
        var chest = Body.Chest;
        var outward = Outwards(side);
        // These are targets for the upper ends of arm and forearm, so the lower ends point the
        // other way. Still and Bent, for example, both upper ends turn towards the chest and the
        // arm sticks out sideways. The last case is Behind while moving.
        var (upper, lower) = (pose, Moving) switch
        {
            (Pose.Bent, false) => (outward, outward),
            (Pose.Forward, false) => (direction, -outward),
            (Pose.Straight, false) => (outward, -outward),
            (Pose.Behind, false) => (-direction, -direction),
            (Pose.Bent, true) => (-chest.Forward, -outward - chest.Forward),
            (Pose.Forward, true) => (-chest.Up, outward - chest.Up),
            (Pose.Straight, true) => (chest.Forward, chest.Forward),
            _ => (chest.Up, chest.Up),
        };
        Align(arm, arm.Up, upper, 5);
        Align(forearm, forearm.Up, lower, 5);
    }

    void SwimCyclePoseLeg(BodyPart leg, Pose pose)
    {
        var direction = Driver.direction;
        // Only the lower leg is turned. Its Up towards the direction sends the foot back, its
        // negated Up sends the foot ahead, and Up towards the sky lets it hang.
        switch (pose)
        {
            case Pose.Bent: Align(leg, leg.Up, direction, 4); break;
            case Pose.Forward: Align(leg, -leg.Up, direction, 4); break;
            case Pose.Straight: Align(leg, leg.Up, Up, 4); break;
            case Pose.Behind: Align(leg, -leg.Up, -direction, 4); break;
        }
    }

    public override void Drive()
    {
        var a = Strength;
        Align(Body.Head, Body.Head.Forward, Driver.drivingLookDirection, a * 2.5f);
        Align(Body.Head, Body.Head.Up, Up, a * 2.5f);
        Align(Body.Chest, Body.Chest.Up, Up, a * 4);
        Align(Body.Waist, Body.Waist.Up, Up, a * 4);
        Align(Body.Hips, Body.Hips.Up, Up, a * 3);
        // Points up and back from the hips. As the upper ends of thighs and lower legs turn to it,
        // the knees and feet come forward and down.
        var seat = Body.Hips.Up - Body.Hips.Forward;
        Align(Body.LeftThigh, Body.LeftThigh.Up, seat, 8);
        Align(Body.LeftLeg, Body.LeftLeg.Up, seat, 8);
        Align(Body.RightThigh, Body.RightThigh.Up, seat, 8);
        Align(Body.RightLeg, Body.RightLeg.Up, seat, 8);
        // Equal and opposite to the push on the hips, so the two stretch the spine without lifting
        // the driver.
        Body.Chest.Push(Up * 4);
        Body.Hips.Push(Down * 4);
        StopBall();
    }

    /// <summary>Applies no forces, and utters the last cry. <c>Stuffing</c> shapes the limp body.</summary>
    public override void Dead()
    {
        if (!stateChange) return;
        EndStrikes();
        var effects = actor.effectsHandeler;
        effects.UnlockVoiceBox();
        effects.TagVoice(VoiceTag.VoiceType.VoiceDeath);
        var falls = actor.deathType == Actor.DeathType.Falling;
        effects.VoiceBox(falls ? EffectsHandeler.VoiceType.DeathFalling : EffectsHandeler.VoiceType.Meh, false);
    }

    /// <summary>Applies no forces. <c>Stuffing</c> shapes the limp body.</summary>
    public override void Unconscious()
    {
        if (stateChange) EndStrikes();
    }

    /// <summary>Disarms the fists and feet of a strike that was cut short, or they would hurt whoever touches them later.</summary>
    void EndStrikes()
    {
        foreach (var part in Body.Striking)
        {
            // A strike sets damage and continuous collision when it begins, and only its resetting
            // phase clears them. A bruiser that goes limp in between may not reach that phase.
            part.SetDamage(InteractableObject.Damage.Default);
            part.PartRigidbody!.Continuous = false;
        }
    }
}
