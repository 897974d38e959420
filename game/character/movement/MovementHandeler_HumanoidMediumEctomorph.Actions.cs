namespace Voriz;

// Punches, headbutts, kicks, grabs and gestures. The driver calls these in every step for as long as a phase of the action lasts.
partial class MovementHandeler_HumanoidMediumEctomorph
{
    /// <summary>
    /// The height above the chest at which a hand stops pushing a bruiser up, and the metres below it over which the push fades.
    /// </summary>
    const float LiftTop = 0.8f, LiftFade = 1.2f;

    Vector3 _smoothReachLeft, _smoothReachRight;
    double _smoothReachLeftTime = -1, _smoothReachRightTime = -1;

    Collider? UpperTarget => actor.targetingHandeler.upperIntrest;
    Collider? LowerTarget => actor.targetingHandeler.lowerIntrest;

    /// <summary>The point that a blow without a target is aimed at.</summary>
    Vector3 Ahead => Body.Chest.Position + Body.Chest.Forward + Body.Chest.Up * 0.5f;

    public override void HeadActionReadying()
    {
        var target = UpperTarget;
        var head = Body.Head.Position;
        var direction = Maths.Direction((target != null ? target.ClosestPoint(head) : Ahead) - head);
        var back = target != null && Vector3.Distance(target.Transform.Position, head) <= 1 ? -14 : -10;
        Body.Chest.Push(direction * 8 * Effort);
        Body.Head.Push(direction * back * Effort);
    }

    public override void HeadActionHeadbutting()
    {
        Body.Head.SetDamage(InteractableObject.Damage.Headbutt);
        var target = UpperTarget;
        var head = Body.Head.Position;
        var direction = Maths.Direction((target != null ? target.ClosestPoint(head) : Ahead) - head);
        if (target == null) Body.Chest.Push(direction * -20 * Effort);
        else if (Vector3.Distance(target.Transform.Position, head) > 1) Body.Chest.Push(direction * -10 * Effort);
        // The head moves by 0.8 m in a step. Without continuous collision it would appear inside the victim, and hit every part at once.
        Body.Head.PartRigidbody!.Continuous = true;
        Body.Head.Push(direction * 30 * Effort);
    }

    public override void HeadActionResetting() => Body.Head.SetDamage(InteractableObject.Damage.Default);

    public override void ArmActionReadying(Side side)
    {
        var (arm, forearm, _) = Body.Arm(side);
        Align(arm, arm.Up, Outwards(side), 20, Quick);
        Align(forearm, forearm.Up, -Body.Chest.Forward, 20, Quick);
    }

    public override void ArmActionPunching(Side side)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        hand.SetDamage(InteractableObject.Damage.Punch);
        hand.PartRigidbody!.Continuous = forearm.PartRigidbody!.Continuous = true;

        var target = UpperTarget;
        var direction = Maths.Direction((target != null ? target.ClosestPoint(hand.Position) : Ahead) - hand.Position);
        var force = target == null ? 30 : Vector3.Distance(target.Bounds.Centre, arm.Position) > 1.2f ? 40 : 50;
        arm.Push(direction * -20 * Effort);
        hand.Push(direction * force * Effort);
    }

    public override void ArmActionPunchResetting(Side side)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        arm.SetDamage(InteractableObject.Damage.Default);
        forearm.SetDamage(InteractableObject.Damage.Default);
        hand.SetDamage(InteractableObject.Damage.Default);
        hand.PartRigidbody!.Continuous = forearm.PartRigidbody!.Continuous = false;

        var outward = Outwards(side) * 0.5f;
        Align(arm, arm.Up, outward + Body.Chest.Forward, 2, Quick);
        Align(forearm, forearm.Up, outward - Body.Chest.Forward, 2, Quick);
    }

    public override void ArmActionElbowing(Side side)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        arm.SetDamage(InteractableObject.Damage.Punch);
        forearm.SetDamage(InteractableObject.Damage.Punch);

        var target = UpperTarget;
        var aim = target != null ? target.ClosestPoint(arm.Position) : Body.Chest.Position - Body.Chest.Forward;
        var direction = Maths.Direction(aim - arm.Position);
        var force = target == null || Vector3.Distance(target.Bounds.Centre, arm.Position) > 1.2f ? 30 : 40;
        forearm.Push(direction * force * Effort);
        hand.Push(direction * -20 * Effort);
    }

    public override void ArmActionElbowResetting(Side side)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        arm.SetDamage(InteractableObject.Damage.Default);
        forearm.SetDamage(InteractableObject.Damage.Default);
        hand.SetDamage(InteractableObject.Damage.Default);
        Align(arm, arm.Up, Body.Chest.Forward, 10, Quick);
        Align(forearm, forearm.Up, -Body.Chest.Forward, 10, Quick);
    }

    /// <summary>Raises both arms, except one that punches or grabs.</summary>
    public override void ArmActionCheering()
    {
        if (!Driver.leftGrab && !Driver.leftPunch) Raise(Side.Left);
        if (!Driver.rightGrab && !Driver.rightPunch) Raise(Side.Right);

        void Raise(Side side)
        {
            var (arm, forearm, _) = Body.Arm(side);
            Align(arm, arm.Up, Outwards(side) * 0.5f - Body.Waist.Up - Driver.direction * 0.125f, 8, Quick);
            Align(forearm, forearm.Up, -Body.Waist.Up, 8, Quick);
        }
    }

    /// <summary>
    /// Reaches with an empty hand, and lifts what a full one holds. <see cref="CollisionHandeler"/> closes the hand on contact.
    /// </summary>
    public override void ArmActionGrabbing(Side side)
    {
        var hand = Body.Grab(side);
        if (!hand.Holds) Reach(side);
        else if (Driver.lift && hand.Rigidbody != null) Lift(side, hand.Rigidbody, hand.Interactable);
    }

    void Reach(Side side)
    {
        var (arm, _, hand) = Body.Arm(side);
        var target = UpperTarget;
        if (target == null)
        {
            if (Maths.Angle(Driver.direction, Body.Chest.Forward) >= 45) return;
            var ahead = Driver.direction;
            if (actor.actorState is Actor.ActorState.Climb or Actor.ActorState.Swim) ahead += Up * 0.5f;
            arm.Push(ahead * -5 * Effort);
            hand.Push(ahead * 5 * Effort);
            return;
        }

        var direction = Maths.Direction(target.ClosestPoint(hand.Position) - hand.Position);
        if (Driver.liftSelf) direction += Up;
        direction = SmoothReach(side, direction + Driver.rawDirection * 0.5f);
        var distance = Vector3.Distance(target.Bounds.Centre, arm.Position);
        var force = distance > 1 || Status.stamina <= 10 ? 10 : distance > 0.8f ? 15 : 30;
        var strength = Effort * KZMovementTuning.GrabReachForce;
        arm.Push(direction * -10 * strength);
        hand.Push(direction * force * strength);
    }

    void Lift(Side side, Body held, InteractableObjectData? record)
    {
        var (arm, forearm, hand) = Body.Arm(side);
        var isBruiser = record is { partOfRagdoll: true };
        var force = isBruiser ? 80 : Math.Clamp(MathF.Sin(held.Mass / 800) * 200, 0, 25);
        var overhead = Up + Body.Chest.Forward * 0.8f;
        Align(arm, -arm.Up, overhead, 4);
        Align(forearm, -forearm.Up, overhead, 4);
        if (!Driver.onGround) return;
        // At full force the lifted bruiser would shoot up, tear its carrier off the ground and come down on it.
        if (isBruiser) force *= Math.Clamp((Body.Chest.Position.Y + LiftTop - hand.Position.Y) / LiftFade, 0, 1);
        Body.Ball.Impulse(Down * force * 1.01f);
        Body.Chest.Impulse(Up * force * 1.01f);
        held.Push(Up * force, PushKind.Impulse);
        arm.Impulse(Down * force);
    }

    /// <summary>
    /// Smooths the direction of a reach, so that the hand follows a moving target with a little lag. A new reach starts at once.
    /// </summary>
    Vector3 SmoothReach(Side side, Vector3 target)
    {
        ref var last = ref side == Side.Left ? ref _smoothReachLeft : ref _smoothReachRight;
        ref var time = ref side == Side.Left ? ref _smoothReachLeftTime : ref _smoothReachRightTime;
        var share = Math.Clamp(KZMovementTuning.GrabReachSmoothing, 0, 1);
        last = time < 0 || Clock.StepNow - time > 0.1 ? target : last + (target - last) * share;
        time = Clock.StepNow;
        return last;
    }

    public override void LegActionReadying(Side side)
    {
        var (thigh, leg, _) = Body.Leg(side);
        // Drawing up the knee and bending it leaves room for the swing of the kick.
        Align(thigh, thigh.Up, -Body.Hips.Forward, 10, Quick);
        Align(leg, leg.Up, Body.Hips.Up + Body.Hips.Forward * 0.5f, 10, Quick);
    }

    public override void LegActionKicking(Side side)
    {
        var (thigh, leg, foot) = Body.Leg(side);
        leg.SetDamage(InteractableObject.Damage.Kick);
        thigh.SetDamage(InteractableObject.Damage.Kick);
        leg.PartRigidbody!.Continuous = true;

        var bothFeet = Driver.leftKick && Driver.rightKick;
        var target = LowerTarget;
        if (target == null)
        {
            thigh.Push(Body.Chest.Forward * -20 * Effort);
            foot.Push(Body.Chest.Forward * (bothFeet ? 25 : 30) * Effort);
            return;
        }

        var direction = Maths.Direction(target.ClosestPoint(foot.Position) - foot.Position);
        var lean = direction * 2 + Up * 4;
        Body.Ball.Push(-lean * Effort);
        Body.Hips.Push(lean * Effort);
        var far = Vector3.Distance(target.Bounds.Centre, foot.Position) > 1;
        // The lower leg is what hits. It has to fly along, or the kick has no weight.
        thigh.Push(direction * -4 * Effort);
        leg.Push(direction * 13 * Effort);
        foot.Push(direction * (far || bothFeet ? 20 : 30) * Effort);
    }

    public override void LegActionResetting(Side side)
    {
        var (thigh, leg, _) = Body.Leg(side);
        leg.SetDamage(InteractableObject.Damage.Default);
        thigh.SetDamage(InteractableObject.Damage.Default);
        leg.PartRigidbody!.Continuous = false;
    }

    public override void Emote()
    {
        if (emoteTime <= 0) return;
        emoteTime -= Clock.Step;
        if (emoteType != EmoteType.Laugh) return;
        Body.Head.Push(Shake());
        Body.Chest.Push(Shake());
        Body.LeftArm.Push(Shake());
        Body.RightArm.Push(Shake());

        static Vector3 Shake() => new(Dice.Range(-1f, 1f), Dice.Range(-1f, 1f), Dice.Range(-1f, 1f));
    }
}
