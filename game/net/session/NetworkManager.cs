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
/// Launches servers, hosts and clients, and raises an event for each step of a session. Every game is a session, also on a single
/// machine: a host is a server whose own client joins a second later.
/// </summary>
public sealed class NetworkManager : Wire.NetworkManager
{
    /// <summary>Keys of the texts that tell the user why a session has ended.</summary>
    public const string LostServer = "DISCONNECT_DEFAULT", BadServer = "DISCONNECT_BAD_DATA", StageFailed = "LOAD_STAGE_FAILED";

    const string PlayerKey = "Player";

    bool prepared, _clientConnectionCompleted = true;

    /// <summary>Returns the resource with a key, or null.</summary>
    public delegate object? ResourceGetter(string key);

    public static event Action? OnClientPreLoad, OnClientStarted, OnClientConnected, OnClientStopped;
    public static event Action? OnLocalClientStarted, OnHostStarted;
    public static event Action? OnServerPreLoad, OnServerStarted, OnPreServerStopped, OnServerStopped;

    /// <summary>Never raised. <see cref="OnServerStopped"/> and <see cref="OnClientStopped"/> report the end of a host.</summary>
    public static event Action? OnLocalClientStopped { add { } remove { } }

    /// <inheritdoc cref="OnLocalClientStopped"/>
    public static event Action? OnHostStopped { add { } remove { } }

    /// <summary>Raised when a server or client has ended, before the session's components are replaced.</summary>
    public static event Action? OnNetCleanup;

    /// <summary>Raised on the server when a client has loaded the scene.</summary>
    public static event Action? OnReadyUpdate;

    /// <summary>Raised when a server couldn't be started, or didn't answer.</summary>
    public static event Action? OnConnectFailed;

    /// <summary>The configuration of the next server.</summary>
    public static ServerConfig? NetServerConfig { get; set; }

    /// <summary>Loads the template of players by its key.</summary>
    public static ResourceGetter? LoadResource { get; set; }

    /// <summary>Whether a client is waiting for its server's answer.</summary>
    public bool ClientConnecting => !_clientConnectionCompleted;

    NetModel Model => Get<NetModel>()!;

    /// <summary>Starts a server. A running session is stopped first, and the launch waits until its components are replaced.</summary>
    public void LaunchServer(ServerConfig? config)
    {
        if (!Postponed(manager => manager.LaunchServer(config))) Open(config);
    }

    /// <summary>Starts a server. Its own client joins automatically a second later.</summary>
    public void LaunchHost()
    {
        if (!Postponed(static manager => manager.LaunchHost()) && Open(null)) SafeCall.Raise(OnHostStarted);
    }

    /// <summary>Joins a remote server. Does nothing while any client or server runs.</summary>
    /// <param name="timing">The timing of the connection, if not the usual one.</param>
    public void LaunchClient(string address, int port, ConnectionConfig? timing = null)
    {
        if (ClientConnecting || NetworkClient.active || NetworkServer.active) return;
        if (Postponed(manager => manager.LaunchClient(address, port, timing))) return;
        Prepare();
        NetMemberContext.UserAwareOfDisconnection = false;
        SafeCall.Raise(OnClientPreLoad);
        networkAddress = address;
        networkPort = port;
        _clientConnectionCompleted = false;
        StartClient(timing);
        Log.Info($"[NetworkManager] Connecting to: {address}:{port}");
        NetMessenger.RegisterBackloggedFromServerHandlers();
        SafeCall.Raise(OnClientStarted);
    }

    /// <summary>Joins the server of this process. Does nothing without a server, or while any client runs.</summary>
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

    /// <summary>Leaves the session at the user's wish, without a message to them.</summary>
    public void DisconnectSelf()
    {
        NetMemberContext.UserAwareOfDisconnection = true;
        StopAndRelease();
    }

    /// <summary>Leaves the session. On a remote client, the user gets a message.</summary>
    public void ForceDisconnectSelf()
    {
        if (!NetworkServer.active && !ClientConnecting) ReportExit(LostServer);
        StopAndRelease();
    }

    public static void StopAndRelease() => Shutdown();

    /// <summary>Removes all event subscribers, before the networking object is replaced.</summary>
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

    // The session adds players when it admits a machine, and removes them with it. Honest clients never send these requests.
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
        // The session makes a host's own client ready, once the new scene is active.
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

    // Clients that are not authenticated yet learn the scene when they are.
    protected override void SendSceneChange(StringMessage scene) => NetMessenger.SendAsServer(MsgType.Scene, scene, sendToSelf: true);

    protected override void OnStarted() => Prepare();

    // Every session needs a sync manager, or nothing would move on remote clients. No stage should have to add one.
    protected override void OnFrame()
    {
        if (isNetworkActive && SyncManager.Instance == null) new GameObject("Sync manager", Transform).Add<SyncManager>();
        // A client can be shut down without the manager. Its components must not stay for the next session.
        if (client is not null && !NetworkClient.active) StopClient();
    }

    /// <summary>
    /// Tells the user, once, why the session has ended. Call this before the client stops, as that removes the exit component.
    /// </summary>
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

    /// <summary>Stops a running session. Returns whether the launch is postponed until the session's components are replaced.</summary>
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
