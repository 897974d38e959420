namespace KZ.Content;

/// <summary>
/// The meshes of a cub, in the space of the standing figure of <see cref="CubSkeleton"/> and skinned to its bones. They are made once, on
/// the thread that asks first.
/// </summary>
public static class CubSkin
{
    [KeptOnReset("every cub has the same skin")]
    static readonly Lazy<List<(SkinRegion Region, Mesh Mesh)>> Pieces = new(CubShape.Make);

    /// <summary>A new mesh of the closed pieces of some regions, with normals, weights and bind poses. Costumes are cut from it.</summary>
    /// <remarks>The mesh has no face, and the shader paints no markings on it.</remarks>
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
