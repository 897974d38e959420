namespace KZ;

/// <summary>The shards of one shape, with their hulls ready, and the lines along which it cracks before. Like objects share one.</summary>
public sealed class FractureCut : Asset
{
    /// <summary>A shape is a pane when it is so much thinner than it is wide.</summary>
    const float PaneRatio = 0.25f;

    /// <param name="Mesh">Around its own middle, so that it shrinks in place.</param>
    /// <param name="Centre">Where that middle lies in the whole.</param>
    public readonly record struct Piece(Mesh Mesh, Vector3 Centre);

    /// <summary>Takes over pieces that lie where they do in the whole.</summary>
    public FractureCut(IEnumerable<Mesh> pieces, IEnumerable<ConvexCell.Seam> seams) => (Pieces, Seams) = ([.. pieces.Select(Centred)], [.. seams]);

    public Piece[] Pieces { get; }

    public ConvexCell.Seam[] Seams { get; }

    /// <summary>The cut of a convex mesh, made once for all meshes that look the same; it goes with the scene.</summary>
    public static FractureCut Of(Mesh shape, int seed) => SceneAssets.Share($"Cut {Fingerprint(shape)} {seed}", () =>
    {
        var cells = Cells(shape, seed);
        return new FractureCut(cells.Select(static cell => cell.Mesh), cells.SelectMany(static cell => cell.Seams));
    });

    /// <summary>A pane is cut in its plane into 12 to 16 cells, a block in space into 6 to 10. The cuts are paler than the outside.</summary>
    public static List<ConvexCell> Cells(Mesh shape, int seed) =>
        ConvexCutter.Voronoi(shape, Sites(shape, new Dice(seed)), static paint => Colour.Lerp(paint, Colour.White, 0.45f));

    static Vector3[] Sites(Mesh shape, Dice dice)
    {
        var (centre, extents) = Bounds.Around(shape.Positions);
        int[] axes = [.. Enumerable.Range(0, 3).OrderBy(axis => extents[axis])];
        var pane = extents[axes[0]] < PaneRatio * extents[axes[1]];
        var sites = new Vector3[pane ? dice.RangeIncluded(12, 16) : dice.RangeIncluded(6, 10)];
        // The best of a few draws keeps them apart, so that no shard is a sliver.
        for (var i = 0; i < sites.Length; i++) sites[i] = Enumerable.Range(0, 4).Select(_ => Draw()).MaxBy(site => Room(site, i));
        return sites;

        float Room(Vector3 site, int placed) => sites.Take(placed).Select(other => Vector3.Distance(site, other)).DefaultIfEmpty().Min();

        // Between the middle and two vertices lies only the inside of a convex shape.
        Vector3 Draw()
        {
            var site = Vector3.Lerp(dice.Pick(shape.Positions), dice.Pick(shape.Positions), dice.Unit());
            site = Vector3.Lerp(centre, site, 0.9f * MathF.Sqrt(dice.Unit()));
            if (pane) site[axes[0]] = centre[axes[0]];
            return site;
        }
    }

    static Piece Centred(Mesh mesh)
    {
        var centre = Bounds.Around(mesh.Positions).Centre;
        foreach (ref var position in mesh.Positions.AsSpan()) position -= centre;
        mesh.RecalculateBounds();
        MeshCollider.PrepareHull(mesh);
        return new Piece(mesh, centre);
    }

    static string Fingerprint(Mesh shape)
    {
        var hash = new HashCode();
        foreach (var position in shape.Positions) hash.Add(position);
        foreach (var colour in shape.Colours) hash.Add(colour);
        return $"{shape.Positions.Length} {shape.Bounds.Extents} {hash.ToHashCode()}";
    }
}
