namespace KZ.Content;

/// <summary>Collects nets and clear panes into one mesh. They cast no shadow and hide nothing.</summary>
sealed class Netting
{
    /// <summary>The distance between two knots, in metres.</summary>
    const float Mesh = 0.42f;

    readonly MeshBuilder builder = new();
    readonly List<Colour> colours = [];

    /// <summary>Adds an upright net above a line on the ground.</summary>
    /// <param name="strength">The opacity of the threads, from 0 to 1.</param>
    public void Hang(Vector3 start, Vector3 end, float foot, float top, float strength) =>
        Span(start with { Y = foot }, end with { Y = foot }, Vector3.UnitY * (top - foot), strength);

    public void Span(Vector3 from, Vector3 to, Vector3 across, float strength) =>
        Quad(from, to, across, new Vector2(Vector3.Distance(from, to), across.Length()) / Mesh, strength);

    /// <summary>Adds a clear pane. It is a piece of the net's texture so small that it lies within one knot.</summary>
    /// <remarks>The texture coordinates must still differ between the corners, or some drivers draw the pane black.</remarks>
    public void Pane(Vector3 from, Vector3 to, float height) => Quad(from, to, Vector3.UnitY * height, new Vector2(0.02f), 0.07f);

    public void Show()
    {
        var renderer = new GameObject("Netting").Add<MeshRenderer>();
        renderer.Mesh = builder.Build("Netting");
        renderer.Mesh.Colours = [.. colours];
        renderer.SharedMaterial = Material.Make("Toybox/Particle");
        renderer.SharedMaterial!.SetTexture("_BaseMap", SharedAssets.GetOrAdd("Net", Cloths.Net));
        renderer.CastsShadows = renderer.ReceivesShadows = false;
    }

    void Quad(Vector3 from, Vector3 to, Vector3 across, Vector2 knots, float strength)
    {
        var first = builder.Vertex(from, Vector3.UnitY);
        builder.Vertex(from + across, Vector3.UnitY, knots with { X = 0 });
        builder.Vertex(to + across, Vector3.UnitY, knots);
        builder.Vertex(to, Vector3.UnitY, knots with { Y = 0 });
        builder.Quad(first, first + 1, first + 2, first + 3);
        colours.AddRange(Enumerable.Repeat(Colour.White.WithAlpha(strength), 4));
    }
}
