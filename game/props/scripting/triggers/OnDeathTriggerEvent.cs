using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Fires on the server for any bruiser that dies.</summary>
public sealed class OnDeathTriggerEvent : OnActorEventBase
{
    protected override void OnCreated() => Actor.OnActorStateChangedServer += OnStateChanged;
    protected override void OnDestroyed() => Actor.OnActorStateChangedServer -= OnStateChanged;

    void OnStateChanged(Actor bruiser, int connection, Actor.ActorState state)
    {
        if (state == Actor.ActorState.Dead && TriggerActive()) Trigger(bruiser);
    }
}
