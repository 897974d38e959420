using KZ.Core.Bootstrappers;
using KZ.Core.Loading;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;

namespace KZ.Core;

/// <summary>The main camera of the game, which stays across scenes. The marker of each stage places it.</summary>
[Needs(typeof(CMOffsets))]
public sealed class GlobalCamera : Component
{
    /// <summary>The position of the camera after a change of scene, until a marker places it.</summary>
    public static readonly Vector3 HardCodedMenuCameraPosition = new(0, 1.856f, -5.314f);

    /// <summary>The layers that the camera draws in the menu, on stages, and in a headset.</summary>
    public int MenuCullMask = -1, NonMenuCullMask = -1, VRCullMask = -1;

    /// <summary>Whether the background is a flat colour instead of the sky after a loading screen.</summary>
    public bool UseClearColourOverride;
    public Colour ClearColourOverride = Colour.Black;

    readonly AnimFloat blurAnim = new();
    readonly List<GlobalCameraMarker> _activeMarkers = [];
    GlobalCameraMarker? _activeMarker;
    bool _prepAlertHotLoad;
    float ownFieldOfView;

    /// <summary>The camera of the global object, or null.</summary>
    public static GlobalCamera? Current => Global.HasInstance ? Global.Instance.GlobalCam : null;

    public Camera? CameraRef => ViewController.PlayersCamera;
    public CMOffsets? CameraScriptRef { get; private set; }

    /// <summary>Makes all bruisers look at the camera while it is enabled.</summary>
    public ForceBruiserTarget? targetOverride { get; set; }

    public bool BlurEnabled => KawaseBlur.enableBlur;
    public float BlurAmount => KawaseBlur.BlurAmount;

    /// <summary>The blur at the end of the current animation, also where nothing is drawn.</summary>
    public float BlurTarget => blurAnim.Target;

    /// <summary>Blurs the game behind a menu, from 0 to 1, in unscaled time. A blur that has reached 0 is switched off.</summary>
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

    /// <summary>Sets the angle and distance of the orbit. The camera keeps its own targets.</summary>
    public void OverrideCameraTarget(GameObject? target, Vector3 targetAngle, float targetDistance)
    {
        if (CameraScriptRef == null) return;
        CameraScriptRef.orbitRotation = targetAngle;
        CameraScriptRef.minDistanceToTarget = CameraScriptRef.maxDistanceToTarget = targetDistance;
    }

    /// <summary>
    /// Keeps the interface cameras of the next menu off until the loading screen is hidden, even if that appears only later.
    /// </summary>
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
        // In a headset the anchors place the camera.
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
        // The animation also runs where nothing is drawn, because callers may wait for its end.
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

    // Otherwise a scene without a virtual camera would keep the last stage's field of view.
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

    // The markers of a new stage are enabled before this runs, and take precedence over the default position.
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
