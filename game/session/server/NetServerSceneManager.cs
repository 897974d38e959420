using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Server;

/// <summary>Brings every member into the server's scene.</summary>
public sealed class NetServerSceneManager : NetComponent
{
    protected override void OnAttached()
    {
        base.OnAttached();
        Model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, OnConnected, null, OnDisconnected);
        Wire.NetworkManager.OnNetworkSceneLoaded += NetworkServer.SpawnObjects;
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, OnConnected, null, OnDisconnected);
        Wire.NetworkManager.OnNetworkSceneLoaded -= NetworkServer.SpawnObjects;
    }

    void OnConnected(NetConnection entry)
    {
        if (entry.Value is not { } connection) return;
        Model.Add(NetModelKeys.NET_MEMBERS, new NetMember(connection));
        if (connection.connectionId == 0 || Wire.NetworkManager.networkSceneName.Length == 0) return;
        NetworkServer.SetClientNotReady(connection);
        connection.SendByChannel(MsgType.Scene, new StringMessage(Wire.NetworkManager.networkSceneName), 0);
    }

    void OnDisconnected(NetConnection entry)
    {
        if (entry.Value is { } connection) Model.Remove(NetModelKeys.NET_MEMBERS, new NetMember(connection));
    }
}
