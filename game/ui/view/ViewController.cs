namespace KZ.View.Controllers;

/// <summary>What the gameplay camera is to look at in place of the bruisers.</summary>
public readonly record struct CameraTrackingOverride(Transform? lookAt, float distanceFromObject);

/// <summary>Knows how the game is being looked at: through which camera, and where the space in front of the viewer is.</summary>
public abstract class ViewController : Component
{
    /// <summary>While set, the gameplay camera does not follow the bruisers.</summary>
    public bool OverrideStopTracking;
    public CameraTrackingOverride overrideTrackingTarget;

    protected Camera? _ActiveCamera;

    CameraAnchors? _CameraAnchors;

    // From its construction on, so that what is created beside it finds it.
    protected ViewController() => Instance = this;

    /// <summary>The active camera has changed; also raised once when a controller starts.</summary>
    public static event Action<Camera?>? OnNewActiveCamera;

    /// <summary>The controller that was made last, or null.</summary>
    public static ViewController? Instance
    {
        get => field.Live();
        private set;
    }

    /// <summary>The camera that the players look through, also where there is no controller.</summary>
    public static Camera? Eye => Instance != null ? Instance.ActiveCamera : Camera.Main;

    /// <summary>The main camera, unless another has been set.</summary>
    public Camera? ActiveCamera
    {
        get
        {
            if (_ActiveCamera == null) ActiveCamera = Camera.Main;
            return _ActiveCamera.Live();
        }
        set
        {
            if (_ActiveCamera == value) return;
            _ActiveCamera = value;
            URPSettingsApplicator = value.Live()?.Get<URPSettingsApplicator>();
            SafeCall.Raise(OnNewActiveCamera, value);
        }
    }

    public CameraAnchors? Anchors => _CameraAnchors != null ? _CameraAnchors : _CameraAnchors = Find.First<CameraAnchors>();
    public URPSettingsApplicator? URPSettingsApplicator { get; protected set; }
    public bool CanChange => true;

    /// <summary>How far before the viewer the interface lies, in metres for a multiplier of 1.</summary>
    protected virtual float platformForwardOffset => 1.2f;

    /// <summary>The viewer's pose; null while there is none.</summary>
    protected abstract Transform? Viewer { get; }

    public Vector3 GetForward() => Viewer.Live()?.Forward ?? Vector3.UnitZ;

    public Vector3 GetUIPosition(float multiplier = 1) =>
        Viewer.Live() is { } viewer ? viewer.Position + platformForwardOffset * multiplier * viewer.Forward : Vector3.Zero;

    public Quaternion GetUIRotation() => Viewer.Live()?.Rotation ?? Quaternion.Identity;

    /// <summary>Gives the active camera what this way of looking needs.</summary>
    public abstract void AddEffects();

    public virtual void AddGraphicalElement() { }
    public virtual void SetGraphicsLimiters() { }

    /// <summary>Runs a change of viewpoint; a headset hides it behind a blink.</summary>
    public virtual void DoChange(Action action) => action();

    /// <summary>The change of viewpoint has been made.</summary>
    public virtual void CompleteChange() { }

    protected override void OnStarted()
    {
        AddEffects();
        AddGraphicalElement();
        SetGraphicsLimiters();
        SafeCall.Raise(OnNewActiveCamera, _ActiveCamera);
    }

    internal static void ResetStatics()
    {
        OnNewActiveCamera = null;
        Instance = null;
    }
}
