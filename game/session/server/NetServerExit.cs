using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

/// <summary>Disconnects clients in two steps: sends the reason first, and closes the connection after a grace period.</summary>
public sealed class NetServerExit : NetComponent
{
    /// <summary>Seconds between the reason and the end of the connection.</summary>
    public const float Grace = 2;

    readonly Dictionary<int, string> reasons = [];
    readonly ThrottledLog strangers = new();

    /// <summary>Whether a connection has been told to leave.</summary>
    public bool IsLeaving(NetworkConnection connection) => reasons.ContainsKey(connection.connectionId);

    /// <summary>Sends a client the reason, and disconnects it after <see cref="Grace"/>. Only the first reason counts.</summary>
    public void RequestExit(NetworkConnection? connection, string reason)
    {
        if (connection is null || !reasons.TryAdd(connection.connectionId, reason)) return;
        NetMessenger.Send(connection, MessageCodes.NET_EXIT_REASON, new NetExitMessage(reason));
        Run(EngineThreadHandler.DelayAction(Grace, () =>
        {
            connection.Disconnect();
            connection.Dispose();
        }));
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        Model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, null, null, OnConnectionGone);
    }

    protected override void OnDestroyed() =>
        Model.Unsubscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, null, null, OnConnectionGone);

    void OnConnectionGone(NetConnection entry)
    {
        if (entry.Value is not { } connection) return;
        var reason = reasons.Remove(connection.connectionId, out var given) ? given : "the connection has ended";
        var line = $"[NetExit] Connection {connection.connectionId} has left: {reason}";
        if (NetUtils.GetMember(connection) is null) strangers.Write(reason, line);
        else Log.Info(line);
    }
}
