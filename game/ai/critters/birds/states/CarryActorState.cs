/*
 * Pushes a bird that holds a bruiser towards its goal at any speed.
 */
namespace KZ.FSM.Bird;

/// <summary>The bird carries off a bruiser.</summary>
public sealed class CarryActorState(BirdFSM machine) : CarryState("CarryActor", BirdStateID.CarryActor, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        maxAttackVelocity = actorRef.maxActorAttackVelocity;
    }

    protected override void ApplyForces(Body body, Vector3 goal)
    {
        // The force is read afresh in each call, and being stuck does not raise it.
        Thrust(goal, actorRef.ActorCarryForce, Steady);
        Lift(body, goal);
        CapSpeed(body);
    }
}
