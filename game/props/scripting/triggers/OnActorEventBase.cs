using KZ.Game.Tool.ActorEvents.Triggers;
using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Base of a stage's triggers. Asks a limit whether the bruiser may fire, then runs the actions and the responders.</summary>
public class OnActorEventBase : Component
{
    public enum TriggerLimits { None, OneTime, OncePerCrew, OncePerBruiser, Behaviour }

    /// <summary>Fires only while the component's enabled state equals <see cref="_neededState"/>.</summary>
    public bool _needsEnableState = true;

    public bool _neededState = true;
    public TriggerLimits _triggerLimit = TriggerLimits.OncePerBruiser;

    /// <summary>Actions that do not depend on the bruiser.</summary>
    public readonly Bindable _event = new();

    /// <summary>
    /// The responders in the order of their calls, each an <see cref="IActorOnTriggerEvent"/>. Read once, after the recipe.
    /// </summary>
    public List<Component> _bruiserEventsSerializable = [];

    /// <summary>An <see cref="ITriggerBase"/> that replaces <see cref="_triggerLimit"/>.</summary>
    public Component? _triggerCheckCustomeBehaviour;

    ITriggerBase? _activeTrigger, _triggerCheckAddictional;
    IActorOnTriggerEvent[]? _bruiserEvents;

    /// <summary>The limit in use. It remembers who has fired for as long as the trigger exists.</summary>
    public ITriggerBase ActiveTrigger => _activeTrigger ??= _triggerLimit switch
    {
        TriggerLimits.OneTime => new OneTimeTrigger(),
        TriggerLimits.OncePerCrew => new OneCrewTrigger(),
        TriggerLimits.OncePerBruiser => new OneActorTrigger(),
        TriggerLimits.Behaviour => CustomCheck(),
        _ => new TriggerCheck(),
    };

    /// <summary>Whether the trigger can fire now, and has anything to run.</summary>
    public bool TriggerActive() =>
        (_event.Any || _bruiserEvents is not null) && (!_needsEnableState || ActiveAndEnabled == _neededState) && ActiveTrigger.Active();

    /// <summary>Fires if the limit admits the bruiser.</summary>
    public void Trigger(Actor? bruiser)
    {
        if (bruiser != null && ActiveTrigger.Trigger(bruiser)) RunTrigger(bruiser);
    }

    /// <summary>Fires without asking the limit.</summary>
    public void RunTrigger(Actor bruiser)
    {
        _event.Raise();
        foreach (var responder in _bruiserEvents ?? [])
            if (Exists(responder)) responder.Event(bruiser);
    }

    /// <summary>Logs an error for each responder that is not an <see cref="IActorOnTriggerEvent"/>.</summary>
    protected virtual void OnBeforeSerialize()
    {
        foreach (var entry in _bruiserEventsSerializable)
            if (entry != null && entry is not IActorOnTriggerEvent)
                Log.Error("[TRIGGER] Validation Failed: _bruiserEventsSerializable is not a IActorOnTriggerEnterEvent"
                    + $" | Object: {entry.Name} | On: {Name}", this);
    }

    /// <summary>Reads the responders and the custom limit.</summary>
    protected virtual void OnAfterDeserialize()
    {
        _bruiserEvents = _bruiserEventsSerializable.Count > 0 ? [.. _bruiserEventsSerializable.OfType<IActorOnTriggerEvent>()] : null;
        if (_triggerCheckCustomeBehaviour == null) return;
        _triggerCheckAddictional = _triggerCheckCustomeBehaviour as ITriggerBase;
        _triggerLimit = TriggerLimits.Behaviour;
    }

    // A recipe and a copy both set all fields first: checking and reading them follows at once.
    protected override void OnLoaded()
    {
        OnBeforeSerialize();
        OnAfterDeserialize();
    }

    ITriggerBase CustomCheck()
    {
        if ((_triggerCheckAddictional ?? _triggerCheckCustomeBehaviour.Live() as ITriggerBase) is { } check) return check;
        LogLV.LogFormatE("[TRIGGER] Failed to get ITriggerBase from '_triggerCheckCustomeBehaviour'");
        return new TriggerCheck();
    }
}
