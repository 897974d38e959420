/*
 * Turns the selected mode, stages and target value into a rotation, then launches it on this
 * machine when a local countdown completes. The start button leads to StartGameLogic, which stores
 * the rotation in selectedConfig before it starts either countdown. Both countdowns end in
 * OnCountdownComplete, but only a local menu gets past its first check. The launch steps after
 * that read selectedConfig again, so it must stay set until they have run.
 */
using KZ.Config;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI.Lobby;

namespace KZ.UI;

// Starts a match: from the start button over the countdown to the host.
partial class MenuHandlerGamemodes
{
    const int StageSeconds = 300;

    public StartGameCountdown? localCountdown;
    public LobbyCountdown? onlineCountdown;

    /// <summary>The rotation of the last start.</summary>
    public RotationConfig? selectedConfig;

    /// <summary>Called by the start button.</summary>
    public void OnStartGame()
    {
        if (type == MenuType.Online && !ValidateMatchmakingRequest(out var error))
        {
            CancelMatchmaking();
            ShowNotice(error!, hideAfter: 5, isError: true);
            LogLV.LogFormatI("We didn't send the Matchmaking request because we failed with error: {0}", error);
            return;
        }
        // A local menu needs a live countdown that isn't active; without one, the button does
        // nothing.
        if (type != MenuType.Local || localCountdown.Live() is { CountdownActive: false }) StartGameLogic();
    }

    /// <summary>Creates the rotation from the selected values, and starts the countdown.</summary>
    public void StartGameLogic()
    {
        if (type == MenuType.Local && !HostLaunch.MayStart(CurrentGamemode)) return;
        // With "Random" selected, this returns the list without that entry and sets random;
        // otherwise it returns just the selected stage.
        var stages = mapSetup.GetCurrentSelectedLevels(out var random);
        if (stages.Count == 0)
        {
            HostLaunch.Refuse("MENU_START_NO_STAGE");
            return;
        }
        var mode = CurrentGamemode;
        var value = winsSetup.CurrentValue;
        // The row holds one number, and the mode's target decides which setting it belongs to; the
        // others get defaults. A value of 2 for Minutes gives 1 win, score 0 and 120 seconds.
        var wins = Chosen(ModeTarget.Setting.Wins) ?? 1;
        var score = Chosen(ModeTarget.Setting.Score) ?? 0;
        var seconds = type == MenuType.Online && !PrivateGame ? GameModeHelpers.GetPublicMatchStageTimeForGamemode(mode)
            : Chosen(ModeTarget.Setting.Minutes) * 60 ?? StageSeconds;
        // Written on every start, so a mode without this setting turns it off again.
        KZOleadasInfinitas.Activo = Chosen(ModeTarget.Setting.EndlessWaves) == 1;
        selectedConfig = KZConfigLoader.CreateRotationConfig([.. stages], mode, wins, random, seconds, score);

        LobbyParts.Announce(LobbyState.SetStates.Searching);
        PersistantButtonController.Current.Live()?.HideButton(InputMapActions.Accept);
        if (type == MenuType.Local)
        {
            localCountdown.Live()?.StartTimer();
            return;
        }
        PopulateVisibleButtons(matchmakingActive: true);
        LobbyParts.Announce(LobbyState.SetStates.LobbyCountdown);
        onlineCountdown.Live()?.StartCountdown(3, OnCountdownComplete);

        int? Chosen(ModeTarget.Setting setting) => GameModes.Of(mode).Target?.Sets == setting ? value : null;
    }

    public void OnCountDownStart() => AllowChange = mapSetup.AllowChange = winsSetup.AllowChange = false;
    public void OnCountdownTerminated() => AllowChange = mapSetup.AllowChange = winsSetup.AllowChange = true;

    public void OnCountdownComplete()
    {
        Log.Info("[MenuHandlerGameMode] OnCountdownComplete : Should start matchmaking");
        if (type != MenuType.Local || selectedConfig is null || !HostLaunch.MayLaunch(CurrentGamemode, localCountdown)) return;
        // Unlocks the rows that OnCountDownStart locked.
        OnCountdownTerminated();
        LobbyParts.Announce(LobbyState.SetStates.Playing);
        SetupNetMemberContext();
        SetupLoadScreen();
        HostLaunch.Begin(SetConfigOnGameManager, localCountdown);
    }

    /// <summary>Adds everybody who has joined to the session, as players of this machine.</summary>
    public void SetupNetMemberContext() => LobbyParts.Local.Live()?.SetupNetMemberContext(lobby: false);

    public void SetupLoadScreen()
    {
        // Leaves the loading screen alone if the rotation is missing or empty; otherwise the first
        // entry supplies picture and title.
        if (selectedConfig?.GameConfigs is not [var first, ..]) return;
        HostLaunch.ShowStage(first.Map);
        HostLaunch.LoadingScreen.Live()?.SetTitle(first.Mode);
    }

    /// <summary>
    /// Passed to HostLaunch as a callback, so it uses the selectedConfig of the moment it is
    /// called.
    /// </summary>
    public void SetConfigOnGameManager() => GameManagerNew.Instance.Live()?.ChangeRotationConfig(selectedConfig, 0);
}
