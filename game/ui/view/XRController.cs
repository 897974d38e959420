/*
 * Shows the game through a camera on a child object of the rig. OnCreated builds that camera and a
 * change of scene replaces it, while each late frame puts the rig at the current anchor and has
 * the headset track the camera. DoChange and CompleteChange are the two halves of a blink; the
 * first sets ChangingPoint, and FinishedMove or the end of a loading screen clears it.
 */
using KZ.Core.Loading;
using KZ.View.Effects;
using Skein.Utils;

namespace KZ.View.Controllers;

/// <summary>The view through all other headsets: a camera on a rig at the current viewpoint, with a blink during changes.</summary>
public sealed class XRController : ViewController
{
    public float CameraNearClipOverride = 0.01f;

    /// <summary>Seconds of a blink.</summary>
    public float BlinkTime = 0.5f;

    readonly HeadsetGaze gaze = new();
    GameObject? _CameraObject;
    /// <summary>
    /// MoveToNext and MoveToPrev do nothing while this is false. It starts true only for a
    /// spectating client, and then follows the loading screen.
    /// </summary>
    bool _gameStarted;

    /// <summary>Raised when a controller has created its first camera.</summary>
    public static event Action? OnRigCreated;

    /// <summary>Whether a blink is in progress.</summary>
    public bool ChangingPoint { get; private set; }

    protected override float platformForwardOffset => 1.6f;
    protected override Transform? Viewer => _CameraObject.Live()?.Transform;

    public override void AddEffects()
    {
        if (_CameraObject == null) return;
        Clear<Fade>(_CameraObject);
        Clear<BlinkFade>(_CameraObject);
        Clear<PeripheralFade>(_CameraObject);

        // The exact type is compared because BlinkFade and PeripheralFade are Fades too, and one
        // of them could be taken for the plain one. An effect that exists is reused, since
        // OnStarted calls AddEffects again after ReplaceCamera.
        static void Clear<T>(GameObject eye) where T : Fade, new() =>
            (eye.GetAll<T>().Find(static fade => fade.GetType() == typeof(T)).Live() ?? eye.Add<T>()).ForceFadeToValue(0);
    }

    public override void DoChange(Action action)
    {
        ChangingPoint = true;
        // Each half takes half of BlinkTime: with 0.5, 0.25 s from 0 to 1 here, and 0.25 s back in
        // CompleteChange.
        EffectsRegistry.Play(EffectKeys.EFFECT_BLINK, action, BlinkTime / 2, 0f, 1f);
    }

    public override void CompleteChange() => EffectsRegistry.Play(EffectKeys.EFFECT_BLINK, FinishedMove, BlinkTime / 2, 1f, 0f);

    public void MoveToNext()
    {
        if (_gameStarted) Anchors.Live()?.Next();
    }

    public void MoveToPrev()
    {
        if (_gameStarted) Anchors.Live()?.Prev();
    }

    public void UpdateAnchor() { }

    public void UpdateVR()
    {
        if (Anchors.Live()?.Current.Live() is { } anchor)
        {
            // Only the yaw goes to the rig, which keeps it level; Follow handles the rest of the
            // anchor's rotation.
            Transform.SetPose(anchor.Transform.Position, HeadsetGaze.Yaw(anchor.Transform.Rotation));
            gaze.Follow(anchor);
        }
        if (_CameraObject != null) Headsets.Track(_CameraObject.Transform);
    }

    protected override void OnCreated()
    {
        ReplaceCamera();
        Scenes.ActiveChanged += OnSceneChanged;
        SafeCall.Raise(OnRigCreated);
        _gameStarted = ConnectionStatus.CurrentStatus == ConnectionStatus.Status.CLIENT_SPECTATOR;
        LoadScreenSystem.OnLoadingScreenShown += MovementBlock;
        LoadScreenSystem.OnLoadingScreenHidden += MovementAllow;
    }

    protected override void OnLateFrame() => UpdateVR();

    protected override void OnDestroyed()
    {
        // This drops all subscribers, so they must subscribe again before another controller is
        // created.
        OnRigCreated = null;
        Scenes.ActiveChanged -= OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenShown -= MovementBlock;
        LoadScreenSystem.OnLoadingScreenHidden -= MovementAllow;
    }

    void OnSceneChanged(Scene from, Scene to) => ReplaceCamera();
    void FinishedMove() => ChangingPoint = false;
    void MovementBlock() => _gameStarted = false;
    void MovementAllow() => (ChangingPoint, _gameStarted) = (false, true);

    void ReplaceCamera()
    {
        // At the start, the rig's own camera is disabled, and so isn't found as the main camera.
        var (oldObject, oldCamera) = (_CameraObject, _ActiveCamera.Live() ?? Get<Camera>() ?? ActiveCamera);
        _CameraObject = new GameObject("VRCamera", Transform) { Tag = "MainCamera" };
        var eye = _CameraObject.Add<Camera>();
        (eye.Near, eye.FieldOfView) = (CameraNearClipOverride, Headsets.FieldOfView);
        if (oldCamera != null)
        {
            eye.Background = oldCamera.Background;
            eye.Backdrop = oldCamera.Backdrop;
            eye.Far = oldCamera.Far;
            eye.Mask = oldCamera.Mask;
        }
        // AddEffects works on _CameraObject, so the field must already hold the new object.
        // ActiveCamera is set last, so that its listeners get a camera with settings and effects
        // in place.
        AddEffects();
        if (oldObject != null) oldObject.Destroy();
        if (oldCamera != null) oldCamera.Destroy();
        ActiveCamera = eye;
    }

    /// <summary>
    /// This hides the base method without calling it, so the base's statics need their own reset.
    /// </summary>
    internal static new void ResetStatics() => OnRigCreated = null;
}
