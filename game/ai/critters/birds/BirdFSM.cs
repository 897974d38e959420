using KZ.Game.Critters;

namespace KZ.FSM.Bird;

/// <summary>The states of a bird, by the numbers that travel to the clients.</summary>
public enum BirdStateID
{
    Sleeping, Perch, Idle, Wandering, AttackEnvironment, AttackActor, DropOnActor, CarryEnvironemnt, CarryActor, Unconscious,
}

/// <summary>A bird's machine. The server decides every change; a remote client follows the ids that it is sent.</summary>
public sealed class BirdFSM : StateMachine
{
    public delegate void StateChange(int stateId);

    /// <summary>The state that was last entered on the server; on a remote client it stays at the first.</summary>
    public BirdStateID currentStateId;

    public BirdActor birdActor = null!;

    /// <summary>Seconds: how long a timed state lasts, and how long the bird has been in it.</summary>
    public float maxTimeInState, currTimeInState;

    /// <summary>In the order of their ids.</summary>
    BirdFSMState[] states = [];

    public event StateChange? onStateChange;

    public override void ChangeState(BaseState? newState)
    {
        base.ChangeState(newState);
        onStateChange?.Invoke((int)currentStateId);
    }

    public override BaseState GetInitialState() => states[(int)BirdStateID.Sleeping];

    public BirdStateID GetCurrentStateID() => currentStateId;

    /// <summary>Changes to the state with that id; an unknown one changes nothing.</summary>
    public void SetStateByID(BirdStateID id)
    {
        if ((uint)id < states.Length) ChangeState(states[(int)id]);
    }

    /// <summary>Only records an id.</summary>
    public void SetStateID(BirdStateID id) => currentStateId = id;

    protected override void OnCreated()
    {
        birdActor = Get<BirdActor>()!;
        states =
        [
            new SleepState(this), new PerchState(this), new IdleState(this), new WanderingState(this),
            new AttackingEnvironmentState(this), new AttackingActorState(this), new DropOnActorState(this),
            new CarryEnvironmentState(this), new CarryActorState(this), new UnconciousState(this),
        ];
    }
}
