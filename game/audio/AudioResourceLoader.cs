/*
 * Loads two configuration assets in a coroutine and publishes their contents as static properties.
 * OnCreated registers the component with the global scene loader, BeginAsyncLoading starts the
 * coroutine, and HasFinishedAsyncLoading turns true at its end, whether or not the assets were
 * found. Each stage change then goes through one of the LevelChanged methods to Use, which stores
 * the stage's configuration and raises OnCurrentAudioDataChanged. AudioMixerController listens to
 * that event to reload its tables.
 */
using KZ.Core;
using KZ.Core.Loading;
using KZ.Setup;

namespace Audio;

/// <summary>Loads the audio configuration before the menu opens, and tracks the current stage's.</summary>
public sealed class AudioResourceLoader : Component, IAsyncResourceLoader
{
    /// <summary>
    /// The same address is used to load the asset and, in OnDestroyed, to release it.
    /// </summary>
    public const string AUDIO_CONFIG_ADDRESS = "Core/Audio/AudioConfig.asset";
    public const string AUDIO_JUKEBOX_ADDRESS = "Core/Audio/JukeboxConfig.asset";
    public const string AUDIO_ADDRESSABLE_LABEL = "Audio";

    /// <summary>
    /// Holds the configurations of the stages. Null before loading, after a failed load and after
    /// OnDestroyed, and stage lookups by name then give null.
    /// </summary>
    static AudioConfig? _mapTracker;
    /// <summary>
    /// Means that the attempt is over, not that it succeeded. HasErrors tells the two apart.
    /// </summary>
    bool _isDone;

    /// <summary>Raised when the current stage's configuration has changed.</summary>
    public static event Action? OnCurrentAudioDataChanged;

    public static GlobalMusicConfig? GlobalMusicData { get; private set; }
    public static TransitionTimes? TransitionTimeData { get; private set; }
    public static UISoundConfig? UISoundData { get; private set; }
    public static KOSoundConfig? KOSoundConfig { get; private set; }
    public static SceneAudioConfig? CurrentSceneAudioConfig { get; private set; }
    public static JukeboxConfig? JukeboxData { get; private set; }

    /// <summary>A stage's configuration by its name, which is not case-sensitive.</summary>
    public static SceneAudioConfig? GetLevelData(string levelName) =>
        _mapTracker != null ? _mapTracker.sceneAudioConfigs.Find(IsFor(levelName)) : null;

    /// <summary>The current stage's configuration according to the scene loader, or null.</summary>
    public static SceneAudioConfig? GetLevelData() =>
        Global.HasInstance && Global.Instance.SceneLoader.Live() is { } scenes ? scenes.SceneAudioConfig : null;

    /// <summary>Always false. The boot asks <see cref="HasFinishedAsyncLoading"/>.</summary>
    public bool HasCompletedLoading() => false;

    public List<object> GetAssetKeys() => [AUDIO_ADDRESSABLE_LABEL];
    public void BeginAsyncLoading() => Run(LoadAudioConfigs());
    public bool HasFinishedAsyncLoading() => _isDone;

    // Without the configuration the game still runs, but silently, so the error is reported.
    public bool HasErrors() => _isDone && (_mapTracker == null || JukeboxData == null);

    /// <summary>Uses the configuration of the scene loader's current stage.</summary>
    public void LevelChanged()
    {
        // Without a scene loader the current configuration stays and no event is raised.
        if (!Global.HasInstance || Global.Instance.SceneLoader.Live() is not { } scenes) return;
        Use(scenes.SceneAudioConfig, scenes.CurrentScene);
    }

    /// <summary>Uses the configuration with a scene's name; of several the last.</summary>
    public void LevelChanged(Scene prevScene, Scene newScene) =>
        Use(_mapTracker != null ? _mapTracker.sceneAudioConfigs.FindLast(IsFor(newScene.Name)) : null, newScene.Name);

    /// <summary>
    /// "City" matches "city". A null level matches nothing, but each configuration must have a
    /// sceneName, or the call on it throws.
    /// </summary>
    static Predicate<SceneAudioConfig> IsFor(string level) => config => config.sceneName.Equals(level, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// A null configuration is stored and announced too, so that listeners drop the previous
    /// stage's data.
    /// </summary>
    static void Use(SceneAudioConfig? config, string? level)
    {
        CurrentSceneAudioConfig = config;
        if (config == null) LogLV.LogFormatI("Error, no audio data defined for this level: {0}", level);
        // Raised after the property is set, because listeners read CurrentSceneAudioConfig and get
        // no argument. It is raised even if the configuration is the same as before.
        OnCurrentAudioDataChanged?.Invoke();
    }

    IEnumerator<Wait> LoadAudioConfigs()
    {
        // Makes a repeated load count as unfinished until it reaches the end again.
        _isDone = false;
        var config = new LoadResourceTask<AudioConfig>(AUDIO_CONFIG_ADDRESS, true);
        // Gives control back until the task is done. The second asset is requested only after
        // that.
        yield return Wait.Until(() => config.IsDone);
        _mapTracker = config.Result;
        if (_mapTracker == null) LogLV.LogFormatE("Error: Couldn't load AudioMapTracker resource");
        else LogLV.LogFormatI("[RESOURCES] LoadAudioConfigs: Loaded Config");

        var jukebox = new LoadResourceTask<JukeboxConfig>(AUDIO_JUKEBOX_ADDRESS, true);
        yield return Wait.Until(() => jukebox.IsDone);
        JukeboxData = jukebox.Result;
        if (JukeboxData == null) LogLV.LogFormatE("Error: Couldn't load JukeboxConfig resource");
        else LogLV.LogFormatI("[RESOURCES] LoadAudioConfigs: Loaded Jukebox");

        // If the main asset is missing, nothing is published and stage changes are not followed,
        // but the jukebox data is still available.
        if (_mapTracker != null)
        {
            GlobalMusicData = _mapTracker.globalMusicConfig;
            TransitionTimeData = _mapTracker.transitionTimeData;
            KOSoundConfig = _mapTracker.koSoundConfig;
            UISoundData = _mapTracker.uiDefaultConfig;
            // This also raises the change event, which updates the mixer controller.
            LevelChanged();
            // Removing first keeps a single subscription when loading runs more than once.
            // Removing a handler that is not there does nothing.
            SceneLoader.OnSceneDataLoaded -= LevelChanged;
            SceneLoader.OnSceneDataLoaded += LevelChanged;
        }
        // Set last, so that whoever waits for it finds the data published. It is also set after a
        // failure, or the wait would never end.
        _isDone = true;
    }

    protected override void OnCreated() => GlobalSceneLoader.RegisterAsyncResourceLoader(this);

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
        // Has no effect if loading never got as far as subscribing.
        SceneLoader.OnSceneDataLoaded -= LevelChanged;
        _mapTracker = null;
        GlobalMusicData = null;
        KOSoundConfig = null;
        CurrentSceneAudioConfig = null;
        KZ.Core.Resources.Release(AUDIO_CONFIG_ADDRESS);
        KZ.Core.Resources.Release(AUDIO_JUKEBOX_ADDRESS);
    }

    internal static void ResetStatics()
    {
        // Drops all subscribers, so a component that outlives the reset must subscribe again to
        // hear of changes.
        OnCurrentAudioDataChanged = null;
        _mapTracker = null;
        GlobalMusicData = null;
        TransitionTimeData = null;
        UISoundData = null;
        KOSoundConfig = null;
        CurrentSceneAudioConfig = null;
        JukeboxData = null;
    }
}
