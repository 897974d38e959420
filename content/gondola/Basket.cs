using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A wicker basket on four lengths of yarn, which hang from two crossed knitting needles.</summary>
sealed class Basket
{
    /// <summary>The basket's weight in kilograms. A lighter one swings away from under whoever jumps across.</summary>
    public const float Mass = 700;

    /// <summary>The basket's measures: half its floor, and the height and thickness of its rim.</summary>
    const float Long = 3, Wide = 1.5f, Rim = 1.2f, Wall = 0.16f;

    /// <summary>The measures of the gate, where the rim dips towards the other basket: its height, and half its width.</summary>
    const float Sill = 0.2f, Gate = 0.7f;

    /// <summary>The height at which the yarn is tied, inside each corner. On the rim no fist could reach it.</summary>
    const float Knot = 0.45f;

    const float Yarn = 5.2f, Health = 36;

    readonly Stage stage;
    readonly Piece basket;
    readonly float side;

    public Basket(Stage stage, float side, Colour wool, Colour lining)
    {
        (this.stage, this.side) = (stage, side);
        var middle = new Vector3(side * 3.6f, Gondola.Height, 0);
        basket = stage.Group("Basket", middle).Fades();
        var cloth = Stuff.Canvas.Dyed(White).Printed(Print.Gingham(lining, 0.375f).On(Faces.Top));
        var floor = basket.Floor("Floor", x: Long - 0.05f, z: Wide - 0.05f, top: 0, cloth, thick: 0.35f);
        basket.Mirror(end =>
        {
            Side(x: Long, z: (end * (Wide - Wall), end * Wide), Rim);
            Side(x: (end * (Long - Wall), end * Long), z: Wide, end == side ? Rim : Sill);
            Side(x: (-side * (Long - Wall), -side * Long), z: (end * (Gate + 0.15f), end * Wide), Rim);
        });
        basket.Block("Lip", x: (-side * Long, -side * (Long + 0.56f)), y: (-0.15f, 0.1f), z: Gate + 0.15f, Stuff.Knit.Dyed(wool)).Target(false);
        basket.Show("Wicker", default, Wicker).Merged();
        basket.Loose(Mass).CarriesRiders().Creaks("plank-creak", every: 1.6f, pitch: 1.5f);
        (Body.Drag, Body.SpinDrag) = (0.3f, 1);

        Vector3[] corners = [Corner(1, -1), Corner(1, 1), Corner(-1, -1), Corner(-1, 1)];
        var davit = Davit(middle + Vector3.UnitY * (Knot + Yarn), corners, wool);
        Winch = davit.Add<MoveGondola>(winch =>
        {
            winch.speed = 0.02f;
            winch.maxOffsetX = 0.5f;
            winch.maxOffsetY = 1.5f;
            winch.Enabled = Stage.HasAuthority;
        });
        var strand = new Strand(Stuff.Yarn.Dyed(wool)) { Fibres = Colour.Lerp(wool, Colour.White, 0.55f) };
        Chains = Array.ConvertAll(corners, corner =>
        {
            var knot = middle + corner + Vector3.UnitY * Knot;
            basket.Ball("Knot", corner + Vector3.UnitY * Knot, 0.19f, strand.Stuff).Scenery();
            return stage.Chain(new(knot + Vector3.UnitY * Yarn, davit.Body), new(knot, Body), count: 5, linkMass: 20, strand, Wear);
        });

        stage.Starts(floor.Around(4, radius: 2.5f, radiusZ: 0.87f) with { Facing = middle });
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, floor.Spot(side * 0.4f));
        stage.Bases(floor.Spot());
        stage.Toy(BabyToys.Rattle, at: middle + new Vector3(side * 0.3f, 0, -0.6f), turn: 20);
        stage.Toy(BabyToys.TeethingRing, at: middle + new Vector3(-side * 0.4f, 0, 0.3f));
        basket.Add<Capsizing>(static ground => ground.Lowest = Gondola.Height - 4.6f);
        basket.Add<FadesFromBelow>();
    }

    public Body Body => basket.Body;
    public MoveGondola Winch { get; }

    /// <summary>The basket's chains: the outer two, front and back, then the inner two.</summary>
    public Chain[] Chains { get; }

    /// <summary>Adds two big buttons inside the back rim, which raise and lower another basket.</summary>
    public void AddButtons(MoveGondola winch) =>
        basket.Mirror(way => WinchButton.Sew(stage, basket, new(way * 0.46f, Rim - 0.05f, Wide - Wall - 0.05f), winch, way));

    static Func<float> Wear(Piece link, int number)
    {
        // On a remote client the links never break by themselves: they show what the host's do.
        var cable = link.Add<Gondola_Cable>(made => made.health = Stage.HasAuthority ? Health : float.PositiveInfinity);
        if (number == Scissors.CutAt) link.Add<RandomBreak>(snip => (snip.ConnectedJoints, snip.ImpulseMagnitude) = ([link.Joint], 1));
        return () => cable.health / Health;
    }

    void Side(Interval x, Interval z, float top) => basket.Block("Rim", x, (-0.35f, top), z, Stuff.Wood).Target(false).Unseen();

    Vector3 Corner(float outwards, float back) => new(outwards * side * (Long - Wall - 0.14f), 0, back * (Wide - Wall - 0.14f));

    Piece Davit(Vector3 at, Vector3[] corners, Colour wool)
    {
        var davit = stage.Group("Davit", at);
        foreach (var corner in corners[..2])
        {
            davit.Rod("Needle", corner * 1.14f, corner * -1.1f, 0.11f, Stuff.Steel.Dyed(Lilac));
            davit.Ball("Knob", corner * 1.16f, 0.24f, Stuff.Plastic.Dyed(Cream)).Scenery();
            davit.Rod("Point", corner * -1.1f, corner * -1.2f, 0.06f, Stuff.Steel.Dyed(Lilac)).Scenery();
        }

        var yarn = Stuff.Yarn.Dyed(wool);
        foreach (var corner in corners) davit.Ball("Knot", corner, 0.19f, yarn).Scenery();
        davit.Ball("Wool", default, 0.5f, yarn).Scenery();
        davit.Rod("String", default, new(-side * 2, 30, 0), 0.11f, yarn).Scenery();
        return davit.Driven().Creaks("click", every: 0.08f, pitch: 0.6f).Shadowless();
    }

    /// <summary>The mesh of the wickerwork: canes that go in and out round upright stakes, under a thick border.</summary>
    StuffSet Wicker()
    {
        const int rows = 10, stakes = 44, steps = 3;
        var wicker = new StuffSet();
        for (var row = 0; row < rows; row++)
        {
            var cane = Enumerable.Range(0, stakes * steps).Select(i =>
                OnWall(i / (float)(stakes * steps), row / (float)rows, 0.055f * MathF.Cos(MathF.PI * (i / (float)steps + row))));
            wicker.Add(Stuff.Wood.Dyed(row is 5 or 6 ? Cocoa : Honey.Toned(0.96f + row % 2 * 0.08f)), MeshKit.Tube([.. cane], 0.068f, 5, closed: true));
        }

        // The underside faces the camera once the yarn is cut.
        for (var z = -Wide + 0.12f; z < Wide; z += 0.142f)
            wicker.Rod(Stuff.Wood.Dyed(Honey.Toned(0.9f + MathF.Abs(z) % 0.3f)), 0.08f, new(-Long + 0.1f, -0.37f, z), new(Long - 0.1f, -0.37f, z));
        foreach (var x in (float[])[-2.4f, -1.2f, 0, 1.2f, 2.4f])
            wicker.Rod(Stuff.Wood.Dyed(Cocoa), 0.08f, new(x, -0.43f, -Wide + 0.1f), new(x, -0.43f, Wide - 0.1f));
        for (var i = 0f; i < stakes; i++) wicker.Rod(Stuff.Wood.Dyed(Kraft), 0.04f, OnWall(i / stakes, 0, 0), OnWall(i / stakes, 1, 0));
        var border = Enumerable.Range(0, stakes * steps).Select(i => OnWall(i / (float)(stakes * steps), 1, 0));
        return wicker.Add(Stuff.Yarn.Dyed(Honey).Scaled(1.5f), MeshKit.Tube([.. border], 0.115f, 6, closed: true));
    }

    /// <param name="round">The share of the way round the basket.</param>
    /// <param name="up">The share of the wall's height.</param>
    Vector3 OnWall(float round, float up, float outwards)
    {
        var (x, z) = (Long - Wall / 2, Wide - Wall / 2);
        var half = round < 0.5f ? 1 : -1;
        var along = round % 0.5f * 4 * (x + z);
        var at = half * (along < 2 * x ? new Vector3(along - x, 0, -z - outwards) : new Vector3(x + outwards, 0, along - 2 * x - z));
        var dip = Math.Clamp((Gate + 0.3f - MathF.Abs(at.Z)) / 0.3f, 0, 1) * (at.X * side < 0 ? Rim - Sill : 0);
        return at with { Y = Maths.Lerp(-0.32f, Rim - dip - 0.09f, up) };
    }
}
