using KZ.Game;
using KZ.Game.Gameplay;
using Side = Voriz.MovementHandeler.Side;
using State = Voriz.Actor.ActorState;

namespace Voriz;

// How a computer bruiser fights: it punches the awake, carries off the unconscious, and cheers over the dead.
partial class ControlHandeler_Computer
{
    /// <summary>The distance from chest to chest at which the arms reach an enemy.</summary>
    const float ArmsReach = 1;

    /// <summary>The seconds of a punch's wind-up, strike and recovery.</summary>
    public float _windupTime = 0.2f, _punchTime = 0.1f, _resetPunchTime = 0.2f;

    /// <summary>Factors on the pause between punches and on the wait before a throw.</summary>
    public float _punchDelayModifer = 1, _liftTimerModifier = 1;

    /// <summary>Whether the bruiser stands still from the start of a wind-up to the end of the recovery.</summary>
    public bool _standsToPunch;

    float armActionDelay, leftPunchTimer, rightPunchTimer;

    bool Cheers => lift && !leftPunch && !rightPunch && !leftGrab && !rightGrab;
    float LiftTime => 0.5f * _liftTimerModifier;

    /// <summary>Reaches for the upper target with both hands, which close on what they touch.</summary>
    public void ReachOut()
    {
        leftGrab = rightGrab = true;
        Movement.ArmActionGrabbing(Side.Left);
        Movement.ArmActionGrabbing(Side.Right);
    }

    public void LetGo()
    {
        Body.ResetLeftGrab();
        Body.ResetRightGrab();
    }

    protected override void PunchGrabCheck()
    {
        if (trepar is not { Activa: true })
        {
            // The pause runs down twice in each step, and the AI profiles are tuned to that.
            if (armActionDelay > 0) armActionDelay -= Clock.Step;
            Attack();
            if (armActionDelay > 0) armActionDelay -= Clock.Step;
        }
        Punch(Side.Left, ref leftPunch, ref leftPunchTimer);
        Punch(Side.Right, ref rightPunch, ref rightPunchTimer);
        (leftArmOverride, rightArmOverride) = (leftPunch || leftGrab, rightPunch || rightGrab);
    }

    void Attack()
    {
        var enemy = Targeting.currentTargetActor;
        var aim = Targeting.actorIntrest;
        if (aim == null) leftGrab = rightGrab = false;
        if (aim == null || enemy == null || armActionDelay > 0) return;
        if (Vector3.Distance(aim.Position, Body.Chest.Position) >= ArmsReach) return;

        leftGrab = rightGrab = false;
        if (enemy.actorState == State.Unconscious)
        {
            if (grabDelay > 0) grabDelay -= Clock.Step;
            if (!KZIATrepar.Avanzada || !KZLanzamientoGrupal.Bloqueado(enemy)) ReachOut();
            return;
        }
        if (Dice.Shared.Chance(0.5f)) leftPunch = true;
        else rightPunch = true;
        armActionDelay = Dice.Shared.Range(1f, 2.5f) * _punchDelayModifer;
    }

    void Punch(Side side, ref bool punch, ref float timer)
    {
        if (!punch) return;
        timer += Clock.Step;
        if (timer < _windupTime) Movement.ArmActionReadying(side);
        else if (timer < _windupTime + _punchTime) Movement.ArmActionPunching(side);
        else if (timer < _windupTime + _punchTime + _resetPunchTime) Movement.ArmActionPunchResetting(side);
        else (punch, timer) = (false, 0);
    }

    protected override void LiftCheck()
    {
        if (trepar is { Activa: true }) return;
        DropWrongHold(Body.Grab(Side.Left));
        DropWrongHold(Body.Grab(Side.Right));

        var enemy = Targeting.currentTargetActor;
        if (enemy == null || !enemy.IsLimp)
        {
            (lift, liftTimer) = (false, LiftTime);
            LetGo();
        }
        else if (enemy.actorState == State.Dead)
        {
            (lift, liftTimer) = (true, LiftTime);
        }
        else if (Targeting.throwTarget != null)
        {
            Carry(enemy, Targeting.throwTarget.Transform.Position);
        }
        else if (KZIATrepar.Avanzada && KZLanzamientoGrupal.Senalado(enemy))
        {
            // A carrier that holds on with one hand only has no throw point, and would be dragged over the edge.
            leftGrab = rightGrab = false;
            LetGo();
        }

        if (!Cheers) return;
        Movement.ArmActionCheering();
        Agent.Destination = Body.Hips.Position;
    }

    void DropWrongHold(GrabSlot hand)
    {
        if (!hand.Holds) return;
        var wanted = Targeting.currentTargetActor != null ? Targeting.upperIntrest : null;
        if (hand.Rigidbody == null || wanted != null && hand.Rigidbody.Transform.Root != wanted.Transform.Root) hand.Release();
    }

    void Carry(Actor victim, Vector3 point)
    {
        if (KZIATrepar.Avanzada && (KZLanzamientoGrupal.Senalado(victim) || KZLanzamientoGrupal.LlevaDemasiado(victim)))
            (lift, liftTimer) = (true, 0);
        else if (Vector3.Distance(point, Body.Chest.Position) < (KZIATrepar.Avanzada ? 1.8f : 0.8f))
            (lift, liftTimer) = (true, liftTimer - Clock.Step);
        else
        {
            liftTimer = LiftTime;
            return;
        }
        // The throw point stays chosen until the next search, even when the hands are empty.
        if (liftTimer > 0 || !HoldsAny) return;

        if (trepar is not null)
        {
            KZChuteOleadas.AvisarLanzamiento(point);
            KZLanzamientoGrupal.Lanzamientos++;
        }
        if (KZIATrepar.Avanzada) KZLanzamientoGrupal.Lanzar(victim, point);
        Throw(Body.Grab(Side.Left));
        Throw(Body.Grab(Side.Right));
    }

    static void Throw(GrabSlot hand)
    {
        hand.Throw(limbGain: 40, limbLimit: 35, thingLimit: 30, GameplayModifiers.throwStrengthMul);
        hand.Release();
    }
}
