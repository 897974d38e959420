using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>A responder that ends a bruiser's countdown early.</summary>
public sealed class OnTriggerTimedStop : Component, IActorOnTriggerEvent
{
    public OnTriggerTimedEvent? _target;

    /// <summary>The countdown fires as if it had run out.</summary>
    public bool _trigger;

    public void Event(Actor bruiser) => _target.Live()?.EndTimer(bruiser, _trigger);
}
