/*
 * Steers the bird along a wander route and requests another when that is used up. The actor's
 * nodesIndex is the place in the route, and SkipNode moves it on when a node is reached or takes
 * too long. Once the random duration is over, ChooseNext ends the wandering.
 */
using static KZ.Game.Critters.BirdActor;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.FSM.Bird;

/// <summary>The bird flies between random nodes for a while.</summary>
public sealed class WanderingState(BirdFSM machine) : CalmState("Wandering", BirdStateID.Wandering, machine)
{
    float TimeSinceLastNodeChange;

    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.StopAttackingTarget();
        actorRef.ChangePartGravity(false);
        SetDuration(actorRef.MinWanderTime, actorRef.MaxWanderTime);
        TimeSinceLastNodeChange = 0;
    }

    public override void FixedUpdateLogicServer()
    {
        // Counted before the awake check, so steps that return there still use up the time for
        // this node.
        TimeSinceLastNodeChange += Clock.Step;
        if (!BeginAwakeStep()) return;
        UpdateAnger();
        if (TimeSinceLastNodeChange > ROUTE_RECALC_TIME) SkipNode();
        // Comes after the skip above, which may have used up the last node.
        if (AtRoutesEnd)
        {
            actorRef.RouteCheck(RouteType.Wander);
            TimeSinceLastNodeChange = 0;
        }
        if (CurrentNode(actorRef).Live() is { } node)
        {
            actorRef.MoveTowardPosition(node.Transform.Position, actorRef.movementForce);
            if (HasReached(node)) SkipNode();
        }
        if (birdMachine.currTimeInState > birdMachine.maxTimeInState) ChooseNext();
        AnimateFace(TweetType.Idle);
    }

    public override void FixedUpdateLogicClient() => AnimateFlight(TweetType.Idle);

    void SkipNode() => (actorRef.nodesIndex, TimeSinceLastNodeChange) = (actorRef.nodesIndex + 1, 0);
}
