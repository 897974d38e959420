/*
 * Keys the count by connection and controller, so two players on one connection count apart; a
 * null player has no key.
 */
using KZ.Networking.Objects;

namespace KZ.Game.Objective;

/// <summary>Counts completions for each player.</summary>
public sealed class CompleteTrackerSolo : CountingTracker<Tracker>
{
    public override void Award(NetBruiser? player, string achievement)
    {
        if (player is not null) Send(achievement, [player], Unlocked);
    }

    protected override Tracker? KeyOf(NetBruiser? player) => Tracker.Of(player);
}
