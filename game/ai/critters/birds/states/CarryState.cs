using static KZ.Game.Critters.BirdActor;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.FSM.Bird;

/// <summary>The base of states in which a bird carries something to a drop node. It lets go there, or wherever it gets stuck.</summary>
public abstract class CarryState(string name, BirdStateID id, BirdFSM machine) : AngryState(name, id, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.RouteCheck(RouteType.Carrying);
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        if (actorRef.GrabbedItem == null) actorRef.Change(BirdStateID.Wandering);
        if (CurrentNode(actorRef).Live() is not { } node || actorRef.body == null) return;
        ApplyForces(actorRef.body, node.Transform.Position);
        KeepFlying();
        if (actorRef.dropNode == null) return;

        var there = HasReached(actorRef.dropNode);
        if (!there && HasReached(node) && !AtRoutesEnd) GoToNextNode();
        if (there || actorRef.TimeSinceLastNode > STOP_CARRY_TIME) actorRef.BreakJoint();
    }

    /// <summary>Applies the forces of a step.</summary>
    protected abstract void ApplyForces(Body body, Vector3 goal);

    protected void Lift(Body body, Vector3 goal)
    {
        if (goal.Y > body.Position.Y) body.Push(Vector3.UnitY * actorRef.upForce, PushKind.Velocity);
    }

    protected void CapSpeed(Body body)
    {
        if (SquaredSpeed - maxAttackVelocity is > 0 and var excess) body.Push(Maths.Direction(body.Velocity) * -excess);
    }
}
