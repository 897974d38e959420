using KZ.Core;

namespace KZ.View;

/// <summary>Asks the wearer of a headset to look where the anchor looks: the rig itself stays level.</summary>
sealed class HeadsetGaze
{
    CameraAnchor? from;

    /// <summary>Runs once a frame. Between two anchors the wearer looks wherever they like.</summary>
    public void Follow(CameraAnchor anchor)
    {
        var screen = Global.HasInstance ? Global.Instance.LevelLoadSystem.Live() : null;
        if (screen != null && screen.LoadScreenActive)
        {
            // It stands upright before the viewer.
            if (!ReferenceEquals(from, null) && Headsets.Runtime is { } runtime) Headsets.LookAlong(Yaw(runtime.Head.Rotation));
            from = null;
            return;
        }
        if (ReferenceEquals(anchor, from) || screen != null && screen.ShowFadeActive) return;
        from = anchor;
        var rotation = anchor.Transform.Rotation;
        Headsets.LookAlong(Quaternion.Inverse(Yaw(rotation)) * rotation);
    }

    /// <summary>A rotation's turn about the vertical axis alone.</summary>
    public static Quaternion Yaw(Quaternion rotation) => Maths.FromEuler(0, Maths.ToEuler(rotation).Y, 0);
}
