using KZ.View.Effects;

namespace KZ.View.Controllers;

/// <summary>The view through a console's headset. The rig is at the current viewpoint, and movement of the head counts double.</summary>
public sealed class PSVRViewController : ViewController
{
    const int GazeLayer = 20;
    const float GazeLength = 1000;

    /// <summary>Prevents looking at a button from selecting it.</summary>
    public bool ForceBlockVRGUIInput = true;

    readonly HeadsetGaze gaze = new();

    protected override Transform? Viewer => ActiveCamera.Live()?.Transform;

    public override void AddEffects()
    {
        // The main camera still belongs to the boot scene and is destroyed with it.
        if (Get<Camera>() is { } own) ActiveCamera = own;
        // A second fade would answer every request twice.
        if (ActiveCamera != null && ActiveCamera.Get<Fade>() == null) ActiveCamera.GameObject.Add<Fade>();
    }

    protected override void OnLateFrame()
    {
        Position();
        // Start is the tenth button of such gamepads.
        if (InputDevices.Gamepads is [var first, ..] && first[GamepadButton.Start].Pressed) Headsets.Recentre();
        if (!ForceBlockVRGUIInput) SelectByGaze();
    }

    void Position()
    {
        if (_ActiveCamera == null)
        {
            LogLV.LogFormatI("PSVRController: No Active camera");
            return;
        }
        _ActiveCamera.FieldOfView = Headsets.FieldOfView;
        if (Anchors.Live()?.Current.Live() is not { } anchor) return;
        gaze.Follow(anchor);
        // A camera on the rig's own object has no pose of its own, so the headset's pose is used.
        var below = _ActiveCamera.Transform != Transform;
        if (below) Headsets.Track(_ActiveCamera.Transform);
        var (head, turn) = Headsets.Runtime?.Head ?? (Vector3.Zero, Quaternion.Identity);
        if (below) (head, turn) = (_ActiveCamera.Transform.LocalPosition, Quaternion.Identity);
        var yaw = HeadsetGaze.Yaw(anchor.Transform.Rotation);
        Transform.SetPose(anchor.Transform.Position + Vector3.Transform(head, yaw) * VRUtils.TRACKING_MULTIPLIER, yaw * turn);
    }

    void SelectByGaze()
    {
        if (!Physics.Ray(Transform.Position, Transform.Forward, out var hit, GazeLength, 1 << GazeLayer)) return;
        if (hit.Collider.Get<Button>() is not { } button) return;
        if (button.Transform.Parent.Live()?.Parent.Live()?.Get<Canvas>() is { Enabled: true }) button.Select();
    }
}
