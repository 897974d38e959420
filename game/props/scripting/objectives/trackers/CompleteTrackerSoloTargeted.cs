/*
 * Keeps a set of parts for each pair of connection and controller, so repeating a part adds
 * nothing; the log line gives only the connection.
 */
using KZ.Networking.Objects;

namespace KZ.Game.Objective;

/// <summary>Counts different parts for each player.</summary>
public sealed class CompleteTrackerSoloTargeted : TargetedTracker<Tracker>
{
    public override void Award(NetBruiser? player, string achievement)
    {
        if (player is not null) Send(achievement, [player], "Achievement {0} was unlocked by bruiser {1}!", player.ConnectionId);
    }

    protected override Tracker? KeyOf(NetBruiser? player) => Tracker.Of(player);
}
