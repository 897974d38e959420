using KZ.Core;
using KZ.UI.Menu;
using static Audio.AudioMixerController;
using static Audio.AudioResourceLoader;

namespace Audio;

// In a pause the layers are not stopped but silenced, so that they keep their place in the tune.
partial class MusicController
{
    Routine? transition;

    /// <summary>Ends the loading state, and makes the next loading screen enter it.</summary>
    public void OnLoadingScreenDismissed()
    {
        Global.Instance.LevelLoadSystem.Live()?.RegisterPrepPipeRequirement(TransitionToLoading());
        if (state == State.Loading) FollowPause();
    }

    IEnumerator<Wait> TransitionToLoading()
    {
        state = State.Loading;
        yield return Wait.NextFrame;
    }

    void FollowPause()
    {
        state = PauseManager.IsPaused ? State.Paused : EsMenu() ? State.Menu : State.InGame;
        Stop(transition);
        if (TransitionTimeData is not { } times || !AudioController.HasInstance) return;
        transition = Run(state == State.Paused ? TransitionToPaused(times.pauseFadeTime / 2) : TransitionToInGame(times.pauseFadeTime / 2));
    }

    void EndPauseTune(float seconds)
    {
        Stop(transition);
        Player.StopMusic(PauseTrack, seconds);
    }

    static IEnumerator<Wait> TransitionToPaused(float seconds)
    {
        if (CurrentSceneAudioConfig.Live() is not { } config) yield break;
        FadeStage(0, seconds);
        yield return Wait.RealSeconds(seconds);
        Loop(PauseTrack, GlobalMusicData?.pauseMusic, MixerGroup.Pause, config.musicData.maxVolume, seconds, fadeOut: -1);
    }

    static IEnumerator<Wait> TransitionToInGame(float seconds)
    {
        Player.StopMusic(PauseTrack, seconds);
        yield return Wait.RealSeconds(seconds);
        if (CurrentSceneAudioConfig.Live() is { } config) FadeStage(config.musicData.maxVolume, seconds);
    }

    // Does nothing after another stage has been announced, or that stage's music would be faded in again.
    static void FadeStage(float volume, float seconds)
    {
        if (_sceneConfig.Live()?.musicData is not { } music) return;
        if (music.aSide != null) Player.ChangeMusicVolume(ASideTrack, volume, seconds);
        if (music.bSide != null) Player.ChangeMusicVolume(BSideTrack, volume, seconds);
        if (music.drums != null) Player.ChangeMusicVolume(DrumsTrack, volume, seconds);
        if (music.ambience != null) Player.ChangeAmbienceVolume(AmbienceTrack, volume, seconds);
    }
}
