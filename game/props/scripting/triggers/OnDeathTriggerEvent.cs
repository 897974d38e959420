using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Trigger that fires on the server for every bruiser that dies.</summary>
public sealed class OnDeathTriggerEvent : OnActorEventBase
{
    protected override void OnCreated() => Actor.OnActorStateChangedServer += OnStateChanged;
    protected override void OnDestroyed() => Actor.OnActorStateChangedServer -= OnStateChanged;

    void OnStateChanged(Actor bruiser, int connection, Actor.ActorState state)
    {
        if (state == Actor.ActorState.Dead && TriggerActive()) Trigger(bruiser);
    }
}
