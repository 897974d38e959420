namespace Toybox;

/// <summary>The lens of a virtual camera. The field of view is vertical, in degrees.</summary>
public record struct LensSettings(float FieldOfView = 60, float OrthographicSize = 5, bool Orthographic = false, float Aspect = 16 / 9f);

/// <summary>The pose and lens of a virtual camera in this frame, as the follow and aim stages work on it.</summary>
public struct CameraState
{
    public LensSettings Lens;
    public Vector3 Up;

    /// <summary>The point to look at; null when the camera looks at nothing.</summary>
    public Vector3? LookAtPoint;

    /// <summary>The position from the follow stage.</summary>
    public Vector3 RawPosition;

    /// <summary>The offset that later stages add to the position.</summary>
    public Vector3 Correction;

    public Quaternion Rotation;

    public readonly Vector3 Position => RawPosition + Correction;
}

/// <summary>The damping that all camera stages share.</summary>
public static class Damping
{
    /// <summary>The part of a distance to cover in this frame, so that 99 % of it take so many seconds.</summary>
    public static float Damp(float way, float seconds, float delta)
    {
        if (seconds < 0.0001f || MathF.Abs(way) < 0.0001f) return way;
        return delta < 0.0001f ? 0 : way * (1 - MathF.Exp(-4.6051702f * delta / seconds));
    }

    public static Vector3 Damp(Vector3 way, Vector3 seconds, float delta) =>
        new(Damp(way.X, seconds.X, delta), Damp(way.Y, seconds.Y, delta), Damp(way.Z, seconds.Z, delta));
}
