using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>Limit of a trigger: decides which bruisers may fire it, and how often.</summary>
public interface ITriggerBase
{
    /// <summary>Whether the trigger may fire at all now.</summary>
    bool Active();

    /// <summary>Whether this bruiser would be refused. Changes nothing.</summary>
    bool Blocked(Actor bruiser);

    /// <summary>Whether this bruiser may fire now. Counts as a use if so.</summary>
    bool Trigger(Actor bruiser);
}
