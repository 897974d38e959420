using KZ.Content.Sounds;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>One lift: a lit cabin under a railed roof with a hatch, on two cables.</summary>
sealed class LiftCar
{
    /// <summary>The middle of the gap in the roof's rail, along z. Bruisers get across to the other car there.</summary>
    public const float GateAt = -0.8f;

    /// <summary>Half the width and depth of a car.</summary>
    public const float Wide = 2.2f, Deep = 2;

    const float Roof = Elevators.Roof, Wall = 0.12f, Rail = 1, Sill = 0.12f, Gate = 0.9f, Cable = 4.5f, Health = 16;

    /// <summary>The inner edges of the hatch, which lies in the outer back corner.</summary>
    const float HatchX = 0.85f, HatchZ = 0.7f;

    /// <summary>The height of the chest below the hatch. From the floor, a bruiser's arms tire before the top.</summary>
    const float Chest = 0.7f;

    readonly Stage stage;
    readonly Piece car;
    readonly Colour paint;
    readonly float side;

    public LiftCar(Stage stage, Elevators_Logic director, float side, Colour paint)
    {
        this.stage = stage;
        this.side = side;
        this.paint = paint;
        var at = new Vector3(side * 2.9f, Elevators.Middle, 0);
        car = stage.Group("Lift car", at);
        var cabin = Cabin();
        var roof = Top();
        car.Sliding(Vector3.UnitY, float.PositiveInfinity, mass: 1000).CarriesRiders().With<Capsizing>(static ground => ground.Lowest = 18);
        // The least area is that of the chest's lid, which must count as ground.
        car.Navigation.Settings = new() { LeastArea = 0.05f };
        Logic = car.Add<Elevators_Car>(lift =>
        {
            lift.logic = director;
            lift.car = car.Body;
            lift.floorCheck = car.Transform;
            lift.doorsActive = true;
            // A car never draws its present target, so each begins with a trip.
            lift.targetFloor = Elevators.Middle;
            lift.floors = [Elevators.Middle - 3, Elevators.Middle, Elevators.Middle + 3, Elevators.Middle + 3];
        });
        (Logic.leftCableRoot, Logic.leftCables) = Hang(at + new Vector3(-1.6f, Roof, 0), Elevators_Cable.Side.Left);
        (Logic.rightCableRoot, Logic.rightCables) = Hang(at + new Vector3(1.6f, Roof, 0), Elevators_Cable.Side.Right);
        LiftFittings.Add(stage, car, Logic, side);

        stage.Mirror(x => stage.Mirror(z =>
            stage.Starts(roof.Spot(x * 0.8f - side * 0.1f, z * 0.62f) with { Facing = roof.Top })));
        stage.AddPoints(SpawnPoints.FirstHill | SpawnPoints.NextHill, cabin.Spot(side * -0.3f, -0.5f));
        stage.Bases(roof.Spot(side * -0.6f));
        var chest = at + new Vector3(side * 1.45f, Chest, 1.3f);
        stage.ClimbLink(at + new Vector3(side * 1.45f, 0, -0.05f), chest);
        stage.ClimbLink(chest, at + new Vector3(side * 0.2f, Roof, 1.3f));
        stage.Toy(LiftLuggage.Suitcase, at: at + new Vector3(side * 1.5f, 0, -1), turn: 75);
        stage.Toy(LiftLuggage.PotPlant, at: at + new Vector3(-side * 1.1f, 0, 1.3f));
    }

    public Elevators_Car Logic { get; }

    /// <summary>Warns that the cables are about to break. Call it in play.</summary>
    public void Groan()
    {
        car.Rattle();
        MachineSounds.Play("plank-creak-1", car.Transform.Position, 0.6f, 0.7f);
    }

    /// <summary>A range along x, given by its distances from the middle outwards.</summary>
    Interval Out(float start, float end) => (side * start, side * end);

    /// <summary>Builds the cabin and returns its floor.</summary>
    Piece Cabin()
    {
        var tin = Stuff.Tin.Dyed(paint);
        var floor = car.Floor("Floor", Wide, Deep, top: 0, tin, thick: 0.3f);
        car.Block("Carpet", Wide - 0.2f, (0, 0.015f), Deep - 0.3f, Stuff.Felt.Dyed(Butter).Glowing(0.35f).Printed(Print.Checks(Apricot, 0.5f).On(Faces.Top)))
            .Scenery();
        car.Block("Back", Wide, (0, Roof - 0.2f), (Deep - Wall, Deep), Stuff.Plastic.Dyed(Butter).Glowing(0.5f)
            .Printed(Print.Stripes(Cream, 0.25f))).Target(false);
        car.Block("Sill", Out(-Wide, Wall - Wide), (0, Sill), Deep, Strips.Of(Ochre)).Target(false);
        foreach (var y in (float[])[0, Roof])
            car.Block("Step", Out(-Wide - 0.5f, 0.01f - Wide), (y - 0.2f, y), (0.25f - Deep, y == 0 ? Deep - 0.25f : GateAt + Gate), Strips.Of(Ochre));
        car.Floor("Chest", Out(HatchX, Wide - Wall), (HatchZ - 0.2f, Deep - Wall), Chest, Stuff.Wood.Dyed(Cocoa), thick: Chest);
        Lattice(car, Out(Wide - Wall, Wide), (0, Roof), Deep, paint);
        // The lattice begins at head height: between two walls nobody would get down from the chest again.
        Lattice(car, Out(HatchX - Wall / 2, HatchX + 0.02f), (Chest + 1.6f, Roof), (HatchZ, Deep - Wall), Ochre);
        car.Mirror(x =>
        {
            car.Mirror(z => car.Block("Post", (x * (Wide - 0.22f), x * (Wide + 0.02f)), (-0.35f, Roof), (z * (Deep - 0.22f), z * (Deep + 0.02f)),
                Strips.Of(paint)).Target(false));
            // The front is of glass, since bars would hide the players.
            car.Block("Front", (x * LiftFittings.Doorway, x * Wide), (0, Roof - 0.2f), (-Deep, 0.06f - Deep), Stuff.Glass.Dyed(Sky.WithAlpha(0.1f))).Shadowless();
        });
        return floor;
    }

    Piece Top()
    {
        var top = car.Group("Roof").Fades();
        var plate = Stuff.Tin.Dyed(Cream).Printed(Print.Dots(Sand, 0.9f, 0.3f).On(Faces.Top));
        var ground = top.Floor("Plate", Wide, (-Deep, HatchZ), Roof, plate, thick: 0.2f);
        top.Floor("Plate", Out(-Wide, HatchX), (HatchZ, Deep), Roof, plate, thick: 0.2f);
        top.Block("Hatch edge", Out(HatchX, Wide), (Roof - 0.1f, Roof + 0.01f), (HatchZ - 0.18f, HatchZ + 0.01f), Stuff.Tin.Dyed(Ochre)).Scenery();
        top.Block("Lintel", Wide + 0.03f, (Roof - 0.32f, Roof + 0.02f), (-Deep - 0.04f, 0.04f - Deep), Strips.Of(paint)).Scenery();
        car.Mirror(z => Railing(Wide, (z * (Deep - Wall), z * Deep)));
        Railing(Out(Wide - Wall, Wide), Deep);
        Railing(Out(-Wide, Wall - Wide), (GateAt + Gate, Deep));
        car.Block("Sill", Out(-Wide, Wall - Wide), (Roof, Roof + Sill), (-Deep, GateAt + Gate), Strips.Of(Ochre)).Target(false);
        return ground;
    }

    /// <summary>Adds a railing. It is no part of the roof, which would fade under the feet of whoever stands behind the railing.</summary>
    void Railing(Interval x, Interval z)
    {
        car.Block("Railing", x, (Roof - 0.2f, Roof + Rail), z, Stuff.Tin).Target(false).Unseen();
        var (start, end) = Ends(x, z);
        car.Show("Strips", default, () =>
        {
            var strips = new StuffSet().Strip(paint, start with { Y = Roof + Rail - 0.09f }, end with { Y = Roof + Rail - 0.09f }, 0.2f)
                .Rod(Stuff.Steel, 0.02f, start with { Y = Roof + Rail / 2 }, end with { Y = Roof + Rail / 2 });
            foreach (var post in Spots.Row((int)Vector3.Distance(start, end) + 1, start, end).Points)
                strips.Rod(Stuff.Steel, 0.025f, post with { Y = Roof - 0.2f }, post with { Y = Roof + Rail });
            return strips;
        }).Merged();
    }

    /// <summary>Builds a wall of crossed strips.</summary>
    static void Lattice(Piece on, Interval x, Interval y, Interval z, Colour paint)
    {
        on.Block("Lattice", x, y, z, Stuff.Tin).Unseen();
        var (start, end) = Ends(x, z);
        on.Show("Strips", default, () => Strips.Lattice(paint, start with { Y = y.From }, end with { Y = y.To }, cell: 1, width: 0.12f)).Merged();
    }

    /// <summary>The two ends of a thin wall's middle line.</summary>
    static (Vector3, Vector3) Ends(Interval x, Interval z) =>
        x.Length > z.Length ? (new(x.From, 0, z.Middle), new(x.To, 0, z.Middle)) : (new(x.Middle, 0, z.From), new(x.Middle, 0, z.To));

    (Body Root, Elevators_Cable[] Links) Hang(Vector3 eye, Elevators_Cable.Side which)
    {
        var strand = new Strand(Stuff.Yarn.Dyed(Cream)) { Fibres = Apricot, SnapsSilently = true };
        var root = stage.Ball("Cable root", eye + Vector3.UnitY * Cable, 0.17f, Stuff.Steel.Dyed(Ochre));
        root.Rod("Cable", default, Vector3.UnitY * 40, strand.Radius, strand.Stuff).Scenery().Shadowless();
        car.Ball("Eye", car.Transform.PointToLocal(eye), 0.22f, Stuff.Steel.Dyed(Ochre)).Scenery();
        List<Elevators_Cable> links = [];
        stage.Chain(new(root.Transform.Position, root.Driven().Body), new(eye, car.Body), count: 3, linkMass: 50, strand, (link, _) =>
        {
            var cable = link.Add<Elevators_Cable>(made =>
            {
                made.car = Logic;
                made.side = which;
                made.Health = Health;
            });
            // The last sound is never picked, so one of them is added twice.
            cable.breakSound = Application.Headless ? new AudioClip[4] : [.. SoundContent.Clips("snap"), SoundContent.Clip("snap-1")!];
            links.Add(cable);
            return () => cable.Health / Health;
        });
        return (root.Body, [.. links]);
    }
}
