namespace Toybox;

/// <summary>What a virtual camera says about the lens. Angles are degrees, vertical.</summary>
public record struct LensSettings(float FieldOfView = 60, float OrthographicSize = 5, bool Orthographic = false, float Aspect = 16 / 9f);

/// <summary>Where a virtual camera is in this frame, on its way through follow and aim.</summary>
public struct CameraState
{
    public LensSettings Lens;
    public Vector3 Up;

    /// <summary>The point that the aim must show; null when the camera looks at nothing.</summary>
    public Vector3? LookAtPoint;

    /// <summary>The place that the follow stage has chosen.</summary>
    public Vector3 RawPosition;

    /// <summary>What later stages add to it.</summary>
    public Vector3 Correction;

    public Quaternion Rotation;

    public readonly Vector3 Position => RawPosition + Correction;
}

/// <summary>Damping as the whole rig means it.</summary>
public static class Damping
{
    /// <summary>The part of a way to take in this frame, when 99 % of it should take so many seconds.</summary>
    public static float Damp(float way, float seconds, float delta)
    {
        if (seconds < 0.0001f || MathF.Abs(way) < 0.0001f) return way;
        return delta < 0.0001f ? 0 : way * (1 - MathF.Exp(-4.6051702f * delta / seconds));
    }

    public static Vector3 Damp(Vector3 way, Vector3 seconds, float delta) =>
        new(Damp(way.X, seconds.X, delta), Damp(way.Y, seconds.Y, delta), Damp(way.Z, seconds.Z, delta));
}
