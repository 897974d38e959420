using KZ.Networking.Components.Client;
using KZ.Networking.Utils;
using KZ.UI.Menu;
using KZ.View.Controllers;
using Skein.Utils;
using Voriz;
using Wire;

/// <summary>Tells a virtual camera, each frame, what it looks at, what it follows and from where.</summary>
[Needs(typeof(VirtualCamera), typeof(KerfuffleZooGroupComposer))]
public sealed partial class CMVcamTargeter : Component
{
    /// <summary>One bruiser, a crew, or everybody.</summary>
    public enum trackType { Single, Crew, All }

    static bool _cycleAngleRequested;

    /// <summary>While set, every camera's offset passes through it.</summary>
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
    double quietUntil;

    public VirtualCamera KZCamaraVirtual => Get<VirtualCamera>()!;
    public KerfuffleZooGroupComposer KZCompositor => Get<KerfuffleZooGroupComposer>()!;

    /// <summary>The camera circles around what it follows.</summary>
    public bool KZOrbita { get; private set; }

    /// <summary>Steps to the next angle; the first camera that runs its next frame does it.</summary>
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

    /// <summary>Keeps the target exactly at its place in the picture.</summary>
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
        (composer.DeadZoneWidth, composer.DeadZoneHeight) = (_ArchivedZones.X, _ArchivedZones.Y);
        (composer.SoftZoneWidth, composer.SoftZoneHeight) = (_ArchivedZones.Z, _ArchivedZones.W);
        _DeadZonesDisabled = false;
    }

    /// <summary>The bruiser whose camera target this is, or null.</summary>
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
        if (_CameraSettings == null)
        {
            GetOrientations();
            if (_CameraSettings == null) return;
        }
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
        if (!KZOrbita && Get<OffsetFollow>() is { } follow)
        {
            var offset = Maths.Slerp(animStartFollow, orbitRotation, animOffset.Update());
            follow.Offset = KZAjusteDesplazamiento is { } adjust ? adjust(offset) : offset;
        }
        if (NetUtils.IsLocalGame) LocalCameraOptions();
        else OnlineCameraOptions();
        LookAtTarget(camera);
        FollowTarget(camera);
        if (KZOrbita) Orbit();
        if (_RoundOver) ZoomOnWinners();
    }

    void LocalCameraOptions()
    {
        if (_CurrentTargetGroup is null || PauseManager.IsPaused) return;
        Actor? human = null;
        foreach (var actor in Actor.RemoteActors)
        {
            if (actor.IsAI) continue;
            if (human != null) return;
            human = actor;
        }
        if (human != null) ProcessPlayerInput(human.InputPlayer);
    }

    void OnlineCameraOptions()
    {
        if (Actor.LocalPlayers.Count == 0)
        {
            JoinLate();
            return;
        }
        if (_LateJoiners)
        {
            UpdateTarget();
            if (_CurrentTargetGroup != _TargetGroups!.AllLiving) _LateJoiners = _Spectating = false;
        }
        if (_CurrentTargetGroup is null || PauseManager.IsPaused) return;
        if (!TrackingLocalPlayers)
        {
            if (_Spectating) Spectate();
        }
        else if (Actor.LocalPlayers.Count == 1 && _LocalBruiser != null && _LocalBruiserGroup?.IsMarkedToRemove(_LocalBruiser) == false)
        {
            ProcessPlayerInput(Actor.LocalPlayers[0].InputPlayer);
        }
    }

    void LookAtTarget(VirtualCamera camera)
    {
        if (_Spectating) return;
        if (TargetOverride != null)
        {
            camera.LookAt = TargetOverride;
        }
        else if (_CurrentTargetGroup is { } shown)
        {
            camera.LookAt = shown.group.Transform;
        }
        else if (Clock.Now >= quietUntil)
        {
            LogLV.LogFormatI("Camera: Current Target Group is null, cannot set LookAt target");
            quietUntil = Clock.Now + 2;
        }
    }

    void FollowTarget(VirtualCamera camera)
    {
        if (AllowFollow) camera.Follow = FollowOverride != null ? FollowOverride : camera.LookAt;
    }

    /// <summary>Chooses the group to show.</summary>
    void UpdateTarget()
    {
        if (_TargetGroups == null) return;
        if (NetUtils.IsLocalGame)
        {
            if ((_CurrentTargetGroup ??= _TargetGroups.GetLocalPlayerTargetGroup()) is not { } shown) return;
            if (_CurrentTarget == null)
                _CurrentTarget = Array.Find(shown.group.Members, static member => member.Transform != null).Transform;
            myTrackType = trackType.Crew;
            var most = _TargetGroups.AllLiving?.group.Members.Length ?? 0;
            foreach (var record in _TargetGroups.ActiveTargetGroups)
            {
                if (record == _TargetGroups.AllLiving || record.group.Members.Length < most) continue;
                _CurrentTargetGroup = record;
                break;
            }
        }
        else if (Actor.LocalPlayers.Count > 0 && TrackingLocalPlayers)
        {
            _Spectating = false;
            ChooseLocalCrew();
        }

        if (_CurrentTargetGroup is null) return;
        if (_CurrentTargetGroup.group == null)
        {
            _CurrentTargetGroup = _TargetGroups.AllLiving;
            LogLV.Log("Camera: Current Target group was null, switched to all living", LogLV.LogType.LogError, alwaysLog: true);
        }
        if (_CurrentTargetGroup is { } now) KZCamaraVirtual.LookAt = now.group.Transform;
    }

    void ChooseLocalCrew()
    {
        if (Actor.LocalPlayers.Count > 1) myTrackType = trackType.Crew;
        foreach (var player in Actor.LocalPlayers)
        {
            if (_TargetGroups!.GetTargetGroup(player.crewID) is not { } group)
            {
                // The dead keep their crew's number, which may be nobody's once they come back in another. Who is changing crews has none.
                if (player.actorState == Actor.ActorState.Dead || player.crewID == KZNetUtils.NoCrew) continue;
                var kind = Actor.LocalPlayers.Count == 1 ? "Solo queue: online game: Could not find local target group with crewid:"
                    : "Group Join: Online game: Could not find local target group with crewid: ";
                LogLV.Log($"Camera: {kind}{player.crewID}", LogLV.LogType.LogError, alwaysLog: true);
                continue;
            }
            if (Actor.LocalPlayers.Count == 1 && group != _CurrentTargetGroup)
            {
                _CurrentTarget = _LocalBruiser = CMTargetGroupHandler.TargetOf(player);
                _LocalBruiserGroup = group;
                myTrackType = trackType.Crew;
            }
            _CurrentTargetGroup = group;
            return;
        }
    }

    // The round is won: the camera may come nearer, a metre a second.
    void ZoomOnWinners()
    {
        myTrackType = trackType.Crew;
        var composer = KZCompositor;
        if (composer.m_MaxDollyIn <= WinnerDollyIn) composer.m_MaxDollyIn += Clock.Delta;
        composer.m_MinimumDistance = 6;
    }

    /// <summary>The winners are known; from now on the camera comes nearer.</summary>
    public void WinnerDeclared() => _RoundOver = true;

    internal static void ResetStatics()
    {
        _cycleAngleRequested = false;
        KZAjusteDesplazamiento = null;
    }
}
