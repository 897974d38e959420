using KZ.Networking.Components.Client;
using KZ.View.Controllers;
using Skein.Utils;
using Voriz;
using Wire;

/// <summary>
/// Chooses in each frame what a gameplay camera frames, and from where. It frames the crew of this machine's players while one of them
/// lives, and a survivor after that. In a game on one machine the group of each crew holds everybody.
/// </summary>
[Needs(typeof(VirtualCamera), typeof(KerfuffleZooGroupComposer))]
public sealed partial class CMVcamTargeter : Component
{
    /// <summary>The part of a group that the camera shows: one bruiser, the crew, or everybody.</summary>
    public enum trackType { Single, Crew, All }

    static bool _cycleAngleRequested;

    /// <summary>Adjusts the offset of every gameplay camera while it is set.</summary>
    public static Func<Vector3, Vector3>? KZAjusteDesplazamiento;

    public Transform? TargetOverride, FollowOverride;
    public bool AllowFollow = true;
    public float WinnerDollyIn = 10, WinnerZoomDuration = 1.2f;
    public int OrbitHeight = 4;
    public float OrbitVel = 8;
    public trackType myTrackType;

    readonly AnimFloat animOffset = new();
    Vector3 animStartFollow, orbitRotation;
    CMOffsets? _CameraSettings;
    CMTargetGroupPool? _TargetGroups;
    TargetGroupAndTrackingInfo? _CurrentTargetGroup, _LocalBruiserGroup;
    Transform? _CurrentTarget, _LocalBruiser;
    bool _LoopingOrientations, _LateJoiners, _Spectating, _Initialized, _RoundOver, _DeadZonesDisabled;
    Vector4 _ArchivedZones;
    int _CurrentIndex;
    float _CurrentOrbitVel;
    double nextMissingGroupLog;

    public VirtualCamera KZCamaraVirtual => Get<VirtualCamera>()!;
    public KerfuffleZooGroupComposer KZCompositor => Get<KerfuffleZooGroupComposer>()!;

    /// <summary>Whether the camera orbits its target instead of standing at fixed angles.</summary>
    public bool KZOrbita { get; private set; }

    /// <summary>Asks for the next angle. Of several cameras, the one that runs its next frame first takes the request.</summary>
    public static void RequestCycleAngle() => _cycleAngleRequested = true;

    public void SetCameraTarget(Transform target, bool follow)
    {
        TargetOverride = target;
        if (!AllowFollow) return;
        FollowOverride = target;
        AllowFollow = follow;
    }

    public void ClearCameraTarget()
    {
        TargetOverride = FollowOverride = null;
        AllowFollow = true;
        UpdateTarget();
    }

    public void SetTrackingState(bool on) => KZCamaraVirtual.Enabled = on;

    /// <summary>Pins the target to its place in the picture, where it may otherwise drift a little.</summary>
    public void DisableDeadZones()
    {
        if (_DeadZonesDisabled) return;
        var composer = KZCompositor;
        _ArchivedZones = new Vector4(composer.DeadZoneWidth, composer.DeadZoneHeight, composer.SoftZoneWidth, composer.SoftZoneHeight);
        composer.DeadZoneWidth = composer.DeadZoneHeight = composer.SoftZoneWidth = composer.SoftZoneHeight = 0;
        _DeadZonesDisabled = true;
    }

    public void EnableDeadZones()
    {
        if (!_DeadZonesDisabled) return;
        var composer = KZCompositor;
        composer.DeadZoneWidth = _ArchivedZones.X;
        composer.DeadZoneHeight = _ArchivedZones.Y;
        composer.SoftZoneWidth = _ArchivedZones.Z;
        composer.SoftZoneHeight = _ArchivedZones.W;
        _DeadZonesDisabled = false;
    }

    /// <summary>The bruiser whose camera target a transform is, or null.</summary>
    public static Actor? GetActorFromTransform(Transform? target) =>
        target == null ? null : CMTargetGroupHandler.FindActor(target, CMTargetGroupHandler.TargetOf);

    protected override void OnStarted()
    {
        if (NetworkClient.active) Setup();
        else Skein.NetworkManager.OnLocalClientStarted += Setup;
    }

    void Setup()
    {
        Skein.NetworkManager.OnLocalClientStarted -= Setup;
        if (!CMTargetGroupHandler.HasInstance)
        {
            Enabled = false;
            return;
        }
        var handler = CMTargetGroupHandler.Instance!;
        _TargetGroups = handler.TargetGroupPool;
        _LateJoiners = _Spectating = _RoundOver = false;
        KZOrbita = Get<OrbitFollow>() != null;
        myTrackType = trackType.Crew;
        KZCamaraVirtual.Enabled = true;
        handler.AddVcam(this);
        KZClientGameRoundEventHandler.PreRoundEndEvent += WinnerDeclared;
        handler.OnTrackingTargetChanged += UpdateTarget;
        handler.OnLocalGroupDead += OnLocalGroupDead;
        _Initialized = true;
        UpdateTarget();
    }

    protected override void OnDestroyed()
    {
        Skein.NetworkManager.OnLocalClientStarted -= Setup;
        KZClientGameRoundEventHandler.PreRoundEndEvent -= WinnerDeclared;
        if (!_Initialized || !CMTargetGroupHandler.HasInstance) return;
        var handler = CMTargetGroupHandler.Instance!;
        handler.RemoveVcam(this);
        handler.OnTrackingTargetChanged -= UpdateTarget;
        handler.OnLocalGroupDead -= OnLocalGroupDead;
    }

    protected override void OnFrame()
    {
        if (!_Initialized) return;
        var stopped = ViewController.Instance != null && ViewController.Instance.OverrideStopTracking;
        SetTrackingState(!stopped);
        if (stopped) return;
        if (_CameraSettings == null) GetOrientations();
        if (_CameraSettings == null) return;
        if (_cycleAngleRequested)
        {
            _cycleAngleRequested = false;
            CycleCameraAngle();
        }
        var camera = KZCamaraVirtual;
        if (camera.Follow == null) camera.Follow = _CameraSettings.DummyTarget;
        if (camera.LookAt == null) camera.LookAt = _CameraSettings.DummyTarget;
        if (Actor.LocalPlayers.Count + Actor.RemoteActors.Count == 0) return;
        if (_TargetGroups == null) _TargetGroups = CMTargetGroupPool.Instance;
        if (_TargetGroups == null) return;

        EnableDeadZones();
        if (!KZOrbita) StandAtAngle();
        if (NetUtils.IsLocalGame) LocalCameraOptions();
        else OnlineCameraOptions();
        LookAtTarget(camera);
        FollowTarget(camera);
        if (KZOrbita) Orbit();
        if (_RoundOver) ZoomOnWinners();
    }

    void LookAtTarget(VirtualCamera camera)
    {
        // A spectator's camera has chosen its target already.
        if (_Spectating) return;
        if (TargetOverride != null)
        {
            camera.LookAt = TargetOverride;
        }
        else if (_CurrentTargetGroup is { } framed)
        {
            camera.LookAt = framed.group.Transform;
        }
        else if (Clock.Now >= nextMissingGroupLog)
        {
            LogLV.LogFormatI("Camera: Current Target Group is null, cannot set LookAt target");
            nextMissingGroupLog = Clock.Now + 2;
        }
    }

    void FollowTarget(VirtualCamera camera)
    {
        if (AllowFollow) camera.Follow = FollowOverride != null ? FollowOverride : camera.LookAt;
    }

    /// <summary>Lets the camera come nearer to the winners, by a metre a second.</summary>
    void ZoomOnWinners()
    {
        myTrackType = trackType.Crew;
        var composer = KZCompositor;
        if (composer.m_MaxDollyIn <= WinnerDollyIn) composer.m_MaxDollyIn += Clock.Delta;
        composer.m_MinimumDistance = 6;
    }

    /// <summary>Begins the zoom on the winners; it lasts for the rest of the stage.</summary>
    public void WinnerDeclared() => _RoundOver = true;

    internal static void ResetStatics()
    {
        _cycleAngleRequested = false;
        KZAjusteDesplazamiento = null;
    }
}
