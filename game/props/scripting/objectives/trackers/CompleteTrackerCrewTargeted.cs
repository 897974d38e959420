/*
 * Keys the inherited part sets by crew id, so a part done by two crew mates counts once, and the
 * award goes to the whole crew.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game.Objective;

/// <summary>Counts different parts for each crew.</summary>
public sealed class CompleteTrackerCrewTargeted : TargetedTracker<int>
{
    public override void Award(NetBruiser? player, string achievement)
    {
        if (player is null) return;
        Send(achievement, KZNetUtils.GetBruisersInCrew(player.CrewId), "Achievement {0} was unlocked by crew id {1}!", player.CrewId);
    }

    protected override int? KeyOf(NetBruiser? player) => player?.CrewId;
}
