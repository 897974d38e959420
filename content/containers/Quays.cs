using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The two quays of patted sand, in blocks that can crumble, and the mole that joins them at the back.</summary>
sealed class Quays
{
    /// <summary>The edges of the quays at the gap.</summary>
    public const float West = 10.1f, East = 16.9f;

    const float Front = -2, Middle = 2, Back = 6, Joint = 0.015f, Top = Site.EdgeHeight / 2, WallHeight = 0.6f;

    readonly Stage stage;
    readonly List<Piece> blocks = [];

    public Quays(Stage stage)
    {
        this.stage = stage;
        Block((-3, 3), (Front, Middle), Edge.Front | Edge.Left, walls: Edge.Left | Edge.Front);
        // The mole has no walls, on which a box that is dragged over it would catch.
        Block((7, 20), (Back, 8), Edge.Back | Edge.Left | Edge.Right, walls: Edge.None);

        Loose((-3, 0), (Middle, Back), Edge.Left | Edge.Back, Edge.Left | Edge.Back);
        Loose((23, 26), (Middle, Back), Edge.Right | Edge.Back, Edge.Right | Edge.Back);
        Loose((23, 26), (Front, Middle), Edge.Right | Edge.Front, Edge.Right | Edge.Front);
        Loose((0, 3), (Middle, Back), Edge.Back, Edge.Back);
        Loose((20, 23), (Front, Middle), Edge.Front, Edge.Front);
        Loose((3, 7), (Middle, Back), Edge.Back, Edge.Back);
        Loose((20, 23), (Middle, Back), Edge.Back, Edge.Back);
        Loose((3, 7), (Front, Middle), Edge.Front, Edge.Front);
        Loose((East, 20), (Front, Middle), Edge.Front | Edge.Left);
        Loose((7, West), (Front, Middle), Edge.Front | Edge.Right);
        Loose((East, 20), (Middle, Back), Edge.Left, steps: -1);
        Loose((7, West), (Middle, Back), Edge.Right, steps: 1);
    }

    /// <summary>The crumbling blocks, in the order in which they go.</summary>
    public IEnumerable<Piece> FromOutsideIn => blocks;

    static Stuff Sand => Stuff.Sand.Dyed(new(0.76f, 0.6f, 0.39f));

    /// <summary>Warns of a crumbling block: it trembles, and sand runs from it. Call it in play.</summary>
    public static void Crack(Piece block)
    {
        Shaky.Warn(block);
        block.Object.GetInChildren<ParticleSystem>().Live()?.Play();
        MachineSounds.Play("sand-trickle", block.Transform.Position, 0.4f);
    }

    /// <summary>A spot on the quays, which moves with the block that it is on.</summary>
    public Spots Spot(float x, float z)
    {
        var block = blocks.Find(block => block.Collider!.Bounds.Intersects(new Bounds(new(x, -0.5f, z), default)))!;
        return block.Spot(x - block.Transform.Position.X, z - block.Transform.Position.Z);
    }

    /// <param name="steps">The direction along x in which steps lead up to the footbridge; 0 for none.</param>
    void Loose(Interval x, Interval z, Edge open, Edge walls = Edge.None, int steps = 0)
    {
        var block = Block(x, z, open, walls);
        if (steps != 0 && new Vector3(steps * x.Length / 2, Top, Footbridge.Across.Middle - z.Middle) is var edge)
            block.Stairs("Steps", edge - Vector3.UnitX * (steps * 1.35f), edge + Vector3.UnitY * Footbridge.Top, Footbridge.Across.Length,
                Footbridge.Wood);
        // The board narrows the slots beside the box, or a bruiser who slips in would be wedged there.
        if (z.From == Front && (x.From == East ? -1 : x.To == West ? 1 : 0) is var side and not 0 && side * x.Length / 2 is var rim)
        {
            block.Block("Rubbing board", (rim - side * 0.1f, rim + side * 0.24f), (Site.SillHeight - Top, Top + 0.01f),
                z.Length / 2 - 0.05f, Footbridge.Wood)
                .Walkable().Target(false);
        }
        block.Kinematic(8000).Sinks(Containers.Surface).Body.Drag = 2.5f;
        blocks.Add(block);
        stage.VisualOnly(() => block.Group("Trickle", new(0, Top, 0), new(-90, 0, 0)).Add<ParticleSystem>(sand =>
        {
            sand.SharedMaterial = ParticleMaterials.Puff;
            sand.Colour = new(0.95f, 0.83f, 0.6f);
            sand.OtherColour = new Colour(0.72f, 0.57f, 0.36f);
            sand.PlayAtStart = false;
            sand.Loop = false;
            sand.Duration = 3;
            sand.Rate = 160;
            sand.Limit = 200;
            sand.Shape = EmissionShape.Box(new(x.Length + 0.5f, z.Length + 0.5f, 0));
            sand.Speed = (1, 3);
            sand.Gravity = 0.4f;
            sand.Lifetime = 1.1f;
            sand.Size = (0.1f, 0.3f);
        }));
    }

    /// <param name="open">The sides that lie over the moat.</param>
    /// <param name="walls">The open sides that have battlements.</param>
    Piece Block(Interval x, Interval z, Edge open, Edge walls)
    {
        var half = new Vector2(x.Length, z.Length) / 2 - new Vector2(Joint);
        var sand = Sand.Dyed(Sand.Dye.Toned(stage.LayoutDice.Range(0.94f, 1.04f))) with { Bevel = 0.1f };
        var block = stage.Floor("Sand block", (x.From + Joint, x.To - Joint), (z.From + Joint, z.To - Joint), 0, sand, sills: open);
        block.Block("Wet sand", half.X, (Sandpit.Bottom + Top, -Top), half.Y, Sand.Dyed(Kraft.Toned(0.85f))).Target(false);
        foreach (var (side, way) in ((Edge, Vector2)[])[(Edge.Left, new(-1, 0)), (Edge.Right, new(1, 0)), (Edge.Front, new(0, -1)),
            (Edge.Back, new(0, 1))])
            if (walls.HasFlag(side))
                Battlements(block, way * (half - new Vector2(0.22f)), way.X == 0 ? half.X : half.Y, alongX: way.X == 0);
        var mark = stage.LayoutDice.InCircle() * (Math.Min(half.X, half.Y) - 0.9f);
        var tone = stage.LayoutDice.Range(0.84f, 0.9f);
        block.Shape("Bucket mark", new(mark.X, Top - 0.035f, mark.Y), static () =>
            MeshKit.Ring(0.7f, 0.06f, 24), Sand.Dyed(Sand.Dye.Toned(tone))).Scenery();
        if (open.HasFlag(Edge.Front)) Fender(block, half);
        return block;
    }

    static void Battlements(Piece block, Vector2 at, float half, bool alongX)
    {
        var wall = block.Group("Battlements", new(at.X, Top, at.Y), new(0, alongX ? 0 : 90, 0)).Merged();
        wall.Block("Wall", half, (0, WallHeight + 0.25f), 0.2f, Sand).Target(false).Unseen();
        wall.Block("Wall", half - 0.02f, (-0.1f, WallHeight), 0.2f, Sand with { Bevel = 0.08f }).Scenery();
        wall.Row((int)(half * 2.4f), new(0.3f - half, WallHeight - 0.1f, 0), new(half - 0.3f, WallHeight - 0.1f, 0), (foot, _) =>
            wall.Block("Merlon", foot, new(0.46f, 0.42f, 0.38f), Sand with { Bevel = 0.08f }).Scenery());
    }

    /// <summary>Hangs a toy tyre below the sill as a fender.</summary>
    static void Fender(Piece block, Vector2 half)
    {
        block.Shape("Fender", new(0, -1.6f, -half.Y - 0.1f), static () => MeshKit.Ring(0.42f, 0.16f, 20), Stuff.Rubber.Dyed(Navy))
            .Turned(90, 0, 0).Scenery();
        block.Rod("String", new(0, -1.2f, -half.Y - 0.1f), new(0, -0.55f, -half.Y - 0.1f), 0.04f, Stuff.Yarn.Dyed(White)).Scenery();
    }
}
