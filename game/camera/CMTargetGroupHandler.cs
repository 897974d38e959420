using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Voriz;
using Wire;

/// <summary>
/// Fills the target groups that the gameplay cameras frame, on each machine for itself: one for each crew, and one for all who live.
/// It decides who is a member and with how much weight. <see cref="CMVcamTargeter"/> chooses the group for a camera.
/// </summary>
public sealed partial class CMTargetGroupHandler : Component
{
    /// <summary>The seconds after a round's set-up in which its players and things still arrive. Who joins later fades in.</summary>
    const float Gathering = 1;

    static CMTargetGroupHandler? _instance;

    public static float _HumanTrackingWeight = 1, _HumanTrackingRadius = 1, _AITrackingWeight = 0.3f, _AITrackingRadius = 0.3f;

    /// <summary>Whether computer bruisers are framed too.</summary>
    public bool TrackAI;

    /// <summary>The seconds in which a new member fades in; 0 shows it at once.</summary>
    public float newTargetInterpolateTime;

    public float WeightLerpSpeed = 1.2f, RadiusLerpSpeed = 1.8f, DeadBruiserRemovalDelay = 0.25f;

    readonly List<CMTrackedObject> trackedObjects = [];
    readonly List<CMVcamTargeter> vCams = [];
    double gathered;

    /// <summary>Raised when the groups have been refilled, and when a member has faded out.</summary>
    public event Action? OnTrackingTargetChanged;

    /// <summary>Raised when the last local player of a crew has died, with the bruiser that the camera then spectates.</summary>
    public event Action<TargetMember>? OnLocalGroupDead;

    public static bool HasInstance => _instance != null;

    /// <summary>The only handler. Null, with a warning, when there is none.</summary>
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

    /// <summary>Whether a round is on. Only then do the dead fade out; at other times they leave at once.</summary>
    public bool RoundSetupComplete { get; private set; }

    /// <summary>Whether the crew of this machine has died.</summary>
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

    /// <summary>The bruiser whose ball a transform is, or null.</summary>
    public static Actor? GetActorFromTransform(Transform target) =>
        FindActor(target, static actor => actor.bodyHandeler.Ball.PartTransform);

    internal static Transform? TargetOf(Actor actor) => actor.bodyHandeler.CameraTarget.PartTransform;

    /// <summary>The bruiser that has a transform as a certain part; the last match wins, remote bruisers being the last.</summary>
    internal static Actor? FindActor(Transform target, Func<Actor, Transform?> part)
    {
        for (var i = Actor.RemoteActors.Count - 1; i >= 0; i--)
            if (part(Actor.RemoteActors[i]) == target) return Actor.RemoteActors[i];
        for (var i = Actor.LocalPlayers.Count - 1; i >= 0; i--)
            if (part(Actor.LocalPlayers[i]) == target) return Actor.LocalPlayers[i];
        return null;
    }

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

    /// <summary>Frees all groups for the next session: a model that goes does not report its crews as removed.</summary>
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
        TrackAI = framing.Computers;
        newTargetInterpolateTime = framing.FadeIn;
        _HumanTrackingRadius = framing.PlayerRadius;
        _AITrackingRadius = framing.ComputerRadius;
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
        // The last death's fade may have ended, and begun the spectating, only after the round was over.
        Spectating = false;
        RefreshCrews();
        RoundSetupComplete = true;
        gathered = Clock.Now + Gathering;
    }

    void OnGameEnded()
    {
        RoundSetupComplete = Spectating = false;
        _SpectatingTarget = default;
    }

    void OnPreLevelLoad()
    {
        // Who joins next belongs to the start of the next stage, also when a round was broken off.
        gathered = double.PositiveInfinity;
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
