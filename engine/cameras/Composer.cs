namespace Toybox;

/// <summary>Turns the camera so that the look-at point appears at a given place in the picture.</summary>
/// <remarks>
/// Inside the dead zone nothing turns. In the soft zone the camera follows with damping, and the point never leaves that zone.
/// Zones and places are shares of the picture, with (0, 0) at the upper left.
/// </remarks>
public class Composer : CameraAim
{
    Vector3 lastPoint, pointSpeed;

    /// <summary>The offset of the tracked point, in the space of the look-at object.</summary>
    public Vector3 TrackedOffset { get; set; }

    /// <summary>The seconds by which the camera looks ahead of a moving point.</summary>
    public float LookAhead { get; set; }

    public float ScreenX { get; set; } = 0.5f;
    public float ScreenY { get; set; } = 0.5f;
    public float DeadZoneWidth { get; set; }
    public float DeadZoneHeight { get; set; }
    public float SoftZoneWidth { get; set; } = 0.8f;
    public float SoftZoneHeight { get; set; } = 0.8f;

    /// <summary>The seconds in which the camera makes 99 % of a turn.</summary>
    public float HorizontalDamping { get; set; } = 0.5f;
    public float VerticalDamping { get; set; } = 0.5f;

    /// <summary>The point that the camera follows, look-ahead included.</summary>
    public Vector3 TrackedPoint { get; private set; }

    public override void Aim(VirtualCamera camera, ref CameraState state, float delta)
    {
        if (camera.LookAt == null || state.LookAtPoint is not { } point) return;
        Track(point + Vector3.Transform(TrackedOffset, camera.LookAt.DrawnRotation), delta);
        Compose(ref state, delta);
    }

    /// <summary>Sets the point to show, and adds the look-ahead.</summary>
    protected void Track(Vector3 point, float delta)
    {
        if (delta > 0) pointSpeed += ((point - lastPoint) / delta - pointSpeed) * Math.Min(1, delta * 5);
        else if (delta < 0) pointSpeed = Vector3.Zero;
        lastPoint = point;
        TrackedPoint = LookAhead > 0 ? point + pointSpeed * LookAhead : point;
    }

    /// <summary>Turns the camera towards the tracked point, as far as the zones ask for.</summary>
    protected void Compose(ref CameraState state, float delta)
    {
        var way = TrackedPoint - state.Position;
        if (way.LengthSquared() < 1e-8f) return;
        var (goalYaw, goalPitch) = Angles(way);
        float halfHeight = state.Lens.Orthographic ? 5 : state.Lens.FieldOfView / 2;
        float halfWidth = MathF.Atan(MathF.Tan(halfHeight * Maths.ToRadians) * state.Lens.Aspect) * Maths.ToDegrees;

        // The direction of the picture's middle that puts the point at its place.
        goalYaw -= (ScreenX * 2 - 1) * halfWidth;
        goalPitch -= (1 - ScreenY * 2) * halfHeight;

        if (delta < 0)
        {
            state.Rotation = Maths.FromEuler(-goalPitch, goalYaw, 0);
            return;
        }
        var (yaw, pitch) = Angles(Vector3.Transform(Vector3.UnitZ, state.Rotation));
        yaw += Share(Maths.AngleBetween(yaw, goalYaw), DeadZoneWidth * halfWidth, SoftZoneWidth * halfWidth, HorizontalDamping, delta);
        pitch += Share(goalPitch - pitch, DeadZoneHeight * halfHeight, SoftZoneHeight * halfHeight, VerticalDamping, delta);
        state.Rotation = Maths.FromEuler(-Math.Clamp(pitch, -89, 89), yaw, 0);
    }

    static float Share(float angle, float dead, float soft, float damping, float delta)
    {
        var beyond = MathF.Abs(angle) - dead;
        if (beyond <= 0) return 0;
        var turn = Damping.Damp(beyond, damping, delta);
        var left = MathF.Abs(angle) - turn;
        if (left > Math.Max(soft, dead)) turn += left - Math.Max(soft, dead);
        return MathF.CopySign(turn, angle);
    }

    static (float Yaw, float Pitch) Angles(Vector3 direction) =>
        (MathF.Atan2(direction.X, direction.Z) * Maths.ToDegrees,
            MathF.Atan2(direction.Y, MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z)) * Maths.ToDegrees);
}
