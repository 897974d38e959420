using Skein.Bootstrap;
using Skein.Components.Client;
using Skein.Config;
using Skein.Contexts;
using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Model;
using Skein.Objects;
using Skein.StateSync.Syncs;
using Skein.Utils;
using Wire;

namespace Skein;

/// <summary>
/// Launches servers, hosts and clients, and raises an event for each step of a session. Every game is one, also on a single
/// machine: a host is a server that joins itself a second later.
/// </summary>
public sealed class NetworkManager : Wire.NetworkManager
{
    /// <summary>The keys of the texts that say why a session has ended.</summary>
    public const string LostServer = "DISCONNECT_DEFAULT", BadServer = "DISCONNECT_BAD_DATA", StageFailed = "LOAD_STAGE_FAILED";

    const string PlayerKey = "Player";

    bool prepared, _clientConnectionCompleted = true;

    /// <summary>Gives the resource stored under a key, or null.</summary>
    public delegate object? ResourceGetter(string key);

    public static event Action? OnClientPreLoad, OnClientStarted, OnClientConnected, OnClientStopped;
    public static event Action? OnLocalClientStarted, OnHostStarted;
    public static event Action? OnServerPreLoad, OnServerStarted, OnPreServerStopped, OnServerStopped;

    /// <summary>Never raised: a host's end is reported by <see cref="OnServerStopped"/> and <see cref="OnClientStopped"/>.</summary>
    public static event Action? OnLocalClientStopped { add { } remove { } }

    /// <summary>Never raised, for the same reason.</summary>
    public static event Action? OnHostStopped { add { } remove { } }

    /// <summary>A server or client has ended: the session's objects are about to be recreated.</summary>
    public static event Action? OnNetCleanup;

    /// <summary>On the server: a client has its scene.</summary>
    public static event Action? OnReadyUpdate;

    /// <summary>A server could not be opened, or did not answer.</summary>
    public static event Action? OnConnectFailed;

    /// <summary>What the next server uses.</summary>
    public static ServerConfig? NetServerConfig { get; set; }

    /// <summary>Where the manager gets its player template from, by key.</summary>
    public static ResourceGetter? LoadResource { get; set; }

    /// <summary>A client waits for its server's answer.</summary>
    public bool ClientConnecting => !_clientConnectionCompleted;

    NetModel Model => Get<NetModel>()!;

    /// <summary>Starts a server. What still runs is stopped first, and the launch waits until the reset is complete.</summary>
    public void LaunchServer(ServerConfig? config)
    {
        if (!Postponed(manager => manager.LaunchServer(config))) Open(config);
    }

    /// <summary>Starts a server whose own client follows by itself a second later.</summary>
    public void LaunchHost()
    {
        if (!Postponed(static manager => manager.LaunchHost()) && Open(null)) SafeCall.Raise(OnHostStarted);
    }

    /// <summary>Joins a remote server. Does nothing while any client or server runs.</summary>
    public void LaunchClient(string address, int port)
    {
        if (ClientConnecting || NetworkClient.active || NetworkServer.active) return;
        if (Postponed(manager => manager.LaunchClient(address, port))) return;
        Prepare();
        NetMemberContext.UserAwareOfDisconnection = false;
        SafeCall.Raise(OnClientPreLoad);
        networkAddress = address;
        networkPort = port;
        _clientConnectionCompleted = false;
        StartClient();
        Log.Info($"[NetworkManager] Connecting to: {address}:{port}");
        NetMessenger.RegisterBackloggedFromServerHandlers();
        SafeCall.Raise(OnClientStarted);
    }

    /// <summary>Joins the server of this process. Does nothing without one, or while any client runs.</summary>
    public void LaunchLocalClient()
    {
        if (ClientConnecting || NetworkClient.active || !NetworkServer.active) return;
        SafeCall.Raise(OnClientPreLoad);
        client = ClientScene.ConnectLocalServer();
        RegisterClientMessages();
        SafeCall.Raise(OnLocalClientStarted);
        NetMessenger.RegisterBackloggedFromServerHandlers();
        OnClientConnect(client.connection!);
    }

    /// <summary>Leaves the session because the user wants to: no exit is reported.</summary>
    public void DisconnectSelf()
    {
        NetMemberContext.UserAwareOfDisconnection = true;
        StopAndRelease();
    }

    /// <summary>Leaves the session; a remote client still reports its exit to the user.</summary>
    public void ForceDisconnectSelf()
    {
        if (!NetworkServer.active && !ClientConnecting) ReportExit(LostServer);
        StopAndRelease();
    }

    public static void StopAndRelease() => Shutdown();

    /// <summary>Drops all subscribers, before the networking object is replaced.</summary>
    public static void FlushAllEvents()
    {
        OnClientPreLoad = OnClientStarted = OnClientConnected = OnClientStopped = null;
        OnServerPreLoad = OnServerStarted = OnPreServerStopped = OnServerStopped = null;
        OnLocalClientStarted = OnHostStarted = OnNetCleanup = OnReadyUpdate = OnConnectFailed = null;
    }

    public override void OnLogSyncedMessage(string text) => NetUtils.LogDebugMessage(text);

    public override void OnClientConnect(NetworkConnection conn)
    {
        _clientConnectionCompleted = true;
        base.OnClientConnect(conn);
        SafeCall.Raise(OnClientConnected);
        Model.SetItem(NetModelKeys.SERVER_CONNECTION, new NetConnection(conn));
    }

    public override void OnClientDisconnect(NetworkConnection conn)
    {
        if (ClientConnecting)
        {
            base.OnClientDisconnect(conn);
            SafeCall.Raise(OnConnectFailed);
            return;
        }
        Model.SetItem<NetConnection>(NetModelKeys.SERVER_CONNECTION, null);
        ReportExit(conn.lastError is NetworkError.BadMessage or NetworkError.LimitExceeded ? BadServer : LostServer);
        base.OnClientDisconnect(conn);
    }

    public override void OnSceneLoadFailed(string sceneName)
    {
        Log.Error($"[NetworkManager] The session ends: \"{sceneName}\" could not be loaded.");
        base.OnSceneLoadFailed(sceneName);
        NetMemberContext.Clear();
        NetMemberContext.UserAwareOfDisconnection = true;
        NetClientExit.ForceClientDisconnectedEvent(StageFailed);
    }

    // Players come through the session's admission, and go with their member; no honest client asks the layer for either.
    public override void OnServerAddPlayer(NetworkConnection conn, short playerControllerId) => conn.CountFault();
    public override void OnServerRemovePlayer(NetworkConnection conn, NetworkIdentity player) => conn.CountFault();

    public override void OnServerConnect(NetworkConnection conn) =>
        Model.Add(NetModelKeys.CLIENT_CONNECTIONS, new NetConnection(conn));

    public override void OnServerDisconnect(NetworkConnection conn) =>
        Model.Remove(NetModelKeys.CLIENT_CONNECTIONS, new NetConnection(conn));

    public override void OnServerReady(NetworkConnection conn)
    {
        base.OnServerReady(conn);
        SafeCall.Raise(OnReadyUpdate);
    }

    public override void OnClientSceneChanged(NetworkConnection conn)
    {
        // A host's client is made ready by the session, when the new scene is active.
        if (NetworkServer.active) Log.Info("Don't do anything");
        else base.OnClientSceneChanged(conn);
    }

    public override void OnStopClient()
    {
        _clientConnectionCompleted = true;
        SafeCall.Raise(OnClientStopped);
        SafeCall.Raise(OnNetCleanup);
    }

    public override void OnStopServer()
    {
        NetworkServer.ClearHandlers();
        SafeCall.Raise(OnPreServerStopped);
        SafeCall.Raise(OnServerStopped);
        SafeCall.Raise(OnNetCleanup);
    }

    // Whoever is admitted later is told the scene then.
    protected override void SendSceneChange(StringMessage scene) => NetMessenger.SendAsServer(MsgType.Scene, scene, sendToSelf: true);

    protected override void OnStarted() => Prepare();

    // Without a sync manager nothing would move on remote clients, and no stage should have to remember it.
    protected override void OnFrame()
    {
        if (isNetworkActive && SyncManager.Instance == null) new GameObject("Sync manager", Transform).Add<SyncManager>();
        // A client that was shut down past the manager would leave its session's components to the next session.
        if (client is not null && !NetworkClient.active) StopClient();
    }

    /// <summary>Tells the user once why the session is over. Call it before the client stops, which removes the exit component.</summary>
    void ReportExit(string reason)
    {
        var exit = Get<NetClientExit>();
        if (NetMemberContext.UserAwareOfDisconnection || exit == null) return;
        if (KZ.Core.UI.UIDirector.Current.Live()?.AnyModalActive() != true) exit.OnExit(new NetExitMessage(reason), null);
        NetMemberContext.UserAwareOfDisconnection = true;
    }

    void Prepare()
    {
        if (prepared) return;
        prepared = true;
        Log.Info($"RELIABLE CHANNEL: {Transport.ReliableChannel}. STATEUPDATE CHANNEL: {Transport.StateChannel}");
        autoCreatePlayer = false;
        playerSpawnMethod = PlayerSpawnMethod.Random;
        playerPrefab = LoadResource?.Invoke(PlayerKey) as Template;
        WireLog.Level = LogLevel.Fatal;
    }

    /// <summary>Whether a launch has to wait: for the end of what runs, and until the session's objects are recreated.</summary>
    bool Postponed(Action<NetworkManager> launch)
    {
        if (NetworkServer.active || NetworkClient.active)
        {
            Log.Warning("[NetworkManager] Servidor/cliente anterior aun activo; se detiene antes de relanzar");
            StopHost();
        }
        return Get<SkeinBootstrapper>() is { } bootstrapper && bootstrapper.LaunchAfterReset(launch);
    }

    bool Open(ServerConfig? config)
    {
        Prepare();
        SafeCall.Raise(OnServerPreLoad);
        if (config is not null) NetServerConfig = config;
        if (NetServerConfig is not { } settings)
        {
            Log.Error("The Server Config is null, this should not happen");
            SafeCall.Raise(OnConnectFailed);
            return false;
        }
        networkPort = settings.ServerPort;
        networkAddress = settings.Ip;
        serverBindAddress = NetUtils.InRoom ? KZ.Online.LanReach.ListenAddress.ToString() : settings.Ip;
        NetworkServer.dontListen = NetMemberContext.LocalHostedGame;
        Log.Info($"[NetworkManager] Server launching on {networkAddress}:{networkPort}");
        if (!StartServer())
        {
            Log.Error("[NetworkManager] failed to start server");
            SafeCall.Raise(OnConnectFailed);
            return false;
        }
        NetMessenger.RegisterBackloggedFromClientHandlers();
        SafeCall.Raise(OnServerStarted);
        return true;
    }

    internal static new void ResetStatics()
    {
        FlushAllEvents();
        NetServerConfig = null;
        LoadResource = null;
    }
}
