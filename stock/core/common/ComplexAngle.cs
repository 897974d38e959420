/*
 * Stores an angle as its cosine and sine, so that multiplying adds angles, the conjugate negates
 * them, and trigonometry is needed only to convert from or to radians. Turning a vector is the
 * same product, with the vector read as a complex number. All this expects length one, which
 * nothing enforces: sums, differences and scaling leave it, and normalize restores it.
 */
namespace Lumbervane.Common;

/// <summary>A turn in the plane as a unit complex number. Positive angles turn counter-clockwise.</summary>
public struct ComplexAngle(float r, float c)
{
    /// <summary>
    /// Negative because clockwise is negative here, while the degrees are a plain count; cwDegree
    /// is thus about -0.01745 radians.
    /// </summary>
    public const float cwRevRadians = -MathfX.tau, cwRevDegrees = 360;

    /// <summary>
    /// The angle zero is (1, 0); a default value is (0, 0), which is no angle and turns every
    /// finite product into (0, 0).
    /// </summary>
    public static readonly ComplexAngle zero = new(1, 0), radian = FromEuler(1), cwDegree = FromEuler(cwRevRadians / cwRevDegrees);
    public static readonly ComplexAngle cwRev = FromEuler(cwRevRadians), cwHalf = FromEuler(cwRevRadians / 2);
    public static readonly ComplexAngle cwQuarter = FromEuler(cwRevRadians / 4), cwThreeQuarters = FromEuler(cwRevRadians * 0.75f);

    /// <summary>Cosine and sine.</summary>
    public float r = r, i = c;

    /// <summary>In radians.</summary>
    public readonly float euler => MathF.Atan2(i, r);

    public readonly Vector2 direction => new(r, i);
    public readonly Vector3 directionXZ => new(r, 0, i);
    public readonly Vector3 directionXY => new(r, i, 0);
    public readonly Vector3 directionYZ => new(0, r, i);
    /// <summary>
    /// Needs some length: (0, 0) comes out as NaN.
    /// </summary>
    public readonly ComplexAngle normalize => this * (1 / direction.Length());

    /// <summary>The opposite turn.</summary>
    public readonly ComplexAngle conjugate => new(r, -i);

    public static ComplexAngle FromEuler(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>A vector without a length gives (0, 0).</summary>
    public static ComplexAngle FromVec(Vector2 vec) => vec.Length() > 1e-5f ? FromVecPrenormalized(Vector2.Normalize(vec)) : default;

    public static ComplexAngle FromVecXZ(Vector3 vec) => FromVec(vec.xz());
    /// <summary>
    /// Takes the numbers as they are, so the caller must supply length one. In the variants for
    /// three dimensions the part left out must be zero for that.
    /// </summary>
    public static ComplexAngle FromVecPrenormalized(Vector2 vec) => new(vec.X, vec.Y);
    public static ComplexAngle FromVecXYPrenormalized(Vector3 vec) => new(vec.X, vec.Y);
    public static ComplexAngle FromVecYZPrenormalized(Vector3 vec) => new(vec.Y, vec.Z);
    public static ComplexAngle FromVecXZPrenormalized(Vector3 vec) => new(vec.X, vec.Z);

    public static Vector2 operator *(ComplexAngle a, Vector2 vec) => (a * FromVecPrenormalized(vec)).direction;
    public static ComplexAngle operator *(ComplexAngle a, float factor) => new(a.r * factor, a.i * factor);

    /// <summary>The sum of the two angles.</summary>
    public static ComplexAngle operator *(ComplexAngle a, ComplexAngle b) => new(a.r * b.r - a.i * b.i, a.r * b.i + a.i * b.r);

    public static ComplexAngle operator +(ComplexAngle a, ComplexAngle b) => new(a.r + b.r, a.i + b.i);
    public static ComplexAngle operator -(ComplexAngle a, ComplexAngle b) => new(a.r - b.r, a.i - b.i);

    /// <summary>The angle from the second to the first, the shorter way round.</summary>
    public static float GetEulerBetween(ComplexAngle a, ComplexAngle b) => (a * b.conjugate).euler;

    /// <summary>
    /// Goes along the chord and stretches the result to length one, so the turning speed is uneven.
    /// Opposite angles meet (0, 0) halfway.
    /// </summary>
    public static ComplexAngle Nlerp(ComplexAngle a, ComplexAngle b, float t) => (a + (b - a) * t).normalize;

    /// <summary>Between opposite angles it goes counter-clockwise.</summary>
    public static ComplexAngle Slerp(ComplexAngle a, ComplexAngle b, float t)
    {
        var dot = Vector2.Dot(a.direction, b.direction);
        t = Math.Clamp(t, 0, 1);
        // For nearly equal angles the chord is as good as the arc, and the difference used below
        // would be too short to normalize well.
        if (dot > 0.9995f) return Nlerp(a, b, t);
        // The unit vector at right angles to a, on the side of b: a = (1, 0) and b = (0.6, 0.8)
        // leave (0, 0.8), hence (0, 1). Near opposite angles almost nothing is left, so a quarter
        // turn counter-clockwise from a serves instead.
        var across = dot < -0.995f ? new ComplexAngle(-a.i, a.r) : (b - a * dot).normalize;
        // Rounding can bring the dot product just below -1, where Acos gives NaN.
        var (sin, cos) = MathF.SinCos(t * MathF.Acos(Math.Clamp(dot, -1, 1)));
        return a * cos + across * sin;
    }

    public override readonly string ToString() => $"({r}, {i})";
}
