namespace KZ.Content;

/// <summary>Spots on a piece's upper side.</summary>
public sealed partial class Piece
{
    /// <summary>The middle of the upper side, in the world.</summary>
    public Vector3 Top => OnTop(0, 0);

    /// <summary>One spot, given by its offset from the middle along the piece's own axes.</summary>
    public Spots Spot(float x = 0, float z = 0) => new([OnTop(x, z)], this);

    /// <summary>Spots spread evenly along the longer side, at a distance from its middle line.</summary>
    public Spots Along(int count, float aside = 0)
    {
        var half = Bounds.Extents;
        return new(Enumerable.Range(0, count).Select(i => (2 * i + 1f) / count - 1)
            .Select(share => half.X >= half.Z ? OnTop(share * half.X, aside) : OnTop(aside, share * half.Z)), this);
    }

    /// <summary>Spots on a circle round the middle; four of them form the corners of a square.</summary>
    public Spots Around(int count, float radius, float? radiusZ = null) =>
        new(Spots.Ring(count, default, radius, radiusZ, 180f / count).Points.Select(point => OnTop(point.X, point.Z)), this);

    internal Vector3 OnTop(float x, float z) => Transform.PointToWorld(Bounds.Centre + new Vector3(x, Bounds.Extents.Y, z));
}
