namespace Toybox;

/// <summary>What a face of a piece is like when it is laid flat.</summary>
public enum FaceKind
{
    /// <summary>Its edges are unknown.</summary>
    Free,
    Rectangle,
    Disc,

    /// <summary>It goes round the piece, between two rims.</summary>
    Band,

    /// <summary>It goes round the piece and closes at both ends, as on a sphere.</summary>
    Skin,
}

/// <summary>Where a face looks in its piece's frame. The front looks along -z.</summary>
[Flags]
public enum Faces { Top = 1, Bottom = 2, Front = 4, Back = 8, Left = 16, Right = 32, Sides = Front | Back | Left | Right, All = 63 }

/// <summary>A vertex as its own piece knows it, in metres. It stays the same when the piece is moved, merged or cut.</summary>
/// <param name="Place">In the piece, with x along its length.</param>
/// <param name="Face">Its <see cref="FaceKind"/>, plus 8 times its <see cref="Faces"/>.</param>
/// <param name="Spot">On the face laid flat, from its middle: to the right and up.</param>
/// <param name="Half">Half the size of that face.</param>
public readonly record struct OwnPoint(Vector3 Place, float Face, Vector2 Spot, Vector2 Half)
{
    /// <summary>Between two points of one face.</summary>
    public static OwnPoint Lerp(in OwnPoint a, in OwnPoint b, float share) =>
        a with { Place = Vector3.Lerp(a.Place, b.Place, share), Spot = Vector2.Lerp(a.Spot, b.Spot, share) };
}
