namespace Toybox;

/// <summary>The kind of a face when it is laid flat.</summary>
public enum FaceKind
{
    /// <summary>A face whose edges are unknown.</summary>
    Free,
    Rectangle,
    Disc,

    /// <summary>A face that goes round the piece, between two rims.</summary>
    Band,

    /// <summary>A face that goes round the piece and closes at both ends, as on a sphere.</summary>
    Skin,
}

/// <summary>The directions in which a face looks, in its piece's frame. The front looks along -z.</summary>
[Flags]
public enum Faces { Top = 1, Bottom = 2, Front = 4, Back = 8, Left = 16, Right = 32, Sides = Front | Back | Left | Right, All = 63 }

/// <summary>
/// The coordinates of a vertex within its own piece, in metres. They stay the same when the piece is moved, merged or cut.
/// </summary>
/// <param name="Place">The position in the piece, with x along its length.</param>
/// <param name="Face">The face's <see cref="FaceKind"/>, plus 8 times its <see cref="Faces"/>.</param>
/// <param name="Spot">The position on the face laid flat, from its middle: to the right and up.</param>
/// <param name="Half">Half the size of that face.</param>
public readonly record struct OwnPoint(Vector3 Place, float Face, Vector2 Spot, Vector2 Half)
{
    /// <summary>Interpolates between two points of one face.</summary>
    public static OwnPoint Lerp(in OwnPoint a, in OwnPoint b, float share) =>
        a with { Place = Vector3.Lerp(a.Place, b.Place, share), Spot = Vector2.Lerp(a.Spot, b.Spot, share) };
}
