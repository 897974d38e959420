using KZ.Core;

namespace KZ.View;

/// <summary>Directs a headset's view along that of the viewpoint, since the rig itself stays level.</summary>
sealed class HeadsetGaze
{
    CameraAnchor? from;

    /// <summary>Called once a frame. Has an effect only when the viewpoint changes.</summary>
    public void Follow(CameraAnchor anchor)
    {
        var screen = Global.HasInstance ? Global.Instance.LevelLoadSystem.Live() : null;
        if (screen != null && screen.LoadScreenActive)
        {
            // The loading screen stands upright in front of the viewer.
            if (!ReferenceEquals(from, null) && Headsets.Runtime is { } runtime) Headsets.LookAlong(Yaw(runtime.Head.Rotation));
            from = null;
            return;
        }
        if (ReferenceEquals(anchor, from) || screen != null && screen.ShowFadeActive) return;
        from = anchor;
        var rotation = anchor.Transform.Rotation;
        Headsets.LookAlong(Quaternion.Inverse(Yaw(rotation)) * rotation);
    }

    /// <summary>The part of a rotation about the vertical axis.</summary>
    public static Quaternion Yaw(Quaternion rotation) => Maths.FromEuler(0, Maths.ToEuler(rotation).Y, 0);
}
