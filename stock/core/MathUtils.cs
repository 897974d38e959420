namespace Utils;

/// <summary>Averages of rotations, and curves between points.</summary>
public static class MathUtils
{
    /// <summary>Adds one rotation to a running sum and gives the average of the <paramref name="addAmount"/> added so far.</summary>
    public static Quaternion AverageQuaternion(
        ref Vector4 cumulative, Quaternion newRotation, Quaternion firstRotation, int addAmount, float weight = 1)
    {
        if (!AreQuaternionsClose(newRotation, firstRotation)) newRotation = InverseSignQuaternion(newRotation);
        cumulative += new Vector4(newRotation.X, newRotation.Y, newRotation.Z, newRotation.W) * weight;
        var average = cumulative / addAmount;
        return NormalizeQuaternion(average.X, average.Y, average.Z, average.W);
    }

    /// <summary>Whether the numbers of two rotations have the same sense; the negated ones mean the same rotation.</summary>
    public static bool AreQuaternionsClose(Quaternion q1, Quaternion q2) => Quaternion.Dot(q1, q2) >= 0;

    public static Quaternion InverseSignQuaternion(Quaternion q) => -q;

    public static Quaternion NormalizeQuaternion(float x, float y, float z, float w) => Quaternion.Normalize(new Quaternion(x, y, z, w));

    /// <summary>Curves through their first and last point, pulled by those between. The parameter is not held between 0 and 1.</summary>
    public static class BezierCurveUtils
    {
        public enum CurveType { Linear, Quadratic, Cubic }

        public static float Linear(float a, float b, float t) => a + (b - a) * t;
        public static float LinearDerivative(float a, float b, float t) => b - a;
        public static float Quadratic(float a, float b, float c, float t) => Quadratic(new Vector2(a), new Vector2(b), new Vector2(c), t).X;
        public static float QuadraticDerivative(float a, float b, float c, float t) => Linear(2 * (b - a), 2 * (c - b), t);

        public static float Cubic(float a, float b, float c, float d, float t) =>
            Cubic(new Vector2(a), new Vector2(b), new Vector2(c), new Vector2(d), t).X;

        public static float CubicDerivative(float a, float b, float c, float d, float t) => Quadratic(3 * (b - a), 3 * (c - b), 3 * (d - c), t);

        public static Vector2 Linear(Vector2 a, Vector2 b, float t) => a + (b - a) * t;
        public static Vector2 LinearDerivative(Vector2 a, Vector2 b, float t) => b - a;
        public static Vector2 Quadratic(Vector2 a, Vector2 b, Vector2 c, float t) => Linear(Linear(a, b, t), Linear(b, c, t), t);
        public static Vector2 QuadraticDerivative(Vector2 a, Vector2 b, Vector2 c, float t) => Linear(2 * (b - a), 2 * (c - b), t);

        public static Vector2 Cubic(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
            Linear(Quadratic(a, b, c, t), Quadratic(b, c, d, t), t);

        public static Vector2 CubicDerivative(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
            Quadratic(3 * (b - a), 3 * (c - b), 3 * (d - c), t);
    }
}
