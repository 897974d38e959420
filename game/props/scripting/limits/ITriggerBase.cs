using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>A limit: decides who may fire a trigger.</summary>
public interface ITriggerBase
{
    /// <summary>Whether the trigger may fire at all now.</summary>
    bool Active();

    /// <summary>Whether this bruiser would be refused; changes nothing.</summary>
    bool Blocked(Actor bruiser);

    /// <summary>Whether this bruiser may fire now; a yes may use something up.</summary>
    bool Trigger(Actor bruiser);
}
