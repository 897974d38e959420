namespace KZ.FSM.Bird;

/// <summary>The bird falls and lies still. Then it gets all its health back, and attacks its last target if that is still near.</summary>
public sealed class UnconciousState(BirdFSM machine) : BirdFSMState("Unconcious", BirdStateID.Unconscious, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.StopAttackingTarget();
        actorRef.ChangePartGravity(true);
        SetDuration(1, actorRef.maxUnconsciousTime);
    }

    public override void FixedUpdateLogicServer()
    {
        AddTime();
        actorRef.BreakJoint();
        if (birdMachine.currTimeInState < birdMachine.maxTimeInState) return;
        actorRef.health = actorRef.maxHealth;
        var stillThere = actorRef.targetPart != null && DistanceTo(actorRef.targetPart.Position) <= actorRef.reviveSearchDistance;
        if (stillThere) actorRef.ResetTweetTime();
        actorRef.Change(stillThere ? BirdStateID.AttackActor : BirdStateID.Idle);
    }

    public override void FixedUpdateLogicClient() => actorRef.BlinkCheck();
}
