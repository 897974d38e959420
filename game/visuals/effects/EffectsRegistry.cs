namespace KZ.View.Effects;

/// <summary>Plays full-screen effects by key, so that callers need no reference to one.</summary>
public static class EffectsRegistry
{
    static readonly Dictionary<string, Action<Action?, object?[]?>> _Effects = [];

    /// <summary>Set while an effect that is being destroyed runs its last callback, in which a missing effect is no error.</summary>
    public static bool SilenciarEfectosFaltantes;

    /// <summary>Whether an effect has this key. Without one, the callback of <see cref="Play"/> never comes.</summary>
    public static bool IsRegistered(string key) => _Effects.ContainsKey(key);

    /// <summary>Plays every effect with a key. Each calls back when it ends. Fades take three floats: seconds, from, to.</summary>
    public static void Play(string key, Action? onComplete, params object?[]? args)
    {
        LogLV.LogFormatI("[Effects Registry] Play: {0}", key);
        if (_Effects.TryGetValue(key, out var play)) play(onComplete, args);
        else if (SilenciarEfectosFaltantes) LogLV.LogFormatI("[Effects Registry] {0} ya no esta registrado (destruyendose)", key);
        else Log.Error($"[SERVER] [ERROR] Couldn't find effect with key {key}");
    }

    public static void Register(string key, Effect effect)
    {
        var known = _Effects.TryGetValue(key, out var play);
        LogLV.LogFormatI(known ? "[Effects Registry] Register addition: {0}" : "[Effects Registry] Register new: {0}", key);
        _Effects[key] = play + effect.Play;
    }

    public static void Deregister(string key, Effect effect)
    {
        LogLV.LogFormatI("[Effects Registry] Deregister: {0}", key);
        if (!_Effects.TryGetValue(key, out var play)) Log.Error($"[SERVER] [ERROR] Can't deregistered {key}; not registered");
        else if (play - effect.Play is { } others) _Effects[key] = others;
        else _Effects.Remove(key);
    }

    internal static void ResetStatics()
    {
        _Effects.Clear();
        SilenciarEfectosFaltantes = false;
    }
}
