using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>A responder: something that a trigger hands a bruiser to.</summary>
public interface IActorOnTriggerEvent
{
    void Event(Actor bruiser);
}
