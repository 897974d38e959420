using KZ.Networking.Objects;
using KZ.Platform;

namespace KZ.Game.Objective;

/// <summary>Identifies a player in the counts of an objective.</summary>
public readonly record struct Tracker(int connection, int controller)
{
    public static Tracker? Of(NetBruiser? player) => player is null ? null : new(player.ConnectionId, player.ControllerId);
}

/// <summary>
/// Base of the counts of an <see cref="Objective"/>. Counts for players or crews ignore parts that nobody in particular did.
/// </summary>
public abstract class CompleteTracker
{
    protected const string Unlocked = "Achievement {0} was unlocked!";

    /// <summary>Count of the player, or of the group that shares it.</summary>
    public abstract int Completed(NetBruiser? player);

    /// <summary>Whether a part has been counted. Always true where the parts are not told apart.</summary>
    public virtual bool Completed(NetBruiser? player, ObjectivePart part) => true;

    /// <summary>Counts a part, and returns the new count.</summary>
    public abstract int CompleteFor(NetBruiser? player, ObjectivePart part);

    /// <summary>Takes a part back, and returns the new count.</summary>
    public abstract int RetractFor(NetBruiser? player, ObjectivePart part);

    /// <summary>Awards an achievement to all who share the player's count. An empty key awards nothing.</summary>
    public abstract void Award(NetBruiser? player, string achievement);

    /// <summary>Whether the part after these may be done now, in an ordered objective.</summary>
    public abstract bool IsNext(NetBruiser? player, ReadOnlySpan<ObjectivePart> before);

    protected static void Send(string achievement, List<NetBruiser> winners, string line, int who = 0)
    {
        if (string.IsNullOrEmpty(achievement)) return;
        LogLV.LogFormatI(line, achievement, who);
        KZPlatformUtils.ServerSendAchievements(achievement, winners);
    }
}
