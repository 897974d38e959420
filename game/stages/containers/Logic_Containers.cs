using Skein.StateSync;

/// <summary>Spins the loads of two cranes to the left and to the right at random.</summary>
public sealed class Logic_Containers : Component
{
    public enum State { idle, rotateLeft, rotateRight }

    /// <summary>Range of the seconds between two changes for one load.</summary>
    public float stateChangeDelayMin, stateChangeDelayMax;

    /// <summary>Range of the torque in newton metres.</summary>
    public float forceMin, forceMax;

    public Body? crainARigidbody, crainBRigidbody;
    public State crainAState, crainBState;
    public float crainAForce, crainBForce;

    public void ChangeCrainAState() => Change(ref crainAState, ref crainAForce, ChangeCrainAState);

    public void ChangeCrainBState() => Change(ref crainBState, ref crainBForce, ChangeCrainBState);

    protected override void OnStarted()
    {
        Schedule(ChangeCrainAState);
        Schedule(ChangeCrainBState);
    }

    protected override void OnStep()
    {
        Twist(crainARigidbody, crainAState, crainAForce);
        Twist(crainBRigidbody, crainBState, crainBForce);
    }

    static void Twist(Body? load, State state, float force)
    {
        if (load != null && state != State.idle && !load.GameObject.FollowsServer())
            load.Twist(Vector3.UnitY * (state == State.rotateRight ? force : -force));
    }

    void Change(ref State state, ref float force, Action again)
    {
        state = (State)Dice.Shared.Range(0, 3);
        if (state != State.idle) force = Dice.Shared.Range(forceMin, forceMax);
        Schedule(again);
    }

    void Schedule(Action change) => Later(change, Dice.Shared.Range(stateChangeDelayMin, stateChangeDelayMax));
}
