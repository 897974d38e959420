/*
 * Maps every player, and null too, to the one key 0, so completions by nobody in particular count
 * as well.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Game.Objective;

/// <summary>Counts completions for all players together.</summary>
public sealed class CompleteTrackerGame : CountingTracker<int>
{
    public override void Award(NetBruiser? player, string achievement) => Send(achievement, KZNetUtils.GetAllBruisers(onlyPlayers: true), Unlocked);

    protected override int? KeyOf(NetBruiser? player) => 0;
}
