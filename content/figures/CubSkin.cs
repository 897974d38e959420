namespace KZ.Content;

/// <summary>
/// The meshes of a cub. All lie in the space of the standing figure of <see cref="CubSkeleton"/> and hang on its bones. They are made
/// once, on whichever thread asks first.
/// </summary>
public static class CubSkin
{
    /// <summary>The share of rings and sides that shadows get.</summary>
    const float ShadowDetail = 0.45f;

    [KeptOnReset("every cub has the same skin")]
    static readonly Lazy<List<(SkinRegion Region, Mesh Mesh)>> Fine = new(static () => new CubShape(1).Make()),
        Coarse = new(static () => new CubShape(ShadowDetail).Make());

    /// <summary>An own mesh of the closed pieces of some regions, with normals, weights and bind poses: what cloth is cut from.</summary>
    /// <remarks>It has no face, and the flock paints no marks on it.</remarks>
    public static Mesh Of(SkinRegion regions)
    {
        var mesh = Marked(regions);
        foreach (ref var coordinate in mesh.Coordinates2.AsSpan()) coordinate.Y = (int)Marking.Plain;
        return mesh;
    }

    internal static Mesh Marked(SkinRegion regions) => Join(Fine.Value, regions);

    internal static Mesh Shadow(SkinRegion regions) => Join(Coarse.Value, regions);

    static Mesh Join(List<(SkinRegion Region, Mesh Mesh)> pieces, SkinRegion regions)
    {
        var parts = pieces.Where(piece => (piece.Region & regions) != 0).Select(static piece => new MeshPart(piece.Mesh));
        var mesh = MeshKit.Merge($"Cub {regions}", [.. parts]);
        mesh.BindPoses = CubSkeleton.BindPoses;
        return mesh;
    }
}
