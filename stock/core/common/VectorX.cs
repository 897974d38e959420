namespace Lumbervane.Common;

/// <summary>Vectors with a part replaced, stretched or taken out.</summary>
public static class VectorX
{
    public static float Min(this Vector3 v) => Math.Min(v.X, Math.Min(v.Y, v.Z));
    public static float Max(this Vector3 v) => Math.Max(v.X, Math.Max(v.Y, v.Z));
    public static float Min(this Vector2 v) => Math.Min(v.X, v.Y);
    public static float Max(this Vector2 v) => Math.Max(v.X, v.Y);
    public static Vector2 Min(Vector2 a, Vector2 b) => Vector2.Min(a, b);
    public static Vector2 Max(Vector2 a, Vector2 b) => Vector2.Max(a, b);

    /// <summary>Two directions across a third one and across each other, of any length.</summary>
    public static void OrthoNormal(Vector3 foward, ref Vector3 up, ref Vector3 right)
    {
        var size = Vector3.Abs(foward);
        var axis = size.X < size.Y || size.X < size.Z ? Vector3.UnitX : size.Y < size.Z ? Vector3.UnitY : Vector3.UnitZ;
        up = Vector3.Cross(foward, axis);
        right = Vector3.Cross(foward, up);
    }

    /// <summary>Where the lines through two rays meet; nowhere when they run side by side.</summary>
    public static Vector2? IntersectionWith(Vector2 origin1, Vector2 direction1, Vector2 origin2, Vector2 direction2)
    {
        var det = Cross(direction1, direction2);
        if (det == 0) return null;
        return (direction1 * Cross(origin2, direction2) - direction2 * Cross(origin1, direction1)) / det;

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    public static Vector3 V2ToV3(this Vector2 v2, float z = 0) => new(v2, z);
    public static Vector4 V2ToV4(this Vector2 v2, float z = 0, float w = 0) => new(v2, z, w);
    public static Vector4 V3ToV4(this Vector3 v3, float w = 0) => new(v3, w);
    public static Vector2 xz(this Vector3 v) => new(v.X, v.Z);
    public static Vector3 xNy(this Vector2 v, float n = 0) => new(v.X, n, v.Y);

    public static Vector3 RepX(this Vector3 vect, float newVal) => vect with { X = newVal };
    public static Vector3 RepY(this Vector3 vect, float newVal) => vect with { Y = newVal };
    public static Vector3 RepZ(this Vector3 vect, float newVal) => vect with { Z = newVal };
    public static Vector3 RepXY(this Vector3 vect, float newX, float newY) => new(newX, newY, vect.Z);
    public static Vector3 RepXZ(this Vector3 vect, float newX, float newZ) => new(newX, vect.Y, newZ);
    public static Vector3 RepYZ(this Vector3 vect, float newY, float newZ) => new(vect.X, newY, newZ);
    public static Vector3 ScaleX(this Vector3 vect, float scale) => vect * new Vector3(scale, 1, 1);
    public static Vector3 ScaleY(this Vector3 vect, float scale) => vect * new Vector3(1, scale, 1);
    public static Vector3 ScaleZ(this Vector3 vect, float scale) => vect * new Vector3(1, 1, scale);
    public static Vector3 ScaleXY(this Vector3 vect, float scaleX, float scaleY) => vect * new Vector3(scaleX, scaleY, 1);
    public static Vector3 ScaleXZ(this Vector3 vect, float scaleX, float scaleZ) => vect * new Vector3(scaleX, 1, scaleZ);
    public static Vector3 ScaleYZ(this Vector3 vect, float scaleY, float scaleZ) => vect * new Vector3(1, scaleY, scaleZ);

    /// <summary>The vector, shortened to a length when it is longer.</summary>
    public static Vector3 ClampedToMagnitude(this Vector3 vect, float magClamp) =>
        vect.LengthSquared() <= magClamp * magClamp ? vect : Direction(vect) * magClamp;

    public static Vector2 ClampedToMagnitude(this Vector2 vect, float magClamp) => new Vector3(vect, 0).ClampedToMagnitude(magClamp).AsVector2();

    public static Vector2 Rounded(this Vector2 v) => new(MathF.Round(v.X), MathF.Round(v.Y));

    /// <summary>The nearest of several points, the first of equals; zero when there is none.</summary>
    public static Vector2 ClosestTo(this IEnumerable<Vector2> vects, Vector2 target) =>
        vects.DefaultIfEmpty().MinBy(vect => Vector2.DistanceSquared(vect, target));

    public static bool IsCloseTo(this Vector2 vect, Vector2 other, float maxDist) => Vector2.DistanceSquared(vect, other) < maxDist * maxDist;
    public static Vector3 V3LerpNoClamp(Vector3 from, Vector3 to, float t) => from + (to - from) * t;
    public static Vector3 Reciprocal(this Vector3 v) => Vector3.One / v;

    internal static Vector3 Direction(Vector3 vect) => vect.Length() > 0.00001f ? Vector3.Normalize(vect) : Vector3.Zero;
}
