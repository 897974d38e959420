namespace KZ.Content;

/// <summary>
/// A pattern or picture on a stuff, centred on each face. Sizes are metres. Prints hold no words, which would need translating.
/// </summary>
public sealed record Print
{
    // The shader parts/print.glsl relies on these numbers.
    enum Pattern { Stripes, Checks, Gingham, Dots, Border, Picture, Wallpaper }

    Pattern pattern;
    Colour ink;
    float size, share, slant;
    Faces faces = Faces.All;
    string? name;
    Action<Drawing>? draw;

    Print() { }

    /// <summary>The stripes that mark whatever can kill, on all stages: see <see cref="Stuff.Dangerous"/>.</summary>
    public static Print Danger => Stripes(Dyes.Plum, 0.28f, slant: 45);

    internal string Key => $"{pattern} {ink.ToHex()} {size} {share} {slant} {faces} {name}";

    /// <param name="width">The width of a stripe, and of the gap beside it, if both are equally wide.</param>
    /// <param name="slant">Degrees: 0 gives upright stripes, 90 level ones.</param>
    /// <param name="share">The share of the face that is inked.</param>
    public static Print Stripes(Colour ink, float width = 0.5f, float slant = 0, float share = 0.5f) =>
        new() { pattern = Pattern.Stripes, ink = ink, size = width * 2, slant = slant, share = share };

    public static Print Checks(Colour ink, float square = 0.5f) => new() { pattern = Pattern.Checks, ink = ink, size = square * 2 };

    /// <summary>A gingham check: pale stripes both ways, which are darker where they cross.</summary>
    public static Print Gingham(Colour ink, float square = 0.5f) => new() { pattern = Pattern.Gingham, ink = ink, size = square * 2 };

    /// <param name="share">The width of a dot, as a share of the distance to the next.</param>
    public static Print Dots(Colour ink, float apart = 0.6f, float share = 0.36f) =>
        new() { pattern = Pattern.Dots, ink = ink, size = apart, share = share };

    /// <summary>A line that follows the edges of each face.</summary>
    public static Print Border(Colour ink, float width = 0.12f, float inset = 0.25f) =>
        new() { pattern = Pattern.Border, ink = ink, size = inset + width / 2, share = width / 2 };

    /// <summary>One filled outline, such as a star, that reaches from -1 to 1.</summary>
    public static Print Shape(Vector2[] outline, Colour ink, float size = 0) =>
        Picture($"{ink.ToHex()} {string.Concat(outline)}", drawing => drawing.Fill(outline, ink), size);

    /// <summary>A picture in the middle of each face. Pictures with the same name share a texture, so give each its own.</summary>
    /// <param name="size">The width and height in metres; 0 makes the picture as large as the face allows.</param>
    public static Print Picture(string name, Action<Drawing> draw, float size = 0) =>
        new() { pattern = Pattern.Picture, name = name, draw = draw, size = size };

    /// <summary>Tiles the picture over each face.</summary>
    public Print Repeated(float apart) => this with { pattern = draw is null ? pattern : Pattern.Wallpaper, size = apart };

    /// <summary>Stretches the picture to cover each face.</summary>
    public Print Stretched() => this with { size = pattern == Pattern.Picture ? -1 : size };

    /// <summary>Limits the print to some faces of a piece.</summary>
    public Print On(Faces only) => this with { faces = only };

    internal void PutOn(Material material)
    {
        material.SetKeyword(draw is null ? "_PATTERN" : "_PICTURE", true);
        material.SetColour("_Ink", ink);
        material.SetVector("_Print", new Vector4((int)pattern, size, share, (int)faces));
        var (sine, cosine) = MathF.SinCos(slant * Maths.ToRadians);
        material.SetVector("_Across", new Vector4(cosine, -sine, 0, 0));
        if (draw is not null) material.SetTexture("_Picture", SharedAssets.GetOrAdd($"{pattern}/{name}", Draw));
    }

    Texture Draw()
    {
        var drawing = new Drawing();
        draw!(drawing);
        var texture = drawing.ToTexture(name!);
        texture.Wrap = pattern == Pattern.Wallpaper ? Wrap.Repeat : Wrap.Clamp;
        return texture;
    }
}
