namespace Lumbervane.Common;

/// <summary>Draws simple shapes with debug lines.</summary>
public static class DebugX
{
    public delegate void DrawLine(Vector3 posA, Vector3 posB, Colour color);

    const int CircleSegments = 32;

    /// <summary>Clears the terminal, if there is one.</summary>
    public static void ClearConsole()
    {
        if (!Console.IsOutputRedirected) Console.Clear();
    }

    /// <summary>The four diagonals of a cube.</summary>
    public static void DrawX(Vector3 centre, float size, Colour color, float duration = 0, bool depthTest = true)
    {
        foreach (var corner in (ReadOnlySpan<Vector3>)[new(1, 1, 1), new(1, 1, -1), new(1, -1, 1), new(1, -1, -1)])
            DebugDraw.Line(centre - corner * size / 2, centre + corner * size / 2, color, duration, depthTest);
    }

    public static void DrawBounds(Bounds bounds, Colour color, float duration = 0, bool depthTest = true) =>
        DebugDraw.WireBox(bounds.Centre, bounds.Extents * 2, color, duration, depthTest);

    /// <summary>Draws a circle in the plane of two vectors, which are not normalised, beginning at <paramref name="rotationUp"/>.</summary>
    public static void DrawCircle(Vector3 pos, Vector3 rotationUp, Vector3 rotationRight, float radius, Colour color, DrawLine drawLineDelegate)
    {
        for (var i = 0; i < CircleSegments; i++) drawLineDelegate(Point(i), Point(i + 1), color);

        Vector3 Point(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / CircleSegments);
            return pos + (rotationUp * cos + rotationRight * sin) * radius;
        }
    }

    public static void DrawRectangle(Vector3 pos, Vector3 up, Vector3 right, Colour color, DrawLine drawLineDelegate)
    {
        ReadOnlySpan<Vector3> corners = [pos + up + right, pos - up + right, pos - up - right, pos + up - right];
        for (var i = 0; i < corners.Length; i++) drawLineDelegate(corners[i], corners[(i + 1) % corners.Length], color);
    }

    /// <summary>Three axes in red, green and blue, for one frame.</summary>
    public static void DrawOrthoNormal(Vector3 pos, Vector3 right, Vector3 up, Vector3 forward)
    {
        DebugDraw.Ray(pos, right, new Colour(1, 0, 0));
        DebugDraw.Ray(pos, up, new Colour(0, 1, 0));
        DebugDraw.Ray(pos, forward, new Colour(0, 0, 1));
    }

    /// <summary>Draws nothing.</summary>
    public static void DrawCircle(Vector3 pos, Vector3 rotationUp, Vector3 rotationRight, float radius, Colour color) { }

    /// <summary>Draws nothing.</summary>
    public static void DrawCircle(Vector3 pos, Vector3 normal, float radius, Colour color) { }

    /// <summary>Draws nothing.</summary>
    public static void DrawCircle(Vector3 pos, Vector3 normal, float radius, Colour color, DrawLine drawLineDelegate) { }

    /// <summary>Draws nothing.</summary>
    public static void DrawRectangle(Vector3 pos, Vector3 up, Vector3 right, Colour color) { }
}
