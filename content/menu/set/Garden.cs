/*
 * Adds trees, palms, bushes, fences and bunting straight to the Site it is given, while flowers
 * and tufts come back as a StuffSet for the caller to place. Trees, palms and bushes are worked
 * out from the height or size asked for. Wood and Felt supply the materials, which the gate, pond,
 * rug and stand use too. No state is kept between calls.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Builds the plants and trimmings of a toy zoo: wooden trees, woollen bushes, cotton flowers, lolly sticks and bunting.</summary>
static class Garden
{
    public static readonly Colour Leaf = new(0.33f, 0.54f, 0.35f), Lime = new(0.47f, 0.63f, 0.44f);

    /// <summary>The menu's camera is close, so patterns are smaller than on a stage.</summary>
    public static Stuff Wood(Colour dye) => Stuff.Wood.Scaled(0.6f).Dyed(dye);

    public static Stuff Felt(Colour dye) => Stuff.Felt.Scaled(0.6f).Dyed(dye);

    public static void Tree(Site set, float x, float z, float height, Colour leaves)
    {
        // The turn comes from x, so trees side by side differ while a tree keeps its look: x = 2
        // gives 74 % 30 = 14 degrees.
        var tree = set.Group("Tree", new(x, 0, z), new(0, x * 37 % 30, 0)).Merged();
        tree.Cylinder("Foot", default, 0.16f * height, 0.04f * height, Stuff.Wood);
        tree.Cylinder("Trunk", default, 0.055f * height, 0.55f * height, Stuff.Wood.Dyed(Cocoa), top: 0.04f * height);
        foreach (var (at, radius, tone) in ((Vector3, float, float)[])[(new(0, 0.76f, 0), 0.24f, 1.08f),
            (new(-0.17f, 0.6f, -0.02f), 0.18f, 1), (new(0.18f, 0.62f, 0), 0.19f, 0.95f)])
            tree.Ball("Crown", at * height, radius * height, Stuff.Knit.Dyed(leaves.Toned(tone)));
        // The spots are meant for a tree of height 1 and lie on the front of the crown's balls:
        // the second is 0.24 from the centre of the top ball, which is that ball's radius.
        foreach (var apple in (Vector3[])[new(-0.2f, 0.62f, -0.19f), new(0.04f, 0.82f, -0.23f), new(0.22f, 0.58f, -0.18f)])
            tree.Ball("Apple", apple * height, 0.035f * height, Wood(Coral));
    }

    /// <summary>Adds a palm of threaded beads with felt fronds, bent so far to the right.</summary>
    public static void Palm(Site set, float x, float z, float height, float bend)
    {
        // One bead for each full half unit: a height of 3.2 gives 6 beads, 0.53 apart. Below 0.5
        // there are none, and the loop that divides by their number is skipped.
        var beads = (int)(height / 0.5f);
        var top = new Vector3(x + bend, height, z);
        for (var i = 0; i < beads; i++)
        {
            // The trunk follows a parabola, upright at the foot and leaning more the higher it
            // goes. Its slope, 2 * bend * up / height, gives the bead's tilt.
            var up = (float)i / beads;
            set.Cylinder("Bead", new(x + bend * up * up, height * up, z), 0.24f - up * 0.06f, height / beads * 1.1f,
                Wood(Beech.Toned(1 - i % 2 * 0.14f)), top: 0.33f - up * 0.08f)
                    .Turned(0, 0, -MathF.Atan2(2 * bend * up, height) * Maths.ToDegrees);
        }
        var frond = MeshKit.Merge("Frond", new MeshPart(MeshKit.Sphere(1, 24), new(0, 1.25f, 0)) { Scale = new(0.46f, 1.4f, 0.07f) })
            .Curl(0.1f, 1.5f, 110);
        for (var i = 0; i < 8; i++)
            set.Shape("Frond", top, () => frond, Felt(Leaf.Toned(1.15f + i % 2 * 0.14f))).Turned(22 + i % 2 * 26, i * 45 + x * 20, 0);
        for (var i = -1; i <= 1; i++) set.Ball("Nut", top + new Vector3(i * 0.27f, -0.15f, Math.Abs(i) * 0.15f - 0.3f), 0.22f, Wood(Cocoa));
    }

    /// <summary>Adds a bush of three balls of wool.</summary>
    public static void Bush(Site set, float x, float z, float size, Colour colour)
    {
        var wool = Stuff.Yarn.Scaled(0.6f);
        // The centres lie lower than the radii, so the balls sink into the ground and the bush has
        // a broad foot.
        set.Ball("Bush", new(x, size * 0.45f, z), size * 0.62f, wool.Dyed(colour.Toned(1.1f)));
        set.Ball("Bush", new(x - size * 0.58f, size * 0.28f, z - size * 0.12f), size * 0.44f, wool.Dyed(colour.Toned(1.03f)));
        set.Ball("Bush", new(x + size * 0.55f, size * 0.26f, z - size * 0.18f), size * 0.4f, wool.Dyed(colour));
    }

    /// <summary>A flower half a metre high with two leaves, which faces the viewer.</summary>
    public static StuffSet Flower(Colour petals)
    {
        var head = new StuffSet().Egg(Stuff.Cotton.Dyed(Butter), new(0, 0, -0.02f), new(0.06f, 0.06f, 0.04f), sides: 8);
        foreach (var way in Outline.Circle(0.105f, 5))
            head.Egg(Stuff.Cotton.Dyed(petals), new(way.Y, way.X, 0), new(0.07f, 0.07f, 0.025f), sides: 8);
        return new StuffSet().Add(Tuft(), scale: 0.7f).Rod(Felt(Leaf), 0.015f, new(0, 0, 0.02f), new(0, 0.36f, 0.02f))
            .Add(head, new(0, 0.38f, 0), new(25, 0, 0));
    }

    public static StuffSet Tuft()
    {
        var tuft = new StuffSet();
        for (var i = -1; i <= 1; i++)
            tuft.Egg(Stuff.Cotton.Dyed(Leaf.Toned(1.08f)), new(i * 0.08f, 0.1f, 0), new(0.05f, 0.2f - i * i * 0.04f, 0.025f),
                new(0, 0, i * -28), 6);
        return tuft;
    }

    /// <summary>Adds a fence of lolly sticks on two rails, none quite straight.</summary>
    public static void Fence(Site set, Vector3 from, Vector3 to)
    {
        var dice = new Dice(7);
        var half = Vector3.Distance(from, to) / 2;
        // The group's x axis runs from one end to the other, so sticks and rails are measured from
        // -half to half.
        var fence = set.Group("Fence", (from + to) / 2, new(0, -MathF.Atan2(to.Z - from.Z, to.X - from.X) * Maths.ToDegrees, 0)).Merged();
        // A half length of 2 gives 8 + 1 = 9 sticks. Each draws its depth, tone and tilt in that
        // order, so one more draw would shift the numbers of the sticks after it.
        fence.Row((int)(half / 0.24f) + 1, new(-half, 0, 0), new(half, 0, 0), (foot, _) => fence
            .Extrusion("Stick", foot with { Y = -dice.Range(0, 0.12f) }, BigToys.Arch(0.17f, 1.45f), 0.07f,
            Wood(White.Toned(dice.Range(0.92f, 1))))
            .Turned(0, 0, dice.Range(-3f, 3f)));
        fence.Mirror(level => fence.Block("Rail", half, (0.58f + level * 0.3f, 0.72f + level * 0.3f), (0.045f, 0.115f), Wood(Beech)));
    }

    /// <summary>Hangs pennants on a sagging string along x.</summary>
    public static void Bunting(Site set, Vector3 from, Vector3 to, float sag, float size)
    {
        // Rounded down: 6.2 units with pennants of 0.4 give 14.09, so 14 are hung. A string too
        // short for one stays bare.
        var flags = (int)(Vector3.Distance(from, to) / size / 1.1f);
        var pennant = Outline.Rounded([new(-size / 2, 0), new(0, -1.1f * size), new(size / 2, 0)], 0.08f * size, 2);
        set.Tube("String", size * 0.045f, Stuff.Yarn.Dyed(Cream), from, At(0.25f), At(0.5f), At(0.75f), to);
        for (var i = 0; i < flags; i++)
        {
            var step = At((i + 1f) / flags) - At((float)i / flags);
            set.Extrusion("Pennant", At((i + 0.5f) / flags), pennant, 0.04f * size, Felt(InTurn(i)))
                .Turned(0, 0, MathF.Atan2(step.Y, step.X) * Maths.ToDegrees);
        }

        // Drops nothing at the ends and the full sag in the middle. At a quarter of the way it is
        // 4 * 0.25 * 0.75, three quarters of the sag.
        Vector3 At(float share) => Vector3.Lerp(from, to, share) - Vector3.UnitY * (sag * 4 * share * (1 - share));
    }
}
