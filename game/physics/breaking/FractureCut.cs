namespace KZ;

/// <summary>
/// The shards of a shape, with their hulls, and the lines of the cracks that appear before it breaks. Equal shapes share one.
/// </summary>
public sealed class FractureCut : Asset
{
    /// <summary>The ratio of thickness to width below which a shape counts as a pane.</summary>
    const float PaneRatio = 0.25f;

    /// <param name="Mesh">The mesh of the shard, around its own centre, so that it shrinks in place.</param>
    /// <param name="Centre">The position of that centre in the whole shape.</param>
    public readonly record struct Piece(Mesh Mesh, Vector3 Centre);

    /// <summary>Takes pieces that are positioned as in the whole shape.</summary>
    public FractureCut(IEnumerable<Mesh> pieces, IEnumerable<ConvexCell.Seam> seams) => (Pieces, Seams) = ([.. pieces.Select(Centred)], [.. seams]);

    public Piece[] Pieces { get; }

    public ConvexCell.Seam[] Seams { get; }

    /// <summary>The cut of a convex mesh. Meshes that look the same share it, until their scene is unloaded.</summary>
    public static FractureCut Of(Mesh shape, int seed) => SceneAssets.Share($"Cut {Fingerprint(shape)} {seed}", () =>
    {
        var cells = Cells(shape, seed);
        return new FractureCut(cells.Select(static cell => cell.Mesh), cells.SelectMany(static cell => cell.Seams));
    });

    /// <summary>Cuts a pane in its plane into 12 to 16 cells, and a block into 6 to 10. The cut faces are paler than the outside.</summary>
    public static List<ConvexCell> Cells(Mesh shape, int seed) =>
        ConvexCutter.Voronoi(shape, Sites(shape, new Dice(seed)), static paint => Colour.Lerp(paint, Colour.White, 0.45f));

    static Vector3[] Sites(Mesh shape, Dice dice)
    {
        var (centre, extents) = Bounds.Around(shape.Positions);
        int[] axes = [.. Enumerable.Range(0, 3).OrderBy(axis => extents[axis])];
        var pane = extents[axes[0]] < PaneRatio * extents[axes[1]];
        var sites = new Vector3[pane ? dice.RangeIncluded(12, 16) : dice.RangeIncluded(6, 10)];
        // Choosing the best of several random points keeps the points apart, which avoids slivers.
        for (var i = 0; i < sites.Length; i++) sites[i] = Enumerable.Range(0, 4).Select(_ => Draw()).MaxBy(site => Room(site, i));
        return sites;

        float Room(Vector3 site, int placed) => sites.Take(placed).Select(other => Vector3.Distance(site, other)).DefaultIfEmpty().Min();

        // Points between the centre and two vertices always lie inside a convex shape.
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
