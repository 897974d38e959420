using KZ.View.Effects;

namespace KZ.View.Controllers;

/// <summary>The view through a console's headset: the rig stands at the current anchor, and the head's way counts double.</summary>
public sealed class PSVRViewController : ViewController
{
    const int GazeLayer = 20;
    const float GazeLength = 1000;

    /// <summary>Looking at a button does not select it.</summary>
    public bool ForceBlockVRGUIInput = true;

    protected override Transform? Viewer => ActiveCamera.Live()?.Transform;

    public override void AddEffects()
    {
        // A second fade would answer every request twice.
        if (ActiveCamera != null && ActiveCamera.Get<Fade>() == null) ActiveCamera.GameObject.Add<Fade>();
    }

    protected override void OnLateFrame()
    {
        Position();
        // The tenth button of the first pad, as such pads count them.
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
        if (Anchors.Live()?.Current.Live() is not { } anchor) return;
        // A camera on the rig's own object has no offset of its own: there the runtime's head stands in.
        var below = _ActiveCamera.Transform != Transform;
        if (below) Headsets.Track(_ActiveCamera.Transform);
        var head = below ? _ActiveCamera.Transform.LocalPosition : Headsets.Runtime?.Head.Position ?? Vector3.Zero;
        var yaw = Yaw(anchor.Transform.Rotation);
        Transform.SetPose(anchor.Transform.Position + Vector3.Transform(head, yaw) * VRUtils.TRACKING_MULTIPLIER, yaw);
    }

    void SelectByGaze()
    {
        if (!Physics.Ray(Transform.Position, Transform.Forward, out var hit, GazeLength, 1 << GazeLayer)) return;
        if (hit.Collider.Get<Button>() is not { } button) return;
        if (button.Transform.Parent.Live()?.Parent.Live()?.Get<Canvas>() is { Enabled: true }) button.Select();
    }
}
