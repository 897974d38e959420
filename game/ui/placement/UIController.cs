using KZ.Core.Bootstrappers;
using KZ.View.Controllers;

namespace KZ.View.UI;

/// <summary>
/// Keeps its object in front of the viewer. In a headset the object can follow the head, stay at the viewpoint, or stay where it is.
/// </summary>
// Runs after the camera has moved; otherwise the object would jitter.
[CallOrder(AfterCamera)]
public class UIController : Component
{
    public enum PositionType { Free, Face, Anchor }

    /// <summary>Values for headsets, which replace those for a flat screen.</summary>
    public struct VROverriding(bool overridding)
    {
        public bool overridding = overridding;
        public PositionType posType = PositionType.Free;
        public float uiForward = 1;
        public Vector3 offsetPosition = default;
    }

    /// <summary>The call order for everything that is placed relative to the camera.</summary>
    public const int AfterCamera = 3000;

    public float UIForwardMultiplier = 1;
    public PositionType _positionType;

    /// <summary>The offset in the viewer's coordinates.</summary>
    public Vector3 _offsetPosition;

    public VROverriding _override = new(false);

    public void MatchCameraLocation()
    {
        if (ViewController.Instance.Live() is { } view) Place(view.GetUIPosition(UIForwardMultiplier), view.GetUIRotation());
    }

    public void MatchAnchorLocation()
    {
        if (ViewController.Instance.Live()?.Anchors.Live()?.Current.Live()?.Transform.Live() is { } anchor)
            Place(anchor.Position + UIForwardMultiplier * anchor.Forward, anchor.Rotation);
    }

    protected override void OnCreated()
    {
        if (NetworkBootstrapper.IsDedicatedServer)
        {
            Enabled = false;
            return;
        }
        if (_override.overridding && VRUtils.IsVR)
        {
            _positionType = _override.posType;
            UIForwardMultiplier = _override.uiForward;
            _offsetPosition = _override.offsetPosition;
        }
        MatchCameraLocation();
        Scenes.ActiveChanged += OnSceneChanged;
    }

    protected override void OnEnabled()
    {
        FollowViewer();
        if (!VRUtils.IsVR || _positionType != PositionType.Anchor) return;
        CameraAnchors.OnAnchorChanged += MatchAnchorLocation;
        MatchAnchorLocation();
    }

    protected override void OnLateFrame() => FollowViewer();
    protected override void OnDisabled() => CameraAnchors.OnAnchorChanged -= MatchAnchorLocation;
    protected override void OnDestroyed() => Scenes.ActiveChanged -= OnSceneChanged;

    void OnSceneChanged(Scene from, Scene to) => MatchCameraLocation();

    void FollowViewer()
    {
        if (!VRUtils.IsVR || _positionType == PositionType.Face) MatchCameraLocation();
    }

    void Place(Vector3 position, Quaternion rotation) =>
        Transform.SetPose(position + Vector3.Transform(_offsetPosition, rotation), rotation);
}
