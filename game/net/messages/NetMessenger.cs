using System.Text;
using Skein.Messaging.Permissions;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;
using GameCodes = KZ.Networking.Messaging.MessageCodes;

namespace Skein.Messaging;

public delegate void MessageCallback<in T>(T message, NetworkConnection connection);

/// <summary>
/// Sends messages between server and clients, and hands them to the handler of their code. Each code has a <see cref="Permission"/>
/// that decides whose messages are handled.
/// </summary>
public static class NetMessenger
{
    public const int MESSENGER_CHANNEL = 0;

    /// <summary>
    /// The cost of a message in a remote server's <see cref="MessageBudget"/>, besides its size. No game sends 500 a second.
    /// </summary>
    public const int UsualCost = 100;

    /// <summary>The same for a message that creates something to see or hear. No game sends 25 a second.</summary>
    public const int ShowCost = 2000;

    /// <summary>
    /// The cost of a message in a client's budget, besides its size. The server tells everybody of most of them, and however much all
    /// clients say together, that must not overdraw its own budget with the others. One may say 15 at once, and 19 a second.
    /// </summary>
    internal const int RelayedCost = 250;

    static readonly Dictionary<short, Permission> _Permissions = [];
    static readonly List<Action> _FromClientHandlerBacklog = [];
    static readonly List<Action> _FromServerHandlerBacklog = [];

    static NetModel? _Model;

    /// <summary>The session's model; null between two sessions.</summary>
    public static NetModel? Model
    {
        get => _Model != null ? _Model : null;
        internal set => _Model = value;
    }

    /// <summary>A client's connection to the server, or null.</summary>
    public static NetConnection? ServerConnection => Model.Live()?.GetItem<NetConnection>(NetModelKeys.SERVER_CONNECTION);

    /// <summary>The server's connections to clients.</summary>
    public static List<NetConnection>? ClientConnections => Model.Live()?.GetCollection<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS);

    /// <summary>Installs a handler for messages of authenticated clients, at once or when a server starts.</summary>
    public static void RegisterFromClientHandler<T>(short messageCode, MessageCallback<T> handler) where T : MessageBase, new() =>
        RegisterFromClientHandler<T, Blacklist>(messageCode, handler);

    public static void RegisterFromClientHandler<T, P>(short messageCode, MessageCallback<T> handler)
        where T : MessageBase, new() where P : Permission, new()
    {
        if (!NetworkServer.active)
        {
            _FromClientHandlerBacklog.Add(() => RegisterFromClientHandler<T, P>(messageCode, handler));
            return;
        }
        NetworkServer.RegisterHandler(messageCode, netMsg =>
        {
            if (!netMsg.conn.Spend(RelayedCost)) return;
            var record = NetUtils.GetNetConnection(netMsg.conn);
            if (record is { Authenticated: true } || messageCode == MessageCodes.NET_MEMBER_AUTH_REPLY) HandlePermitted(netMsg, handler);
            else if (record is not null && IsSentAhead(messageCode)) HoldBack(record, netMsg, handler);
        });
        _Permissions.TryAdd(messageCode, new P());
    }

    /// <summary>Installs a handler for messages of the server, at once or when a client starts.</summary>
    public static void RegisterFromServerHandler<T>(short messageCode, MessageCallback<T> handler, int cost = UsualCost)
        where T : MessageBase, new() => RegisterFromServerHandler<T, Blacklist>(messageCode, handler, cost);

    public static void RegisterFromServerHandler<T, P>(short messageCode, MessageCallback<T> handler, int cost = UsualCost)
        where T : MessageBase, new() where P : Permission, new()
    {
        if (Client is not { } client)
        {
            _FromServerHandlerBacklog.Add(() => RegisterFromServerHandler<T, P>(messageCode, handler, cost));
            return;
        }
        client.RegisterHandler(messageCode, netMsg =>
        {
            if (netMsg.conn.Spend(cost)) HandlePermitted(netMsg, handler);
        });
        _Permissions.TryAdd(messageCode, new P());
    }

    /// <summary>Installs the handlers that were registered before the server started.</summary>
    public static void RegisterBackloggedFromClientHandlers()
    {
        foreach (var register in _FromClientHandlerBacklog.ToArray()) register();
    }

    /// <summary>Installs the handlers that were registered before the client started.</summary>
    public static void RegisterBackloggedFromServerHandlers()
    {
        foreach (var register in _FromServerHandlerBacklog.ToArray()) register();
    }

    /// <summary>Sends a message to all authenticated clients.</summary>
    /// <param name="sendToSelf">Includes the host's own client in a room's game. In any other game it always gets the message.</param>
    public static void SendAsServer(short messageCode, MessageBase message, bool sendToSelf, int channel = MESSENGER_CHANNEL)
    {
        if (!NetworkServer.active || ClientConnections is not { } connections) return;
        var passOver = !sendToSelf && NetUtils.IsLocalServerGame;
        for (var i = 0; i < connections.Count; i++)
        {
            if (passOver && connections[i].Value?.connectionId == 0) continue;
            if (connections[i].Authenticated || IsPublic(messageCode)) Send(connections[i].Value, messageCode, message, channel);
        }
    }

    public static void SendAsClient(short messageCode, MessageBase message)
    {
        if (NetworkClient.active) Send(ServerConnection, messageCode, message);
    }

    public static void Send(NetConnection? connection, short messageCode, MessageBase? message) => Send(connection?.Value, messageCode, message);

    public static void Send(NetworkConnection? connection, short messageCode, MessageBase? message, int channel = MESSENGER_CHANNEL)
    {
        if (connection is null || message is null) return;
        // A broken connection is removed soon. A log line for each message until then would flood the log.
        if (connection.IsOpen && !connection.SendByChannel(messageCode, message, channel))
            Log.Info($"[NetMessenger] Sending {messageCode} FAILED.");
    }

    /// <summary>Adds a connection to the list of a code's <see cref="Permission"/>.</summary>
    public static void OpenHandTo(NetConnection? connection, short messageCode) => OpenHandTo(connection?.Value, messageCode);

    public static void OpenHandTo(NetworkConnection? connection, short messageCode)
    {
        if (connection is not null && _Permissions.TryGetValue(messageCode, out var permission)) permission.Add(connection.connectionId);
    }

    /// <summary>On a remote client: adds the server's connection to the list of a code's <see cref="Permission"/>.</summary>
    public static void OpenHandToServer(short messageCode)
    {
        if (!NetworkServer.active) OpenHandTo(ServerConnection, messageCode);
    }

    /// <summary>Removes a closed connection from the lists of all permissions.</summary>
    public static void Forget(NetworkConnection connection)
    {
        foreach (var permission in _Permissions.Values) permission.Remove(connection.connectionId);
    }

    public static bool PermitMessage(int connectionId, short messageCode) =>
        _Permissions.TryGetValue(messageCode, out var permission) && permission.IsPermitted(connectionId);

    /// <summary>Forgets all registrations.</summary>
    public static void Cleanup()
    {
        _Permissions.Clear();
        _FromClientHandlerBacklog.Clear();
        _FromServerHandlerBacklog.Clear();
        NetworkServer.ClearHandlers();
    }

    /// <summary>Appends the codes for which a connection has handlers.</summary>
    public static void ListHandlers(NetworkConnection? connection, ref string text)
    {
        if (connection is null) return;
        var list = new StringBuilder(text).Append('\n');
        for (short code = 0; code < 1000; code++)
            if (connection.CheckHandler(code)) list.Append($"-- Handler on {code}\n");
        text = list.Append('\n').ToString();
    }

    public static void PrintHandlerAndPermissionStatus()
    {
        var report = new StringBuilder()
            .Append("==================================================\n")
            .Append("====================== NetMessenger ======================\n")
            .Append("==================================================\n\n")
            .Append("--------------------------------------------------\n")
            .Append("------------------- Handlers -------------------\n")
            .Append("--------------------------------------------------\n\n");
        var handlers = NetworkServer.active ? NetworkServer.handlers : Client?.Handlers;
        foreach (var (code, handler) in handlers ?? new Dictionary<short, NetworkMessageDelegate>())
            report.Append($"Handler {handler.Method.Name} on code {code}\n");
        report
            .Append("--------------------------------------------------\n")
            .Append("------------------- Permissions -------------------\n")
            .Append("--------------------------------------------------\n\n");
        foreach (var (code, permission) in _Permissions) report.Append($"{permission.GetType().Name} on {code}\n");
        LogLV.LogFormatI("{0}", report);
    }

    static NetworkClient? Client => Wire.NetworkManager.singleton.Live()?.client;

    static void HandlePermitted<T>(NetworkMessage netMsg, MessageCallback<T> handler) where T : MessageBase, new()
    {
        if (PermitMessage(netMsg.conn.connectionId, netMsg.msgType)) handler(netMsg.ReadMessage<T>(), netMsg.conn);
    }

    /// <summary>Whether honest clients send a message before they are authenticated: the model's request or the platform record.</summary>
    static bool IsSentAhead(short code) => code is MessageCodes.NET_CATCH_UP_REQUEST or GameCodes.NET_PLATFORM_BASE_USER_RECEIVE;

    /// <summary>Whether clients get a message before they are authenticated: the stage and the mode, for the loading screen.</summary>
    static bool IsPublic(short code) => code is GameCodes.NET_NEW_LEVEL_SELECTED or GameCodes.NET_NEW_MODE_SELECTED;

    /// <summary>Holds a message back until its sender is authenticated, one of each code.</summary>
    static void HoldBack<T>(NetConnection record, NetworkMessage netMsg, MessageCallback<T> handler) where T : MessageBase, new()
    {
        var message = netMsg.ReadMessage<T>();
        var connection = netMsg.conn;
        var code = netMsg.msgType;
        if (!record.Hold(code, HandleLater)) connection.CountFault();

        void HandleLater()
        {
            if (PermitMessage(connection.connectionId, code)) handler(message, connection);
        }
    }

    internal static void ResetStatics()
    {
        Cleanup();
        _Model = null;
    }
}
