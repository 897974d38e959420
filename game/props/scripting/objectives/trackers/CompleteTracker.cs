using KZ.Networking.Objects;
using KZ.Platform;

namespace KZ.Game.Objective;

/// <summary>A player as the key of a count.</summary>
public readonly record struct Tracker(int connection, int controller)
{
    public static Tracker? Of(NetBruiser? player) => player is null ? null : new(player.ConnectionId, player.ControllerId);
}

/// <summary>Keeps the counts of an <see cref="Objective"/>. Those that count for players or crews ignore what nobody did.</summary>
public abstract class CompleteTracker
{
    protected const string Unlocked = "Achievement {0} was unlocked!";

    /// <summary>The count that a player shares in.</summary>
    public abstract int Completed(NetBruiser? player);

    /// <summary>Whether a part has been counted; always true where parts are not told apart.</summary>
    public virtual bool Completed(NetBruiser? player, ObjectivePart part) => true;

    /// <summary>Counts a part, and gives the new count.</summary>
    public abstract int CompleteFor(NetBruiser? player, ObjectivePart part);

    /// <summary>Takes a part back, and gives the new count.</summary>
    public abstract int RetractFor(NetBruiser? player, ObjectivePart part);

    /// <summary>Gives an achievement to all who share a player's count; an empty key is none.</summary>
    public abstract void Award(NetBruiser? player, string achievement);

    /// <summary>Whether the part that follows these in an ordered objective may be done now.</summary>
    public abstract bool IsNext(NetBruiser? player, ReadOnlySpan<ObjectivePart> before);

    protected static void Send(string achievement, List<NetBruiser> winners, string line, int who = 0)
    {
        if (string.IsNullOrEmpty(achievement)) return;
        LogLV.LogFormatI(line, achievement, who);
        KZPlatformUtils.ServerSendAchievements(achievement, winners);
    }
}
