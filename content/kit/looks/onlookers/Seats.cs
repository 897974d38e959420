namespace KZ.Content;

/// <summary>Lays out seats in arcs and rows. Angles are degrees round the stage: 0 is along z, 90 along x.</summary>
public static class Seats
{
    /// <summary>Seats spread evenly along an arc, both of its ends included.</summary>
    public static IEnumerable<Seat> Arc(float radius, float y = 0, int count = 5, float from = -70, float to = 70, float size = 6) =>
        Enumerable.Range(0, count).Select(i => new Seat(PointAt(float.Lerp(from, to, count > 1 ? i / (count - 1f) : 0.5f), radius, y), size));

    /// <summary>Seats spread evenly along a line, both of its ends included, which face the middle of the stage.</summary>
    public static IEnumerable<Seat> Line(Vector3 from, Vector3 to, int count, float size = 1.6f) =>
        Enumerable.Range(0, count).Select(i => new Seat(Vector3.Lerp(from, to, count > 1 ? i / (count - 1f) : 0.5f), size));

    /// <summary>Several rows of seats in arcs for a crowd, each further out and higher than the one before.</summary>
    public static IEnumerable<Seat> Rows(
        float radius, float y = 0, int rows = 3, float from = -110, float to = 110, float size = 1.6f, float step = 1.7f,
            float rise = 0.9f) =>
        Enumerable.Range(0, rows).SelectMany(row =>
        {
            var away = radius + row * step;
            var count = Math.Max((int)(MathF.Abs(to - from) * Maths.ToRadians * away / size), 1);
            var margin = (to - from) / count / 2;
            return Arc(away, y + row * rise, count, from + margin, to - margin, size);
        });

    /// <summary>The point at an angle and a distance from the middle of the stage.</summary>
    public static Vector3 PointAt(float angle, float distance, float y = 0)
    {
        var (sine, cosine) = MathF.SinCos(angle * Maths.ToRadians);
        return new Vector3(sine * distance, y, cosine * distance);
    }
}
