namespace KZ.Game.Escalation;

/// <summary>Something that fires once a round, on the server, when its condition is met.</summary>
public abstract class EscalationBase : Component
{
    public EscalationType escalationType;
    public readonly EscalationEvent OnActive = new();

    protected EscalationManager? _manager;

    /// <summary>It has been registered for a round.</summary>
    public virtual void OnInitialize() { }

    public virtual bool CanRegister() => true;
    public virtual bool CanActivate() => true;

    /// <summary>A step of the clock, before it is asked.</summary>
    public virtual void OnUpdate() { }

    /// <summary>Fires if the condition is met, and says whether it was.</summary>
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
