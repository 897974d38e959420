/*
 * Turns stick and buttons into a direction, intention flags such as run and jump, and the actor's
 * state, which the targeting and damage code read in turn. The checks override steps of the base
 * class and speak to each other through shared fields, chiefly timers that count by Clock.Step. A
 * jump, for instance, sets groundCheckDelay so that GroundCheck lets the bruiser leave the floor,
 * and lowers fallTimer so that FallCheck calls it a fall later. Driving has its own path:
 * SetDriveTarget begins it, and DriveCheck holds the Drive state until jump is pressed and
 * released.
 */
namespace Voriz;

/// <summary>
/// The driver of a player's bruiser, and of every puppet that a script controls. It reads the named inputs of the input state.
/// </summary>
public sealed partial class ControlHandeler_Human(Actor actor) : ControlHandeler(actor)
{
    /// <summary>Seconds for which jump must be held before a bruiser that stands still sits down.</summary>
    const float SIT_DELAY = 0.5f;

    static readonly string[] ReviveInputs = ["Jump", "Duck", "Kick", "Lift", "LeftGrab", "RightGrab"];

    /// <summary>
    /// idleTimeMod is the value to which idleTimer returns at an input. sitDelay holds the seconds
    /// left until a held jump seats the bruiser, and sinceGround the seconds since it last stood.
    /// </summary>
    float idleTimeMod, sitDelay, sinceGround;

    IControlHandeler_DriveTarget? driveTarget;
    float driveReleaseDelay;
    bool prepForRelease;

    BodyHandeler Body => actor.bodyHandeler;
    MovementHandeler Movement => actor.movementHandeler;
    StatusHandeler Status => actor.statusHandeler;
    static Dice Dice => Dice.Shared;

    bool HoldsBruiser => Body.leftGrabInteractable is { partOfRagdoll: true } || Body.rightGrabInteractable is { partOfRagdoll: true };

    bool InAir => actor.actorState is Actor.ActorState.Jump or Actor.ActorState.Fall;

    protected override void DirectionCheck()
    {
        rawDirection = Vector3.Zero;
        var wanted = new Vector3(GetAnalogInput("HoriMove"), 0, GetAnalogInput("VertMove"));
        // A burning bruiser enters even with the stick centred, so it can't stand still. With no
        // input and no fire, direction keeps its last value and only rawDirection becomes zero.
        if (wanted != Vector3.Zero || burning)
        {
            if (burning) wanted = Panic(wanted);
            // Only longer vectors are cut, so a half-pushed stick keeps its half strength.
            if (wanted.LengthSquared() > 1) wanted = Vector3.Normalize(wanted);
            rawDirection = wanted with { Y = 0 };
            if (rawDirection != Vector3.Zero) direction = Vector3.Normalize(rawDirection);
        }
        Look();
    }

    /// <summary>Lets a burning bruiser run about with its arms up and its hands open.</summary>
    Vector3 Panic(Vector3 wanted)
    {
        run = true;
        Movement.ArmActionCheering();
        Body.ResetLeftGrab();
        Body.ResetRightGrab();
        wanted = wanted * 0.75f + Dice.Direction();
        // Overshoots, by turning twice as far as was asked for.
        return Vector3.Transform(wanted, Maths.FromTo(direction, wanted));
    }

    void Look()
    {
        var target = actor.targetingHandeler.upperIntrest;
        if (target != null)
        {
            var eyes = Body.Head.PartCollider!.Bounds.Centre;
            lookDirection = target.ClosestPoint(eyes) - eyes;
        }
        else if (actor.actorState != Actor.ActorState.Idle)
        {
            // An idle bruiser without a target keeps its lookDirection, so the random glance from
            // IdleCheck lasts.
            lookDirection = direction + new Vector3(0, 0.2f, 0);
        }
    }

    protected override void GroundCheck()
    {
        // Whoever falls across a step touches it with the belly alone, and would lie there for as long as the stick is held.
        var touches = Body.TouchesGround || (actor.actorState == Actor.ActorState.Fall && Body.LiesOnBelly);
        // groundCheckDelay runs down only while something touches the ground, in the last branch.
        // After a jump has set it to 0.1, the bruiser therefore needs a tenth of a second of
        // contact before it stands again.
        var stands = touches && groundCheckDelay <= 0;
        sinceGround = stands ? 0 : sinceGround + Clock.Step;
        // Otherwise the bruiser would start to climb by the limp one that it drags, at every hop.
        onGround = stands || (groundCheckDelay <= 0 && sinceGround < HopTime && HoldsBruiser);
        if (onGround)
        {
            swimCheckDelay = 0.2f;
            if (grabJumpCounter > 0) grabJumpCounter -= 2 * Clock.Step;
        }
        else if (touches)
        {
            groundCheckDelay -= Clock.Step;
            if (grabJumpCounter > 0) grabJumpCounter -= 0.5f * Clock.Step;
        }
    }

    protected override void SwimCheck() => TestForWater();

    protected override void FallCheck()
    {
        // Otherwise a swimmer would change between falling and swimming in every step.
        if (onGround || inWater)
        {
            fallTimer = 0;
            return;
        }
        // Hanging holds the timer at zero, below both limits, so the state stays as it is. Up to
        // 0.1 seconds off the ground change nothing either, which hides small steps.
        if (Hangs) fallTimer = 0;
        else if (fallTimer < 100) fallTimer += Clock.Step;

        if (actor.actorState == Actor.ActorState.Fall) return;
        if (fallTimer >= 0.6f) actor.actorState = Actor.ActorState.Fall;
        else if (fallTimer > 0.1f) actor.actorState = Actor.ActorState.Jump;
    }

    protected override void RunCheck()
    {
        // A landing from Jump passes through Fall first, and the next call makes it Run or Stand.
        // A staggering blow sets applyedForce to exactly 0.5, which isn't enough to run. A seated
        // bruiser stays Idle unless it runs.
        if (actor.actorState == Actor.ActorState.Jump) actor.actorState = Actor.ActorState.Fall;
        else if (actor.applyedForce > 0.5f && rawDirection != Vector3.Zero) actor.actorState = Actor.ActorState.Run;
        else if (actor.actorState != Actor.ActorState.Idle) actor.actorState = Actor.ActorState.Stand;
    }

    protected override void JumpRunCheck()
    {
        var held = GetDigitalInput("Jump");
        var crouching = duck || kickDuck;
        var holdsBoth = Body.leftGrabJoint != null && Body.rightGrabJoint != null;
        var holdsAny = Body.leftGrabJoint != null || Body.rightGrabJoint != null;

        if (jumpDelay > 0) jumpDelay -= Clock.Step;
        if (GetDigitalInputJustDown("Jump")) jumpTimer = 0;
        if (Status.stamina <= 10 || (actor.lastActorState == Actor.ActorState.Stand && rawDirection == Vector3.Zero)) run &= idle;

        // Holding jump runs, and the run lasts a second longer than the press.
        if (held && (!crouching || holdsBoth))
        {
            // With enough stamina, a press of 0.6 seconds both runs and, on release, jumps. One of
            // a full second only runs, because the jump below allows at most 0.8.
            if (jumpTimer > 0.4f && Status.stamina >= 10) StartRun();
            jumpTimer += Clock.Step;
        }
        else if (runTimer >= 0)
        {
            runTimer -= Clock.Step;
        }
        else
        {
            runTimer = 0;
            run &= idle;
        }
        if (GetDigitalInput("Run") && !crouching && Status.stamina >= 10 && rawDirection != Vector3.Zero) StartRun();

        // A short press jumps when the button is released.
        if (crouching && !holdsAny) jump = false;
        else if (!GetDigitalInputJustUp("Jump")) jump = false;
        else if (jumpTimer <= 0.8f && !crouching)
        {
            // The flag is set even when the delay or the air forbids the take-off, and lasts until
            // the next check clears it.
            jump = true;
            if (jumpDelay <= 0 && !InAir) StartJump();
        }

        // Renewed in each step of an airborne crouch, so the full 0.8 seconds start only when the
        // crouch or the flight ends.
        if (crouching && InAir) jumpDelay = 0.8f;
        // Has to come last, since the lines above clear the jump flag that a drop kick sets.
        DropKickCheck(held);
    }

    void DropKickCheck(bool jumpHeld)
    {
        var dives = GetDigitalInput("Duck") || GetDigitalInput("Kick");
        if (!dives) canDive = true;
        if (!jumpHeld || !dives)
        {
            dropkickFix = false;
            return;
        }
        // Duck or kick must join jump within 0.4 seconds of the press. After take-off, dropkickFix
        // blocks a second one until jump or both dive buttons are up; the timer alone wouldn't, as
        // it stands still during a crouch.
        if (dropkickFix || jumpTimer > 0.4f) return;
        jump = true;
        runTimer = 10;
        if (jumpDelay > 0 || InAir) return;
        jumpDelay = 0.4f;
        groundCheckDelay = 0.1f;
        canDive = false;
        dropkickFix = true;
        actor.actorState = Actor.ActorState.Jump;
    }

    void StartRun()
    {
        run = true;
        runTimer = 1;
        // Follows the direction in each running step, so a slide keeps the last one.
        slideDirection = direction;
    }

    void StartJump()
    {
        jumpDelay = 0.8f;
        // From zero this gives -0.4, so a jump becomes a fall after a second in the air, where
        // stepping off an edge takes 0.6.
        fallTimer -= 0.4f;
        groundCheckDelay = 0.1f;
        actor.actorState = Actor.ActorState.Jump;
    }

    protected override void IdleCheck()
    {
        // Each press counts from zero, or every other jump would start from the seat.
        if (!GetDigitalInput("Jump")) sitDelay = SIT_DELAY;
        // The reset above must precede this return, or a release in mid-air would leave an old
        // count in sitDelay.
        if (InAir || leftKick || rightKick || kickDuck || headbutt || duck) return;

        if (!GetDigitalInputJustUp("Jump") && !AnyInputDown && Status.lastHealth < Status.health)
        {
            if (idleTimer < 30) idleTimer = Math.Clamp(idleTimer + Clock.Step, -60, 30);
            if (idleTimer >= 10 && Dice.Range(1, 400) == 1)
                lookDirection = new Vector3(Dice.Range(-1f, 1f), Dice.Range(-0.2f, 1f), Dice.Range(-1f, 1f));
            if (idleTimer >= 20) actor.actorState = Actor.ActorState.Idle;
        }
        else if (GetDigitalInput("Jump"))
        {
            sitDelay -= Clock.Step;
            // The delay also runs down while the stick is pushed, so after half a second of
            // holding jump the bruiser sits as soon as the stick is centred.
            if (sitDelay <= 0 && rawDirection == Vector3.Zero) actor.actorState = Actor.ActorState.Idle;
            idleTimer = idleTimeMod;
        }
        else if (actor.actorState == Actor.ActorState.Idle)
        {
            actor.actorState = Actor.ActorState.Stand;
            // A new start between 1 and 4 leaves 16 to 19 seconds of waiting until the limit of
            // 20.
            idleTimeMod = idleTimer = Dice.Range(1f, 4f);
        }
        else
        {
            idleTimer = idleTimeMod;
        }
    }

    protected override void IdleCheckClient()
    {
        // Starts at or above the 20 at which IdleCheck seats a bruiser, because here the state is
        // only followed, not set.
        if (actor.actorState != Actor.ActorState.Idle) idleTimer = Dice.Range(20f, 23f);
        else if (idleTimer < 30) idleTimer = Math.Clamp(idleTimer + Clock.Step, -60, 30);
    }

    public override void SetDriveTarget(IControlHandeler_DriveTarget target)
    {
        driveTarget = target;
        driving = true;
        driveReleaseDelay = 0.2f;
        // A press counts only after the delay. If jump goes down within the first 0.2 seconds, its
        // later release doesn't end the drive.
        prepForRelease = false;
        actor.actorState = Actor.ActorState.Drive;
    }

    protected override void DriveCheck()
    {
        actor.actorState = Actor.ActorState.Drive;
        if (driveReleaseDelay >= 0)
        {
            driveReleaseDelay -= Clock.Step;
            return;
        }
        if (GetDigitalInputJustDown("Jump")) prepForRelease = true;
        if (!GetDigitalInputJustUp("Jump") || !prepForRelease) return;
        // The target may have been destroyed meanwhile; the bruiser is let go all the same.
        if (EngineObject.Exists(driveTarget)) driveTarget.ReleaseDriveTarget();
        driving = false;
        direction = Vector3.Zero;
        actor.actorState = Actor.ActorState.Stand;
    }

    /// <summary>Forgets all intentions of a bruiser that is knocked out or dead.</summary>
    public override void ResetVariables()
    {
        grabJump = duck = kickDuck = lift = liftSelf = false;
        leftGrab = rightGrab = leftPunch = rightPunch = false;
        ResetStrikes();
        leftArmOverride = rightArmOverride = leftLegOverride = rightLegOverride = false;
        // Keeps JumpRunCheck from starting a jump for a second after the last reset.
        jumpDelay = 1;
        ResetClimb();
        if (Body.leftGrabJoint != null) Body.ResetLeftGrab();
        if (Body.rightGrabJoint != null) Body.ResetRightGrab();
    }

    /// <summary>Shortens a knock-out a little with each button that the player presses.</summary>
    protected override void ReviveCheck()
    {
        reviveDelay = Math.Clamp(reviveDelay - Clock.Step, 0, 1);
        if (reviveDelay > 0) return;
        foreach (var input in ReviveInputs)
        {
            // Counts releases, so holding a button gains nothing. The first match ends the search,
            // and the delay allows about two a second, which takes some 0.1 seconds off the
            // knock-out for each second of pressing.
            if (!GetDigitalInputJustUp(input)) continue;
            Status.healthDamage -= 5;
            Status.unconsciousTime -= 0.05f;
            reviveDelay = 0.5f;
            return;
        }
    }
}
