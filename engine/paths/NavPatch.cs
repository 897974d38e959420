namespace Toybox;

/// <summary>
/// A rectangle of a navigation mesh along x and z, in the plane y = Height + Rise · (x, z). Its edges run round it in order.
/// </summary>
readonly record struct NavPatch(Vector2 Least, Vector2 Most, float Height, Vector2 Rise, int Area, int FirstEdge, int EndEdge)
{
    public Vector3 At(Vector2 place) => new(place.X, Height + Vector2.Dot(Rise, place), place.Y);

    /// <summary>The point of the rectangle that is nearest to another one, seen from above.</summary>
    public Vector3 Nearest(Vector3 point) => At(Vector2.Clamp(new Vector2(point.X, point.Z), Least, Most));
}

/// <summary>
/// A part of a rectangle's outline: a portal to another one, or with -1 a border. Seen from inside, From is its right end.
/// </summary>
readonly record struct NavEdge(Vector3 From, Vector3 To, int Other)
{
    public bool IsBorder => Other < 0;

    /// <summary>The horizontal normal into the rectangle, as long as the edge.</summary>
    public Vector3 Inward => new(From.Z - To.Z, 0, To.X - From.X);

    public Vector3 Nearest(Vector3 point) =>
        Vector3.Lerp(From, To, Math.Clamp(Vector3.Dot(point - From, To - From) / Vector3.DistanceSquared(From, To), 0, 1));
}
