namespace KZ.MobileControls;

/// <summary>The shapes of the touch controls: white discs, rings and rounded squares, which images tint. Each is generated once.</summary>
public static class MobileControlsSprites
{
    const int RoundedCorner = 24, RoundedResolution = 96, RoundedBorder = 26;
    const int CircleResolution = 128, CircleRingResolution = 256;

    /// <summary>The coverage of a texel, from 0 to 1. Coordinates count from the centre, and r is half the size.</summary>
    public delegate float Coverage(float x, float y, float r);

    public static Texture CircleTexture => Kept("circle", static () => BuildTexture(CircleResolution, static (x, y, r) => Clamp01(r - Length(x, y))));

    public static Texture RingTexture => Kept("ring", static () =>
        BuildTexture(CircleResolution, static (x, y, r) => Clamp01(Clamp01(r - Length(x, y)) - Clamp01(r - 5 - Length(x, y)))));

    public static Texture RoundedTexture => Kept("rounded", static () =>
        BuildTexture(RoundedResolution, static (x, y, r) => Clamp01(0.5f - FromCorner(x, y, r))));

    public static Sprite Circle => Kept("circle-sprite", static () => new Sprite(CircleTexture));
    public static Sprite Ring => Kept("ring-sprite", static () => new Sprite(RingTexture));

    /// <summary>A rounded square. Its corners keep their size when it is stretched.</summary>
    public static Sprite Rounded => Kept("rounded-sprite", static () => new Sprite(RoundedTexture, border: new Padding(RoundedBorder)));

    /// <summary>A ring with a width, for an image with a diameter.</summary>
    public static Sprite CircleRing(float width, float diameter)
    {
        var thickness = (int)Math.Clamp(MathF.Round(width / Math.Max(diameter, 1) * CircleRingResolution), 1, CircleRingResolution / 2);
        return Kept($"circle-ring-{thickness}", () => new Sprite(BuildTexture(CircleRingResolution,
            (x, y, r) => Clamp01(r - Length(x, y)) - Clamp01(r - thickness - Length(x, y)))));
    }

    /// <summary>The outline of a rounded square. Its corners keep their size when it is stretched.</summary>
    public static Sprite RoundedRing(float width)
    {
        var thickness = (int)Math.Clamp(MathF.Round(width), 1, 22);
        return Kept($"rounded-ring-{thickness}", () => new Sprite(
            BuildTexture(RoundedResolution, (x, y, r) => Clamp01(0.5f - FromCorner(x, y, r)) * Clamp01(FromCorner(x, y, r) + 0.5f + thickness)),
            border: new Padding(RoundedBorder)));
    }

    /// <summary>Creates a white square texture with the coverage as its alpha. Row 0 is the bottom row.</summary>
    public static Texture BuildTexture(int size, Coverage alphaAt)
    {
        var pixels = new byte[size * size * 4];
        Array.Fill(pixels, (byte)255);
        var half = size * 0.5f;
        for (var i = 0; i < size; i++)
            for (var j = 0; j < size; j++)
                pixels[(i * size + j) * 4 + 3] = (byte)MathF.Round(Clamp01(alphaAt(j + 0.5f - half, i + 0.5f - half, half)) * 255);
        return new Texture(size, size, pixels) { Wrap = Wrap.Clamp };
    }

    /// <summary>
    /// Returns the image of a child with a name, and creates the child if it is missing, stretched over its parent. Pointers pass through
    /// it.
    /// </summary>
    public static Image EnsureChildImage(Transform parent, string name, int siblingIndex)
    {
        var layer = parent.Find(name);
        if (layer == null)
        {
            layer = RectArea.Create(name, parent).Stretch();
            layer.GameObject.Layer = parent.GameObject.Layer;
            layer.Index = siblingIndex;
        }
        var image = layer.Get<Image>() is { } known ? known : layer.GameObject.Add<Image>();
        image.TakesHits = false;
        return image;
    }

    static T Kept<T>(string name, Func<T> build) where T : Asset => BuiltIn.Share("touch/" + name, build);

    // The signed distance to the edge of the rounded square.
    static float FromCorner(float x, float y, float r)
    {
        var straight = r - RoundedCorner;
        return Length(Math.Max(MathF.Abs(x) - straight, 0), Math.Max(MathF.Abs(y) - straight, 0)) - RoundedCorner;
    }

    static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);
    static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
