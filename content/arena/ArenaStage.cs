namespace KZ.Content;

/// <summary>What the arena's stage looks like: a big wooden tray of building blocks. What collides stands in <see cref="Arena"/>.</summary>
static class ArenaStage
{
    static readonly Colour
        Plank = new(0.655f, 0.595f, 0.52f), Kerb = new(0.33f, 0.42f, 0.49f), Cream = new(0.76f, 0.71f, 0.63f), Under = new(0.45f, 0.35f, 0.29f),
        Sage = new(0.50f, 0.61f, 0.52f), Slate = new(0.44f, 0.52f, 0.62f), Rose = new(0.72f, 0.53f, 0.49f), Ink = new(0.20f, 0.24f, 0.31f);

    public static void Build()
    {
        var stage = new ToySet();
        Floor(stage);
        Rug(stage);
        Blocks(stage);
        Pillars(stage);
        stage.Show("Stage", ToyAir.Painted("Stage"));
    }

    /// <summary>Planks in a frame of kerbstones, so that one sees at a glance where the floor ends.</summary>
    static void Floor(ToySet stage)
    {
        var dice = new Dice(5);
        for (var row = 0; row < 11; row++)
        {
            var z = -5 + row;
            var cut = row % 2 == 0 ? -2.4f : 2.6f;
            Lay(-7.5f, cut, z);
            Lay(cut, 7.5f, z);
        }
        for (var i = 0; i < 8; i++)
        {
            Stone(new(-7 + i * 2, -0.3f, -5.75f), new(2, 0.6f, 0.5f), i);
            Stone(new(-7 + i * 2, -0.3f, 5.75f), new(2, 0.6f, 0.5f), i);
        }
        for (var i = 0; i < 5; i++)
        {
            Stone(new(-7.75f, -0.3f, -4.4f + i * 2.2f), new(0.5f, 0.6f, 2.2f), i + 1);
            Stone(new(7.75f, -0.3f, -4.4f + i * 2.2f), new(0.5f, 0.6f, 2.2f), i);
        }
        stage.Board(new(0, -0.015f, 0), new(15.2f, 11.2f), (Plank * 0.8f).WithAlpha(1), 0);
        stage.Box(new(0, -0.35f, 0), new(15.5f, 0.6f, 11.5f), Under, 0.1f);
        stage.Box(new(0, -0.75f, 0), new(Arena.Width - 0.02f, 0.4f, Arena.Depth - 0.02f), Under, 0.04f);
        var sill = StageBlocks.Sill(default, Arena.Width, Arena.Depth);
        stage.Box(sill.Centre, sill.Size, Plank, 0.09f, foot: 0.2f);

        void Lay(float from, float to, float z) =>
            stage.Board(new((from + to) / 2, 0, z), new(to - from, 1), (Plank * dice.Range(0.95f, 1.04f)).WithAlpha(1), 0.035f);

        void Stone(Vector3 centre, Vector3 size, int number) => stage.Box(centre, size, number % 2 == 0 ? Kerb : Cream, 0.09f, foot: 0.2f);
    }

    /// <summary>A rug with a paw print: the place to fight on.</summary>
    static void Rug(ToySet stage)
    {
        Spot(0, 0, 3.1f, 0.008f, Slate);
        Spot(0, 0, 2.85f, 0.012f, Cream);
        var print = (Cream * 0.9f).WithAlpha(1);
        Spot(0, -0.55f, 1.05f, 0.016f, print);
        for (var i = 0; i < 4; i++)
        {
            var (sine, cosine) = MathF.SinCos((i - 1.5f) * 0.52f);
            Spot(sine * 1.75f * 1.25f, -0.85f + cosine * 1.75f, 0.42f, 0.016f, print);
        }

        void Spot(float x, float z, float radius, float top, Colour colour)
        {
            var disc = MeshKit.Lathe([new(radius, -0.01f), new(radius - 0.01f, 0), new(0, 0)], radius > 2 ? 80 : 36);
            for (var i = 0; i < disc.Positions.Length; i++) disc.Positions[i].X *= 1.25f;
            stage.Add(disc, new Vector3(x, top, z - 1.1f), colour);
        }
    }

    /// <summary>Building blocks with pale lids: wherever one can stand looks alike.</summary>
    static void Blocks(ToySet stage)
    {
        foreach (var (name, foot, size) in Arena.Blocks)
        {
            var lid = Math.Min(size.Y * 0.25f, 0.28f) + 0.04f;
            var body = size.Y - lid;
            var colour = name switch { "Tower" => Slate, "Post" => Rose, _ => Sage };
            stage.Box(foot + new Vector3(0, body / 2, 0), size with { Y = body }, colour, 0.07f, foot: 0.3f);
            stage.Box(foot + new Vector3(0, size.Y - lid / 2, 0), size with { Y = lid }, Cream, 0.06f);
        }
        ContactShade.Build(Arena.Blocks);

        for (var i = 0; i < 3; i++) Sign(stage, new(-3.7f + i * 1.2f, 0.46f, 2.7f), 0, i, 0.3f, (Sage * 1.14f).WithAlpha(1));
        Sign(stage, new(3.8f, 1, 4.3f), -90, 0, 0.65f, (Slate * 1.14f).WithAlpha(1));
        Sign(stage, new(1.6f, 1, 5.5f), 180, 0, 0.65f, (Slate * 1.14f).WithAlpha(1));
        Sleeper(stage);
    }

    /// <summary>Paints a star, a ball or a house on a block, as on those in a toy box.</summary>
    static void Sign(ToySet stage, Vector3 centre, float turn, int number, float size, Colour colour)
    {
        ReadOnlySpan<Vector2> outline = (number % 3) switch
        {
            0 => Outline.Rounded(Outline.Star(5, 1.1f, 0.56f), 0.12f, 2),
            1 => Outline.Circle(0.85f, 20),
            _ => [new(-0.75f, -0.85f), new(0.75f, -0.85f), new(0.75f, 0.2f), new(0, 1), new(-0.75f, 0.2f)],
        };
        stage.Add(MeshKit.Extrude(outline, 0.02f / size, 0), centre, colour, new(0, turn, 0), size);
    }

    /// <summary>The tower sleeps through it all.</summary>
    static void Sleeper(ToySet stage)
    {
        const float front = 3.095f;
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            stage.Add(Arc(1.6f + side * 0.72f, 1.22f, 0.3f, 0.2f), default, Ink);
            stage.Egg(new(1.6f + side * 1.18f, 0.88f, front), new(0.22f, 0.15f, 0.02f), Rose);
        }
        stage.Add(Arc(1.6f, 0.86f, 0.17f, 0.1f), default, Ink);

        static Mesh Arc(float x, float y, float half, float depth)
        {
            var way = new Vector3[9];
            for (var i = 0; i < way.Length; i++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.PI * i / 8);
                way[i] = new Vector3(x - cosine * half, y - sine * depth, front);
            }
            return MeshKit.Tube(way, 0.04f, 6);
        }
    }

    /// <summary>Blocks upon blocks, down into the clouds.</summary>
    static void Pillars(ToySet stage)
    {
        stage.Box(new(0, -1.9f, 0), new(13, 1.4f, 9), Cream, 0.2f, foot: 0.2f);
        Pillar(-3.4f, 5, Rose, Sage);
        Pillar(3.4f, -6, Slate, Rose);

        void Pillar(float x, float turn, Colour upper, Colour lower)
        {
            for (var i = 0; i < 3; i++)
            {
                var centre = new Vector3(x, -4.1f - i * 3, 0);
                stage.Box(centre, new(4.4f, 3, 4.4f), i == 0 ? upper : i == 1 ? Cream : lower, 0.2f, new(0, turn * (i + 0.5f), 0), 0.15f);
                for (var side = 0; side < 4; side++)
                {
                    var angle = turn * (i + 0.5f) + side * 90;
                    var (sine, cosine) = MathF.SinCos(angle * Maths.ToRadians);
                    Sign(stage, centre - new Vector3(sine, 0, cosine) * 2.2f, angle, x > 0 ? i + 1 : i, 1, i == 1 ? upper : Cream);
                }
            }
        }
    }
}
