/*
 * Puts all parts in one set under key 0, so a part counts once whoever does it, even a null
 * player.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game.Objective;

/// <summary>Counts different parts for all players together.</summary>
public sealed class CompleteTrackerGameTargeted : TargetedTracker<int>
{
    public override void Award(NetBruiser? player, string achievement) => Send(achievement, KZNetUtils.GetAllBruisers(onlyPlayers: true), Unlocked);

    protected override int? KeyOf(NetBruiser? player) => 0;
}
