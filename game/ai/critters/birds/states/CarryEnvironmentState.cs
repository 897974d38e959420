/*
 * Pushes a bird that holds a toy only while it is below its speed limit, and harder while it makes
 * little headway.
 */
namespace KZ.FSM.Bird;

/// <summary>The bird carries off a toy.</summary>
public sealed class CarryEnvironmentState(BirdFSM machine) : CarryState("CarryEnvironment", BirdStateID.CarryEnvironemnt, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        // Both start equal: three stuck calls of BoostIfStuck add 0.3, and the first call with
        // progress returns to this value.
        currentAttackForce = baseAttackForce = actorRef.envAttackForce;
        maxAttackVelocity = actorRef.maxEnvAttackVelocity;
    }

    protected override void ApplyForces(Body body, Vector3 goal)
    {
        if (SquaredSpeed < maxAttackVelocity)
        {
            BoostIfStuck();
            Thrust(goal, currentAttackForce, Steady);
        }
        CapSpeed(body);
        Lift(body, goal);
    }
}
