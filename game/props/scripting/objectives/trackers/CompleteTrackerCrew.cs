/*
 * Keys the inherited counter by crew id, so completions by crew mates add up, while a null player
 * neither counts nor wins.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game.Objective;

/// <summary>Counts completions for each crew.</summary>
public sealed class CompleteTrackerCrew : CountingTracker<int>
{
    public override void Award(NetBruiser? player, string achievement)
    {
        if (player is not null) Send(achievement, KZNetUtils.GetBruisersInCrew(player.CrewId), Unlocked);
    }

    protected override int? KeyOf(NetBruiser? player) => player?.CrewId;
}
