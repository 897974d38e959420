using KZ.Networking.Messaging;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using LV.CorePlatform;
using LV.CorePlatform.Server;
using Skein.Components;
using Skein.Contexts;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Server;

/// <summary>Keeps the platform record of each member, and tells the platform who plays with whom.</summary>
public sealed class KZServerPlatformManager : NetComponent
{
    const uint MostConsolePlayers = 8;

    /// <summary>The session information for the platform; null in a game at one machine.</summary>
    ServerPlayingWith? _serverInfo;

    protected override void OnAttached()
    {
        base.OnAttached();
        // During its first second a game at one machine does not count as local yet.
        if (!NetMemberContext.LocalHostedGame)
        {
            _serverInfo = GameObject.Add<ServerPlayingWith>();
            NetMessenger.RegisterFromClientHandler<NetData>(MessageCodes.NET_PLATFORM_SERVER_UPDATE, OnReceiveInfoUpdate);
            _serverInfo.SupportJoinOn = false;
            _serverInfo.XboxPlayers = MostConsolePlayers;
            SendUpdatedData(_serverInfo);
        }
        NetMessenger.RegisterFromClientHandler<NetPlatform>(MessageCodes.NET_PLATFORM_BASE_USER_RECEIVE, OnReceiveNetPlatform);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        Model.Subscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, null, null, OnConnectionRemoved);
    }

    protected override void OnFrame()
    {
        if (_serverInfo != null && _serverInfo.NeedsSend) SendUpdatedData(_serverInfo);
    }

    protected override void OnDestroyed()
    {
        if (_serverInfo != null) _serverInfo.Destroy();
        _serverInfo = null;
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        Model.Unsubscribe<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS, null, null, OnConnectionRemoved);
    }

    void SendUpdatedData(ServerPlayingWith tracker)
    {
        Model.SetItem(KZModelKeys.GAME_SERVER_INFO, new NetData(tracker.LastInfo.CopyMessage()));
        tracker.MarkWriten();
    }

    void OnReceiveNetPlatform(NetPlatform platform, NetworkConnection connection)
    {
        platform.ConnectionId = connection.connectionId;
        if (KZNetUtils.GetPlatform(connection) is not { } held)
        {
            Model.Add(KZModelKeys.NET_PLATFORMS, platform);
            AddPlatform(platform);
            return;
        }
        CheckUsers(held, platform);
        held.CopyFrom(platform);
        Model.UpdateCollectionItem(KZModelKeys.NET_PLATFORMS, held);
    }

    void OnReceiveInfoUpdate(NetData data, NetworkConnection connection)
    {
        if (_serverInfo != null && KZNetUtils.GetPlatform(connection) is { } platform)
            _serverInfo.UpdateSession(platform.UserInfo, data.Data);
    }

    void OnMemberRemoved(NetMember member) => Remove(member.ConnectionId);

    void OnConnectionRemoved(NetConnection entry)
    {
        if (entry.Value is { } connection) Remove(connection.connectionId);
    }

    void Remove(int connectionId)
    {
        if (KZNetUtils.GetPlatform(connectionId) is { } platform) LostPlatform(platform);
        NetUtils.Remove<NetPlatform>(KZModelKeys.NET_PLATFORMS, connectionId);
    }

    void AddPlatform(NetPlatform platform)
    {
        if (_serverInfo == null) return;
        _serverInfo.AddPlayer(platform.UserInfo);
        foreach (var user in FurtherUsers(platform)) _serverInfo.AddPlayer(user);
    }

    void LostPlatform(NetPlatform platform)
    {
        if (_serverInfo == null) return;
        foreach (var user in FurtherUsers(platform)) _serverInfo.RemovePlayer(user);
        _serverInfo.RemovePlayer(platform.UserInfo);
    }

    /// <summary>Tells the platform which users have left and joined between two records of a connection.</summary>
    void CheckUsers(NetPlatform held, NetPlatform fresh)
    {
        if (_serverInfo == null) return;
        if (!held.UserInfo.RawEquals(fresh.UserInfo))
        {
            LostPlatform(held);
            AddPlatform(fresh);
            return;
        }
        foreach (var user in held.overrideNames.Values)
            if (!fresh.HasRawUserInfo(user)) _serverInfo.RemovePlayer(user);
        foreach (var user in fresh.overrideNames.Values)
            if (!held.HasRawUserInfo(user)) _serverInfo.AddPlayer(user);
    }

    static IEnumerable<BaseUserInfo> FurtherUsers(NetPlatform platform) =>
        platform.overrideNames.Values.Where(user => user != platform.UserInfo);
}
