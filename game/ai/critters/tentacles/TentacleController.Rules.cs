/*
 * Decides once a frame what the tentacle does with its catch and when its state ends.
 * UpdateTentacle counts the timers down, rebuilds hasObject from the segments' grips, runs the
 * rule of the current state, and then holds the catch or forgets grabbedObject. Rules act through
 * SetState, which also draws a new stateTimer. OnFrame must copy state to lastState before the
 * call, because comparing the two decides whether the segments are told.
 */
using State = TentacleControllerState;

// The rules of each state, which run once a frame.
partial class TentacleController
{
    /// <summary>The common rule of both attacks.</summary>
    public void AttackingTarget()
    {
        if (hasObject) DragOrFlail();
        // Keeps the state that DragOrFlail has just set from being replaced below.
        if (hasObject) return;
        if (stateTimer == 0) SetState(State.Idle, idleTime);
        // Without a target, this wins over the Idle set just above.
        if (targetedTarget == null) Flail();
    }

    public void AttackingEnvironment() => AttackingTarget();

    public void Retreating()
    {
        if (stateTimer == 0) SetState(State.Idle, idleTime);
    }

    /// <summary>Empty, because a shrug lasts until the state is set again.</summary>
    public void Shruging() { }

    void UpdateTentacle()
    {
        hasObject = false;
        stateTimer = Math.Max(stateTimer - Clock.Delta, 0);
        releaseTimer -= Clock.Delta;
        if (!UpdateCatch()) return;
        switch (state)
        {
            case State.Idle: Idling(); break;
            case State.AttackingTarget: AttackingTarget(); break;
            case State.AttackingEnviroment: AttackingEnvironment(); break;
            case State.Retreting: Retreating(); break;
            case State.Flailing: Flailing(); break;
            case State.Shrugging: Shruging(); break;
        }
        if (hasObject) Hold();
        else grabbedObject = null;

        // Only changes within this method are passed on, not those between two frames.
        if (state == lastState) return;
        for (var i = 0; i < segments.Length && segments[i].Live() is { } segment; i++) segment.OnStateChanged(state);
    }

    /// <summary>Updates the catch from the segments' grips. False when a segment is missing, or a grip is empty.</summary>
    bool UpdateCatch()
    {
        foreach (var segment in segments)
        {
            if (segment == null) return false;
            hasObject |= segment.hasGrip;
            if (!segment.hasGrip || segment.joint == null) continue;
            targetedTarget = segment.joint.Connected;
            if (targetedTarget == null) return false;
            objectIsActor = targetedTarget.GameObject.Layer == actorLayer;
        }
        return true;
    }

    void Idling()
    {
        if (stateTimer == 0)
        {
            // With targetedAttackChance 40 and IdleToFlail 25, 40% attack a target; of the other
            // 60%, three quarters attack the environment (45% in all) and a quarter flail (15%).
            if (Dice.Shared.Range(0, 100f) <= targetedAttackChance) SetState(State.AttackingTarget, attackTime);
            else if (Dice.Shared.Range(0, 100f) >= IdleToFlail) SetState(State.AttackingEnviroment, attackTime);
            else SetState(State.Flailing, flailTime);
        }
        if (hasObject) DragOrFlail();
    }

    void Flailing()
    {
        if ((flailInterestTimer -= Clock.Delta) <= 0) FindNewFlailTarget();
        if (hasObject && WantsToDrag()) SetState(State.Retreting, retreatingTime);
        // Reads the timer after a drag has renewed it, so an expired flail does not normally
        // cancel the retreat.
        if (stateTimer == 0) SetState(State.Idle, idleTime);
    }

    void DragOrFlail()
    {
        if (!WantsToDrag())
        {
            Flail();
            return;
        }
        releaseTimer = Varied(DragReleaseChanceTimer);
        SetState(State.Retreting, retreatingTime);
    }

    void Flail()
    {
        releaseTimer = Varied(FlailReleaseChanceTimer);
        SetState(State.Flailing, flailTime);
    }

    void Hold()
    {
        objectHeldTimer += Clock.Delta;
        // Rolled each frame once releaseTimer is used up. With targetedAttackChance 60 and
        // releaseTargetChance 20, the roll runs up to 120 and lets go in about half of the frames.
        var bored = releaseTimer <= 0 && targetedAttackChance <= Dice.Shared.Range(0, releaseTargetChance + 100);
        if (bored || objectHeldTimer >= ForceReleaseTime) ReleaseTarget();
    }

    /// <summary>
    /// The roll starts at 50, so a chance of 80 less 10 gives 70 and succeeds 40% of the time; a
    /// difference below 50 leaves only the holding time.
    /// </summary>
    bool WantsToDrag() => Dice.Shared.Range(50, 100f) <= targetedAttackChance - forgivePlayerChance || objectHeldTimer >= dragToDepthsTime;

    float Varied(float seconds) => seconds + Dice.Shared.Range(-ReleaseTimerVariance, ReleaseTimerVariance);
}
