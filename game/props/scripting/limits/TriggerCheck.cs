using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>The limit that admits every bruiser, every time.</summary>
public class TriggerCheck : ITriggerBase
{
    public virtual bool Active() => true;
    public virtual bool Blocked(Actor bruiser) => false;
    public virtual bool Trigger(Actor bruiser) => true;
}
