using KZ.Achievements;
using KZ.Utils;
using Voriz;

namespace KZ.MapFeatures;

/// <summary>A switch: who enters, holds or leaves its trigger runs actions and sends objects between two poses. Runs on every machine.</summary>
public sealed class Activator : Component
{
    public ActivatorTarget[] Targets = [];
    public AchievementTriggerType ActivationType;
    public readonly Bindable ActivationActions = new(), DeactivationActions = new();
    public Collider TriggerEnterCollider = null!;

    /// <summary>The parts that count, for the types of specific parts.</summary>
    public BodyEnum[] ActorListenBodyParts = [BodyEnum.Any];

    /// <summary>Seconds that must pass before a toggle, also before the first. With 0 it never toggles.</summary>
    public float ReTriggerDelay = 1;

    /// <summary>The item, for the types of a specific item.</summary>
    public Collider? UniqueTriggerCollider;

    bool _cachedActivationActionState;
    float _currentReTriggerTime;

    /// <summary>The colliders that lie on a switch which anything can hold.</summary>
    int holding;

    /// <summary>Runs the activation actions and reverses every target: one that is out comes back.</summary>
    public void Activate()
    {
        ActivationActions.Raise();
        foreach (var target in Targets) target.Activate();
    }

    /// <summary>Runs the deactivation actions and sends every target back.</summary>
    public void Deactivate()
    {
        DeactivationActions.Raise();
        foreach (var target in Targets) target.Deactivate();
    }

    /// <summary>Activates, then runs the two lists of actions by turns.</summary>
    public void ToggleActivation()
    {
        if (_currentReTriggerTime <= ReTriggerDelay) return;
        Activate();
        (_cachedActivationActionState ? DeactivationActions : ActivationActions).Raise();
        _cachedActivationActionState = !_cachedActivationActionState;
        _currentReTriggerTime = 0;
    }

    protected override void OnStarted()
    {
        if (Targets.Length == 0 && !ActivationActions.Any && !DeactivationActions.Any)
        {
            LogLV.LogFormatE("Activator has no target set!");
            return;
        }
        Listen(TriggerEnterCollider.GameObject.Add<TriggerDetection>());
        foreach (var target in Targets) target.Setup();
    }

    // Bodies move in steps: then they carry their load, and their speed does not depend on the frame rate.
    protected override void OnStep()
    {
        foreach (var target in Targets)
            if (target.TargetRB != null) target.Update();
    }

    protected override void OnFrame()
    {
        foreach (var target in Targets)
            if (target.TargetRB == null) target.Update();
        // A count that lands exactly on the delay goes on, or it would never be exceeded.
        if (ReTriggerDelay > 0 && _currentReTriggerTime <= ReTriggerDelay) _currentReTriggerTime += Clock.Delta;
    }

    void Listen(TriggerDetection detection)
    {
        var type = ActivationType;
        Action? entered = type.TriggerTypeIsEnter() ? ToggleActivation : type.TriggerTypeIsHold() ? Activate : null;
        Action? exited = type.TriggerTypeIsExit() ? ToggleActivation : type.TriggerTypeIsHold() ? Deactivate : null;

        if (type.TriggerTypeIsBruiser())
            detection.Setup(_ => entered?.Invoke(), _ => exited?.Invoke(), alwaysTrigger: false, type.ListenedParts(ActorListenBodyParts));
        else if (type.TriggerTypeIsSpecificItem())
            detection.Setup(entered, exited, UniqueTriggerCollider != null ? [UniqueTriggerCollider.GameObject] : []);
        else if (type.TriggerTypeIsHold()) detection.SetupForAnything(Load, Unload);
        else detection.SetupForAnything(entered, exited);
    }

    void Load()
    {
        if (holding++ == 0) Activate();
    }

    void Unload()
    {
        if (holding > 0 && --holding == 0) Deactivate();
    }
}
