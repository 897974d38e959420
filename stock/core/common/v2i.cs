/*
 * Does whole-number arithmetic on grid places and turns them into vectors and back. The operators
 * return new values; the fields and the indexer's setter change one in place. Equals, != and the
 * comparer all rest on operator ==. The DirectionXZ pair maps the grid's y to the world's z. For
 * saving, Deconstruct and the BinaryReader constructor must keep the same order, x before y.
 */
namespace Lumbervane.Common;

/// <summary>A place or a step on a grid.</summary>
public struct v2i(int x, int y) : Serializer.ISelfConstructor, IEquatable<v2i>
{
    public sealed class EQComparer : IEqualityComparer<v2i>
    {
        public bool Equals(v2i a, v2i b) => a == b;
        public int GetHashCode(v2i value) => value.GetHashCode();
    }

    public static readonly v2i zero = new(0, 0), one = new(1, 1), left = new(-1, 0), right = new(1, 0), up = new(0, 1), down = new(0, -1);

    [KeptOnReset("has no state")]
    public static readonly EQComparer eqComparer = new();

    public int x = x, y = y;

    /// <summary>
    /// The casts cut toward zero: 0.9 and -0.9 both become 0.
    /// </summary>
    public v2i(Vector2 vector) : this((int)vector.X, (int)vector.Y) { }
    public v2i(BinaryReader reader) : this(reader.ReadInt32(), reader.ReadInt32()) { }

    public readonly float Magnitude => MathF.Sqrt(Dot(this, this));

    /// <summary>Another index than 0 and 1 reads as the largest number, and is not written.</summary>
    public int this[int index]
    {
        readonly get => index switch { 0 => x, 1 => y, _ => int.MaxValue };
        set => (x, y) = (index == 0 ? value : x, index == 1 ? value : y);
    }

    public static v2i operator +(v2i a, v2i b) => new(a.x + b.x, a.y + b.y);
    public static v2i operator -(v2i a, v2i b) => new(a.x - b.x, a.y - b.y);
    public static v2i operator -(v2i a) => new(-a.x, -a.y);
    public static v2i operator *(v2i a, int factor) => new(a.x * factor, a.y * factor);
    /// <summary>
    /// Cuts toward zero, so (-7, 7) / 2 is (-3, 3); InvScale keeps a divisor of 0 from throwing.
    /// </summary>
    public static v2i operator /(v2i a, int divisor) => InvScale(a, new v2i(divisor, divisor));
    public static v2i operator +(v2i a, OctDir direction) => a + direction.ToV2i();
    public static v2i operator -(v2i a, OctDir direction) => a - direction.ToV2i();
    public static bool operator ==(v2i a, v2i b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(v2i a, v2i b) => !(a == b);

    public static v2i Scale(v2i a, v2i b) => new(a.x * b.x, a.y * b.y);

    /// <summary>A division by 0 gives 0.</summary>
    public static v2i InvScale(v2i a, v2i b) => new(b.x == 0 ? 0 : a.x / b.x, b.y == 0 ? 0 : a.y / b.y);

    /// <summary>
    /// A zero in b gives infinity, or NaN for 0 / 0, where InvScale gives 0.
    /// </summary>
    public static Vector2 InvScaleFloat(v2i a, v2i b) => new Vector2(a.x, a.y) / new Vector2(b.x, b.y);
    public static v2i Min(v2i a, v2i b) => new(Math.Min(a.x, b.x), Math.Min(a.y, b.y));
    public static v2i Max(v2i a, v2i b) => new(Math.Max(a.x, b.x), Math.Max(a.y, b.y));
    /// <summary>
    /// The sum must fit an int: parts up to 32767 do, with 2 * 32767 * 32767 = 2147352578.
    /// </summary>
    public static int Dot(v2i a, v2i b) => a.x * b.x + a.y * b.y;
    public static int DistanceSqr(v2i a, v2i b) => Dot(a - b, a - b);
    public static float Distance(v2i a, v2i b) => (a - b).Magnitude;
    public static int ManhattanDistance(v2i a, v2i b) => Math.Abs(a.x - b.x) + Math.Abs(a.y - b.y);

    /// <summary>Diagonals count, and so does the place itself.</summary>
    public static bool IsNeighbour(v2i a, v2i b) => Math.Abs(a.x - b.x) <= 1 && Math.Abs(a.y - b.y) <= 1;

    /// <summary>Truncates: only a vector along an axis gives a step.</summary>
    public static v2i Normalize(v2i a) => a == zero ? zero : new v2i(new Vector2(a.x, a.y) / a.Magnitude);

    /// <summary>The step on the ground that is nearest to a direction.</summary>
    public static v2i DirectionXZ(Vector3 direction)
    {
        return new v2i(Step(direction.X), Step(direction.Z));

        // The threshold is absolute, so the direction's length matters: (0.6, 0, 0.8) gives (1,
        // 1), but (0.3, 0, 0.3) gives zero. NaN fails the comparison and gives 0, so it doesn't
        // reach MathF.Sign, which would throw.
        static int Step(float part) => MathF.Abs(part) > 0.35355338f ? MathF.Sign(part) : 0;
    }

    /// <summary>
    /// Zero is taken out first, since normalising it would divide by a length of 0 and give NaN.
    /// </summary>
    public static Vector3 DirectionXZ(v2i step) => step == zero ? Vector3.Zero : Vector3.Normalize(new Vector3(step.x, 0, step.y));

    /// <summary>Shortens it to a length, rounding each part down.</summary>
    public readonly v2i SimpleClamped(float newMaxMag)
    {
        if (Dot(this, this) <= newMaxMag * newMaxMag) return this;
        var scale = newMaxMag / Magnitude;
        // For (3, 4) and a length of 2.5 the scale is 0.5, and (1.5, 2) becomes (1, 2). Floor goes
        // down, not toward zero: -1.5 becomes -2.
        return new v2i((int)MathF.Floor(x * scale), (int)MathF.Floor(y * scale));
    }

    public readonly void Deconstruct(BinaryWriter writer)
    {
        writer.Write(x);
        writer.Write(y);
    }

    public readonly bool Equals(v2i other) => this == other;
    public override readonly bool Equals(object? obj) => obj is v2i other && this == other;
    /// <summary>
    /// Wraps on overflow instead of throwing. (1, 0) and (0, 31) both give 992, and == tells them
    /// apart.
    /// </summary>
    public override readonly int GetHashCode() => unchecked(y + 31 * x + 961);
    public override readonly string ToString() => $"{{{x}, {y}}}";
}
