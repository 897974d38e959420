using KZ.Platform.Lobby;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Lobby;

/// <summary>The selection screen of an online lobby. Joining needs the platform's online check and the host's permission.</summary>
public sealed class LobbyBruiserCostumeApplicator : SteppedCostumeApplicator
{
    /// <summary>The match settings, whose search the host can cancel from here.</summary>
    public MenuHandlerGamemodes? _matchMaker;

    /// <summary>The player's place, as announced to the lobby.</summary>
    public LobbyState.Game _gameState = LobbyState.Game.Online;

    // Controllers that want to join and wait for the online check.
    bool[] _wantsIn = [];

    static BasePlatformManager Platform => BasePlatformManager.Instance;
    static LobbyPlayerManager Players => LobbyParts.Players!;
    static LobbyState.State State => LobbyParts.State!.CurrentState;
    static bool Editable => (State & LobbyState.State.Editable) != 0;

    static bool IsHostSearching => Platform.IsLobbyHost && State is LobbyState.SetStates.Searching or LobbyState.SetStates.LobbyCountdown;

    public bool LastActivePlayer() =>
        Enumerable.Range(0, Platform.MaxLocalPlayers).Count(static slot => Players.GetPermission(slot) is Permission.In or Permission.Requesting) == 1;

    /// <summary>Whether the platform's main controller has a slot; true on a platform that needs none.</summary>
    public bool MainInGame() => Platform.MainController is >= 0 and var main
        ? Platform.UserActive(main) && Players.GetPermission(main) == Permission.In
        : !Platform.DynamicUsers;

    public bool DebugKeyPressed(int id) => false;

    /// <summary>Unused: the page closes by itself when the main controller has no slot.</summary>
    public void PlatformEvents_OnLobbyLeft() { }

    public override void InactiveJoin(LocalPlayerInfomationCache player)
    {
        if (Platform.IsLocalWirelessNetworkAvailable()) return;
        _wantsIn[player.PlayerID] = true;
        Platform.UpdateOnlinePermistion(player.PlayerID);
        UpdateTeamColourUI();
    }

    public override void DesigningJoin(LocalPlayerInfomationCache player) => SetState(player, PlayerState.Ready);

    public override void InactiveLeave(LocalPlayerInfomationCache player)
    {
        if (IsHostSearching) _matchMaker.Live()?.CancelMatchmaking();
        else PromptExit(player);
    }

    public override void DesigningLeave(LocalPlayerInfomationCache player)
    {
        if (LastActivePlayer() || player.PlayerID == Platform.MainController) PromptExit(player);
        else Leave(player);
    }

    public override void ReadyLeave(LocalPlayerInfomationCache player)
    {
        if (HostLaunch.Covered) return;
        if (IsHostSearching || !Editable)
        {
            InactiveLeave(player);
            return;
        }
        ResetCooldowns(player);
        SetState(player, PlayerState.Designing);
    }

    public override bool IsCostumeChangeAllowed() => Editable;

    public override void ColourChange(LocalPlayerInfomationCache player, int change, bool freeOld) =>
        LobbyParts.Colours.Live()?.RequestNextColour(player.PlayerID, change);

    protected override bool OnInactive(LocalPlayerInfomationCache player) =>
        Players.GetPermission(player.PlayerID) == Permission.Out && (State & LobbyState.State.Joinable) != 0 && base.OnInactive(player);

    protected override bool OnDesigning(LocalPlayerInfomationCache player)
    {
        if (!IsIn(player)) return true;
        if (!Editable) return false;
        if (FreshlyPressed(player.PlayerID, _joinButton)) DesigningJoin(player);
        else if (FreshlyPressed(player.PlayerID, _leaveButton)) DesigningLeave(player);
        else return false;
        return true;
    }

    protected override bool OnReady(LocalPlayerInfomationCache player) => IsIn(player) && base.OnReady(player);

    protected override void onLobbyStateChange(LocalPlayerInfomationCache player, LobbyState.State state)
    {
        if (IsIn(player) && !Editable && player.CurrentState == PlayerState.Designing) DesigningJoin(player);
    }

    protected override bool ForceExit() => !MainInGame();

    protected override void OnExit()
    {
        foreach (var player in Slots) Leave(player);
    }

    protected override void OnEnabled()
    {
        LobbyParts.State.Live()?.SelfState = _gameState;
        base.OnEnabled();
        _wantsIn = new bool[Platform.MaxLocalPlayers];
        PlatformEvents.OnOnlineCheckCompleteEvent += PlatformEvents_OnOnlineCheckCompleteEvent;
        PlatformEvents.OnLocalUserChanged += PlatformEvents_OnLocalUserChanged;
        LobbyPlayerManager.OnAllawanceChange += LobbyPlayerManager_OnAllawanceChange;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        PlatformEvents.OnOnlineCheckCompleteEvent -= PlatformEvents_OnOnlineCheckCompleteEvent;
        PlatformEvents.OnLocalUserChanged -= PlatformEvents_OnLocalUserChanged;
        LobbyPlayerManager.OnAllawanceChange -= LobbyPlayerManager_OnAllawanceChange;
        Array.Clear(_wantsIn);
    }

    static bool IsIn(LocalPlayerInfomationCache player) => Players.GetPermission(player.PlayerID) == Permission.In;

    static void Release(int controller)
    {
        if (controller != Platform.MainController) Platform.UserLeave(controller);
    }

    // Requested here for every player, since the colour locker only does so for the first controller.
    void LobbyPlayerManager_OnAllawanceChange(BaseUserInfo user, int playerID, bool allowed, OnlineID id)
    {
        if (!PlayerIDLocal(playerID)) return;
        if (allowed)
        {
            LobbyParts.Colours!.RequestColour(playerID, Slots[playerID].ColourIndex);
            return;
        }
        LobbyParts.Colours!.RequestFree(playerID);
        Release(playerID);
    }

    void SetState(LocalPlayerInfomationCache player, PlayerState state)
    {
        player.CurrentState = state;
        UpdateTeamColourUI();
    }

    void Leave(LocalPlayerInfomationCache player)
    {
        Players.RequestSlot(player.PlayerID, join: false);
        SetState(player, PlayerState.InActive);
    }

    void PlatformEvents_OnOnlineCheckCompleteEvent(int controller, TryOnlineResult result)
    {
        if (!_wantsIn.ElementAtOrDefault(controller)) return;
        _wantsIn[controller] = false;
        if (Platform.TryToGoOnline(controller, showMessage: true) == TryOnlineResult.PASS && MainInGame()) Players.RequestSlot(controller, join: true);
        else Release(controller);
    }

    void PlatformEvents_OnLocalUserChanged(int slot, int localUserID, bool joined)
    {
        if (slot < 0 || slot >= _wantsIn.Length) return;
        _wantsIn[slot] = false;
        if (joined) InactiveJoin(Slots[slot]);
    }
}
