/*
 * Latches on the first Trigger call, which alone returns true; from then on Active is false and
 * Blocked refuses every bruiser.
 */
using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>Limit that admits a single bruiser, once.</summary>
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
