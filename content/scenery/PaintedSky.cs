namespace KZ.Content;

/// <summary>A painted backdrop all round a stage, as behind a puppet theatre. Its horizon lies low, where a camera that looks down sees it.</summary>
public static class PaintedSky
{
    const float Radius = 190, Lowest = -32, Highest = 13;
    const int Width = 2048, Height = 512, Sides = 48;

    static readonly (float Angle, Vector3 Colour)[] Air =
    [
        (-32, new(0.80f, 0.86f, 0.95f)), (-19, new(0.99f, 0.93f, 0.85f)), (-16.5f, new(0.90f, 0.91f, 0.93f)),
        (-13, new(0.66f, 0.81f, 0.95f)), (-8, new(0.46f, 0.69f, 0.93f)), (13, new(0.30f, 0.55f, 0.88f)),
    ];

    public static void Build()
    {
        var material = Material.Make("Toybox/Unlit")!;
        material.Name = "Painted sky";
        material.SetTexture("_BaseMap", Made.Once("Painted sky", Paint));
        var renderer = new GameObject("Sky").Add<MeshRenderer>();
        renderer.Mesh = Dome();
        renderer.SharedMaterial = material;
        renderer.CastsShadows = false;
    }

    static Mesh Dome()
    {
        ReadOnlySpan<float> rows = [-90, Lowest, -20, -8, Highest, 45, 90];
        var dome = new MeshBuilder();
        for (var row = 0; row < rows.Length; row++)
        {
            var (rise, flat) = MathF.SinCos(rows[row] * Maths.ToRadians);
            for (var side = 0; side <= Sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * side / Sides);
                var way = new Vector3(sine * flat, rise, cosine * flat);
                dome.Vertex(way * Radius, -way, new Vector2(side / (float)Sides, Math.Clamp((rows[row] - Lowest) / (Highest - Lowest), 0.002f, 0.998f)));
            }
            if (row > 0) dome.Strip((row - 1) * (Sides + 1), row * (Sides + 1), Sides);
        }
        return dome.Build("Sky");
    }

    static Texture Paint()
    {
        var picture = new Vector3[Width * Height];
        for (var y = 0; y < Height; y++) picture.AsSpan(y * Width, Width).Fill(AirAt(Lowest + (Highest - Lowest) * y / Height));
        var dice = new Dice(3);
        for (var i = 0; i < 26; i++)
        {
            var size = dice.Range(2.2f, 4.6f);
            Cloud(picture, dice, 360f * i / 26 + dice.Range(-5f, 5f), dice.Range(-16f, -7f), size);
        }
        var pixels = new byte[picture.Length * 4];
        for (var i = 0; i < picture.Length; i++)
        {
            var colour = Vector3.Clamp(picture[i], Vector3.Zero, Vector3.One) * 255;
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, 255);
        }
        return new Texture(Width, Height, pixels) { Name = "Painted sky" };
    }

    static Vector3 AirAt(float angle)
    {
        for (var i = 1; i < Air.Length; i++)
            if (angle <= Air[i].Angle)
                return Vector3.Lerp(Air[i - 1].Colour, Air[i].Colour, (angle - Air[i - 1].Angle) / (Air[i].Angle - Air[i - 1].Angle));
        return Air[^1].Colour;
    }

    /// <summary>Soft balls over a flat foot, lit from above; places and sizes in degrees.</summary>
    static void Cloud(Vector3[] picture, Dice dice, float around, float above, float size)
    {
        for (var i = 0; i < 11; i++)
        {
            var along = dice.Range(-1f, 1f);
            var radius = size * (0.46f - 0.36f * along * along) * dice.Range(0.6f, 1.1f);
            Ball(picture, around + along * size, above + radius * dice.Range(0.3f, 0.8f), radius, above);
        }
    }

    static void Ball(Vector3[] picture, float around, float above, float radius, float foot)
    {
        const float across = Width / 360f, up = Height / (Highest - Lowest);
        int left = (int)((around - radius) * across), right = (int)((around + radius) * across);
        int low = Math.Max((int)((above - radius - Lowest) * up), 0), high = Math.Min((int)((above + radius - Lowest) * up), Height - 1);
        for (var y = low; y <= high; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var place = new Vector2(x / across - around, y / up + Lowest - above) / radius;
                var soft = Math.Clamp((1 - place.Length()) * 2.6f, 0, 1) * Math.Clamp((place.Y * radius + above - foot) / 0.5f + 0.5f, 0, 1);
                var light = Vector3.Lerp(new Vector3(0.80f, 0.85f, 0.95f), new Vector3(1, 0.985f, 0.96f), Math.Clamp(place.Y * 0.7f + 0.6f, 0, 1));
                ref var pixel = ref picture[y * Width + (x % Width + Width) % Width];
                pixel = Vector3.Lerp(pixel, light, soft * 0.85f);
            }
        }
    }
}
