using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>Limit that admits each bruiser once. A player who respawns has a new bruiser.</summary>
public sealed class OneActorTrigger : TriggerCheck
{
    readonly HashSet<Actor> _triggered = [];

    public override bool Blocked(Actor bruiser) => _triggered.Contains(bruiser);

    public override bool Trigger(Actor bruiser)
    {
        _triggered.RemoveWhere(static one => one == null);
        return _triggered.Add(bruiser);
    }
}
