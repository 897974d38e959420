using System.Diagnostics;
using Skein.Contexts;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

/// <summary>The barrier: after a scene change it holds the round until every member has loaded, and kicks who is too slow.</summary>
public sealed partial class NetServerSceneManager : NetComponent
{
    public enum ServerLoadState { LoadingScene, WaitingReservedConnection, WaitingClientsLoad, WaitingClietsReady, Complete }

    public delegate void OnClientLoadedScene(NetworkConnection connection, NetMember member);

    /// <summary>Seconds that the others get after some have been sent away.</summary>
    const float KICK_TIME_BOOST = 15;

    /// <summary>Seconds for which a stage waits for whoever comes from an address that was too slow for an earlier one.</summary>
    const float SecondChance = 20;

    const string Prefix = "[NetSceneManager] ";

    /// <summary>
    /// How many members must have connected before the barrier waits for their scenes; -1 for any number. Despite the name, it counts
    /// machines: one member may bring several bruisers.
    /// </summary>
    public int expectedNumPlayers = -1;

    /// <summary>The members that the last check has found missing.</summary>
    readonly List<NetMember> _waitingCache = [];

    /// <summary>The addresses of those who were too slow for an earlier stage, and for this one.</summary>
    readonly HashSet<string> slowBefore = [], slowNow = [];

    /// <summary>Whom the stage has waited for long enough, though they came late and have time left to load.</summary>
    readonly HashSet<int> excused = [];

    ServerLoadState _loadState = ServerLoadState.Complete;

    /// <summary>How long members have left, and for how long the stage has been waiting for them.</summary>
    float timer, waited;

    /// <summary>The last connection that the stage waits for.</summary>
    int lastAwaited = int.MaxValue;

    /// <summary>A member has the session's scene. When it is the last one, the barrier has completed before.</summary>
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

    /// <summary>Loads a scene here and on all members, and starts waiting for them.</summary>
    public void ChangeScene(string sceneName)
    {
        NetUtils.SetAllMembersNotLoaded();
        (waited, lastAwaited) = (0, int.MaxValue);
        excused.Clear();
        slowBefore.UnionWith(slowNow);
        slowNow.Clear();
        LoadState = ServerLoadState.LoadingScene;
        Model.SetItem(NetModelKeys.SERVER_READY, new NetInt(0));
        Get<NetworkManager>()!.ServerChangeScene(sceneName);
    }

    /// <summary>Moves the barrier on as far as it can go; safe at any time.</summary>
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
    /// Somebody was too slow for this stage. It does not wait for anybody who connects from now on, or one after the other could hold
    /// it up for ever.
    /// </summary>
    public void GiveUpOn(NetworkConnection connection)
    {
        if (connection.connectionId == 0) return;
        slowNow.Add(connection.address);
        lastAwaited = Math.Min(lastAwaited, NetworkServer.NextConnectionId - 1);
    }

    /// <summary>Goes on without those whom the barrier waits for, and sends them away unless they have come late.</summary>
    public void DisconnectWaitingPlayers()
    {
        if (LoadState == ServerLoadState.WaitingClietsReady) GetNoneReadyPlayers();
        else if (LoadState == ServerLoadState.WaitingClientsLoad) CheckWaitingClientLoads();
        NetUtils.LogDebugMessageInfo(
            Prefix + "DisconnectWaitingPlayers: Kicking slow users | State: {0} | Amount: {1}", LoadState, _waitingCache.Count);
        foreach (var member in _waitingCache)
        {
            if (loadLimits.ContainsKey(member.ConnectionId)) excused.Add(member.ConnectionId);
            else SendOff(member);
        }

        var members = NetUtils.GetMembers().Count;
        NetUtils.LogDebugMessageInfo(Prefix + "DisconnectWaitingPlayers: New expected | Expected: {0} >> {1}", expectedNumPlayers, members);
        expectedNumPlayers = members;
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        // At one machine there is nobody to wait for. A dedicated host waits long, whatever its game manager calls the game.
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
            // The match may be waiting for one who has loaded and lacks something else.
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
        // Behind the loading screen the collector stops nobody; it finishes beside the game.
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

    // A host with a client of its own does not wait for this.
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

    // However long a frame of the host takes: its own client is there as soon as it goes on.
    void SendOff(NetMember member)
    {
        if (member.ConnectionId == 0 || NetUtils.GetConnection(member) is not { } connection) return;
        GiveUpOn(connection);
        NetUtils.DisconnectPlayer(connection, NetJSONKeys.Disconnect_Player_Loading_Timeout);
    }

    static void Trace(string what, object value) =>
        NetUtils.LogDebugMessageInfo(Prefix + "CheckState: " + what + ": {0} | {1}", value, new Callers());

    /// <summary>The call stack, taken only when somebody reads the line.</summary>
    sealed class Callers
    {
        public override string ToString() => new StackTrace(fNeedFileInfo: false).ToString();
    }

    internal static void ResetStatics() => OnClientLoaded = null;
}
