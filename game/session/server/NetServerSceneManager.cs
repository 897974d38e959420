using System.Diagnostics;
using Skein.Contexts;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

/// <summary>
/// The loading barrier: after a scene change it holds the round until every member has loaded, and kicks those who are too slow.
/// </summary>
public sealed partial class NetServerSceneManager : NetComponent
{
    public enum ServerLoadState { LoadingScene, WaitingReservedConnection, WaitingClientsLoad, WaitingClietsReady, Complete }

    public delegate void OnClientLoadedScene(NetworkConnection connection, NetMember member);

    /// <summary>Extra seconds for the others after some have been kicked.</summary>
    const float KICK_TIME_BOOST = 15;

    /// <summary>Seconds for which a stage waits for an address that was too slow for an earlier one.</summary>
    const float SecondChance = 20;

    const string Prefix = "[NetSceneManager] ";

    /// <summary>
    /// How many members must have connected before the barrier waits for their scenes; -1 for any number. Despite the name, it counts
    /// machines: one member may bring several bruisers.
    /// </summary>
    public int expectedNumPlayers = -1;

    /// <summary>The members that the last check has found missing.</summary>
    readonly List<NetMember> _waitingCache = [];

    /// <summary>The addresses that were too slow for an earlier stage, and for this one.</summary>
    readonly HashSet<string> slowBefore = [], slowNow = [];

    /// <summary>Members for which the stage waits no more, though they joined late and have time left to load.</summary>
    readonly HashSet<int> excused = [];

    ServerLoadState _loadState = ServerLoadState.Complete;

    /// <summary>Seconds that members have left, and seconds for which the stage has been waiting for them.</summary>
    float timer, waited;

    /// <summary>The highest connection id that the stage waits for.</summary>
    int lastAwaited = int.MaxValue;

    /// <summary>Raised when a member has loaded the session's scene; for the last one, after the barrier has completed.</summary>
    public static event OnClientLoadedScene? OnClientLoaded;

    /// <summary>Seconds that members have for loading, and after that for getting ready.</summary>
    public float LOAD_TIME_MAX { get; private set; } = 120;

    public float READY_TIME_MAX { get; private set; } = 30;

    public ServerLoadState LoadState
    {
        get => _loadState;
        set
        {
            NetUtils.LogDebugMessageInfo(Prefix + "LoadState.Set: Changing state | State: {0} >> {1}", _loadState, value);
            _loadState = value;
        }
    }

    static ILoadingSystem? Loading => Wire.NetworkManager.LoadSystem;

    /// <summary>Loads a scene here and on all members, and starts the barrier.</summary>
    public void ChangeScene(string sceneName)
    {
        NetUtils.SetAllMembersNotLoaded();
        waited = 0;
        lastAwaited = int.MaxValue;
        excused.Clear();
        slowBefore.UnionWith(slowNow);
        slowNow.Clear();
        LoadState = ServerLoadState.LoadingScene;
        Model.SetItem(NetModelKeys.SERVER_READY, new NetInt(0));
        Get<NetworkManager>()!.ServerChangeScene(sceneName);
    }

    /// <summary>Advances the barrier as far as possible. It can be called at any time.</summary>
    public void CheckState()
    {
        if (LoadState == ServerLoadState.LoadingScene && ServerHasLoaded()) LoadState = ServerLoadState.WaitingReservedConnection;
        if (LoadState == ServerLoadState.WaitingReservedConnection && AllPlayersConnected())
        {
            LoadState = ServerLoadState.WaitingClientsLoad;
            timer = LOAD_TIME_MAX;
            foreach (var member in NetUtils.GetMembers()) LimitLoading(member);
        }
        if (LoadState == ServerLoadState.WaitingClientsLoad && AllHaveLoaded())
        {
            NetworkServer.SpawnObjects();
            LoadState = ServerLoadState.WaitingClietsReady;
            timer += READY_TIME_MAX;
            Model.SetItem(NetModelKeys.SERVER_READY, new NetInt(1));
        }
        if (LoadState == ServerLoadState.WaitingClietsReady && AllAreReady())
        {
            LoadState = ServerLoadState.Complete;
            NetRoundOrganiser.Instance.Live()?.InvokeOnServerClientsLoaded();
        }
    }

    /// <summary>Whether the stage waits for a member.</summary>
    public bool IsAwaited(NetMember member)
    {
        if (excused.Contains(member.ConnectionId)) return false;
        if (waited >= SecondChance && NetUtils.GetConnection(member) is { } connection && slowBefore.Contains(connection.address)) return false;
        return member.ConnectionId <= lastAwaited || !NetUtils.GetMembers().Exists(other => other.ConnectionId <= lastAwaited);
    }

    /// <summary>
    /// Records that a connection was too slow for this stage, which then waits for nobody who connects from now on. Otherwise one slow
    /// client after the other could hold it up for ever.
    /// </summary>
    public void GiveUpOn(NetworkConnection connection)
    {
        if (connection.connectionId == 0) return;
        slowNow.Add(connection.address);
        lastAwaited = Math.Min(lastAwaited, NetworkServer.NextConnectionId - 1);
    }

    /// <summary>Goes on without the members that the barrier waits for, and kicks them unless they joined late.</summary>
    public void DisconnectWaitingPlayers()
    {
        if (LoadState == ServerLoadState.WaitingClietsReady) GetNoneReadyPlayers();
        else if (LoadState == ServerLoadState.WaitingClientsLoad) CheckWaitingClientLoads();
        NetUtils.LogDebugMessageInfo(
            Prefix + "DisconnectWaitingPlayers: Kicking slow users | State: {0} | Amount: {1}", LoadState, _waitingCache.Count);
        foreach (var member in _waitingCache)
        {
            if (loadLimits.ContainsKey(member.ConnectionId)) excused.Add(member.ConnectionId);
            else Kick(member);
        }

        var members = NetUtils.GetMembers().Count;
        NetUtils.LogDebugMessageInfo(Prefix + "DisconnectWaitingPlayers: New expected | Expected: {0} >> {1}", expectedNumPlayers, members);
        expectedNumPlayers = members;
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        // At one machine there is nobody to wait for. A dedicated host uses the long limits, whatever its game type.
        if (NetMemberContext.LocalHostedGame) LOAD_TIME_MAX = READY_TIME_MAX = 1;
        timer = LOAD_TIME_MAX;
        NetworkManager.OnReadyUpdate += CheckState;
        FollowMembers();
    }

    protected override void OnEnabled() => Wire.NetworkManager.OnNetworkSceneLoaded += OnSceneLoaded;
    protected override void OnDisabled() => Wire.NetworkManager.OnNetworkSceneLoaded -= OnSceneLoaded;

    protected override void OnFrame()
    {
        if (LoadState == ServerLoadState.LoadingScene) return;
        var ends = waited < SecondChance;
        waited += Clock.Delta;
        if (ends && waited >= SecondChance && slowBefore.Count > 0)
        {
            CheckState();
            // The match may be waiting for a member that has loaded but lacks something else.
            Get<NetServerGameManager>().Live()?.OnAllClientsLoaded();
        }
        if (LoadState == ServerLoadState.Complete) return;
        timer -= Clock.Delta;
        if (timer > 0) return;
        DisconnectWaitingPlayers();
        timer = KICK_TIME_BOOST;
        CheckState();
    }

    protected override void OnDestroyed()
    {
        NetworkManager.OnReadyUpdate -= CheckState;
        OnClientLoaded = null;
        IgnoreMembers();
    }

    void OnSceneLoaded()
    {
        // Garbage is collected behind the loading screen, where a pause disturbs nobody.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        CheckState();
    }

    bool ServerHasLoaded()
    {
        if (Loading is { IsDone: false } running) Trace("Waiting on server load | Server", running.Progression);
        return Loading is { IsDone: true };
    }

    bool AllPlayersConnected()
    {
        var members = NetUtils.GetMembers().Count;
        var enough = members > 0 && members >= expectedNumPlayers;
        NetUtils.LogDebugMessageInfo(
            Prefix + "AllPlayersConnected: {0} | Exp: {1} | Members: {2}", enough ? "Passed" : "Blocked", expectedNumPlayers, members);
        if (!enough) Trace("Waiting on client connected | Clients", _waitingCache.Count);
        return enough;
    }

    bool AllHaveLoaded()
    {
        CheckWaitingClientLoads();
        Trace(_waitingCache.Count > 0 ? "Waiting on client loads | Clients" : "Ready server | Clients", _waitingCache.Count);
        return _waitingCache.Count == 0;
    }

    bool AllAreReady()
    {
        GetNoneReadyPlayers();
        Trace(_waitingCache.Count > 0 ? "Waiting on client ready | Clients" : "Client all ready | Clients", _waitingCache.Count);
        return _waitingCache.Count == 0;
    }

    void CheckWaitingClientLoads() =>
        FindWaiting(nameof(CheckWaitingClientLoads), "Checking ready states on {0} members", static member => !member.Loaded);

    // A host with a client of its own does not wait for this state.
    void GetNoneReadyPlayers() => FindWaiting(
        nameof(GetNoneReadyPlayers), "Checking ready states | Members: {0}",
        static member => !member.Spectating && !NetworkClient.active && NetUtils.GetConnection(member) is { isReady: false });

    void FindWaiting(string check, string line, Predicate<NetMember> waits)
    {
        var members = NetUtils.GetMembers();
        NetUtils.LogDebugMessageInfo($"{Prefix}{check}: {line}", members.Count);
        _waitingCache.Clear();
        _waitingCache.AddRange(members.FindAll(member => waits(member) && IsAwaited(member)));
        if (_waitingCache.Count == 0)
            NetUtils.LogDebugMessageInfo(Prefix + check + ": Checking ready states on {0} members : true", members.Count);
    }

    // The host's own client is never kicked, however long a frame takes.
    void Kick(NetMember member)
    {
        if (member.ConnectionId == 0 || NetUtils.GetConnection(member) is not { } connection) return;
        GiveUpOn(connection);
        NetUtils.DisconnectPlayer(connection, NetJSONKeys.Disconnect_Player_Loading_Timeout);
    }

    static void Trace(string what, object value) =>
        NetUtils.LogDebugMessageInfo(Prefix + "CheckState: " + what + ": {0} | {1}", value, new Callers());

    /// <summary>The call stack, taken only when the line is really written.</summary>
    sealed class Callers
    {
        public override string ToString() => new StackTrace(fNeedFileInfo: false).ToString();
    }

    internal static void ResetStatics() => OnClientLoaded = null;
}
