using KZ.Stages.Train;
using static KZ.Content.CircusTrain;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The parts of the circus train. The origin of a car's frame is on the ground under its middle.</summary>
static class RollingStock
{
    const float WheelRadius = 0.68f, BoardHeight = 0.6f;

    public static Vector3 CabRoof => new(0, DeckTop + 1.85f, 0.55f);

    static Stuff Paint(Colour dye) => Stuff.Wood.Dyed(dye);
    static Stuff Brass => Stuff.Steel.Dyed(Butter);

    public static void Chassis(Piece car, Colour dye, bool hasGangway)
    {
        car.Floor("Deck", HalfWidth, HalfLength, DeckTop, Stuff.Planks, thick: 0.25f);
        car.Block("Frame", HalfWidth + 0.12f, (DeckTop - 0.6f, DeckTop - 0.2f), HalfLength - 0.1f, Paint(Navy)).Target(false);
        car.Block("Beam", 0.7f, (0.9f, DeckTop - 0.6f), HalfLength - 0.5f, Paint(Walnut)).Scenery();
        car.Mirror(side =>
        {
            var stars = Print.Shape(Outline.Star(5, 0.26f, 0.12f), Cream).Repeated(0.8f).On(Faces.Left | Faces.Right);
            car.Block("Board", (side * (HalfWidth - 0.1f), side * (HalfWidth + 0.06f)), (DeckTop - 0.2f, DeckTop + BoardHeight),
                HalfLength - 0.3f,
                Paint(dye).Printed(stars)).Target(false);
            car.Mirror(end =>
            {
                var foot = new Vector3(side * (HalfWidth - 0.05f), DeckTop, end * (HalfLength - 0.2f));
                car.Cylinder("Post", foot, 0.14f, 0.7f, Paint(Cream));
                car.Ball("Knob", foot + Vector3.UnitY * 0.8f, 0.18f, Paint(Butter));
            });
            car.Egg("Magnet", new(0, DeckTop - 0.6f, side * (HalfLength + 0.02f)), new(0.4f, 0.3f, 0.38f), Stuff.Steel).Scenery();
        });
        if (!hasGangway) return;

        // The gangway ends short of the car ahead, which swings towards it in curves.
        const float far = CarsApart - HalfLength - 0.12f;
        car.Floor("Gangway", 1.4f, (HalfLength, far), DeckTop, Stuff.Tin.Dangerous(), thick: 0.14f);
        car.Mirror(side => car.Rod("Handrail", new(side * 1.5f, DeckTop + 0.5f, HalfLength), new(side * 1.5f, DeckTop + 0.5f, far - 0.1f),
            0.07f, Brass));
    }

    public static void Wheels(Piece bogie, Colour dye) => bogie.VisualOnly(() =>
    {
        bogie.Block("Bolster", 1.1f, (-0.15f, 0.7f), 0.9f, Paint(Walnut));
        bogie.Mirror(end =>
        {
            var axle = bogie.Group("Axle", new(0, 0, end * 0.74f))
                .Animated(static (axle, seconds) => axle.LocalRotation = Maths.FromEuler(seconds * 620 % 360, 0, 0));
            axle.Mirror(side =>
            {
                Disc("Wheel", 1.3f, WheelRadius, 0.34f, Paint(dye));
                Disc("Face", 1.47f, WheelRadius * 0.72f, 0.06f, Paint(Cream));
                axle.Ball("Hub", new(side * 1.48f, 0, 0), 0.16f, Stuff.Steel);
                axle.Egg("Spot", new(side * 1.5f, end * 0.33f, 0), new(0.04f, 0.1f, 0.1f), Paint(Navy));

                void Disc(string name, float x, float radius, float thick, Stuff stuff) =>
                    axle.Cylinder(name, new(side * x, -thick / 2, 0), radius, thick, stuff).Turned(0, 0, 90);
            });
        });
        bogie.Mirror(side => Puffs(bogie.Group("Dust", new(side * 1.85f, -0.65f, 0), new(-5, 180, 0)), Cream.Toned(1.1f).WithAlpha(0.5f),
            rate: 6, size: 0.6f));
    });

    public static void Engine(Piece car)
    {
        const float top = DeckTop, boiler = top + 0.75f;
        var windows = Print.Picture("Cab windows", static wall => wall.Box(new(0, 0.3f), new(1.3f, 0.95f), Butter, 0.3f)
            .Box(new(0, 0.3f), new(1.1f, 0.76f), Navy, 0.24f).Arc(new(0, 0.2f), 0.36f, 105, 150, 0.07f, Frost)).On(Faces.Sides);
        var cab = car.Block("Cab", 1.25f, (top, CabRoof.Y - 0.2f), (-0.2f, 1.3f), Paint(Cherry).Printed(windows)).Fades();
        car.Floor("Cab roof", 1.3f, (-0.22f, 1.5f), CabRoof.Y, Paint(Navy), thick: 0.2f).Target();
        car.Floor("Coal box", (0.3f, 1.45f), (-1.1f, -0.2f), top + 0.7f, Paint(Pine), thick: 0.7f);
        car.Cylinder("Boiler", new(0, boiler - 1.2f, 2.45f), 1.05f, 2.4f, Paint(Pine)).Turned(90, 0, 0);
        car.Lathe("Funnel", new(0, boiler + 0.9f, 2.9f), Paint(Navy), new(0.3f, 0), new(0.32f, 0.6f), new(0.58f, 1.15f), new(0.5f, 1.4f),
            new(0, 1.4f));
        car.Ball("Dome", new(0, boiler + 1, 1.95f), 0.36f, Brass);
        car.VisualOnly(() =>
        {
            foreach (var z in (float[])[1.5f, 2.45f, 3.45f]) car.Cylinder("Band", new(0, boiler - 0.07f, z), 1.09f, 0.14f, Brass)
                .Turned(90, 0, 0);
            car.Egg("Smokebox", new(0, boiler, 3.62f), new(0.9f, 0.9f, 0.25f), Paint(Navy));
            car.Ball("Lamp", new(0, boiler + 0.1f, 3.85f), 0.26f, Stuff.Plastic.Dyed(Butter).Glowing());
            car.Extrusion("Cowcatcher", new(0, 1.15f, HalfLength), [new(-1.6f, 0), new(0, 1.3f), new(1.6f, 0)], 1.3f,
                Paint(Cherry).Printed(Print.Stripes(Cream, 0.2f).On(Faces.Sides))).Turned(90, 0, 0);
            Puffs(car.Group("Smoke", new(0, boiler + 2.3f, 2.9f), new(-17, 180, 0)), White.Toned(1.15f).WithAlpha(0.8f), rate: 16, size: 1.7f);
            Slipstream(car, ParticleMaterials.Dot, White.Toned(1.15f).WithAlpha(0.55f), rate: 26, size: 0.06f, trail: 0.16f);
            Slipstream(car, ParticleMaterials.Paper, Ochre, rate: 12, size: 0.2f, trail: 0);
            cab.LoopedSound("chuff-loop", 0.22f, running: true);
        });
    }

    public static void Cage(Piece car)
    {
        const float top = DeckTop, roof = top + 1.9f;
        (Interval X, Interval Z) pen = ((0.15f, 1.5f), 1.5f);
        car.Block("Cage", pen.X, (top, roof), pen.Z, Stuff.Wood).Unseen();
        car.Floor("Cage roof", (0.13f, 1.6f), 1.6f, roof + 0.22f, Paint(Cherry).Printed(Print.Border(Butter, 0.08f, 0.14f)), thick: 0.22f)
            .Target();
        car.VisualOnly(() =>
        {
            car.Block("Plinth", pen.X, (top, top + 0.22f), pen.Z, Paint(Cherry));
            car.Block("Back", (1.4f, 1.5f), (top, roof), pen.Z, Paint(Apricot).Printed(Print.Stripes(Cream, 0.25f)));
            car.Row(7, new(0.2f, top, -1.44f), new(0.2f, top, 1.44f), Bar);
            car.Mirror(end => car.Row(3, new(0.6f, top, end * 1.44f), new(1.4f, top, end * 1.44f), Bar));
            var at = car.Transform.Position + new Vector3(0.85f, top + 0.2f, 0);
            Onlookers.Seat([new Seat(at, 1.5f, at - Vector3.UnitX)], Animal.Lion).Transform.SetParent(car.Transform);
        });

        Piece Bar(Vector3 foot, int _) => car.Rod("Bar", foot, foot with { Y = roof }, 0.04f, Brass);
    }

    public static void Flat(Piece car) => car.VisualOnly(() =>
    {
        car.Block("Carpet", 1.1f, (DeckTop, DeckTop + 0.02f), 3, Stuff.Felt.Dyed(Rose).Printed(Print.Border(Cream, 0.08f, 0.2f)));
        Bunting(car);
    });

    public static void Tent(Piece car)
    {
        car.Block("Tailboard", HalfWidth - 0.15f, (DeckTop, DeckTop + BoardHeight), (-HalfLength, 0.15f - HalfLength), Paint(Lilac))
            .Target(false);
        var foot = new Vector3(0.3f, DeckTop, -2.2f);
        var tent = car.Cylinder("Tent", foot, 1.3f, 1.3f, Stuff.Canvas.Printed(Print.Stripes(Coral, 0.34f))).Fades();
        tent.Cylinder("Big top", new(0, 0.65f, 0), 1.45f, 1.1f, Stuff.Canvas.Dyed(Coral), top: 0.06f);
        car.VisualOnly(() =>
        {
            tent.Ring(14, new(0, 0.62f, 0), 1.4f, (at, i) =>
                tent.Egg("Scallop", at, new(0.3f, 0.22f, 0.05f), Stuff.Felt.Dyed(i % 2 == 0 ? Butter : Cream)));
            tent.Extrusion("Door", new(-0.9f, -0.65f, 0.93f), [new(-0.4f, 0), new(0, 1.05f), new(0.4f, 0)], 0.12f, Stuff.Felt.Dyed(Plum))
                .Turned(0, -44, 0);
            tent.Rod("Pole", new(0, 1.7f, 0), new(0, 2.3f, 0), 0.04f, Brass);
            tent.Extrusion("Pennant", new(0, 2.1f, 0), [new(0, -0.2f), new(0, 0.2f), new(0.9f, 0)], 0.03f, Stuff.Felt.Dyed(Teal))
                .Animated(static (flag, seconds) => flag.LocalRotation = Maths.FromEuler(0, 90 + 16 * MathF.Sin(seconds * 17), 0));
            Bunting(car);
        });
    }

    public static GameObject Drum(Colour dye) => Piece.Make("Drum", drum =>
    {
        drum.Cylinder("Shell", new(0, -0.24f, 0), 0.32f, 0.48f,
            Stuff.Tin.Dyed(dye).Printed(Print.Stripes(Cream, 0.1f, 30, 0.25f).On(Faces.Sides)));
        drum.Mirror(end => drum.Cylinder("Skin", new(0, end * 0.22f - 0.035f, 0), 0.345f, 0.07f, Stuff.Canvas).Scenery());
        drum.Toy(12);
    });

    /// <summary>
    /// Adds the sparks of a coupling that is about to break. The object exists on every machine, and is switched off until then.
    /// </summary>
    public static GameObject Sparks(Piece car, Vector3 hitch)
    {
        var sparks = car.Group("Sparks", hitch + Vector3.UnitY * 0.4f);
        sparks.VisualOnly(() =>
        {
            sparks.LoopedSound("coupling-rattle", 0.7f, running: true).loop = false;
            sparks.Mirror(side => sparks.Group("Shower", new(side * 1.3f, 0.2f, 0),
                new(-68, 180 - side * 50, 0)).Add<ParticleSystem>(static shower =>
            {
                shower.Loop = false;
                shower.Duration = TrainCar.BreakDelay;
                shower.Rate = 60;
                shower.Lifetime = (0.45f, 0.8f);
                shower.Shape = EmissionShape.Cone(32);
                shower.Speed = (6, 11);
                shower.Size = (0.3f, 0.65f);
                shower.Gravity = 0.8f;
                shower.SharedMaterial = ParticleMaterials.Star;
                shower.Colour = new(1, 0.92f, 0.4f);
                shower.OtherColour = new Colour(1, 0.5f, 0.15f);
                shower.Spin = (-400, 400);
                shower.SizeOverLife = Curve.Linear(0, 1, 1, 0.2f);
            }));
            sparks.Block("Glow", 1.42f, (0.1f, 0.17f), (-0.4f, 0.32f), Stuff.Tin.Dyed(Coral).Glowing()).Animated(static (glow, seconds) =>
                glow.LocalScale = new Vector3(seconds < TrainCar.BreakDelay && seconds * (2 + seconds * 0.6f) % 1 < 0.5f ? 1 : 0.01f));
        });
        sparks.Object.SetActive(false);
        return sparks.Object;
    }

    /// <summary>Lets the engine whistle two seconds before each curve, and the wall rumble where the landslide begins.</summary>
    public static void Whistles(Piece engine, TrackPool line)
    {
        TrackMover? announced = null;
        engine.Group("Whistle", CabRoof).Animated((whistle, _) =>
        {
            foreach (var piece in line.activeTrack)
            {
                if (piece == announced || piece.Transform.Position.Z - whistle.Position.Z is < 12 or > 24) continue;
                announced = piece;
                if (piece.Kind is TrackPool.Direction.Left or TrackPool.Direction.Right) MachineSounds.Play("train-whistle", whistle.Position);
                else if (piece.Kind != TrackPool.Direction.Straight) MachineSounds.Play("landslide-rumble", whistle.Position, 0.8f);
            }
        });
    }

    /// <summary>Hangs a string of pennants along the far side, which the wind blows back again and again.</summary>
    static void Bunting(Piece car)
    {
        const int pennants = 11;
        const float x = HalfWidth - 0.05f, reach = HalfLength - 0.2f;
        car.Mirror(end => car.Rod("Pole", new(x, DeckTop + 0.7f, end * reach), Sagging(end), 0.045f, Paint(Cream)));
        car.Tube("String", 0.02f, Stuff.Yarn.Dyed(Cream), Sagging(-1), Sagging(-0.5f), Sagging(0), Sagging(0.5f), Sagging(1));

        var flags = new StuffSet();
        var pennant = MeshKit.Extrude([new(-0.22f, 0), new(0.22f, 0), new(0.28f, -0.5f)], 0.02f, 0);
        for (var i = 0; i < pennants; i++) flags.Add(Stuff.Felt.Dyed(InTurn(i)), pennant, Sagging((2 * i + 1f) / pennants - 1), new(0, 90, 0));
        var (mesh, materials) = flags.Join("Bunting");
        mesh.BlendShapes = [new("Gust", [.. mesh.Positions.Select(Blown)], new Vector3[mesh.Positions.Length])];
        var bunting = car.Group("Bunting").Add<SkinnedRenderer>(look =>
        {
            look.Mesh = mesh;
            look.SharedMaterials = materials;
            look.ShadesGround = false;
        });
        bunting.GameObject.Add<TrainTracks>(wind => (wind.trackMesh, wind.trackBlendSpeed) = ([bunting], 520));

        static Vector3 Sagging(float along) => new(x, DeckTop + 2.1f + 0.5f * along * along, along * reach);

        static Vector3 Blown(Vector3 point) =>
            new Vector3(0.3f * MathF.Cos(point.Z * 5), 0.15f, -0.3f) * Math.Max(Sagging(point.Z / reach).Y - point.Y - 0.1f, 0);
    }

    /// <summary>Adds streaks or leaves that rush past the whole train.</summary>
    static void Slipstream(Piece engine, Material look, Colour colour, float rate, float size, float trail) =>
        engine.Group("Slipstream", new(0, 3.5f, -8), new(0, 180, 0)).Add<ParticleSystem>(air =>
        {
            air.SharedMaterial = look;
            air.Colour = colour;
            air.Shape = EmissionShape.Box(new(14, 6.5f, 50));
            air.Prewarm = true;
            air.Rate = rate;
            air.Speed = (13, 17);
            air.Size = size;
            air.Lifetime = 1.1f;
            air.TrailTime = trail;
            air.Spin = (-500, 500);
            air.SizeOverLife = new Curve(new(0, 0), new(0.2f, 1), new(0.8f, 1), new(1, 0));
        });

    /// <summary>Adds smoke or dust that stays behind with the canyon.</summary>
    static void Puffs(Piece from, Colour colour, float rate, float size) => from.Add<ParticleSystem>(puffs =>
    {
        puffs.SharedMaterial = ParticleMaterials.Puff;
        puffs.Colour = colour;
        puffs.Shape = EmissionShape.Cone(7);
        puffs.Prewarm = true;
        puffs.Rate = rate;
        puffs.Speed = (8, 10);
        puffs.Size = (size * 0.7f, size);
        puffs.Lifetime = (size * 0.7f, size);
        puffs.SizeOverLife = new Curve(new(0, 0.3f), new(0.45f, 1), new(1, 0));
    });
}
