using KZ.Game.Tool.ActorEvents.Triggers;
using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>A trigger of a stage: asks its limit whether a bruiser may fire it, then runs its actions and its responders.</summary>
public class OnActorEventBase : Component
{
    public enum TriggerLimits { None, OneTime, OncePerCrew, OncePerBruiser, Behaviour }

    /// <summary>It fires only while being switched on equals <see cref="_neededState"/>.</summary>
    public bool _needsEnableState = true;

    public bool _neededState = true;
    public TriggerLimits _triggerLimit = TriggerLimits.OncePerBruiser;

    /// <summary>What happens whoever fires it.</summary>
    public readonly Bindable _event = new();

    /// <summary>The responders, in their order; each is an <see cref="IActorOnTriggerEvent"/>. Read once, when the recipe has run.</summary>
    public List<Component> _bruiserEventsSerializable = [];

    /// <summary>An <see cref="ITriggerBase"/> that takes the place of the limit.</summary>
    public Component? _triggerCheckCustomeBehaviour;

    ITriggerBase? _activeTrigger, _triggerCheckAddictional;
    IActorOnTriggerEvent[]? _bruiserEvents;

    /// <summary>The limit; it remembers who has fired for as long as the trigger lives.</summary>
    public ITriggerBase ActiveTrigger => _activeTrigger ??= _triggerLimit switch
    {
        TriggerLimits.OneTime => new OneTimeTrigger(),
        TriggerLimits.OncePerCrew => new OneCrewTrigger(),
        TriggerLimits.OncePerBruiser => new OneActorTrigger(),
        TriggerLimits.Behaviour => CustomCheck(),
        _ => new TriggerCheck(),
    };

    /// <summary>Whether anybody could fire it now, to any effect.</summary>
    public bool TriggerActive() =>
        (_event.Any || _bruiserEvents is not null) && (!_needsEnableState || ActiveAndEnabled == _neededState) && ActiveTrigger.Active();

    /// <summary>Fires, if the limit admits the bruiser.</summary>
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

    /// <summary>Reports responders of the wrong kind.</summary>
    protected virtual void OnBeforeSerialize()
    {
        foreach (var entry in _bruiserEventsSerializable)
            if (entry != null && entry is not IActorOnTriggerEvent)
                Log.Error("[TRIGGER] Validation Failed: _bruiserEventsSerializable is not a IActorOnTriggerEnterEvent"
                    + $" | Object: {entry.Name} | On: {Name}", this);
    }

    /// <summary>Takes up the responders and the custom check.</summary>
    protected virtual void OnAfterDeserialize()
    {
        _bruiserEvents = _bruiserEventsSerializable.Count > 0 ? [.. _bruiserEventsSerializable.OfType<IActorOnTriggerEvent>()] : null;
        if (_triggerCheckCustomeBehaviour == null) return;
        _triggerCheckAddictional = _triggerCheckCustomeBehaviour as ITriggerBase;
        _triggerLimit = TriggerLimits.Behaviour;
    }

    // A recipe or a copy hands its settings over in one go: they are stored and loaded at the same moment.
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
