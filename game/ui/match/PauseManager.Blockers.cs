using KZ.Core.Loading;
using KZ.Input;
using KZ.Networking;
using KZ.Utils;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using static KZ.Game.GameManagerNew;

namespace KZ.UI.Menu;

// Blocks the pause during a loading screen, after the end of a round, and in scenes without gameplay.
partial class PauseManager
{
    bool disablePause, blockPause;
    SessionWatch? sessions;

    public void OnPauseblockerStarted() => EnsureNoPause();
    public void OnPauseblockerEnded() => disablePause = false;

    public void EnsureNoPause()
    {
        SetPaused(false);
        disablePause = true;
    }

    void WatchBlockers()
    {
        LoadScreenSystem.OnLoadingScreenShown += OnPauseblockerStarted;
        LoadScreenSystem.OnLoadingScreenHidden += OnPauseblockerEnded;
        sessions = new SessionWatch(JoinSession, JoinSession);
        sessions.Begin();
    }

    void UnwatchBlockers()
    {
        LoadScreenSystem.OnLoadingScreenShown -= OnPauseblockerStarted;
        LoadScreenSystem.OnLoadingScreenHidden -= OnPauseblockerEnded;
        sessions?.End();
        LeaveSession();
    }

    void JoinSession()
    {
        LeaveSession();
        if (EngineInputSystemManager.HasInstance) Players.EndTakeOvers();
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameEnded += EnsureNoPause;
        if (NetUtils.Model.Live() is not { } model) return;
        model.Subscribe<NetInt>(NetModelKeys.GAME_STATE, OnGameState);
        if (model.GetItem<NetInt>(NetModelKeys.GAME_STATE) is { } state) OnGameState(state);
    }

    void LeaveSession()
    {
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameEnded -= EnsureNoPause;
        NetUtils.Model.Live()?.Unsubscribe<NetInt>(NetModelKeys.GAME_STATE, OnGameState);
    }

    void OnGameState(NetInt? state)
    {
        if ((GameState?)state?.Value is GameState.DisplayingScores or GameState.PostGame) EnsureNoPause();
        else if (LoadScreen.Live() is not { LoadScreenActive: true }) disablePause = false;
    }

    void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        // A pause must not continue into a new scene: without its pages, nothing could end it.
        SetPaused(false);
        CheckScene();
    }

    // The sandbox has no match that could be restarted or left.
    void CheckScene() => blockPause = KZUtils.NoneGamePlayScenes.Contains(Scenes.Active.Name) || DebugTools.KZDebugMap.Instance != null;
}
