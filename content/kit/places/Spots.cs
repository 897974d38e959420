namespace KZ.Content;

/// <summary>Places on the ground: <c>new(x, y, z)</c>, a row, a ring, or places on a piece, which move with it.</summary>
public sealed record Spots
{
    public Spots(float x, float y, float z) : this([new Vector3(x, y, z)]) { }

    internal Spots(IEnumerable<Vector3> points, Piece? on = null) => (Points, On) = ([.. points], on);

    /// <summary>The places in the world, as they are when the stage is built.</summary>
    public IReadOnlyList<Vector3> Points { get; }

    /// <summary>The only crew that may start here; any crew unless set.</summary>
    public int? Crew { get; init; }

    /// <summary>The point that bruisers face when they appear; the middle of the stage unless set.</summary>
    public Vector3? Facing { get; init; }

    internal Piece? On { get; }

    public static implicit operator Spots(Vector3 point) => new([point]);

    /// <summary>Places in a line, both ends included.</summary>
    public static Spots Row(int count, Vector3 from, Vector3 to) =>
        new(Enumerable.Range(0, count).Select(i => Vector3.Lerp(from, to, count == 1 ? 0.5f : i / (count - 1f))));

    /// <summary>Places on a level circle, or on an ellipse if the radius along z is another.</summary>
    /// <param name="turn">Degrees from +z to the first place.</param>
    public static Spots Ring(int count, Vector3 centre, float radius, float? radiusZ = null, float turn = 0) =>
        new(Enumerable.Range(0, count).Select(i => MathF.SinCos((turn + 360f * i / count) * Maths.ToRadians))
            .Select(way => centre + new Vector3(way.Sin * radius, 0, way.Cos * (radiusZ ?? radius))));
}
