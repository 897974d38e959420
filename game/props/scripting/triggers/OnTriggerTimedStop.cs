using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Responder that stops a bruiser's countdown early.</summary>
public sealed class OnTriggerTimedStop : Component, IActorOnTriggerEvent
{
    public OnTriggerTimedEvent? _target;

    /// <summary>Makes the countdown fire as if the time were up.</summary>
    public bool _trigger;

    public void Event(Actor bruiser) => _target.Live()?.EndTimer(bruiser, _trigger);
}
