namespace KZ.Content;

/// <summary>A pattern or picture on a stuff, laid on each face from its middle. Sizes are metres. A print holds no words.</summary>
public sealed record Print
{
    // The numbers are those of parts/print.glsl.
    enum Pattern { Stripes, Checks, Gingham, Dots, Border, Picture, Wallpaper }

    Pattern pattern;
    Colour ink;
    float size, share, slant;
    Faces faces = Faces.All;
    string? name;
    Action<Drawing>? draw;

    Print() { }

    /// <summary>The one mark of whatever can kill, on all stages: see <see cref="Stuff.Dangerous"/>.</summary>
    public static Print Danger => Stripes(Dyes.Plum, 0.28f, slant: 45);

    internal string Key => $"{pattern} {ink.ToHex()} {size} {share} {slant} {faces} {name}";

    /// <param name="width">Of a stripe and of the gap beside it, at an even share.</param>
    /// <param name="slant">Degrees: upright at 0, lying at 90.</param>
    /// <param name="share">How much of the face is inked.</param>
    public static Print Stripes(Colour ink, float width = 0.5f, float slant = 0, float share = 0.5f) =>
        new() { pattern = Pattern.Stripes, ink = ink, size = width * 2, slant = slant, share = share };

    public static Print Checks(Colour ink, float square = 0.5f) => new() { pattern = Pattern.Checks, ink = ink, size = square * 2 };

    /// <summary>Pale stripes both ways that are darker where they cross.</summary>
    public static Print Gingham(Colour ink, float square = 0.5f) => new() { pattern = Pattern.Gingham, ink = ink, size = square * 2 };

    /// <param name="share">How wide a dot is against the way to the next.</param>
    public static Print Dots(Colour ink, float apart = 0.6f, float share = 0.36f) =>
        new() { pattern = Pattern.Dots, ink = ink, size = apart, share = share };

    /// <summary>A line that follows the edges of each face.</summary>
    public static Print Border(Colour ink, float width = 0.12f, float inset = 0.25f) =>
        new() { pattern = Pattern.Border, ink = ink, size = inset + width / 2, share = width / 2 };

    /// <summary>One filled outline, such as a star, that reaches from -1 to 1; it is a picture like any other.</summary>
    public static Print Shape(Vector2[] outline, Colour ink, float size = 0) =>
        Picture($"{ink.ToHex()} {string.Concat(outline)}", drawing => drawing.Fill(outline, ink), size);

    /// <summary>A picture in the middle of each face. Pictures of one name are one picture.</summary>
    /// <param name="size">Its width and height; at 0 it is as large as the face allows.</param>
    public static Print Picture(string name, Action<Drawing> draw, float size = 0) =>
        new() { pattern = Pattern.Picture, name = name, draw = draw, size = size };

    /// <summary>The same picture again and again.</summary>
    public Print Repeated(float apart) => this with { pattern = draw is null ? pattern : Pattern.Wallpaper, size = apart };

    /// <summary>The same picture, pulled out to cover each face.</summary>
    public Print Stretched() => this with { size = pattern == Pattern.Picture ? -1 : size };

    /// <summary>Only on some faces of a piece.</summary>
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
