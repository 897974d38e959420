using KZ.Game.Data;
using Voriz;

namespace KZ.Game;

/// <summary>
/// Hooks through which a stage changes the waves. It sets them while it lives and clears them itself; an unset hook leaves the usual rule.
/// </summary>
/// <remarks>A hook or listener that throws is logged and counts as unset, so that it can't hold up a wave.</remarks>
public static class KZWavesHooks
{
    /// <summary>Places one enemy of a wave; false leaves that to the spawn points.</summary>
    public delegate bool AISpawnResolver(int index, int count, int type, out Vector3 position, out Quaternion rotation, out Transform? anchor);

    /// <summary>A routine that must finish before the wave with this index is announced.</summary>
    public static Func<int, IEnumerator<Wait>?>? BeforeWaveSpawn;

    public static AISpawnResolver? ResolveAISpawn;

    /// <summary>The seconds between two enemies, by the size of the wave.</summary>
    public static Func<int, float>? AISpawnInterval;

    /// <summary>The wave to play in place of a listed one.</summary>
    public static Func<int, Wave, Wave?>? OverrideWave;

    public static event Action? OnWavesInit;

    /// <summary>Raised when an enemy has entered, with the anchor that the stage gave it.</summary>
    public static event Action<Actor, Transform?>? OnAISpawned;

    /// <summary>Raised when a wave is over, with its index and whether a player has survived it.</summary>
    public static event Action<int, bool>? OnWaveEnded;

    public static bool WavesActive { get; private set; }

    public static void NotifyInit()
    {
        WavesActive = true;
        // Stages are prepared first: where they have throw points of their own, none are generated.
        SafeCall.Run(null, KZChuteOleadas.Preparar);
        SafeCall.Run(null, KZTrawlerOleadas.Preparar);
        SafeCall.Run(null, KZVentsOleadas.Preparar);
        SafeCall.Run(null, KZPuntosLanzamiento.Asegurar);
        SafeCall.Raise(OnWavesInit);
    }

    /// <summary>Clears the hooks that still belong to this director, and leaves those that another has set since.</summary>
    public static void Release(object director)
    {
        if (BeforeWaveSpawn?.Target == director) BeforeWaveSpawn = null;
        if (ResolveAISpawn?.Target == director) ResolveAISpawn = null;
        if (AISpawnInterval?.Target == director) AISpawnInterval = null;
        if (OverrideWave?.Target == director) OverrideWave = null;
    }

    public static void NotifyCleanup() => WavesActive = false;

    public static IEnumerator<Wait>? WaitBeforeSpawn(int round) => Ask(() => BeforeWaveSpawn?.Invoke(round));

    public static bool TryResolveAISpawn(int index, int count, int type, out Vector3 position, out Quaternion rotation, out Transform? anchor)
    {
        var place = Ask<(Vector3, Quaternion, Transform?)?>(() =>
            ResolveAISpawn is { } resolve && resolve(index, count, type, out var at, out var turn, out var hold) ? (at, turn, hold) : null);
        (position, rotation, anchor) = place ?? (Vector3.Zero, Quaternion.Identity, null);
        return place is not null;
    }

    public static Wave ApplyOverrideWave(int round, Wave wave) => Ask(() => OverrideWave?.Invoke(round, wave)) ?? wave;

    public static float GetAISpawnInterval(int count) => Ask(() => AISpawnInterval?.Invoke(count)) is > 0 and var seconds ? seconds : 0;

    public static void NotifyAISpawned(Actor actor, Transform? anchor) => SafeCall.Raise(OnAISpawned, actor, anchor);

    public static void NotifyWaveEnded(int round, bool playersAlive) => SafeCall.Raise(OnWaveEnded, round, playersAlive);

    static T? Ask<T>(Func<T> slot)
    {
        T? answer = default;
        SafeCall.Run(null, () => answer = slot());
        return answer;
    }

    internal static void ResetStatics()
    {
        WavesActive = false;
        BeforeWaveSpawn = null;
        ResolveAISpawn = null;
        AISpawnInterval = null;
        OverrideWave = null;
        OnWavesInit = null;
        OnAISpawned = null;
        OnWaveEnded = null;
    }
}
