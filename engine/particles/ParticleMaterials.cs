namespace Toybox;

/// <summary>Shared materials for particles, each with a small texture made in code. Colours come from the particles.</summary>
public static class ParticleMaterials
{
    const int Size = 64;

    /// <summary>A disc with a soft rim.</summary>
    public static Material Dot => Get("Dot", glows: false, static at => (1, Edge(1 - at.Length(), 0.25f)));

    /// <summary>A little ball of cotton, lit from above: dust, smoke, stuffing.</summary>
    public static Material Puff => Get("Puff", glows: false, static at => (0.93f + 0.07f * Math.Clamp(at.Y * 1.5f + 0.3f, -1, 1), Edge(1 - at.Length(), 0.12f)));

    /// <summary>A point of light, added to what lies behind it.</summary>
    public static Material Glow => Get("Glow", glows: true, static at => (1, MathF.Pow(Math.Clamp(1 - at.Length(), 0, 1), 2)));

    /// <summary>A fat star with five points.</summary>
    public static Material Star => Get("Star", glows: false, static at =>
    {
        // The angle is folded into half a point of the star, which ends at the line from its tip to the hollow.
        const float fifth = MathF.Tau / 5;
        var angle = MathF.Abs((MathF.Atan2(at.X, at.Y) + MathF.Tau + fifth / 2) % fifth - fifth / 2);
        var (sine, cosine) = MathF.SinCos(angle);
        Vector2 tip = new(0.96f, 0), hollow = new Vector2(MathF.Cos(fifth / 2), MathF.Sin(fifth / 2)) * 0.54f;
        var rim = Vector2.Normalize(hollow - tip);
        var way = new Vector2(cosine, sine) * at.Length() - tip;
        return (1, Edge(rim.X * way.Y - rim.Y * way.X, 0.06f));
    });

    /// <summary>A thin ring: bubbles, shock waves.</summary>
    public static Material Ring => Get("Ring", glows: false, static at => (1, Edge(0.1f - MathF.Abs(at.Length() - 0.86f), 0.07f)));

    /// <summary>A plain square: confetti.</summary>
    public static Material Paper => Get("Paper", glows: false, static at => (1, Edge(0.94f - Math.Max(MathF.Abs(at.X), MathF.Abs(at.Y)), 0.05f)));

    /// <summary>A plain colour: lines.</summary>
    public static Material Line => Get("Line", glows: false, static _ => (1, 1));

    /// <summary>
    /// Makes the material at its first use. The function gets a point from -1 to 1, and returns brightness and alpha there.
    /// </summary>
    static Material Get(string name, bool glows, Func<Vector2, (float, float)> draw)
    {
        var path = $"Particles/{name}";
        if (BuiltIn.Get<Material>(path) is { } made) return made;
        BuiltIn.Register(path, () =>
        {
            var pixels = new byte[Size * Size * 4];
            for (var i = 0; i < Size * Size; i++)
            {
                var (brightness, alpha) = draw(new Vector2(i % Size + 0.5f, i / Size + 0.5f) * 2 / Size - Vector2.One);
                pixels.AsSpan(i * 4, 3).Fill((byte)(Math.Clamp(brightness, 0, 1) * 255));
                pixels[i * 4 + 3] = (byte)(Math.Clamp(alpha, 0, 1) * 255);
            }
            var material = new Material(Shader.Find("Toybox/Particle")!) { Name = name };
            material.SetTexture("_BaseMap", new Texture(Size, Size, pixels, mips: true) { Name = name, Wrap = Wrap.Clamp });
            if (glows) material.SetFloat("_DstBlend", 1);
            return material;
        });
        return BuiltIn.Get<Material>(path)!;
    }

    static float Edge(float inside, float softness) => inside / softness;
}
