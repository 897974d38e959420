using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>Admits only the very first.</summary>
public sealed class OneTimeTrigger : TriggerCheck
{
    bool _triggered;

    public override bool Active() => !_triggered;
    public override bool Blocked(Actor bruiser) => _triggered;

    public override bool Trigger(Actor bruiser)
    {
        if (_triggered) return false;
        _triggered = true;
        return true;
    }
}
