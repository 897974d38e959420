using Voriz;

namespace KZ.Game.Tool.ActorEvents.Triggers;

/// <summary>Limit that admits one bruiser of each crew.</summary>
public sealed class OneCrewTrigger : TriggerCheck
{
    readonly HashSet<int> _triggered = [];

    public override bool Blocked(Actor bruiser) => _triggered.Contains(bruiser.crewID);
    public override bool Trigger(Actor bruiser) => _triggered.Add(bruiser.crewID);
}
