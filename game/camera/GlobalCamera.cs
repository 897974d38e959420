using KZ.Core.Bootstrappers;
using KZ.Core.Loading;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;

namespace KZ.Core;

/// <summary>The one camera that the game is seen through. It stays across scenes, and each stage's marker tells it where to stand.</summary>
[Needs(typeof(CMOffsets))]
public sealed class GlobalCamera : Component
{
    /// <summary>Where the camera stands after every change of scene, until a marker says otherwise.</summary>
    public static readonly Vector3 HardCodedMenuCameraPosition = new(0, 1.856f, -5.314f);

    /// <summary>What the camera sees when no loading screen is in place: in the menu, elsewhere, and through a headset.</summary>
    public int MenuCullMask = -1, NonMenuCullMask = -1, VRCullMask = -1;

    /// <summary>After a loading screen the camera clears with a flat colour in place of the sky.</summary>
    public bool UseClearColourOverride;
    public Colour ClearColourOverride = Colour.Black;

    readonly AnimFloat blurAnim = new();
    readonly List<GlobalCameraMarker> _activeMarkers = [];
    GlobalCameraMarker? _activeMarker;
    bool _prepAlertHotLoad;
    float ownFieldOfView;

    /// <summary>The camera of the global object, or null.</summary>
    public static GlobalCamera? Current => Global.HasInstance ? Global.Instance.GlobalCam : null;

    public Camera? CameraRef => ViewController.Eye;
    public CMOffsets? CameraScriptRef { get; private set; }

    /// <summary>While it is on, bruisers look at the camera.</summary>
    public ForceBruiserTarget? targetOverride { get; set; }

    public bool BlurEnabled => KawaseBlur.enableBlur;
    public float BlurAmount => KawaseBlur.BlurAmount;

    /// <summary>Where the blur is heading, also where nothing is drawn.</summary>
    public float BlurTarget => blurAnim.Target;

    /// <summary>Blurs the game behind a menu, from 0 to 1, over real seconds. At 0 the blur is switched off when it has arrived.</summary>
    public void SetBlur(float value, float duration, float delay = 0, Action? onComplete = null)
    {
        if (value > 0) KawaseBlur.EnableBlur = true;
        else onComplete += DisableBlur;
        KawaseBlur.BlurCamera = CameraRef;
        blurAnim.AnimateTo(value, duration, delay);
        blurAnim.OnComplete = onComplete;
    }

    public void DisableBlur()
    {
        if (KawaseBlur.enableBlur) KawaseBlur.EnableBlur = false;
    }

    public void EnableTargetOverride()
    {
        if (targetOverride != null) targetOverride.Enabled = true;
    }

    public void DisableTargetOverride()
    {
        if (targetOverride != null) targetOverride.Enabled = false;
    }

    /// <summary>Sets the orbit's angle and distance; the camera goes on following its own targets.</summary>
    public void OverrideCameraTarget(GameObject? target, Vector3 targetAngle, float targetDistance)
    {
        if (CameraScriptRef == null) return;
        CameraScriptRef.orbitRotation = targetAngle;
        CameraScriptRef.minDistanceToTarget = CameraScriptRef.maxDistanceToTarget = targetDistance;
    }

    /// <summary>Keeps the next menu's interface cameras off until the loading screen has gone, also if none is in place by then.</summary>
    public void PrepAlertHotLoad() => _prepAlertHotLoad = true;

    public void AddMarkers(GlobalCameraMarker marker)
    {
        if (!_activeMarkers.Contains(marker)) _activeMarkers.Add(marker);
        if (_activeMarker == null || marker.priority >= _activeMarker.priority) SetActiveMarkers(marker);
    }

    public void RemoveMarkers(GlobalCameraMarker marker)
    {
        if (!_activeMarkers.Remove(marker) || _activeMarker != marker) return;
        _activeMarker = null;
        GlobalCameraMarker? best = null;
        foreach (var other in _activeMarkers)
            if (best == null || other.priority >= best.priority) best = other;
        SetActiveMarkers(best);
    }

    public void SetActiveMarkers(GlobalCameraMarker? marker)
    {
        if (marker == null) return;
        _activeMarker = marker;
        // A headset's rig stands at its anchors.
        if (!VRUtils.IsVR) Transform.SetPose(marker.Transform.Position, marker.Transform.Rotation);
        marker.SetupCameraFromMarker(this);
    }

    protected override void OnCreated()
    {
        if (NetworkBootstrapper.IsDedicatedServer && Get<CameraBrain>() is { } brain) brain.Enabled = false;
        CameraScriptRef = Get<CMOffsets>();
        targetOverride = GameObject.Add<ForceBruiserTarget>();
        ownFieldOfView = Get<Camera>()?.FieldOfView ?? 0;
        Scenes.ActiveChanged += OnSceneChanged;
        Scenes.Unloaded += RestoreLens;
    }

    protected override void OnStarted()
    {
        StoreMask(MenuCullMask);
        LoadScreenSystem.OnLoadingScreenHidden += OnLoadingScreenHidden;
    }

    protected override void OnFrame()
    {
        // Whoever waits for the end is told, also where nothing is drawn.
        if (!blurAnim.animating) return;
        var amount = blurAnim.Update();
        if (BlurEnabled) KawaseBlur.BlurAmount = amount;
    }

    protected override void OnDestroyed()
    {
        Scenes.ActiveChanged -= OnSceneChanged;
        Scenes.Unloaded -= RestoreLens;
        LoadScreenSystem.OnLoadingScreenHidden -= OnLoadingScreenHidden;
    }

    static LoadScreenSystem? LoadScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;

    void StoreMask(int onFlatScreen) =>
        LoadScreen.Live()?.OverrideStoredCameraDetails(VRUtils.IsVR ? VRCullMask : onFlatScreen, Backdrop.Sky);

    // A scene without a virtual camera would keep the last stage's.
    void RestoreLens(Scene gone)
    {
        if (Get<Camera>() is { } own) (own.FieldOfView, own.Orthographic) = (ownFieldOfView, false);
    }

    void OnLoadingScreenHidden()
    {
        if (CameraRef == null) return;
        CameraRef.Backdrop = UseClearColourOverride ? Backdrop.Colour : Backdrop.Sky;
        if (UseClearColourOverride) CameraRef.Background = ClearColourOverride;
    }

    // A new stage's markers have been enabled before this is told: theirs is the last word.
    void OnSceneChanged(Scene from, Scene to)
    {
        if (_activeMarker == null && !VRUtils.IsVR) Transform.SetPose(HardCodedMenuCameraPosition, Quaternion.Identity);
        DisableTargetOverride();
        if (to.Name != Global.MENU_SCENE_NAME)
        {
            StoreMask(NonMenuCullMask);
            return;
        }
        StoreMask(MenuCullMask);
        if (_prepAlertHotLoad || LoadScreen.Live() is { LoadScreenActive: true })
            Find.All<KZ.UI.UICameraLoadHook>().ForEach(static hook => hook.AlertHotLoad());
        _prepAlertHotLoad = false;
        LoadScreen.Live()?.HideLoadingScreen();
    }
}
