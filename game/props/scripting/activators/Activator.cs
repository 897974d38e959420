using KZ.Achievements;
using KZ.Utils;
using Voriz;

namespace KZ.MapFeatures;

/// <summary>
/// A switch: bruisers or items that enter, hold or leave its trigger run actions and move objects between two poses. Runs on every machine.
/// </summary>
public sealed class Activator : Component
{
    public ActivatorTarget[] Targets = [];
    public AchievementTriggerType ActivationType;
    public readonly Bindable ActivationActions = new(), DeactivationActions = new();
    public Collider TriggerEnterCollider = null!;

    /// <summary>Body parts that the trigger reacts to, for the types with specific parts.</summary>
    public BodyEnum[] ActorListenBodyParts = [BodyEnum.Any];

    /// <summary>Least seconds between two toggles, and before the first. With 0 the switch never toggles.</summary>
    public float ReTriggerDelay = 1;

    /// <summary>The only item that the trigger reacts to, for the types with a specific item.</summary>
    public Collider? UniqueTriggerCollider;

    bool _cachedActivationActionState;
    float _currentReTriggerTime;

    /// <summary>Number of colliders on the switch, for the types that anything can hold down.</summary>
    int holding;

    /// <summary>Runs the activation actions and reverses every target: an activated one returns.</summary>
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

    /// <summary>Activates, and then runs one of the two lists of actions, alternating between them.</summary>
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

    // Targets with a body move in physics steps, so that they carry their load, at a speed that does not depend on the frame rate.
    protected override void OnStep()
    {
        foreach (var target in Targets)
            if (target.TargetRB != null) target.Update();
    }

    protected override void OnFrame()
    {
        foreach (var target in Targets)
            if (target.TargetRB == null) target.Update();
        // The timer may pass the delay once, since a toggle needs more than the delay.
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
