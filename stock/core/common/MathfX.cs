namespace Lumbervane.Common;

/// <summary>Scalar maths: remapping, easing, wrapping, and a few line queries.</summary>
public static class MathfX
{
    public const float tau = 6.2831855f;
    public const float radsPerDeg = 0.017453292f;

    public enum SineRemapEaseType { In, Out, InOut }

    public static float Percent(float min, float max, float value) => (value - min) / (max - min);

    public static bool CloseTo(float source, float other, float maxDist) => Math.Abs(source - other) < maxDist;

    public static Vector3 ClosestPointLineSegment(Vector3 point, Vector3 start, Vector3 end)
    {
        var way = end - start;
        if (way.LengthSquared() == 0) return start;
        return start + way * Math.Clamp(Vector3.Dot(point - start, way) / way.LengthSquared(), 0, 1);
    }

    /// <summary>Whether a line between two points meets an upright rectangle.</summary>
    public static bool IntersectSegmentRectangle(Vector2 seg0, Vector2 seg1, Vector2 rectMin, Vector2 rectMax)
    {
        var sides = Side(rectMin.X, rectMin.Y) + Side(rectMin.X, rectMax.Y) + Side(rectMax.X, rectMin.Y) + Side(rectMax.X, rectMax.Y);
        if (sides is 0 or 4) return false;
        Vector2 low = Vector2.Min(seg0, seg1), high = Vector2.Max(seg0, seg1);
        return low.X <= rectMax.X && high.X >= rectMin.X && low.Y <= rectMax.Y && high.Y >= rectMin.Y;

        int Side(float x, float y) =>
            (seg1.Y - seg0.Y) * x + (seg0.X - seg1.X) * y + (seg0.Y * seg1.X - seg0.X * seg1.Y) >= 0 ? 1 : 0;
    }

    /// <summary>From one range to another in a straight line, also beyond the ends.</summary>
    public static float LinearRemapLerp(float value, float valueStart, float valueEnd, float resultStart, float resultEnd) =>
        Percent(valueStart, valueEnd, value) * (resultEnd - resultStart) + resultStart;

    /// <summary>From one range to another, slow at the start, the end or both.</summary>
    public static float SineRemapLerp(
        float value, SineRemapEaseType easeType, float valueStart, float valueEnd, float resultStart, float resultEnd)
    {
        const float quarter = tau / 4;
        var t = Percent(valueStart, valueEnd, value);
        var n = easeType switch
        {
            SineRemapEaseType.In => MathF.Sin(3 * quarter + t * quarter) + 1,
            SineRemapEaseType.Out => MathF.Sin(t * quarter),
            _ => (MathF.Sin(3 * quarter - t * 2 * quarter) + 1) / 2,
        };
        return resultStart + (resultEnd - resultStart) * n;
    }

    /// <summary>The remainder that is never negative.</summary>
    public static int Wrap(int left, int right) => (left % right + right) % right;
    public static float Wrap(float left, float right) => (left % right + right) % right;

    /// <summary>Keeps the forward axis and turns about it towards the eye.</summary>
    public static Quaternion LockedAxisBillboard(Vector3 position, Vector3 forward, Vector3 eye) =>
        Maths.LookRotation(forward, Maths.Direction(eye - position));

    public static float ForceAtEndsOfSpring(float springConst, float currentSpringDisplacement, float dampingCoefficient, float velocity) =>
        -Math.Abs(springConst) * currentSpringDisplacement - Math.Abs(dampingCoefficient) * velocity;

    public static float Step(float edge, float x) => x < edge ? 0 : 1;

    /// <summary>The box round an object's renderer, or round its place, and round all that hangs below it.</summary>
    public static Bounds GetWorldBounds(GameObject thing)
    {
        var bounds = thing.Get<Renderer>() is { } renderer ? renderer.Bounds : new Bounds(thing.Transform.Position, Vector3.Zero);
        for (var i = 0; i < thing.Transform.ChildCount; i++)
        {
            var child = GetWorldBounds(thing.Transform.GetChild(i).GameObject);
            bounds = Bounds.Around([bounds.Min, bounds.Max, child.Min, child.Max]);
        }
        return bounds;
    }
}
