/*
 * Runs the random behaviour of a crane from the round's start event. Changes of the hook, the
 * arm's aim and the base each form a chain, in which a change draws a new value and schedules its
 * own successor. The arm is steered only through the crane's targetPosition, which the crane
 * follows by itself and a repeated check for other cranes shifts. The physics step moves base and
 * hook, on the server only, and restarts the chains once the tip has spent too long far out.
 */
using Skein.Components;
using Wire;

/// <summary>Drives a <see cref="Crane"/> at random: moves its base, aims its arm, spins its hook, and avoids other cranes.</summary>
public sealed class Crane_RandomPointMover : Component
{
    public enum BaseState { idle, moveForwards, moveBackwards }

    public enum HookState { idle, rotateLeft, rotateRight }

    const float ThrottleRate = 0.5f, BumpRadius = 2, BackingOff = 10;

    public Crane? crane;

    /// <summary>Range of the seconds between two changes of each kind.</summary>
    public float stateChangeDelayMin, stateChangeDelayMax;

    /// <summary>Centre of the random aims.</summary>
    public Transform? armMovementCenterPoint;

    public float armMovementRadius;

    /// <summary>Distance from its start at which the base stops for good.</summary>
    public float maxDistanceBaseCanMove;

    public float baseMovementSpeed;
    public BaseState baseState;
    public float hookForceMin, hookForceMax;
    public HookState hookState;

    /// <summary>Distance between the tip and the base's start, and the seconds at it, after which all movements are drawn again.</summary>
    public float distanceToOrigin, timeAllowedAtDistance;

    /// <summary>
    /// The last field is a signed share of baseMovementSpeed, from -1 for full speed backwards to 1
    /// for full speed forwards.
    /// </summary>
    float distanceTimer, hookRotationForce, adjustedBaseMovementSpeed;
    RayHit[]? sphereCastResults;
    Vector3 startPosition;

    public void GameStarted()
    {
        ChangeAll();
        Repeat(BumpCheck, 1, 0.2f);
        if (crane != null && crane.lowerHalf != null) startPosition = crane.lowerHalf.Position;
        sphereCastResults = new RayHit[64];
    }

    public void ChangeHookState()
    {
        // The upper bound is excluded, so 0 to 2 covers the three states; a new state needs a
        // wider range.
        hookState = (HookState)Dice.Shared.Range(0, 3);
        if (hookState != HookState.idle) hookRotationForce = Dice.Shared.Range(hookForceMin, hookForceMax);
        Again(ChangeHookState);
    }

    public void ChangeCraneArmPosition()
    {
        // Returning here schedules no successor, so the arm's chain rests until ChangeAll starts
        // it again.
        if (armMovementCenterPoint == null || crane == null) return;
        crane.targetPosition = (armMovementCenterPoint.Position + Dice.Shared.InSphere() * armMovementRadius) with { Y = 0 };
        Again(ChangeCraneArmPosition);
    }

    public void ChangeCraneBasePosition()
    {
        baseState = (BaseState)Dice.Shared.Range(0, 3);
        Again(ChangeCraneBasePosition);
    }

    /// <summary>Moves the aim inwards, once for each part of another crane along the arm.</summary>
    public void BumpCheck()
    {
        if (crane == null || crane.machineDeck == null || crane.armTip.Live() is not { } tip || sphereCastResults is null) return;
        var inwards = Maths.Direction((crane.machineDeck.Position - tip.Position) with { Y = 0 });
        if (inwards == Vector3.Zero) return;
        // The buffer is reused, so only the hits counted by this cast may be read. Each matching
        // hit adds its own shift: with a delta of 0.02, three colliders move the aim by 3 * 0.2 =
        // 0.6.
        foreach (var hit in sphereCastResults.AsSpan(0, Physics.SphereCast(tip.Position, BumpRadius, inwards, sphereCastResults)))
        {
            var root = hit.Collider.Transform.Root;
            // Other cranes are recognised by the name of their root object, so renaming it turns
            // avoidance off.
            if (root != tip.Transform.Root && root.Name.Contains("Crane", StringComparison.Ordinal))
                crane.targetPosition += inwards * (Clock.Delta * BackingOff);
        }
    }

    protected override void OnStarted()
    {
        (baseState, hookState) = (BaseState.idle, HookState.idle);
        NetRoundOrganiser.Instance.Live()?.OnGameStart += GameStarted;
    }

    protected override void OnStep()
    {
        if (!NetworkServer.active || crane == null || crane.lowerHalf.Live() is not { } bogie) return;
        Throttle(bogie);
        bogie.MoveTo(bogie.Position + bogie.Transform.Forward * (adjustedBaseMovementSpeed * baseMovementSpeed * Clock.Step));
        if (crane.hook != null && hookState != HookState.idle)
            crane.hook.Twist(Vector3.UnitY * (hookState == HookState.rotateRight ? hookRotationForce : -hookRotationForce),
                PushKind.Velocity);

        // Coming back within the distance pauses the timer without clearing it, so separate stays
        // add up.
        if (crane.armTip == null || Vector3.Distance(crane.armTip.Position, startPosition) < distanceToOrigin) return;
        if ((distanceTimer += Clock.Step) < timeAllowedAtDistance) return;
        // Pending changes must go first, since ChangeAll schedules new ones and each chain would
        // otherwise run twice.
        CancelLater(ChangeHookState);
        CancelLater(ChangeCraneArmPosition);
        CancelLater(ChangeCraneBasePosition);
        ChangeAll();
        distanceTimer = 0;
    }

    protected override void OnDestroyed() => NetRoundOrganiser.Instance.Live()?.OnGameStart -= GameStarted;

    /// <summary>
    /// Changes the speed share gradually: at 0.5 a second, standstill to full speed takes 2
    /// seconds. Past the permitted distance, a drawn movement is turned back to idle, and the base
    /// coasts to a halt.
    /// </summary>
    void Throttle(Body bogie)
    {
        const float change = ThrottleRate * Clock.Step;
        if (baseState == BaseState.idle) adjustedBaseMovementSpeed -= Math.Sign(adjustedBaseMovementSpeed) * change;
        else if (Vector3.Distance(bogie.Position, startPosition) > maxDistanceBaseCanMove) baseState = BaseState.idle;
        else adjustedBaseMovementSpeed += baseState == BaseState.moveForwards ? change : -change;
        adjustedBaseMovementSpeed = Math.Clamp(adjustedBaseMovementSpeed, -1, 1);
    }

    void ChangeAll()
    {
        ChangeHookState();
        ChangeCraneArmPosition();
        ChangeCraneBasePosition();
    }

    void Again(Action change) => Later(change, Dice.Shared.Range(stateChangeDelayMin, stateChangeDelayMax));
}
