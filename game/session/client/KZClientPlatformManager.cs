/*
 * Ties one client's match to the platform from OnAttached to OnDestroyed. Two paths run through
 * it. One passes data between platform and server: the user record goes out once a server
 * connection is known, while server information, achievements and bruiser changes come in. The
 * other decides whether to quit: lobby events, round events and the hiding of the loading screen
 * all end in LeaveIfWanted, which acts only when the three flags allow it. What OnAttached
 * subscribes on events and the model must be taken back in OnDestroyed.
 */
using KZ.Core;
using KZ.Core.Loading;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Platform;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using LV.CorePlatform.Server;
using LV.CorePlatform.Utils.Data;
using Skein.Components;
using Skein.Contexts;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Client;

/// <summary>
/// Connects a match to this machine's platform: user record, achievements, controller lights, server information. Leaves a match that the
/// lobby has not started.
/// </summary>
public sealed class KZClientPlatformManager : NetComponent
{
    /// <summary>The share of a controller's light that stays on when its bruiser is out.</summary>
    const float Dimmed = 0.2f;

    /// <summary>
    /// _wantsToLeave stays set once raised, so a refused attempt is repeated at the next event.
    /// _leaving is never reset, which limits this component to one departure. _gameSetup is true
    /// only from a round's start to the game's end.
    /// </summary>
    bool _wantsToLeave, _leaving, _gameSetup;

    static BasePlatformManager Platform => BasePlatformManager.Instance;

    protected override void OnAttached()
    {
        base.OnAttached();
        PlatformEvents.OnLobbyJoiningEvent += LobbyJoinedEvent;
        PlatformEvents.OnLobbyJoinedEvent += LobbyJoinedEvent;
        PlatformEvents.OnLobbyCreatingEvent += LobbyJoinedEvent;
        LoadScreenSystem.OnLoadingScreenHidden += LeaveIfWanted;
        KZClientGameRoundEventHandler.GameEndEvent += OnGameEnd;
        KZClientGameRoundEventHandler.RoundStartEvent += OnRoundStart;
        // This only records the wish. Nothing can leave yet, because _gameSetup is still false
        // until the first RoundStartEvent.
        _wantsToLeave = !IsLobbysMatch();
        PlatformEvents.OnSendServerInfoUpdate += SendServerInfo;
        Model.Subscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnectionSet);
        Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, null, BruiserUpdate, null);
        NetMessenger.RegisterFromServerHandler<NetAchievementMessage>(MessageCodes.NET_ACHIEVEMENT_UNLOCK, OnAchievementUnlocked);
        // A local game has no server to report to the platform, so it skips both the server
        // information and JoinGameServer.
        if (NetUtils.IsLocalGame) return;
        Model.Subscribe<NetData>(KZModelKeys.GAME_SERVER_INFO, OnPlatformServerUpdate);
        Platform.JoinGameServer(new ServerInfo());
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnLobbyJoiningEvent -= LobbyJoinedEvent;
        PlatformEvents.OnLobbyJoinedEvent -= LobbyJoinedEvent;
        PlatformEvents.OnLobbyCreatingEvent -= LobbyJoinedEvent;
        LoadScreenSystem.OnLoadingScreenHidden -= LeaveIfWanted;
        KZClientGameRoundEventHandler.GameEndEvent -= OnGameEnd;
        KZClientGameRoundEventHandler.RoundStartEvent -= OnRoundStart;
        PlatformEvents.OnSendServerInfoUpdate -= SendServerInfo;
        Model.Unsubscribe<NetConnection>(NetModelKeys.SERVER_CONNECTION, OnServerConnectionSet);
        Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, null, BruiserUpdate, null);
        Model.Unsubscribe<NetData>(KZModelKeys.GAME_SERVER_INFO, OnPlatformServerUpdate);
        // The platform object may be gone before this component, for instance at shutdown. The
        // unsubscriptions above don't need it and so come first.
        if (Platform == null) return;
        Platform.LeftGameServer();
        if (!Platform.IsInLobby) KZPlatformUtils.SignoutNoneMain();
    }

    /// <summary>Whether this is the match that the lobby has sent its players into. Addresses are compared as texts.</summary>
    bool IsLobbysMatch()
    {
        // A local game counts as the lobby's match only when there is no lobby at all, neither
        // entered nor being joined.
        if (NetUtils.IsLocalGame) return !Platform.IsInLobby && !Platform.IsJoiningLobby;
        if (LobbyManager.Instance.Live()?.LobbyStates.Live() is not { } lobby || !lobby.CurrentState.HasFlag(LobbyState.State.InGame))
            return false;
        var manager = Get<Skein.NetworkManager>()!;
        // && binds before ||: a server on this machine passes without a comparison, while a remote
        // one must match in both address and port. The same address with another port gives false,
        // and so a wish to leave.
        return NetUtils.IsLocalServerGame || manager.networkAddress == lobby.IP && manager.networkPort == lobby.Port;
    }

    void OnRoundStart()
    {
        _gameSetup = true;
        LeaveIfWanted();
    }

    void OnGameEnd() => _gameSetup = false;

    void LobbyJoinedEvent()
    {
        // Joining or creating a lobby during a match also means leaving it. Outside a round the
        // wish is kept, and OnRoundStart tries again.
        _wantsToLeave = true;
        LeaveIfWanted();
    }

    /// <summary>Leaves for the menu, but only during a round, and not behind a loading screen.</summary>
    void LeaveIfWanted()
    {
        if (!_wantsToLeave || _leaving || !_gameSetup || !NetworkClient.active) return;
        // While a loading screen is up nothing happens here; OnLoadingScreenHidden calls this
        // method again.
        if (SessionInterface.LoadingScreen.Live() is not { LoadScreenActive: false } screen) return;
        if (LobbyManager.Instance != null) LobbyManager.Instance.LobbyStates.SelfState = LobbyState.Game.Online;
        // Set before the screen is shown, so that an event raised during the transition can't
        // start a second departure.
        _leaving = true;
        KZPlatformUtils.ClearOnlineState();
        screen.LoadingScreen.Live()?.SetupForMenu();
        // Quit is handed over as a callback, so that the disconnect and the scene change are left
        // to the loading screen.
        screen.ShowLoadingScreen(0, Quit, -1, false);
    }

    static void Quit()
    {
        // Cleared again because KZClientPlatformUpdater may have set online states since
        // LeaveIfWanted cleared them.
        KZPlatformUtils.ClearOnlineState();
        KZNetUtils.DisconnectSelf();
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    static void OnServerConnectionSet(NetConnection? server)
    {
        // The model also reports a missing connection, to which no record can be sent.
        if (server is null or { IsNull: true }) return;
        var own = Platform.GetUserBaseInfo();
        // Without an online platform all players would have the same name.
        own = new BaseUserInfo(own.OnlineID, own.platformKey, KZSalaRed.Nombre);
        var record = new NetPlatform { CurrentLobbyID = Platform.CurrentLobbyID };
        record.SetPlatformData(own, Platform.MainController);
        // One entry for each player whose controller has a valid online id. With two players and
        // one signed in, overrideNames gets one entry. All entries share the main user's
        // platformKey.
        foreach (var controller in NetMemberContext.GetPlayers<NetBruiser>().OfType<NetBruiser>()
            .Select(static player => player.ControllerId))
            if (Platform.GetUserOnlineID(controller) is { IsValid: true } id)
                record.overrideNames[controller] = new BaseUserInfo(id, own.platformKey, Platform.GetUserName(controller));
        NetMessenger.Send(server, MessageCodes.NET_PLATFORM_BASE_USER_RECEIVE, record);
    }

    static void SendServerInfo(byte[] bytes, int count) =>
        NetMessenger.SendAsClient(MessageCodes.NET_PLATFORM_SERVER_UPDATE, new NetData(bytes, count));

    static void OnPlatformServerUpdate(NetData? data)
    {
        // An item without bytes leaves the platform's last server information as it is.
        if (data?.Data is null) return;
        var info = new ServerInfo();
        info.ApplyData(new DataReader(data.Data));
        Platform.UpdateGameServer(info);
    }

    static void OnAchievementUnlocked(NetAchievementMessage message, NetworkConnection connection)
    {
        // The message names the users it is meant for, so a client whose user is not among them
        // ignores it.
        if (message.ContainsPlatform(Platform.GetUserBaseInfo())) Platform.UnlockAchievement(message.achievementCode);
    }

    /// <summary>Sets a local player's controller light to the bruiser's colour.</summary>
    static void BruiserUpdate(NetBruiser bruiser)
    {
        // A computer bruiser may have the same number as a player's controller.
        if (bruiser.playerType == NetPlayer.PlayerType.AI) return;
        // Controller numbers are only unique within one machine, so bruisers of other connections
        // are skipped. Without a server connection the right side is null, which equals no id, and
        // no light changes.
        if (bruiser.ConnectionId != NetMessenger.ServerConnection?.Value?.connectionId) return;
        Platform.SetControllerColour(bruiser.ControllerId, bruiser.Alive ? bruiser.PrimaryColor : bruiser.PrimaryColor * Dimmed);
    }
}
