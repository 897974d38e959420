namespace KZ.View.Controllers;

/// <summary>An object for the gameplay camera to look at instead of the bruisers.</summary>
public readonly record struct CameraTrackingOverride(Transform? lookAt, float distanceFromObject);

/// <summary>Base of the ways to view the game: knows the camera, and the position of the interface in front of the viewer.</summary>
public abstract class ViewController : Component
{
    /// <summary>Stops the gameplay camera from following the bruisers.</summary>
    public bool OverrideStopTracking;
    public CameraTrackingOverride overrideTrackingTarget;

    protected Camera? _ActiveCamera;

    CameraAnchors? _CameraAnchors;

    // Set by the constructor, so that components that are created together with this one find it.
    protected ViewController() => Instance = this;

    /// <summary>Raised when the active camera changes, and once when a controller starts.</summary>
    public static event Action<Camera?>? OnNewActiveCamera;

    /// <summary>The controller that was created last, or null.</summary>
    public static ViewController? Instance
    {
        get => field.Live();
        private set;
    }

    /// <summary>The players' camera, also if there is no controller.</summary>
    public static Camera? PlayersCamera => Instance != null ? Instance.ActiveCamera : Camera.Main;

    /// <summary>The active camera; by default, the main camera.</summary>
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

    /// <summary>The distance of the interface from the viewer in metres, for a multiplier of 1.</summary>
    protected virtual float platformForwardOffset => 1.2f;

    /// <summary>The viewer's pose, or null.</summary>
    protected abstract Transform? Viewer { get; }

    public Vector3 GetForward() => Viewer.Live()?.Forward ?? Vector3.UnitZ;

    public Vector3 GetUIPosition(float multiplier = 1) =>
        Viewer.Live() is { } viewer ? viewer.Position + platformForwardOffset * multiplier * viewer.Forward : Vector3.Zero;

    public Quaternion GetUIRotation() => Viewer.Live()?.Rotation ?? Quaternion.Identity;

    /// <summary>Adds the effects that this kind of view needs to the active camera.</summary>
    public abstract void AddEffects();

    public virtual void AddGraphicalElement() { }
    public virtual void SetGraphicsLimiters() { }

    /// <summary>Changes the viewpoint. A headset covers the change with a blink.</summary>
    public virtual void DoChange(Action action) => action();

    /// <summary>Called when the viewpoint has changed.</summary>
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
