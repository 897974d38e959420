using KZ.Core;
using KZ.Core.Bootstrappers;
using KZ.Core.Loading;
using KZ.Networking;
using KZ.Networking.Components.Client;
using KZ.UI.Menu;
using Skein.Objects;
using Wire;
using static Audio.AudioMixerController;
using static Audio.AudioResourceLoader;

namespace Audio;

/// <summary>
/// Chooses the music: one side of the tune in the menu, its three layers and the ambience on a stage, another tune in a pause.
/// </summary>
public sealed partial class MusicController : Component
{
    public enum State { Menu, InGame, Loading, Paused }

    public delegate void OnMusicChange(AudioSource? aSideSource, AudioSource? bSideSource, AudioSource? drumSource);

    public const int ASideTrack = 0, BSideTrack = 1, DrumsTrack = 2, WarpTrack = 3, PauseTrack = 4, AmbienceTrack = 0;

    /// <summary>The duration of a transition between snapshots, in seconds.</summary>
    public const float SnapshotTime = 0.2f;

    /// <summary>The configuration whose tracks are loaded; null once another stage has been announced.</summary>
    static SceneAudioConfig? _sceneConfig;

    SessionWatch? sessions;
    string prevScene = "";

    /// <summary>Raised when a stage's layers have been started.</summary>
    public static event OnMusicChange? OnLevelMusicLoad;

    /// <summary>The sources that play the layers of the last stage.</summary>
    public static AudioSource? _aSideSource { get; private set; }
    public static AudioSource? _bSideSource { get; private set; }
    public static AudioSource? _drumsSource { get; private set; }

    public State state { get; private set; }

    static AudioController Player => AudioController.Instance;

    public static bool EsMenu()
    {
        var key = Global.HasInstance ? Global.Instance.SceneLoader.Live()?.CurrentKey : null;
        return Global.MENU_SCENE_NAME.Equals(string.IsNullOrEmpty(key) ? Scenes.Active.Name : key, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Loads the tracks of the current stage, unless they are already loaded.</summary>
    public void HandleNewLevelLoad()
    {
        if (CurrentSceneAudioConfig.Live() is not { } config || TransitionTimeData is null) return;
        // The menu and a stage may share a configuration but play it differently.
        if (config == _sceneConfig && (state == State.Loading || EsMenu() == (state == State.Menu))) return;
        if (!AudioController.HasInstance || !AudioMixerController.HasInstance) return;
        SetStateUnlessLoading(EsMenu());
        LoadNewTracks(config);
    }

    /// <summary>Loads the tracks of the configuration with a scene's name, unless that scene was the last one.</summary>
    public void HandleNewLevelLoad(string scene)
    {
        if (GetLevelData(scene).Live() is not { } config || scene == prevScene) return;
        prevScene = scene;
        SetStateUnlessLoading(Global.MENU_SCENE_NAME.Equals(scene, StringComparison.OrdinalIgnoreCase));
        LoadNewTracks(config);
    }

    /// <summary>Sets the state by the scene that the current configuration names.</summary>
    public void HandleSceneTransition()
    {
        if (CurrentSceneAudioConfig.Live() is not { } config || config.sceneName == prevScene) return;
        prevScene = config.sceneName;
        SetStateUnlessLoading(prevScene == Global.MENU_SCENE_NAME);
    }

    public void LoadNewTracks(SceneAudioConfig audioConfig)
    {
        if (TransitionTimeData is not { } times) return;
        _sceneConfig = audioConfig;
        EndPauseTune(state == State.Menu ? 0 : times.musicFadeOutTime);
        if (state == State.Menu) PlayOneSide(audioConfig.musicData, times);
        else PlayLayers(audioConfig.musicData, times);
    }

    public void TransitionToASide() => AudioMixerController.Instance.TransitionToSnapshot(MixerSnapshot.ASide, SnapshotTime);
    public void TransitionToBSide() => AudioMixerController.Instance.TransitionToSnapshot(MixerSnapshot.BSide, SnapshotTime);

    /// <summary>Fades out the stage's music. The next configuration is then loaded even if it is the same.</summary>
    public void OnNewLevelSelected(string? sceneName)
    {
        if (sceneName is null || TransitionTimeData is not { } times || !AudioController.HasInstance) return;
        for (var track = ASideTrack; track <= DrumsTrack; track++) Player.StopMusic(track, times.musicFadeOutTime);
        Player.StopAmbience(AmbienceTrack, times.musicFadeOutTime);
        _sceneConfig = null;
    }

    public void OnNewLevelSelected(NetString message, NetworkConnection connection) => OnNewLevelSelected(message.Value);

    public void OnAudioDataChanged() => HandleNewLevelLoad();

    public void OnClientStarted()
    {
        KZClientSceneManager.OnNextSceneReceived -= OnNewLevelSelected;
        KZClientSceneManager.OnNextSceneReceived += OnNewLevelSelected;
        HandleNewLevelLoad();
    }

    protected override void OnStarted()
    {
        // A dedicated server has no tracks to play on.
        if (NetworkBootstrapper.IsDedicatedServer) return;
        sessions = new SessionWatch(OnClientStarted);
        sessions.Begin();
        OnCurrentAudioDataChanged += OnAudioDataChanged;
        // A host's own client is told of its first stage only after that has been loaded.
        LoadScreenSystem.OnLoadingScreenHidden += HandleNewLevelLoad;
        HandleNewLevelLoad();
    }

    protected override void OnFrame()
    {
        if (state == (PauseManager.IsPaused ? State.InGame : State.Paused)) FollowPause();
    }

    protected override void OnDestroyed()
    {
        sessions?.End();
        OnCurrentAudioDataChanged -= OnAudioDataChanged;
        LoadScreenSystem.OnLoadingScreenHidden -= HandleNewLevelLoad;
        KZClientSceneManager.OnNextSceneReceived -= OnNewLevelSelected;
    }

    void SetStateUnlessLoading(bool atMenu)
    {
        if (state != State.Loading) state = atMenu ? State.Menu : State.InGame;
    }

    void PlayOneSide(MusicAudioConfig music, TransitionTimes times)
    {
        var aSide = StageSound.Dice.Range(0, 100) > 50;
        if (aSide) Loop(ASideTrack, music.aSide, MixerGroup.ASide, music.maxVolume, times.musicFadeInTime, 0, TransitionToASide);
        else Loop(BSideTrack, music.bSide, MixerGroup.BSide, music.maxVolume, times.musicFadeInTime, 0, TransitionToBSide);
        Player.StopMusic(aSide ? BSideTrack : ASideTrack, 0);
        Player.StopMusic(DrumsTrack, 0);
        Player.StopAmbience(AmbienceTrack, 0);
    }

    void PlayLayers(MusicAudioConfig music, TransitionTimes times)
    {
        var volume = music.maxVolume;
        var fadeIn = times.musicFadeInTime;
        var fadeOut = times.musicFadeOutTime;
        _aSideSource = Loop(ASideTrack, music.aSide, MixerGroup.ASide, volume, fadeIn, fadeOut, TransitionToASide);
        _bSideSource = Loop(BSideTrack, music.bSide, MixerGroup.BSide, volume, fadeIn, fadeOut);
        _drumsSource = Loop(DrumsTrack, music.drums, MixerGroup.Drums, volume, fadeIn, fadeOut);
        Player.StartTogether(ASideTrack, BSideTrack, DrumsTrack);
        if (music.ambience == null) Player.StopAmbience(AmbienceTrack, fadeOut);
        else Player.PlayAmbience(music.ambience, fadeIn, AmbienceTrack, loop: true, volume, Group(MixerGroup.Ambience), fadeOut);
        OnLevelMusicLoad?.Invoke(_aSideSource, _bSideSource, _drumsSource);
    }

    /// <summary>Plays a clip in a loop. Without one, the track is stopped.</summary>
    static AudioSource? Loop(int track, AudioClip? clip, MixerGroup group, float volume, float fadeIn, float fadeOut, Action? switched = null)
    {
        if (clip != null) return Player.PlayMusic(clip, fadeIn, track, loop: true, volume, Group(group), switched, fadeOut);
        Player.StopMusic(track, fadeOut);
        return null;
    }

    static AudioGroup? Group(MixerGroup group) => AudioMixerController.Instance.GetMixerGroup(group);

    internal static void ResetStatics()
    {
        _aSideSource = _bSideSource = _drumsSource = null;
        _sceneConfig = null;
        OnLevelMusicLoad = null;
    }
}
