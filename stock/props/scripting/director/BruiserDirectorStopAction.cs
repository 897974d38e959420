using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.AI;

/// <summary>Responder that refers to a director, but does not stop it: a sequence ends only with its steps.</summary>
public sealed class BruiserDirectorStopAction : Component, IActorOnTriggerEvent
{
    public BruiserDirector? _target;

    public void Event(Actor bruiser) { }

    protected override void OnCreated()
    {
        if (_target == null) _target = Get<BruiserDirector>();
    }
}
