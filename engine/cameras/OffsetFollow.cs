namespace Toybox;

/// <summary>Stays at a fixed offset from the followed object, however that turns.</summary>
public sealed class OffsetFollow : CameraFollow
{
    Vector3 at;

    public Vector3 Offset { get; set; } = new(0, 0, -10);

    /// <summary>The seconds in which the camera covers 99 % of a distance, for each axis.</summary>
    public Vector3 Damping { get; set; } = Vector3.One;

    public override void Place(VirtualCamera camera, ref CameraState state, float delta)
    {
        if (camera.Follow == null) return;
        var goal = camera.Follow.DrawnPosition;
        at = delta < 0 ? goal : at + Toybox.Damping.Damp(goal - at, Damping, delta);
        state.RawPosition = at + Offset;
    }
}
