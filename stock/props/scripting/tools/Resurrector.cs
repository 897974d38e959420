using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>Brings a dead bruiser back, asleep and at full health.</summary>
public sealed class Resurrector : Component, IActorOnTriggerEvent
{
    public void Event(Actor bruiser) => bruiser.statusHandeler.Resurrect();
}
