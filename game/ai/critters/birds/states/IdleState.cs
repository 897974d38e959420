/*
 * Flies a route to idleNode and changes to Perch once the bird is within the perch's radius and
 * HasGround agrees. Until then the steps push it towards the current route node. A null idleNode
 * is the signal to ask RouteCheck for a new route.
 */
using static KZ.Game.Critters.BirdActor;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.FSM.Bird;

/// <summary>The bird flies to a random perch.</summary>
public sealed class IdleState(BirdFSM machine) : CalmState("Idle", BirdStateID.Idle, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.StopAttackingTarget();
        actorRef.ChangePartGravity(false);
        actorRef.SetDamageModifier(InteractableObject.Damage.Critter);
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        UpdateAnger();
        if (actorRef.TimeSinceLastNode > ROUTE_RECALC_TIME)
        {
            // Clearing idleNode makes the null check below request a route in this same step;
            // earlier on the route, skipping one node is enough.
            if (AtRoutesEnd) actorRef.idleNode = null;
            else GoToNextNode();
        }
        if (actorRef.idleNode == null) actorRef.RouteCheck(RouteType.Idle);
        if (actorRef.idleNode.Live() is not { } perch) return;

        var arrived = DistanceTo(perch.Transform.Position) <= perch.radius;
        if (arrived && HasGround(3))
        {
            actorRef.Change(BirdStateID.Perch);
        }
        else
        {
            if (!arrived && HasReached(CurrentNode(actorRef)) && !AtRoutesEnd) GoToNextNode();
            if (CurrentNode(actorRef).Live() is { } node) actorRef.MoveTowardPosition(node.Transform.Position, actorRef.movementForce);
        }
        AnimateFace(TweetType.Idle);
    }
}
