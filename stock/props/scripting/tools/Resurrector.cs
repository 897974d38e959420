using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>Responder that revives a dead bruiser, unconscious and at full health.</summary>
public sealed class Resurrector : Component, IActorOnTriggerEvent
{
    public void Event(Actor bruiser) => bruiser.statusHandeler.Resurrect();
}
