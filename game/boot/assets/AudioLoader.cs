namespace KZ.Data.Audio;

/// <summary>Loads the <see cref="AudioDatabase"/> once, and finds sounds in it.</summary>
public static class AudioLoader
{
    public const string AudioDatabaseKey = "Core/Audio/AudioEvents.asset";

    static AssetRequest<AudioDatabase>? _loader;

    /// <summary>Raised when the database has been loaded or has failed to.</summary>
    public static event Action? OnAudioLoaded;

    /// <summary>Starts to load the database, unless that is in progress or done.</summary>
    public static void Initialise()
    {
        if (_loader is { Status: not AssetStatus.Failed }) return;
        _loader?.Release();
        _loader = Assets.Request<AudioDatabase>(AudioDatabaseKey);
        _loader.Completed += static _ => SafeCall.Raise(OnAudioLoaded);
    }

    /// <summary>The sound of a key; null, with a warning, if there is none.</summary>
    public static AudioDatabaseItem? LoadAudio(string? key)
    {
        if (key is null) return null;
        if (_loader is not null && _loader.Result != null && _loader.Result.Default.TryGetValue(key, out var item)) return item;
        LogLV.LogFormatW("[AUDIOLOADER] Couldn't find audio | Key: {0}", key);
        return null;
    }

    internal static void ResetStatics()
    {
        OnAudioLoaded = null;
        _loader = null;
    }
}
