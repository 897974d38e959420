using System.Security.Cryptography;
using System.Text;
using KZ.Core;
using KZ.Networking.Components.Server;
using KZ.Online;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Messaging.Permissions;
using Skein.Model;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

/// <summary>Authenticates every new connection, admits it as a member or disconnects it, and collects its players.</summary>
/// <remarks>The host's own client takes the same way, but is trusted: it needs no password and is never refused.</remarks>
public abstract partial class NetServerMemberManager : NetComponent
{
    /// <summary>The result of an authentication: success, or the text key of the reason for a refusal.</summary>
    public readonly record struct AuthenticationResult(bool Success, string? Error = null)
    {
        public static AuthenticationResult Passed => new(true);
        public static AuthenticationResult Failed(string reason) => new(false, reason);
    }

    /// <summary>Seconds that a connection has to join, including the typing of a password.</summary>
    public const float JoinTimeLimit = 60;

    /// <summary>Seconds for which seats are reserved for announced players that have not arrived.</summary>
    const float DeliveryLimit = 20;

    /// <summary>Connections allowed beyond the players, so that late ones can be told that the server is full.</summary>
    const int SpareConnections = 3;

    /// <summary>The number of players that each member has announced but not sent yet.</summary>
    readonly Dictionary<int, int> reservePlayerSlots = [];

    readonly Dictionary<int, Routine> joinLimits = [];
    readonly ThrottledLog refusals = new();
    int _maxAllowedPlayers = Global.NetworkMaxPlayers;

    public int MaxAllowedPlayers
    {
        get => _maxAllowedPlayers;
        set
        {
            _maxAllowedPlayers = value;
            if (NetUtils.NManager != null) NetUtils.NManager.m_MaxConnections = value + SpareConnections;
            OnMaxPlayersUpdated(value);
        }
    }

    protected NetServerExit ServerExit { get; private set; } = null!;

    /// <summary>Exists on official servers only.</summary>
    protected KZFleetServerCommunicator? ServerCommunicator { get; private set; }

    static string Password => NetworkManager.NetServerConfig?.Password ?? "";

    /// <summary>The number of players who take up a place.</summary>
    protected virtual int PlayersPresent => Math.Max(0, NetUtils.GetCurrentPlayerCount());

    protected virtual void OnMaxPlayersUpdated(int maxPlayers) { }

    /// <summary>Calls <see cref="RegisterPlayersHandler"/> with the game's type of player record.</summary>
    protected abstract void RegisterCustomPlayersHandler();

    /// <summary>Calls <see cref="RemovePlayersFromMember"/> with the game's type of player record.</summary>
    protected abstract void RemoveCustomPlayersFromMember(NetMember member);

    /// <summary>Checks the password, and whether there is room.</summary>
    protected virtual AuthenticationResult Authenticate(NetworkConnection connection, NetAuthMessage message)
    {
        if (NetworkManager.NetServerConfig is null) return AuthenticationResult.Passed;
        long present = PlayersPresent, reserved = reservePlayerSlots.Values.Sum(static count => (long)count)
            + KZConexionDirecta.SeatsReservedForOthers(connection.address);
        LogLV.LogFormatI(
            "[NetServerMemberManager] Connection: {4}, Current players: {0}, Reserved Slots: {6}, incoming players: {1}, " +
            "totals {2} vs max of {3}, total with Reserve {5} vs max of {3}",
            present, message.Players, present + message.Players, MaxAllowedPlayers, connection.connectionId, present + reserved, reserved);
        if (IsTrusted(connection)) return AuthenticationResult.Passed;

        if (message.Players < 0 || present + reserved + message.Players > MaxAllowedPlayers)
        {
            LogLV.LogFormatI("[NetAuth] Connection {0} failed to join - too many players", connection.connectionId);
            return AuthenticationResult.Failed(NetJSONKeys.Disconnect_Server_Full);
        }
        if (Password.Length > 0 && !IsPassword(message.Password))
        {
            LogLV.LogFormatI("[NetAuth] Connection {0} failed to join - wrong password", connection.connectionId);
            return AuthenticationResult.Failed(NetJSONKeys.Disconnect_Password_Incorrect);
        }
        return AuthenticationResult.Passed;
    }

    /// <summary>Admits the connection, or disconnects it with the reason.</summary>
    protected virtual void FinaliseConnection(NetworkConnection? connection, NetAuthMessage message, AuthenticationResult result)
    {
        if (connection is null) return;
        if (!result.Success)
        {
            Refuse(connection, result.Error);
            return;
        }
        Log.Info($"[NetAuth] Connection {connection.connectionId} passed authentication");
        if (NetUtils.GetNetConnection(connection) is not { } record) return;
        // The requests that the client has sent ahead are answered now, so that its copy of the model goes out before any change.
        record.Authenticated = true;
        record.Debug = message.Debug;
        Admit(connection, message.Players);
    }

    /// <summary>Whether a member has sent everything that a match needs of it.</summary>
    protected virtual bool HasJoined(NetMember member) => member.Setup && !reservePlayerSlots.ContainsKey(member.ConnectionId);

    protected override void OnAttached()
    {
        base.OnAttached();
        ServerExit = Get<NetServerExit>()!;
        ServerCommunicator = Get<KZFleetServerCommunicator>();
        NetMessenger.RegisterFromClientHandler<NetAuthMessage, Guestlist>(MessageCodes.NET_MEMBER_AUTH_REPLY, OnAuthReply);
        NetMessenger.RegisterFromClientHandler<NetBoolMessage>(MessageCodes.NET_MEMBER_SETUP_STATE, OnMemberSetupHandler);
        Model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, OnConnectionAdded, null, OnConnectionRemoved);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, null, null);
        RegisterCustomPlayersHandler();
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, OnConnectionAdded, null, OnConnectionRemoved);
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, null, null);
    }

    void OnConnectionAdded(NetConnection entry)
    {
        if (entry.Value is not { } connection) return;
        KZConexionDirecta.AjustarEnviosSalaGrande(connection);
        LimitJoining(connection);
        if (NetworkManager.NetServerConfig is null) return;
        var session = ServerCommunicator != null ? ServerCommunicator.ActiveSessionData : null;
        var request =
            new NetAuthRequestMessage(session is not null, ParseIds(session?.MatchmakerPlayerIds ?? []), NeedsPassword(connection));
        NetMessenger.Send(connection, MessageCodes.NET_MEMBER_AUTH_REQUEST, request);
        NetMessenger.OpenHandTo(connection, MessageCodes.NET_MEMBER_AUTH_REPLY);
    }

    void Admit(NetworkConnection connection, int players)
    {
        if (NetUtils.GetMember(connection) is not null)
        {
            LogLV.LogFormatE("[NetServerMemberManager] Admit Connection [{0}] Already Have Members", connection.connectionId);
            return;
        }
        LogLV.LogFormatI("[NetServerMemberManager] Admit Connection ID: {0}", connection.connectionId);
        reservePlayerSlots[connection.connectionId] = players;
        KZConexionDirecta.ClaimSeats(connection.address, players);
        if (players > 0 && !IsTrusted(connection)) Run(EngineThreadHandler.DelayAction(DeliveryLimit, () => EndReservation(connection)));
        Model.Add(NetModelKeys.NET_MEMBERS, new NetMember(connection));
    }

    // Nobody else can have the seats meanwhile, so a client that does this repeatedly gets the longest pause.
    void EndReservation(NetworkConnection connection)
    {
        if (connection.Closed || !reservePlayerSlots.Remove(connection.connectionId)) return;
        QueueOf(connection.address).Close(LongestPause);
        Refuse(connection, null);
    }

    void Refuse(NetworkConnection connection, string? reason)
    {
        if (string.IsNullOrEmpty(reason)) reason = NetJSONKeys.Disconnect_Authentication_Failed;
        refusals.Write(reason, $"[NetAuth] Connection {connection.connectionId} failed authentication: {reason}");
        ServerExit.RequestExit(connection, reason);
    }

    void OnMemberAdded(NetMember member)
    {
        var connection = NetUtils.GetConnection(member);
        NetMessenger.OpenHandTo(connection, MessageCodes.NET_MEMBER_PLAYERS);
        NetMessenger.Send(connection, MessageCodes.NET_MEMBER_REQUEST_PLAYERS, NetNullMessage.CachedEmptyMessage);
    }

    void OnMemberSetupHandler(NetBoolMessage message, NetworkConnection connection)
    {
        const string line = "[NetServerMemberManager] OnMemberSetupHandler: Client setup";
        if (NetUtils.GetMember(connection) is not { } member)
        {
            LogLV.LogFormatE(line + " not found | ConnectionId: {0} | Setup: {1}", connection.connectionId, message.Value);
            return;
        }
        LogLV.LogFormatI(line + " | ConnectionId: {0} | Setup: {1}", connection.connectionId, message.Value);
        member.Setup = message.Value;
        Model.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, member);
        // A member that takes its set-up back would hold up every start for good.
        if (!message.Value) LimitJoining(connection);
    }

    void OnConnectionRemoved(NetConnection entry)
    {
        if (entry.Value is not { } connection) return;
        reservePlayerSlots.Remove(connection.connectionId);
        EndJoinLimit(connection);
        NetMessenger.Forget(connection);
        // Connections that were refused leave without a member record.
        if (NetUtils.GetMember(connection) is not { } member) return;
        RemoveCustomPlayersFromMember(member);
        Model.Remove(NetModelKeys.NET_MEMBERS, member);
    }

    /// <summary>Disconnects a connection that has not fully joined in time. A running limit is not restarted.</summary>
    void LimitJoining(NetworkConnection connection)
    {
        var id = connection.connectionId;
        if (IsTrusted(connection) || joinLimits.ContainsKey(id)) return;
        joinLimits[id] = Run(EngineThreadHandler.DelayAction(JoinTimeLimit, () =>
        {
            joinLimits.Remove(id);
            var member = NetUtils.GetMember(connection);
            if (member is not null && HasJoined(member) || ServerExit.IsLeaving(connection)) return;
            if (member is not null) Get<NetServerSceneManager>().Live()?.GiveUpOn(connection);
            Refuse(connection, member is null && NeedsPassword(connection) ? NetJSONKeys.Disconnect_Password_Timeout : null);
        }));
    }

    void EndJoinLimit(NetworkConnection connection)
    {
        if (joinLimits.Remove(connection.connectionId, out var limit)) Stop(limit);
    }

    static bool IsTrusted(NetworkConnection connection) => connection.connectionId == 0 || NetMemberContext.LocalHostedGame;
    static bool NeedsPassword(NetworkConnection connection) => Password.Length > 0 && !IsTrusted(connection);

    // Digests are compared in constant time, so that not even the password's length can be measured.
    static bool IsPassword(string given) => CryptographicOperations.FixedTimeEquals(Digest(given), Digest(Password));
    static byte[] Digest(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));

    static ulong[] ParseIds(IEnumerable<string> texts)
    {
        var ids = new List<ulong>();
        foreach (var text in texts)
        {
            if (ulong.TryParse(text, out var id)) ids.Add(id);
            else Log.Warning("[NetServerMemberManager] Failed to parse playerId " + text);
        }
        return [.. ids];
    }
}
