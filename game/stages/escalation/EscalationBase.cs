namespace KZ.Game.Escalation;

/// <summary>An escalation: an event of a stage that fires once a round, on the server, when its condition is met.</summary>
public abstract class EscalationBase : Component
{
    public EscalationType escalationType;
    public readonly EscalationEvent OnActive = new();

    protected EscalationManager? _manager;

    /// <summary>Called when the escalation has been registered for a round.</summary>
    public virtual void OnInitialize() { }

    public virtual bool CanRegister() => true;
    public virtual bool CanActivate() => true;

    /// <summary>Called in each frame of the escalation clock, before <see cref="CanActivate"/>.</summary>
    public virtual void OnUpdate() { }

    /// <summary>Fires if the condition is met, and returns whether it was.</summary>
    public bool TryActivate()
    {
        if (!CanActivate()) return false;
        OnActive.Raise();
        return true;
    }

    protected override void OnStarted()
    {
        _manager = Find.First<EscalationManager>();
        if (_manager != null) _manager.OnSetupComplete += Register;
    }

    protected override void OnDestroyed()
    {
        if (_manager != null) _manager.OnSetupComplete -= Register;
    }

    void Register()
    {
        if (!CanRegister()) return;
        if (_manager!.RegisterEscalation(this)) OnInitialize();
        else Enabled = false;
    }
}
