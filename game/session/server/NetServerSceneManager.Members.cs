using KZ.Networking.Utils;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

// How a single member loads the scene, also when it joins long after the others.
partial class NetServerSceneManager
{
    /// <summary>The loading time limits of members, whether the stage waits for them or not.</summary>
    readonly Dictionary<int, Routine> loadLimits = [];

    static string SceneName => Wire.NetworkManager.networkSceneName;

    void FollowMembers()
    {
        // The host's own client may always observe, because it shares the objects.
        NetworkServer.MayObserve = static connection => connection.connectionId == 0 || NetUtils.GetMember(connection) is { Loaded: true };
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnNetMemberAdded, null, OnNetMemberRemoved);
        NetMessenger.RegisterFromClientHandler<NetSceneMessage>(
            MessageCodes.NET_SCENE_CLIENT_LOADED, (message, connection) => TrySetMemberLoaded(connection, message.SceneName));
    }

    void IgnoreMembers() => Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnNetMemberAdded, null, OnNetMemberRemoved);

    void OnNetMemberAdded(NetMember member)
    {
        if (NetUtils.GetConnection(member) is not { } connection) return;
        if (connection.connectionId == 0)
        {
            CheckOwnClient(connection);
            return;
        }
        NetworkServer.SetClientNotReady(connection);
        if (!connection.SendByChannel(MsgType.Scene, new StringMessage(SceneName), NetMessenger.MESSENGER_CHANNEL))
            Log.Info($"[NetMessenger] Sending {MsgType.Scene} FAILED | Connection: {connection.connectionId}");
        LimitLoading(member);
        CheckState();
    }

    /// <summary>Checks whether the host's own client has loaded. It shares the server's scene, and is there as soon as that is.</summary>
    void CheckOwnClient(NetworkConnection connection)
    {
        if (Loading is not { } loading) return;
        NetUtils.LogDebugMessageInfo(
            Prefix + "OnNetMemberAdded: Local client load check | Progress: {0} | Want: {1} | Client: {2}",
            loading.Progression, SceneName, connection.connectionId);
        if (loading.IsDone) TrySetMemberLoaded(connection, SceneName);
        else NetUtils.LogDebugMessageInfo(
            Prefix + "OnNetMemberAdded: Local client still loading | Progress: {0} | Want: {1}", loading.Progression, SceneName);
    }

    void OnNetMemberRemoved(NetMember member)
    {
        EndLoading(member);
        _waitingCache.Remove(member);
        CheckState();
    }

    void TrySetMemberLoaded(NetworkConnection connection, string scene)
    {
        const string line = Prefix + "TrySetMemberLoaded: ", names = " | Scene: {0} | Want: {1}";
        var (loaded, wanted) = (scene.ToLowerInvariant(), SceneName.ToLowerInvariant());
        if (NetUtils.GetMember(connection) is not { } member)
        {
            NetUtils.LogDebugMessageErro(line + "Member not found" + names, ForeignText.Clean(loaded), connection.connectionId);
            return;
        }
        if (loaded != wanted)
        {
            // An honest client sends this too, when the scene has changed again while it was loading. So it is no error.
            var what = loaded.Length == 0 ? "Client loaded null scene" : "Wrong scene loaded";
            NetUtils.LogDebugMessageWarn(line + what + names, ForeignText.Clean(loaded), wanted);
            connection.CountFault();
            return;
        }
        NetUtils.LogDebugMessageInfo(line + "Client loaded" + names, loaded, wanted);
        EndLoading(member);
        member.CurrentScene = loaded;
        member.Loaded = true;
        Model.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, member);
        CheckState();
        OnClientLoaded?.Invoke(connection, member);
    }

    /// <summary>Disconnects a member that has not loaded in time. A running limit is not restarted.</summary>
    void LimitLoading(NetMember member)
    {
        if (member.ConnectionId == 0 || member.Loaded || loadLimits.ContainsKey(member.ConnectionId)) return;
        loadLimits[member.ConnectionId] = Run(EngineThreadHandler.DelayAction(LOAD_TIME_MAX, () => Kick(member)));
    }

    void EndLoading(NetMember member)
    {
        if (loadLimits.Remove(member.ConnectionId, out var limit)) Stop(limit);
    }
}
