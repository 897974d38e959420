using Wire;

namespace KZ.FSM;

/// <summary>
/// Runs one state at a time. It calls the hooks for this machine's role, server or remote client, and none without a session.
/// </summary>
public class StateMachine : Component
{
    /// <summary>The name of the last state that was entered, for inspection.</summary>
    public string StateName = "";

    public BaseState? currentState;

    /// <summary>Whether this machine is a host or a dedicated server.</summary>
    public static bool IsServer => NetworkServer.active;

    /// <summary>Whether this machine is a remote client. A host is none.</summary>
    public static bool IsClient => !NetworkServer.active && NetworkClient.active;

    /// <summary>
    /// Leaves the current state and enters another, or the same one again, within the call. A hook that calls this runs on to its end.
    /// </summary>
    public virtual void ChangeState(BaseState? newState)
    {
        ExitState();
        currentState = newState;
        EnterState();
    }

    public virtual BaseState? GetInitialState() => null;

    protected void ExitState()
    {
        if (IsServer) currentState?.ExitServer();
        else if (IsClient) currentState?.ExitClient();
    }

    protected void EnterState()
    {
        Enter();
        if (currentState is not null) StateName = currentState.name;
    }

    protected override void OnStarted()
    {
        currentState = GetInitialState();
        Enter();
    }

    protected override void OnStep()
    {
        if (IsServer) currentState?.FixedUpdateLogicServer();
        else if (IsClient) currentState?.FixedUpdateLogicClient();
    }

    protected override void OnFrame()
    {
        if (IsServer) currentState?.UpdateLogicServer();
        else if (IsClient) currentState?.UpdateLogicClient();
    }

    protected override void OnLateFrame()
    {
        if (IsServer) currentState?.LateUpdateLogicServer();
        else if (IsClient) currentState?.LateUpdateLogicClient();
    }

    void Enter()
    {
        if (IsServer) currentState?.EnterServer();
        else if (IsClient) currentState?.EnterClient();
    }
}
