using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.AI;

/// <summary>A responder that knows a director and leaves it alone: a run ends only with its steps.</summary>
public sealed class BruiserDirectorStopAction : Component, IActorOnTriggerEvent
{
    public BruiserDirector? _target;

    public void Event(Actor bruiser) { }

    protected override void OnCreated()
    {
        if (_target == null) _target = Get<BruiserDirector>();
    }
}
