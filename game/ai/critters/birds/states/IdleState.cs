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
        if (!Breathes()) return;
        Brood();
        if (actorRef.TimeSinceLastNode > ROUTE_RECALC_TIME)
        {
            if (AtRoutesEnd) actorRef.idleNode = null;
            else MoveOn();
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
            if (!arrived && HasReached(CurrentNode(actorRef)) && !AtRoutesEnd) MoveOn();
            if (CurrentNode(actorRef).Live() is { } node) actorRef.MoveTowardPosition(node.Transform.Position, actorRef.movementForce);
        }
        Face(TweetType.Idle);
    }
}
