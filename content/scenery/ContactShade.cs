namespace KZ.Content;

/// <summary>The soft dark seam where blocks stand on a floor.</summary>
public static class ContactShade
{
    const float Reach = 0.5f, Above = 0.02f;

    static readonly Colour Dark = new(0.16f, 0.13f, 0.16f, 0.42f);

    /// <summary>Draws the seams of all blocks of a stage.</summary>
    public static void Build(params ReadOnlySpan<StageBlock> blocks)
    {
        var builder = new MeshBuilder();
        var colours = new List<Colour>();
        foreach (var (_, foot, size) in blocks)
        {
            for (var i = 0; i <= 20; i++)
            {
                // Five corners of the seam turn round each corner of the block.
                var corner = i % 20 / 5;
                var (sine, cosine) = MathF.SinCos(MathF.PI / 2 * (corner + i % 5 / 4f));
                var inner = foot + new Vector3(size.X / 2 * (corner is 0 or 1 ? 1 : -1), Above, size.Z / 2 * (corner is 0 or 3 ? 1 : -1));
                var made = builder.Vertex(inner, Vector3.UnitY);
                builder.Vertex(inner + new Vector3(sine, 0, cosine) * Reach, Vector3.UnitY);
                colours.Add(Dark);
                colours.Add(Dark.WithAlpha(0));
                if (i > 0) builder.Quad(made - 2, made - 1, made + 1, made);
            }
        }
        var seams = builder.Build("Contact shade");
        seams.Colours = [.. colours];
        var renderer = new GameObject("Contact shade").Add<MeshRenderer>();
        renderer.Mesh = seams;
        renderer.SharedMaterial = Material.Make("Toybox/Particle");
        renderer.CastsShadows = renderer.ReceivesShadows = false;
    }
}
