using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>The pieces that a toy zoo's grounds are made of: wooden trees, woollen bushes, felt flowers, lolly sticks and bunting.</summary>
static class Garden
{
    public static void Tree(ToySet set, float x, float z, float height, Colour leaves)
    {
        var tree = new ToySet()
            .Add(MeshKit.Cylinder(0.16f, 0.04f, 0.015f, 14), new(0, 0.02f, 0), Beech)
            .Add(MeshKit.Cone(0.055f, 0.04f, 0.55f, 0, 10), new(0, 0.28f, 0), Walnut)
            .Egg(new(0, 0.76f, 0), new(0.24f), leaves.Shade(1.08f))
            .Egg(new(-0.17f, 0.6f, -0.02f), new(0.18f), leaves)
            .Egg(new(0.18f, 0.62f, 0), new(0.19f), leaves.Shade(0.95f));
        foreach (var apple in (ReadOnlySpan<Vector3>)[new(-0.2f, 0.62f, -0.19f), new(0.04f, 0.82f, -0.23f), new(0.22f, 0.58f, -0.18f)])
            tree.Egg(apple, new(0.035f), Rose, sides: 8);
        set.Add(tree.Join("Tree"), new(x, 0, z), angles: new(0, x * 37 % 30, 0), scale: height);
    }

    /// <summary>A palm of threaded beads with felt fronds, bent so far to the right.</summary>
    public static void Palm(ToySet set, float x, float z, float height, float bend)
    {
        var beads = (int)(height / 0.5f);
        var top = new Vector3(x + bend, height, z);
        for (var i = 0; i < beads; i++)
        {
            var up = (i + 0.5f) / beads;
            var lean = -MathF.Atan2(2 * bend * up, height) * Maths.ToDegrees;
            var bead = MeshKit.Cone(0.24f - up * 0.06f, 0.33f - up * 0.08f, height / beads * 1.1f, 0.07f, 10);
            set.Add(bead, new(x + bend * up * up, height * up, z), i % 2 == 0 ? Beech : Beech.Shade(0.86f), new(0, 0, lean));
        }
        var frond = new ToySet().Egg(new(0, 1.25f, 0), new(0.46f, 1.4f, 0.07f), Leaf, sides: 24).Join("Frond").Curl(0.1f, 1.5f, 110);
        for (var i = 0; i < 8; i++) set.Add(frond, top, Leaf.Shade(1.15f + i % 2 * 0.14f), new(22 + i % 2 * 26, i * 45 + x * 20, 0));
        for (var i = -1; i <= 1; i++)
            set.Egg(top + new Vector3(i * 0.27f, -0.15f, Math.Abs(i) * 0.15f - 0.3f), new(0.22f), Walnut, sides: 10);
    }

    public static void Bush(ToySet set, float x, float z, float size, Colour colour) => set
        .Egg(new(x, size * 0.45f, z), new(size * 0.62f), colour.Shade(1.07f), sides: 14)
        .Egg(new(x - size * 0.58f, size * 0.28f, z - size * 0.12f), new(size * 0.44f), colour, sides: 12)
        .Egg(new(x + size * 0.55f, size * 0.26f, z - size * 0.18f), new(size * 0.4f), colour.Shade(0.95f), sides: 12);

    /// <summary>A flower of half a metre with two leaves, looking up at the viewer.</summary>
    public static Mesh Flower(Colour petals)
    {
        var head = new ToySet().Egg(new(0, 0, -0.02f), new(0.06f, 0.06f, 0.04f), Butter, sides: 8);
        for (var i = 0; i < 5; i++)
            head.Egg(new Vector3(MathF.Sin(i * MathF.Tau / 5), MathF.Cos(i * MathF.Tau / 5), 0) * 0.105f, new(0.07f, 0.07f, 0.025f), petals,
                sides: 8);
        return new ToySet()
            .Add(Tuft(), default, scale: 0.7f)
            .Add(MeshKit.Cylinder(0.015f, 0.36f, 0, 5), new(0, 0.18f, 0.02f), Leaf)
            .Add(head.Join("Head"), new(0, 0.38f, 0), angles: new(25, 0, 0))
            .Join("Flower");
    }

    public static Mesh Tuft()
    {
        var tuft = new ToySet();
        for (var i = -1; i <= 1; i++)
            tuft.Egg(new(i * 0.08f, 0.1f, 0), new(0.05f, 0.2f - i * i * 0.04f, 0.025f), Leaf.Shade(1.08f), new(0, 0, i * -28), 6);
        return tuft.Join("Tuft");
    }

    /// <summary>Lolly sticks on two rails, none quite straight.</summary>
    public static void Fence(ToySet set, Vector3 from, Vector3 to)
    {
        var dice = new Dice(7);
        var way = to - from;
        var turn = -MathF.Atan2(way.Z, way.X) * Maths.ToDegrees;
        var sticks = (int)(way.Length() / 0.48f);
        var stick = MeshKit.Extrude(BigToys.Arch(0.17f, 1.45f), 0.07f, 0);
        for (var i = 0; i <= sticks; i++)
        {
            var foot = from + way * i / sticks - new Vector3(0, dice.Range(0, 0.12f), 0);
            set.Add(stick, foot, Cream.Shade(dice.Range(0.94f, 1.02f)), new(0, turn, dice.Range(-3f, 3f)));
        }
        foreach (var height in (ReadOnlySpan<float>)[0.35f, 0.95f])
            set.Box(from + way / 2 + new Vector3(0, height, 0.08f), new(way.Length(), 0.14f, 0.07f), Beech, 0.02f, new(0, turn, 0));
    }

    /// <summary>Pennants of a size on a string that sags.</summary>
    public static void Bunting(ToySet set, Vector3 from, Vector3 to, float sag, float size)
    {
        var flags = (int)(Vector3.Distance(from, to) / size / 1.1f);
        var pennant = MeshKit.Extrude(Outline.Rounded([new(-0.5f, 0), new(0, -1.1f), new(0.5f, 0)], 0.08f, 2), 0.04f, 0);
        var line = new Vector3[flags + 1];
        for (var i = 0; i <= flags; i++)
            line[i] = Vector3.Lerp(from, to, (float)i / flags) - new Vector3(0, sag * 4 * i * (flags - i) / (flags * flags), 0);
        set.Add(MeshKit.Tube(line, size * 0.045f, 5), default, Cream);
        for (var i = 0; i < flags; i++)
        {
            var step = line[i + 1] - line[i];
            var angles = new Vector3(0, -MathF.Atan2(step.Z, step.X), MathF.Asin(step.Y / step.Length())) * Maths.ToDegrees;
            set.Add(pennant, line[i] + step / 2, Bright(i), angles, size);
        }
    }
}
