using KZ.Networking.Objects;

namespace KZ.Game.Objective;

/// <summary>Counts completions per key, such as a crew, including repeated ones of the same part.</summary>
public abstract class CountingTracker<TKey> : CompleteTracker where TKey : struct
{
    readonly Dictionary<TKey, int> _tracker = [];

    public override int Completed(NetBruiser? player) => KeyOf(player) is { } key ? _tracker.GetValueOrDefault(key) : 0;
    public override int CompleteFor(NetBruiser? player, ObjectivePart part) => Change(player, 1);
    public override int RetractFor(NetBruiser? player, ObjectivePart part) => Change(player, -1);
    public override bool IsNext(NetBruiser? player, ReadOnlySpan<ObjectivePart> before) => Completed(player) == before.Length;

    /// <summary>Key under which a player's completions count; null for none.</summary>
    protected abstract TKey? KeyOf(NetBruiser? player);

    int Change(NetBruiser? player, int by) => KeyOf(player) is { } key ? _tracker[key] = Math.Max(0, Completed(player) + by) : 0;
}
