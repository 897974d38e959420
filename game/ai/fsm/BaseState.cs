namespace KZ.FSM;

/// <summary>One state of a <see cref="StateMachine"/>. Each hook comes twice: for the server, and for a remote client.</summary>
public class BaseState(string name, StateMachine stateMachine)
{
    public readonly string name = name;
    public readonly StateMachine stateMachine = stateMachine;

    public virtual void EnterServer() { }
    public virtual void UpdateLogicServer() { }
    public virtual void FixedUpdateLogicServer() { }
    public virtual void LateUpdateLogicServer() { }
    public virtual void ExitServer() { }

    public virtual void EnterClient() { }
    public virtual void UpdateLogicClient() { }
    public virtual void FixedUpdateLogicClient() { }
    public virtual void LateUpdateLogicClient() { }
    public virtual void ExitClient() { }
}
