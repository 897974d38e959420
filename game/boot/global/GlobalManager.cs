using Audio;
using KZ.Core;
using KZ.Data;
using KZ.Game;
using KZ.UI.Menu;
using Voriz;

/// <summary>Holds switches for the whole game, creates the pause manager, and applies and saves the player's volumes.</summary>
public sealed class GlobalManager : Component
{
    const string StatusBarsKey = @"UI\statusBars", MusicKey = @"Audio\music";

    /// <summary>Preference keys in the order of <see cref="Levels"/>.</summary>
    static readonly string[] LevelKeys =
    [
        @"Audio\masterVolume", @"Audio\musicVolume", @"Audio\ambianceVolume",
        @"Audio\sfxVolume", @"Audio\vocalsVolume", @"Audio\interfaceVolume",
    ];

    static GlobalManager? _instance;

    /// <summary>Templates of the two managers. The debug manager is created in development builds only.</summary>
    public Template? DebugManagerTemplate, PauseManagerTemplate;

    /// <summary>Whether every bruiser is frozen.</summary>
    public bool disableActors;

    public bool GameInProgress, paused, statusBars, hideUI;
    public string DefaultGamemodeID = "arcade";
    public List<Actor> Actors = [];
    public PlayerPool? playerPool;
    public float TimeScale = 1;

    /// <summary>The time scale outside a pause.</summary>
    public float targetTimeScale = 1;

    public Curve audioFadeInCurve = Curve.Ease(0, 0, 1, 1);
    public float audioLoadFadeInDuration = 2.5f;

    bool _canTimeForce = true, firstLoad = true;
    Routine? loadAudioLevels;
    float[] targetLevels = [];

    /// <summary>The only instance; null, with an error, if there is none. Check <see cref="HasInstance"/> where that can happen.</summary>
    public static GlobalManager? I
    {
        get
        {
            if (_instance == null && !Application.Quitting) Log.Error("[Singleton] Failed to find a GlobalManager object");
            return _instance;
        }
    }

    public static bool HasInstance => _instance != null;

    public DebugManager? DebugManager { get; private set; }
    public PauseManager? PauseManager { get; private set; }
    public CursorManagement? cursorManager { get; private set; }
    public TimeManager? TimeManager => field != null ? field : field = Get<TimeManager>();

    /// <summary>Whether the time scale is ignored, as it is in the menu.</summary>
    public bool ForcesNormalTime => _canTimeForce;

    static float[] Levels
    {
        get =>
        [
            VolumeLevels.kMasterVolume, VolumeLevels.kMusicVolume, VolumeLevels.kAmbienceVolume,
            VolumeLevels.kSFXVolume, VolumeLevels.kVocalVolume, VolumeLevels.kInterfaceVolume,
        ];
        set
        {
            VolumeLevels.kMasterVolume = value[0];
            VolumeLevels.kMusicVolume = value[1];
            VolumeLevels.kAmbienceVolume = value[2];
            VolumeLevels.kSFXVolume = value[3];
            VolumeLevels.kVocalVolume = value[4];
            VolumeLevels.kInterfaceVolume = value[5];
        }
    }

    /// <summary>Applies the saved preferences. The volumes fade to their saved levels, at the start from silence.</summary>
    public void LoadPrefs()
    {
        statusBars = PrefManager.Read(StatusBarsKey, 1) == 1;
        VolumeLevels.kMusicEnabled = PrefManager.Read(MusicKey, 1) == 1;
        targetLevels = Array.ConvertAll(LevelKeys, static key => PrefManager.Read(key, 1f));
        Stop(loadAudioLevels);
        loadAudioLevels = Run(LoadAudioLevelsRoutine(firstLoad ? new float[LevelKeys.Length] : Levels));
        firstLoad = false;
    }

    /// <summary>
    /// Writes the preferences, which the caller has to store. A volume that is still fading is saved as its target level.
    /// </summary>
    public void SavePrefs()
    {
        PrefManager.Write(MusicKey, VolumeLevels.kMusicEnabled ? 1 : 0);
        PrefManager.Write(StatusBarsKey, statusBars ? 1 : 0);
        var levels = loadAudioLevels is { Finished: false } ? targetLevels : Levels;
        for (var i = 0; i < LevelKeys.Length; i++) PrefManager.Write(LevelKeys[i], levels[i]);
    }

    /// <summary>Sets volumes that are still fading to their target levels, before a page shows or changes them.</summary>
    public void FinishVolumeFade()
    {
        if (loadAudioLevels is not { Finished: false }) return;
        Stop(loadAudioLevels);
        (loadAudioLevels, Levels) = (null, targetLevels);
    }

    /// <summary>Ends the game and loads the menu without a loading screen.</summary>
    public void StopGame()
    {
        GameInProgress = false;
        Actors.Clear();
        PlayerPool.Instance.ClearActorStorage();
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    protected override void OnAttached()
    {
        if (_instance == null) _instance = this;
    }

    protected override void OnCreated()
    {
        if (_instance != this)
        {
            GameObject.Destroy();
            return;
        }
        if (Find.All<GlobalManager>().Count > 1)
            Log.Error("[Singleton] Something went really wrong  - there should never be more than 1 singleton! Reopening the scene might fix it.");
        GameObject.KeepAcrossScenes();
        var managers = new GameObject("Managers", Transform).Transform;
        if (Application.DevelopmentBuild) DebugManager = Make<DebugManager>(DebugManagerTemplate, "debug manager", managers);
        PauseManager = Make<PauseManager>(PauseManagerTemplate, "pause manager", managers);
        cursorManager = Get<CursorManagement>() ?? GameObject.Add<CursorManagement>();
        cursorManager.Enable(true);
        PrefManager.OnLoadComplete += LoadPrefs;
        if (PrefManager.Initialised) LoadPrefs();
    }

    protected override void OnEnabled() => Scenes.Loaded += OnSceneLoaded;
    protected override void OnDisabled() => Scenes.Loaded -= OnSceneLoaded;

    protected override void OnDestroyed()
    {
        PrefManager.OnLoadComplete -= LoadPrefs;
        if (loadAudioLevels is not { Finished: false }) return;
        LogLV.Log("[globalManager] Destroyed, stopped routine", LogLV.LogType.LogInfo, alwaysLog: true);
        Stop(loadAudioLevels);
    }

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        _canTimeForce = scene.Name == Global.MENU_SCENE_NAME;
        cursorManager.Live()?.SetLocked(Scenes.Active.Name != Global.MENU_SCENE_NAME);
    }

    IEnumerator<Wait> LoadAudioLevelsRoutine(float[] from)
    {
        var levels = new float[from.Length];
        // Levels that are right already need no fade, during which the player's sliders would have no effect.
        var seconds = from.SequenceEqual(targetLevels) ? 0 : audioLoadFadeInDuration;
        for (var time = Clock.Delta; time < seconds; time += Clock.Delta)
        {
            var amount = Math.Clamp(audioFadeInCurve.At(time / seconds), 0, 1);
            for (var i = 0; i < levels.Length; i++) levels[i] = float.Lerp(from[i], targetLevels[i], amount);
            Levels = levels;
            yield return Wait.NextFrame;
        }
        Levels = targetLevels;
    }

    static T? Make<T>(Template? template, string what, Transform parent) where T : Component
    {
        if (template == null) Log.Error($"No {what} was set in the prefab");
        else if (Find.First<T>() != null) Log.Error($"There was already an {what} in the scene this shouldn't happen");
        else return template.Instantiate(parent: parent)?.GetInChildren<T>(inactive: true);
        return null;
    }

    internal static void ResetStatics() => _instance = null;
}
