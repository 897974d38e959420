namespace KZ.FSM;

/// <summary>A state of a <see cref="StateMachine"/>. Each hook has a version for the server and one for remote clients.</summary>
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
