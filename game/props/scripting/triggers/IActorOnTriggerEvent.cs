using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>A responder: a component that a trigger calls with the bruiser who has fired it.</summary>
public interface IActorOnTriggerEvent
{
    void Event(Actor bruiser);
}
