using KZ.Game.Critters;

namespace KZ.FSM.Bird;

/// <summary>The states of a bird. Their numbers are sent to clients.</summary>
public enum BirdStateID
{
    Sleeping, Perch, Idle, Wandering, AttackEnvironment, AttackActor, DropOnActor, CarryEnvironemnt, CarryActor, Unconscious,
}

/// <summary>The state machine of a bird. The server decides on every change, and remote clients follow the ids that it sends.</summary>
public sealed class BirdFSM : StateMachine
{
    public delegate void StateChange(int stateId);

    /// <summary>The state that was entered last on the server. Remote clients keep the first one.</summary>
    public BirdStateID currentStateId;

    public BirdActor birdActor = null!;

    /// <summary>The duration of a timed state, and the time that the bird has spent in it, in seconds.</summary>
    public float maxTimeInState, currTimeInState;

    /// <summary>The states, in the order of their ids.</summary>
    BirdFSMState[] states = [];

    public event StateChange? onStateChange;

    public override void ChangeState(BaseState? newState)
    {
        base.ChangeState(newState);
        onStateChange?.Invoke((int)currentStateId);
    }

    public override BaseState GetInitialState() => states[(int)BirdStateID.Sleeping];

    public BirdStateID GetCurrentStateID() => currentStateId;

    /// <summary>Changes to the state of an id. An unknown id changes nothing.</summary>
    public void SetStateByID(BirdStateID id)
    {
        if ((uint)id < states.Length) ChangeState(states[(int)id]);
    }

    /// <summary>Records an id without entering its state.</summary>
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
