using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

/// <summary>Decides who is in which camera group, and with how much weight.</summary>
public sealed partial class CMTargetGroupHandler : Component
{
    static CMTargetGroupHandler? _instance;

    public static float _HumanTrackingWeight = 1, _HumanTrackingRadius = 1, _AITrackingWeight = 0.3f, _AITrackingRadius = 0.3f;

    /// <summary>Frame computer bruisers too.</summary>
    public bool TrackAI;

    /// <summary>Seconds in which a new member fades in; 0 shows it at once.</summary>
    public float newTargetInterpolateTime;

    public float WeightLerpSpeed = 1.2f, RadiusLerpSpeed = 1.8f, DeadBruiserRemovalDelay = 0.25f;

    readonly List<CMTrackedObject> trackedObjects = [];
    readonly List<CMVcamTargeter> vCams = [];

    /// <summary>The groups have been filled anew, or somebody has faded out.</summary>
    public event Action? OnTrackingTargetChanged;

    /// <summary>The last local player of a crew has died; the camera goes over to this one.</summary>
    public event Action<TargetMember>? OnLocalGroupDead;

    public static bool HasInstance => _instance != null;

    /// <summary>The one handler. Null, with a warning, when there is none.</summary>
    public static CMTargetGroupHandler? Instance
    {
        get
        {
            if (_instance != null) return _instance;
            LogLV.LogFormatW("Instance of TargetGroupHandler is null");
            return null;
        }
    }

    public CMTargetGroupPool? TargetGroupPool { get; private set; }

    /// <summary>From the set-up of a round to its end; only then do the dead fade out instead of vanishing.</summary>
    public bool RoundSetupComplete { get; private set; }

    /// <summary>The local crew has died.</summary>
    public bool Spectating { get; private set; }

    public IReadOnlyList<CMVcamTargeter> VirtualCameras => vCams;
    public IReadOnlyList<CMTrackedObject> TrackedObjects => trackedObjects;

    public void AddTrackedObject(CMTrackedObject tracked)
    {
        trackedObjects.Add(tracked);
        RefreshCrews();
    }

    public void RemoveTrackedObject(CMTrackedObject tracked) => trackedObjects.Remove(tracked);
    public void AddVcam(CMVcamTargeter targeter) => vCams.Add(targeter);
    public void RemoveVcam(CMVcamTargeter targeter) => vCams.Remove(targeter);
    public CMVcamTargeter? GetActiveCamera() => vCams.Find(static targeter => targeter != null && targeter.ActiveAndEnabled);

    /// <summary>How many members are local players' camera targets that are not on their way out.</summary>
    public static int GetLocalPlayersInCrew(TargetGroupAndTrackingInfo record)
    {
        var count = 0;
        foreach (var player in Actor.LocalPlayers)
            foreach (var member in record.group.Members)
                if (member.Transform != null && member.Transform == TargetOf(player) && !record.IsMarkedToRemove(member.Transform)) count++;
        return count;
    }

    /// <summary>The bruiser whose ball part this is, or null.</summary>
    public static Actor? GetActorFromTransform(Transform target) =>
        FindActor(target, static actor => actor.bodyHandeler.Ball.PartTransform);

    internal static Transform? TargetOf(Actor actor) => actor.bodyHandeler.CameraTarget.PartTransform;

    /// <summary>The last bruiser, remote ones behind those of this device, that has a transform as a certain part.</summary>
    internal static Actor? FindActor(Transform target, Func<Actor, Transform?> part)
    {
        for (var i = Actor.RemoteActors.Count - 1; i >= 0; i--)
            if (part(Actor.RemoteActors[i]) == target) return Actor.RemoteActors[i];
        for (var i = Actor.LocalPlayers.Count - 1; i >= 0; i--)
            if (part(Actor.LocalPlayers[i]) == target) return Actor.LocalPlayers[i];
        return null;
    }

    /// <summary>Fills every group anew from the bruisers and things that are there.</summary>
    public void RefreshCrews()
    {
        if (TargetGroupPool != null && (NetUtils.IsLocalGame || NetworkClient.active))
            foreach (var record in TargetGroupPool.ActiveTargetGroups.ToArray())
            {
                if (!record.trackingInfo.AllowRefresh) continue;
                var before = record.group.Members;
                record.group.Members = [];
                Fill(record, NetUtils.IsLocalGame);
                if (newTargetInterpolateTime != 0) FadeInNewMembers(record, before);
            }
        OnTrackingTargetChanged?.Invoke();
    }

    void Fill(TargetGroupAndTrackingInfo record, bool localGame)
    {
        foreach (var bruiser in Actor.LocalPlayers) SetBruiserAsGroupTarget(bruiser, record, localGame);
        foreach (var bruiser in Actor.RemoteActors) SetBruiserAsGroupTarget(bruiser, record, localGame);

        if (record.trackingInfo.CrewID != CMTrackingInfo.AllLivingID)
            foreach (var tracked in trackedObjects)
                if (tracked.bruiser == null && !tracked.IsHuman && tracked.Target != null)
                    AddMember(tracked.Target, record, tracked.Weight, tracked.Radius);

        if (Actor.LocalPlayers.Count < 2 || Actor.LocalPlayers[0].crewID != record.trackingInfo.CrewID) return;
        foreach (ref var member in record.group.Members.AsSpan())
            if (IsLocalTarget(member.Transform)) member = member with { Weight = 1, Radius = 1 };
    }

    void SetBruiserAsGroupTarget(Actor bruiser, TargetGroupAndTrackingInfo record, bool localGame)
    {
        if (bruiser == null)
        {
            LogLV.LogFormatE("Null bruiser passed as argument into SetBruiserAsGroupTarget");
            return;
        }
        if (bruiser.IsAI && !TrackAI) return;
        if (NetUtils.GetPlayer<NetBruiser>(bruiser.netId) is not { } player || TargetOf(bruiser).Live() is not { } target) return;

        var everybody = record.trackingInfo.CrewID == CMTrackingInfo.AllLivingID;
        var own = bruiser.crewID == record.trackingInfo.CrewID;
        if (player.Alive && bruiser.isTrackedByCamera)
        {
            var shown = everybody ? !Spectating || IsSpectated(target) : own || localGame;
            var weight = bruiser.IsAI ? _AITrackingWeight : _HumanTrackingWeight;
            var radius = bruiser.IsAI ? _AITrackingRadius : _HumanTrackingRadius;
            AddMember(target, record, shown ? weight : 0, shown ? radius : 0);
            return;
        }
        if (!RoundSetupComplete || everybody) return;
        foreach (var tracked in trackedObjects.ToArray())
        {
            if (tracked.bruiser != bruiser || !tracked.track) continue;
            var stays = own || localGame
                || (Actor.LocalPlayers.Count >= 2 && Actor.LocalPlayers.Any(local => local.crewID == bruiser.crewID));
            AddMember(target, record, stays ? tracked.Weight : 0, stays ? tracked.Radius : 0);
            record.markedToRemove.Add(target);
            FadeOut(tracked, record);
        }
    }

    // Nobody in particular is watched: then everybody counts.
    bool IsSpectated(Transform target) =>
        GetActiveCamera().Live()?.GetSpectatingCurrentTarget().Live() is not { } watched || watched == target;

    static bool IsLocalTarget(Transform? target) => target != null && Actor.LocalPlayers.Any(player => TargetOf(player) == target);

    void AddMember(Transform target, TargetGroupAndTrackingInfo record, float weight, float radius) =>
        TargetGroupPool!.AddToTargetGroup(target, record, false, weight, radius, false, false);

    protected override void OnCreated() => _instance = this;

    protected override void OnStarted()
    {
        Global.OnResetNetworkManager += RegisterForNetworkManagerEvents;
        RegisterForNetworkManagerEvents();
        TargetGroupPool = CMTargetGroupPool.Instance;
        if (NetworkClient.active) OnClientStarted();
    }

    protected override void OnFrame()
    {
        if (VirtualCamera.All.Count == 0 || TargetGroupPool == null) return;
        trackedObjects.RemoveAll(static tracked => tracked.Target == null);
        foreach (var record in TargetGroupPool.ActiveTargetGroups)
            foreach (var member in record.group.Members)
                if (member.Transform == null) TargetGroupPool.RemoveFromTargetGroup(member.Transform!, record, false);
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
        Global.OnResetNetworkManager -= RegisterForNetworkManagerEvents;
        Skein.NetworkManager.OnClientStarted -= OnClientStarted;
        Skein.NetworkManager.OnLocalClientStarted -= OnClientStarted;
        Skein.NetworkManager.OnClientStopped -= OnClientStopped;
        if (Global.HasInstance && Global.Instance.Model.Live() is { } model) Listen(model, false);
        LeaveOrganiser();
    }

    void RegisterForNetworkManagerEvents()
    {
        Skein.NetworkManager.OnClientStarted += OnClientStarted;
        Skein.NetworkManager.OnLocalClientStarted += OnClientStarted;
        Skein.NetworkManager.OnClientStopped += OnClientStopped;
    }

    void OnClientStarted()
    {
        if (Global.HasInstance && Global.Instance.Model.Live() is { } model) Listen(model, true);
        LeaveOrganiser();
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameSetup += OnGameSetup;
        organiser.OnGameEnded += OnGameEnded;
        organiser.OnPreLevelLoad += OnPreLevelLoad;
    }

    /// <summary>The session's model goes without a word about its crews: the next one must find all groups free.</summary>
    void OnClientStopped()
    {
        LeaveOrganiser();
        OnGameEnded();
        if (TargetGroupPool != null) TargetGroupPool.CleanUpTargetGroups(clearCrews: true);
    }

    void LeaveOrganiser()
    {
        if (!Global.HasInstance || NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameSetup -= OnGameSetup;
        organiser.OnGameEnded -= OnGameEnded;
        organiser.OnPreLevelLoad -= OnPreLevelLoad;
    }

    void Listen(NetModel model, bool on)
    {
        model.Unsubscribe<NetCrew>(KZModelKeys.NET_CREWS, OnNetCrewAdded, null, OnNetCrewRemoved);
        model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnNetBruiserChanged, OnNetBruiserChanged, OnNetBruiserChanged);
        model.Unsubscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);
        if (!on) return;
        model.Subscribe<NetString>(KZModelKeys.GAME_CONFIG_MODE, OnMode);
        OnMode(model.GetItem<NetString>(KZModelKeys.GAME_CONFIG_MODE));
        model.Subscribe<NetCrew>(KZModelKeys.NET_CREWS, OnNetCrewAdded, null, OnNetCrewRemoved);
        model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnNetBruiserChanged, OnNetBruiserChanged, OnNetBruiserChanged);
    }

    void OnMode(NetString? mode)
    {
        var framing = GameModes.Of(mode?.Value).Framing;
        (TrackAI, newTargetInterpolateTime) = (framing.Computers, framing.FadeIn);
        (_HumanTrackingRadius, _AITrackingRadius) = (framing.PlayerRadius, framing.ComputerRadius);
    }

    void OnNetCrewAdded(NetCrew crew)
    {
        if (TargetGroupPool == null) return;
        if (TargetGroupPool.ActiveTargetGroups.Count == 0) TargetGroupPool.SetupAllLivingGroup();
        TargetGroupPool.SetupTargetGroup(crew.CrewID);
    }

    void OnNetCrewRemoved(NetCrew crew)
    {
        if (TargetGroupPool != null && TargetGroupPool.GetTargetGroup(crew.CrewID) is { } record)
            TargetGroupPool.DeactivateTargetGroup(record.group);
    }

    void OnNetBruiserChanged(NetBruiser bruiser) => RefreshCrews();

    void OnGameSetup()
    {
        // Whoever died last may have faded out only after the round had ended.
        Spectating = false;
        RefreshCrews();
        RoundSetupComplete = true;
    }

    void OnGameEnded()
    {
        RoundSetupComplete = Spectating = false;
        _SpectatingTarget = default;
    }

    void OnPreLevelLoad()
    {
        if (TargetGroupPool == null || TargetGroupPool.AllLiving is null) return;
        foreach (var record in TargetGroupPool.ActiveTargetGroups) record.trackingInfo.AllowRefresh = true;
        trackedObjects.Clear();
    }

    internal static void ResetStatics()
    {
        _instance = null;
        _HumanTrackingWeight = _HumanTrackingRadius = 1;
        _AITrackingWeight = _AITrackingRadius = 0.3f;
    }
}
