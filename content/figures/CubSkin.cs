namespace KZ.Content;

/// <summary>
/// The meshes of a cub. All lie in the space of the standing figure of <see cref="CubSkeleton"/> and hang on its bones. They are made
/// once, on whichever thread asks first.
/// </summary>
public static class CubSkin
{
    [KeptOnReset("every cub has the same skin")]
    static readonly Lazy<List<(SkinRegion Region, Mesh Mesh)>> Pieces = new(CubShape.Make);

    /// <summary>An own mesh of the closed pieces of some regions, with normals, weights and bind poses: what cloth is cut from.</summary>
    /// <remarks>It has no face, and the flock paints no marks on it.</remarks>
    public static Mesh Of(SkinRegion regions)
    {
        var mesh = Marked(regions);
        foreach (ref var coordinate in mesh.Coordinates2.AsSpan()) coordinate.Y = (int)Marking.Plain;
        return mesh;
    }

    internal static Mesh Marked(SkinRegion regions)
    {
        var parts = Pieces.Value.Where(piece => (piece.Region & regions) != 0).Select(static piece => new MeshPart(piece.Mesh));
        var mesh = MeshKit.Merge($"Cub {regions}", [.. parts]);
        mesh.BindPoses = CubSkeleton.BindPoses;
        return mesh;
    }
}
