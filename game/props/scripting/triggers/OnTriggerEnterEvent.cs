using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Trigger that fires on every machine for a bruiser whose waist enters the trigger collider on this object.</summary>
public sealed class OnTriggerEnterEvent : OnActorEventBase
{
    protected override void OnTriggerEntered(Collider other)
    {
        if (TriggerActive()) Trigger(other.BruiserBy(BodyEnum.Waist));
    }
}
