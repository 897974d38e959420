namespace Toybox;

/// <summary>Stays at an offset from the followed object, whichever way that turns.</summary>
public sealed class OffsetFollow : CameraFollow
{
    Vector3 at;

    public Vector3 Offset { get; set; } = new(0, 0, -10);

    /// <summary>Seconds in which the camera makes up 99 % of a way, per axis.</summary>
    public Vector3 Damping { get; set; } = Vector3.One;

    public override void Place(VirtualCamera camera, ref CameraState state, float delta)
    {
        if (camera.Follow == null) return;
        var goal = camera.Follow.DrawnPosition;
        at = delta < 0 ? goal : at + Toybox.Damping.Damp(goal - at, Damping, delta);
        state.RawPosition = at + Offset;
    }
}
