/*
 * Keeps a set of parts under each key from KeyOf, so the count is the set's size and a repeated
 * part leaves it unchanged. A null key stores nothing and counts as 0.
 */
using KZ.Networking.Objects;

namespace KZ.Game.Objective;

/// <summary>Counts different parts per key, such as a crew.</summary>
public abstract class TargetedTracker<TKey> : CompleteTracker where TKey : struct
{
    readonly Dictionary<TKey, HashSet<ObjectivePart>> _tracker = [];

    public override int Completed(NetBruiser? player) => PartsOf(player)?.Count ?? 0;
    public override bool Completed(NetBruiser? player, ObjectivePart part) => PartsOf(player)?.Contains(part) ?? false;

    public override int CompleteFor(NetBruiser? player, ObjectivePart part)
    {
        // TryAdd creates the set with the key's first part, for a count of 1; it fails once the
        // key exists, and the part then joins that set.
        if (KeyOf(player) is { } key && !_tracker.TryAdd(key, [part])) _tracker[key].Add(part);
        return Completed(player);
    }

    public override int RetractFor(NetBruiser? player, ObjectivePart part)
    {
        PartsOf(player)?.Remove(part);
        return Completed(player);
    }

    public override bool IsNext(NetBruiser? player, ReadOnlySpan<ObjectivePart> before)
    {
        // Earlier parts may have been done in any sequence; with none before it, the part is next.
        foreach (var part in before)
            if (!Completed(player, part)) return false;
        return true;
    }

    /// <summary>Key under which a player's parts count; null for none.</summary>
    protected abstract TKey? KeyOf(NetBruiser? player);

    HashSet<ObjectivePart>? PartsOf(NetBruiser? player) => KeyOf(player) is { } key ? _tracker.GetValueOrDefault(key) : null;
}
