namespace Toybox;

/// <summary>Collects the quads of a graphic, in the space of its rectangle.</summary>
public sealed class Pen
{
    /// <summary>Successive quads with the same texture.</summary>
    internal readonly record struct Stretch(Texture? Texture, int End);

    internal QuadVertex[] Vertices = new QuadVertex[64];
    internal int Count;

    /// <summary>The number of vertices at the beginning that are an outline's copies, which overlap.</summary>
    internal int Stacked;

    internal readonly List<Stretch> Stretches = [];

    Texture? texture;

    /// <summary>The screen pixels in a unit.</summary>
    public float Density { get; internal set; } = 1;

    /// <summary>The texture of the following quads; null for plain colour.</summary>
    public Texture? Texture
    {
        get => texture;
        set
        {
            if (ReferenceEquals(texture, value)) return;
            Close();
            texture = value;
        }
    }

    /// <summary>Adds a rectangle.</summary>
    public void Quad(Rect place, Rect uv, Colour colour) => Quad(
        place.Min, new Vector2(place.X, place.Y + place.Height), place.Max, new Vector2(place.X + place.Width, place.Y),
        uv.Min, new Vector2(uv.X, uv.Y + uv.Height), uv.Max, new Vector2(uv.X + uv.Width, uv.Y), colour);

    /// <summary>Adds any four vertices in winding order; two may coincide for a triangle.</summary>
    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD, Colour colour)
    {
        if (Count + 4 > Vertices.Length) Array.Resize(ref Vertices, Vertices.Length * 2);
        Vertices[Count++] = new QuadVertex(new Vector3(a, 0), uvA, colour);
        Vertices[Count++] = new QuadVertex(new Vector3(b, 0), uvB, colour);
        Vertices[Count++] = new QuadVertex(new Vector3(c, 0), uvC, colour);
        Vertices[Count++] = new QuadVertex(new Vector3(d, 0), uvD, colour);
    }

    internal void Begin(float density)
    {
        Count = Stacked = 0;
        Stretches.Clear();
        texture = null;
        Density = density;
    }

    /// <summary>Adds copies of everything drawn so far behind it, in one colour and shifted.</summary>
    internal void Outline(GraphicOutline outline)
    {
        Close();
        if (Count == 0) return;
        var own = Count;
        var stretches = Stretches.Count;
        // A thick outline needs more copies to stay round.
        var copies = outline.Shadow ? 1 : outline.Offset.Length() > 5 ? 16 : 8;
        Span<Vector2> ways = stackalloc Vector2[copies];
        for (var copy = 0; copy < copies; copy++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * copy / copies);
            ways[copy] = outline.Shadow ? outline.Offset : outline.Offset * new Vector2(cos, sin);
        }
        Stacked = outline.Shadow ? 0 : own * copies;

        while (Vertices.Length < own * (copies + 1)) Array.Resize(ref Vertices, Vertices.Length * 2);
        Array.Copy(Vertices, 0, Vertices, own * copies, own);
        for (var copy = 0; copy < copies; copy++)
            for (var i = 0; i < own; i++)
            {
                var corner = Vertices[own * copies + i];
                corner.Position += new Vector3(ways[copy], 0);
                corner.Colour = outline.Colour.WithAlpha(outline.Colour.A * corner.Colour.A);
                Vertices[own * copy + i] = corner;
            }
        Count = own * (copies + 1);
        for (var copy = 1; copy <= copies; copy++)
            for (var i = 0; i < stretches; i++) Stretches.Add(Stretches[i] with { End = Stretches[i].End + own * copy });
    }

    internal void Close()
    {
        if (Count > (Stretches.Count > 0 ? Stretches[^1].End : 0)) Stretches.Add(new Stretch(texture, Count));
    }
}
