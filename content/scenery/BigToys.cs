namespace KZ.Content;

/// <summary>Meshes of old toys as big as houses, for the distance. They look along z and stand on the origin.</summary>
public static class BigToys
{
    static readonly Colour
        Cream = new(0.82f, 0.76f, 0.66f), Rose = new(0.74f, 0.52f, 0.48f), Slate = new(0.42f, 0.51f, 0.63f), Sage = new(0.49f, 0.61f, 0.53f),
        Butter = new(0.84f, 0.72f, 0.46f), Wood = new(0.60f, 0.45f, 0.34f), Beak = new(0.80f, 0.47f, 0.30f), Bead = new(0.09f, 0.09f, 0.13f);

    /// <summary>A rubber duck, 1.6 m tall, with its water line at the origin.</summary>
    public static Mesh Duck()
    {
        var duck = new ToySet()
            .Egg(new(0, 0.2f, -0.1f), new(0.6f, 0.46f, 1), Butter)
            .Egg(new(0, 0.55f, -0.95f), new(0.3f, 0.13f, 0.42f), Butter, new(40, 0, 0), 12)
            .Egg(new(0, 0.98f, 0.45f), new(0.4f, 0.38f, 0.4f), Butter)
            .Egg(new(0, 0.9f, 0.92f), new(0.24f, 0.07f, 0.26f), Beak, sides: 12);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            duck.Egg(new(side * 0.42f, 0.4f, -0.25f), new(0.22f, 0.26f, 0.58f), Butter, new(12, 0, 0), 12);
            duck.Egg(new(side * 0.23f, 1.1f, 0.75f), new(0.07f), Bead, sides: 8);
        }
        return duck.Join("Duck");
    }

    /// <summary>A hot-air balloon, 9 m tall.</summary>
    public static Mesh Balloon()
    {
        ReadOnlySpan<Vector2> bag =
            [new(0.5f, 0), new(0.75f, 0.5f), new(2.1f, 2.4f), new(2.75f, 4), new(2.7f, 5.2f), new(2, 6.5f), new(1, 7.1f), new(0, 7.25f)];
        const int sides = 24;
        var builder = new MeshBuilder();
        var colours = new List<Colour>();
        for (var gore = 0; gore < 12; gore++)
        {
            for (var row = 0; row < bag.Length; row++)
            {
                var slope = bag[Math.Min(row + 1, bag.Length - 1)] - bag[Math.Max(row - 1, 0)];
                for (var side = 0; side <= sides / 12; side++)
                {
                    var (sine, cosine) = MathF.SinCos(MathF.Tau * (gore / 12f + side / (float)sides));
                    // Each stripe bulges a little between its seams.
                    var swell = side == 1 ? 1.05f : 1;
                    var made = builder.Vertex(
                        new(cosine * bag[row].X * swell, bag[row].Y, sine * bag[row].X * swell),
                        Vector3.Normalize(new(cosine * slope.Y, -slope.X, sine * slope.Y)));
                    colours.Add(row is 4 ? Slate : gore % 2 == 0 ? Cream : Rose);
                    if (row > 0 && side > 0) builder.Quad(made - sides / 12 - 2, made - 1, made, made - sides / 12 - 1);
                }
            }
        }
        var cloth = builder.Build("Cloth");
        cloth.Colours = [.. colours];
        var balloon = new ToySet().Add(cloth, Vector3.Zero).Box(new(0, -1.5f, 0), new(0.9f, 0.75f, 0.9f), Wood, 0.12f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            balloon.Add(MeshKit.Tube([new(x * 0.4f, -1.2f, z * 0.4f), new(x * 0.42f, 0.2f, z * 0.42f)], 0.035f, 5), Vector3.Zero, Wood);
        return balloon.Join("Balloon");
    }

    /// <summary>A castle of building blocks, about 14 m tall above its foot.</summary>
    public static Mesh Castle()
    {
        var castle = new ToySet();
        Tower(-4.6f, 9, 2.8f, Sage, Rose);
        Tower(4.4f, 11, 2.8f, Slate, Rose);
        Tower(0.2f, 13.5f, 3.4f, Cream, Slate);
        castle.Box(new(0, 2.5f, 0.6f), new(10, 5, 2.6f), Rose, 0.25f);
        for (var i = 0; i < 4; i++) castle.Box(new(-3.9f + i * 2.6f, 5.5f, 0.6f), new(1.3f, 1.2f, 2.6f), Cream, 0.2f);
        castle.Add(MeshKit.Extrude(Arch(1.5f, 3.6f), 0.3f, 0), new(0, 0, 1.85f), Wood);
        return castle.Join("Castle");

        void Tower(float x, float height, float width, Colour colour, Colour roof)
        {
            castle.Box(new(x, height * 0.36f, 0), new(width, height * 0.72f, width), colour, 0.22f);
            castle.Box(new(x, height * 0.74f, 0), new(width * 1.18f, height * 0.08f, width * 1.18f), Cream, 0.15f);
            castle.Add(MeshKit.Cone(width * 0.62f, 0, height * 0.3f, 0, 16), new(x, height * 0.93f, 0), roof);
            castle.Add(MeshKit.Extrude(Arch(width * 0.17f, width * 0.55f), 0.2f, 0), new(x, height * 0.5f, width / 2), Wood);
        }
    }

    /// <summary>The four sails of a paper windmill; they turn about z.</summary>
    public static Mesh Sails()
    {
        var sails = new ToySet();
        ReadOnlySpan<Vector2> sail = [new(0, 0), new(3.6f, 0.3f), new(2.9f, 2.6f), new(0.4f, 0.5f)];
        for (var i = 0; i < 4; i++)
        {
            var cloth = MeshKit.Extrude(Outline.Rounded(sail, 0.3f, 2), 0.14f, 0);
            sails.Add(cloth, new(0, 0, i * 0.03f), i % 2 == 0 ? Cream : Rose, new(0, 0, i * 90));
        }
        return sails.Egg(new(0, 0, 0.2f), new(0.5f), Butter, sides: 12).Join("Sails");
    }

    /// <summary>The mill, which holds its sails 10 m above its foot.</summary>
    public static Mesh Mill() => new ToySet()
        .Add(MeshKit.Cone(2.6f, 1.5f, 9.4f, 0.2f, 16), new(0, 4.7f, 0), Cream)
        .Add(MeshKit.Ring(2.0f, 0.32f, 20), new(0, 5, 0), Slate)
        .Add(MeshKit.Cone(1.9f, 0, 2.6f, 0, 16), new(0, 10.6f, 0), Slate)
        .Add(MeshKit.Extrude(Arch(0.6f, 1.7f), 0.5f, 0), new(0, 6.4f, 1.9f), Wood)
        .Join("Mill");

    /// <summary>A doorway: straight below, round above.</summary>
    public static Vector2[] Arch(float half, float height)
    {
        var arch = new Vector2[11];
        (arch[0], arch[1]) = (new(-half, 0), new(half, 0));
        for (var i = 0; i < 9; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.PI * i / 8);
            arch[i + 2] = new(cosine * half, height - half + sine * half);
        }
        return arch;
    }
}
