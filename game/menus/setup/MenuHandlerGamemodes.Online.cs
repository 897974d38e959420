/*
 * Switches the match settings between choosing and searching, and checks whether the lobby's
 * players fit the mode. Joining, leaving, a lost controller or a change of readiness can lead to
 * CancelMatchmaking, which stops the online countdown and rebuilds the interface. FollowLobby and
 * StopFollowingLobby must be called in pairs, or the lobby's events would go on calling a
 * discarded menu. UpdateOnline reads the players' input and keeps the prompts in step with the
 * lobby.
 */
using KZ.Gamemodes;
using KZ.Input;
using KZ.Menu;
using KZ.Platform.Lobby;
using Lumbervane.EngineServices.Matchmaking;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI;

// The part of the match settings that only online lobbies use.
partial class MenuHandlerGamemodes
{
    public GameObject? ourContentHolder, loadingIcon;

    /// <summary>
    /// CheckPlayerSetup puts this colour back once the players fit the mode; until then the
    /// disabled button is grey.
    /// </summary>
    Colour _startBtnDefaultDisabledColor;
    /// <summary>
    /// The state last applied to the prompts, which lets UpdateOnline touch them only when it
    /// changes.
    /// </summary>
    bool _showingOnline;

    static PersistantButtonController? Prompts => PersistantButtonController.Current;

    bool LobbyCounts => onlineCountdown != null && onlineCountdown.CountdownActive;

    public void SetPrivateGame(bool set)
    {
        // Without this check, setting the same value would move the selection and rebuild the
        // interface for nothing.
        if (PrivateGame == set) return;
        PrivateGame = set;
        SetTeamSize();
        // The selected row may disappear: only a private game has rows for score and stage.
        if (EventSystem.Current.Live()?.Selected.Live() is { } selected && selected != GameObject) startBtn.Live()?.Select();
        GenerateUI();
    }

    /// <summary>Shows the search or the settings.</summary>
    public void PopulateVisibleButtons(bool matchmakingActive)
    {
        // A public online game has no rows for score and stage, while a wireless game has them
        // even if it isn't private.
        var choosing = !matchmakingActive && (PrivateGame || type == MenuType.LocalWireless);
        Interactable = !matchmakingActive;
        ourContentHolder.Live()?.SetActive(!matchmakingActive);
        loadingIcon.Live()?.SetActive(matchmakingActive);
        startBtn.Live()?.GameObject.SetActive(!matchmakingActive);
        // The score row also needs a mode with a target; without one, only the stage row is shown.
        winsSetup.GameObject.SetActive(choosing && GameModes.Of(CurrentGamemode).Target is not null);
        mapSetup.GameObject.SetActive(choosing);
        if (Prompts.Live() is not { } prompts) return;
        if (matchmakingActive) prompts.HideButton(InputMapActions.Accept);
        else prompts.ShowButton(InputMapActions.Accept);
        prompts.UpdateButtonText(InputMapActions.Cancel, matchmakingActive ? null : "MENU_LOBBY_CANCEL");
    }

    public void CancelMatchmaking()
    {
        // A lobby that is already playing keeps its state, so a late cancellation doesn't report a
        // running match as idle.
        if (LobbyParts.State.Live()?.CurrentState != LobbyState.SetStates.Playing) LobbyParts.Announce(LobbyState.SetStates.LobbyIdle);
        ShowNotice("", hideAfter: -1);
        onlineCountdown.Live()?.StopCountdown();
        GenerateUI();
    }

    /// <summary>Whether the lobby's players can search for this game. If not, gives the text key of the reason.</summary>
    public bool ValidateMatchmakingRequest(out string? error)
    {
        // A missing player list counts as 0 players, and a missing tracker gives default needs.
        var players = LobbyParts.Players.Live();
        var needs = tracker.Live()?.PlayerSetup.GetNeeds(CurrentGamemode, PrivateGame, wirelessMode: false) ?? default;
        // A private game with fewer than 2 players in the lobby is refused whatever the mode
        // needs: 1 player gives Online_Not_Needed without a call to CheckValid.
        var alone = PrivateGame && (players.Live()?.GetPlayerCount() ?? 0) < 2;
        error = GameModeNeeds.ResultLocMessage(alone ? GameModeNeeds.Result.Online_Not_Needed : needs.CheckValid(players.Live()?.GetBruiserCount() ?? 0));
        // The text key doubles as the result: null means that the search may begin.
        return error is null;
    }

    /// <summary>Disables the host's start button while the number of players or teams doesn't fit the mode.</summary>
    public void CheckPlayerSetup()
    {
        // Only the lobby's host has its button checked, and a local menu is left alone.
        if (type == MenuType.Local || BasePlatformManager.Instance.Live() is not { IsLobbyHost: true }) return;
        if (tracker == null || bruiserMenuManager == null || startBtn == null || LobbyParts.Players.Live() is not { } players) return;
        var needs = tracker.PlayerSetup.GetNeeds(CurrentGamemode, PrivateGame, type == MenuType.LocalWireless);
        // The number of teams counts here too, whereas ValidateMatchmakingRequest passes only the
        // number of bruisers.
        var fits = needs.CheckValid(players.GetBruiserCount(), bruiserMenuManager.GetLobbyBruiserTeamCount()) == GameModeNeeds.Result.Pass;
        // The selection moves on before the button is disabled, so that it doesn't stay on a
        // button that can't be pressed.
        if (!fits && startBtn.IsSelected) startBtn.Navigation.Down.Live()?.Select();
        startBtn.Interactable = fits;
        startBtn.Colours = startBtn.Colours with { Disabled = fits ? _startBtnDefaultDisabledColor : new Colour(0.5f, 0.5f, 0.5f) };
    }

    /// <summary>Cancels a countdown because a player has got ready; called by the scene.</summary>
    public void OnReady()
    {
        // Either countdown counts here. Without one, getting ready cancels nothing.
        if (ActiveAndEnabled && (LobbyCounts || localCountdown.Live() is { CountdownActive: true })) CancelMatchmaking();
    }

    /// <summary>Cancels a countdown because nobody is ready any more; called by the scene.</summary>
    public void OnUnReady()
    {
        // Unlike OnReady, this needs no running countdown, so it also returns the lobby to idle
        // when the countdown is over.
        if (ActiveAndEnabled) CancelMatchmaking();
    }

    /// <summary>Handlers for scenes whose start button depends on the local players.</summary>
    public void LocalBruiserSetupTracker_OnTeamChange(LocalPlayerInfomationCache player, int oldTeam) => CheckPlayerSetup();
    public void LocalBruiserSetupTracker_OnStateChange(LocalPlayerInfomationCache player, PlayerState old) => CheckPlayerSetup();

    /// <summary>
    /// Two overloads share this name, and the type of the event's delegate decides which one
    /// FollowLobby subscribes. This one drops the user and forwards the rest.
    /// </summary>
    public void OnControllerDisconnected(InputUser user, ref InputDevice device, int userIndex) =>
        OnControllerDisconnected(ref device, userIndex);

    // Events of a lobby that have no effect here.
    public void RefreshOnlineContextButtons() { }
    public void OnAllowanceChanged() { }
    public void OnMatchmakingComplete() { }
    public void OnMatchmakingStateChanged(MatchmakingState state) { }
    public void OnDisconnectUIOverride() { }
    public void OnlineBruiserSetupTracker_OnTeamChange(OnlinePlayerInfomationCache player, int team) { }
    public void OnlineBruiserSetupTracker_OnStateChange(OnlinePlayerInfomationCache player, PlayerState old) { }

    void FollowLobby()
    {
        LobbyPlayerManager.OnPlayerJoined += OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft += OnPlayerLeft;
        if (EngineInputSystemManager.HasInstance) EngineInputSystemManager.Instance.OnControllerDisconnectedDelegate += OnControllerDisconnected;
    }

    void StopFollowingLobby()
    {
        LobbyPlayerManager.OnPlayerJoined -= OnPlayerJoined;
        LobbyPlayerManager.OnPlayerLeft -= OnPlayerLeft;
        // The input manager is looked up again, and without an instance there is nothing to
        // unsubscribe from.
        if (EngineInputSystemManager.HasInstance) EngineInputSystemManager.Instance.OnControllerDisconnectedDelegate -= OnControllerDisconnected;
    }

    /// <summary>
    /// A change in the number of players may break what was checked before the countdown, so the
    /// search has to be started again.
    /// </summary>
    void OnPlayerJoined(BaseUserInfo user, int firstPlayerID) => CancelMatchmaking();
    void OnPlayerLeft(BaseUserInfo user) => CancelMatchmaking();

    void OnControllerDisconnected(ref InputDevice device, int userIndex)
    {
        // Once the loading screen is up, the launch is under way and a lost controller no longer
        // cancels it.
        if (!HostLaunch.Covered) CancelMatchmaking();
    }

    void PlatformEvents_OnMainUserStateEvent(bool effect)
    {
        // Outside an online countdown, a change of the main user has no effect here.
        if (LobbyCounts) CancelMatchmaking();
    }

    void ShowLobbyControls()
    {
        PopulateVisibleButtons(matchmakingActive: false);
        if (type != MenuType.Online) return;
        // The prompt names what a press will do, not the current state: a private game offers to
        // become public.
        var offer = PrivateGame ? "MENU_TOGGLE_TO_PUBLIC_GAME" : "MENU_TOGGLE_TO_PRIVATE_GAME";
        Prompts.Live()?.UpdateButtonText(InputMapActions.Toggle_Public_Private, offer);
    }

    void ShowOnlinePrompts(bool show)
    {
        _showingOnline = show;
        foreach (var prompt in (InputMapActions[])[InputMapActions.Invite_Friend, InputMapActions.Toggle_Public_Private])
        {
            if (show) Prompts.Live()?.ShowButton(prompt);
            else Prompts.Live()?.HideButton(prompt);
        }
    }

    void UpdateOnline()
    {
        // The prompts disappear during the countdown, and so does the input below, so the privacy
        // can't change while it runs.
        var showing = LobbyParts.AnybodyReady && !LobbyCounts;
        if (showing != _showingOnline) ShowOnlinePrompts(showing);
        // PopulateVisibleButtons hides the start button during a search, which also blocks
        // toggling and inviting here.
        if (!showing || startBtn == null || !startBtn.GameObject.Active) return;
        foreach (var player in KZUIInputHandler.Current.Live()?.AllowedInputPlayerID ?? [])
        {
            // A player without input actions is skipped, and the others are still read.
            if (KZUIInputHandler.ActionsOf(player) is not { } actions) continue;
            if (actions.Toggle_Public_Private.PerformedNow) SetPrivateGame(!PrivateGame);
            if (actions.Invite_Friend.PerformedNow) BasePlatformManager.Instance.Live()?.ShowPlatformLobbyMenu();
        }
    }
}
