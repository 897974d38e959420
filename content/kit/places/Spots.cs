namespace KZ.Content;

/// <summary>Places on the ground: <c>new(x, y, z)</c>, a row, a ring, or those on a piece, which go where the piece goes.</summary>
public sealed record Spots
{
    public Spots(float x, float y, float z) : this([new Vector3(x, y, z)]) { }

    internal Spots(IEnumerable<Vector3> points, Piece? on = null) => (Points, On) = ([.. points], on);

    /// <summary>In the world, as things stand when the stage is built.</summary>
    public IReadOnlyList<Vector3> Points { get; }

    /// <summary>The only crew that starts here; any unless set.</summary>
    public int? Crew { get; init; }

    /// <summary>Where those look who appear here; the middle of the stage unless set.</summary>
    public Vector3? Facing { get; init; }

    internal Piece? On { get; }

    public static implicit operator Spots(Vector3 point) => new([point]);

    /// <summary>In a line, with one at each end.</summary>
    public static Spots Row(int count, Vector3 from, Vector3 to) =>
        new(Enumerable.Range(0, count).Select(i => Vector3.Lerp(from, to, count == 1 ? 0.5f : i / (count - 1f))));

    /// <summary>On a level circle, or with another radius along z on an ellipse.</summary>
    /// <param name="turn">Degrees from +z to the first.</param>
    public static Spots Ring(int count, Vector3 centre, float radius, float? radiusZ = null, float turn = 0) =>
        new(Enumerable.Range(0, count).Select(i => MathF.SinCos((turn + 360f * i / count) * Maths.ToRadians))
            .Select(way => centre + new Vector3(way.Sin * radius, 0, way.Cos * (radiusZ ?? radius))));
}
