using static KZ.Content.Dyes;
using static KZ.Content.Vents;

namespace KZ.Content;

/// <summary>What is only seen of the wind machine: its tin walls, its key, its lamps, and the penguins at its portholes.</summary>
static class VentsScenery
{
    /// <summary>The side of a wall's plates, and the bottom of the machine.</summary>
    const float Plate = 2.7f, Bottom = -16.3f;

    const int Columns = 5, Rows = 7;

    public static Hour Light => Hour.Window with
    {
        Sun = new(1, 0.98f, 0.93f),
        Strength = 1.4f,
        Height = 52,
        From = 24,
        Above = new(0.46f, 0.57f, 0.66f),
        Around = new(0.44f, 0.58f, 0.63f),
        Below = new(0.62f, 0.82f, 0.76f),
        Zenith = new(0.08f, 0.17f, 0.24f),
        Horizon = new(0.14f, 0.30f, 0.36f),
        Fog = new(0.13f, 0.28f, 0.34f),
        FogDistance = 130,
        Vignette = 0.24f,
    };

    /// <summary>The maker's mark: three curls of wind.</summary>
    public static Print Gust => Print.Picture("Gust", static sheet =>
    {
        foreach (var (y, end) in ((float, float)[])[(0.3f, 0.1f), (-0.05f, 0.55f), (-0.6f, 0.2f)])
            sheet.Line([new(-0.75f, y), new(end, y)], 0.1f, Cream).Arc(new(end, y + 0.2f), 0.2f, -90, 170, 0.1f, Cream);
    }).On(Faces.Sides);

    public static void Build(Stage stage, Fan[] fans)
    {
        Walls(stage);
        WindUpKey(stage.Group("Key", new(0, Top + 0.6f, BackZ)));
        stage.Mirror(side =>
        {
            Housing(stage, new(side * FanX, Hub, 0));
            Arrows(stage, side * FanX, fans[side < 0 ? 0 : 1]);
            Struts(stage, side);
            Gears(stage, side);
        });
        stage.Cylinder("Column", new(0, Bottom, 0), 0.45f, Top - 1 - Bottom,
            Stuff.Tin.Dyed(Cream).Printed(Print.Stripes(Teal, 0.4f, slant: 60)));
        stage.Cylinder("Capital", new(0, Top - 2, 0), 0.5f, 0.85f, Stuff.Tin.Dyed(Ochre), top: 1.6f);
        stage.Cylinder("Rosette", new(0, Top - 0.02f, 0), 1.15f, 0.028f, Stuff.Tin.Dyed(Mint).Printed(Gust.On(Faces.Top)));
        Backdrops.Nursery(Bottom - 1.2f, clear: 17);
    }

    /// <summary>The look of a plank: round at its ends, and stained where the lolly was.</summary>
    public static void LollyStick(Piece plank, int number)
    {
        var stick = Outline.Rounded(Outline.Rectangle(0.79f, plank.Bounds.Size.Z + 0.16f), 0.37f, 6);
        var stain = Outline.Rounded(Outline.Rectangle(0.66f, 0.8f), 0.3f, 6);
        plank.Extrusion("Stick", default, stick, 0.15f, Stuff.Wood.Dyed(Beech.Toned(number % 2 == 0 ? 1.08f : 1))).Turned(90, 0, 0)
            .Scenery();
        var dye = Colour.Lerp(Beech, number % 3 == 0 ? Rose : number % 3 == 1 ? Moss : Lilac, 0.6f);
        plank.Extrusion("Stain", new(0, 0.07f, number % 2 == 0 ? 0.8f : -0.8f), stain, 0.02f, Stuff.Wood.Dyed(dye)).Turned(90, 0, 0)
            .Scenery();
    }

    static Stuff PlateOf(int column, int row) =>
        Stuff.Tin.Dyed((column + row) % 2 == 0 ? new(0.14f, 0.42f, 0.46f) : new(0.12f, 0.37f, 0.42f)).Scaled(0.55f);

    static void Walls(Stage stage)
    {
        var walls = stage.Group("Walls").Merged();
        List<Seat> seats = [];
        for (var row = 0; row < Rows; row++)
        {
            var y = Bottom + row * Plate;
            for (var column = -Columns; column <= Columns; column++)
            {
                var foot = new Vector3(column * Plate, y, BackZ + 0.15f);
                if ((Math.Abs(column), row) is (3, 4) or (4, 6) or (1, 5)) seats.Add(Porthole(walls, foot + Vector3.UnitY * (Plate / 2)));
                else walls.Block("Plate", foot, new(Plate, Plate, 0.3f), PlateOf(column, row));
            }
            for (var column = 0; column < 4; column++)
            {
                foreach (var side in (float[])[-1, 1])
                    walls.Block("Plate", new(side * (EndX + 0.15f), y, BackZ - (column + 0.5f) * Plate), new(0.3f, Plate, Plate),
                        PlateOf(column, row));
            }
        }
        var (brass, front, top) = (Stuff.Tin.Dyed(Ochre), BackZ - 4 * Plate, Bottom + Rows * Plate);
        walls.Tube("Rim", 0.35f, brass, new(-EndX, top, BackZ), new(0, top, BackZ), new(EndX, top, BackZ));
        walls.Mirror(side =>
        {
            walls.Rod("Rim", new(side * EndX, top, BackZ), new(side * EndX, top, front), 0.35f, brass);
            walls.Rod("Rim", new(side * EndX, top, front), new(side * EndX, Bottom, front), 0.35f, brass);
        });
        walls.Block("Base", EndX + 0.8f, (Bottom - 1.2f, Bottom), (front - 1, BackZ + 0.8f), Stuff.Tin.Dyed(Teal.Toned(0.6f)).Scaled(2));
        walls.Shadowless();
        Onlookers.Seat(seats, Animal.Penguin);
    }

    /// <summary>Gives the seat behind it.</summary>
    static Seat Porthole(Site wall, Vector3 at)
    {
        wall.Shape("Flange", at, static () => MeshKit.Lathe([new(1.25f, 0), new(1.95f, 0), new(1.95f, 0.2f), new(1.25f, 0.2f),
            new(1.25f, 0)], 32),
            Stuff.Tin.Dyed(Mint)).Turned(-90, 0, 0);
        wall.Shape("Ring", at - Vector3.UnitZ * 0.25f, static () => MeshKit.Ring(1.3f, 0.16f), Stuff.Steel.Dyed(Ochre)).Turned(90, 0, 0);
        for (var i = 0; i < 10; i++)
            wall.Ball("Bolt", at + Vector3.Transform(new(0, 1.7f, -0.2f), Maths.FromEuler(0, 0, i * 36)), 0.09f, Stuff.Steel);
        wall.Block("Daylight", at + new Vector3(0, -4.5f, 3), new(7, 6, 0.1f), Stuff.Paper.Dyed(Sky).Glowing(0.7f));
        return new Seat(at + new Vector3(0, -2.6f, 1.5f), 3.6f, at with { Z = -20 });
    }

    static void WindUpKey(Piece key)
    {
        var brass = Stuff.Steel.Dyed(Butter);
        key.Cylinder("Boss", new(0, -0.15f, -0.1f), 0.8f, 0.3f, Stuff.Tin.Dyed(Coral)).Turned(90, 0, 0);
        key.Rod("Stem", default, new(0, 0, -1.5f), 0.2f, brass);
        key.Mirror(side => key.Shape("Bow", new(side * 0.8f, 0, -1.6f), static () => MeshKit.Ring(0.62f, 0.22f), brass).Turned(60, 0, 0));
        key.With<Turning>(static turning => turning.Speed = new Vector3(0, 0, -40));
    }

    /// <summary>The ring round a pinwheel, and the lamp that shines up through it.</summary>
    static void Housing(Stage stage, Vector3 hub)
    {
        const float radius = FanRadius + 0.25f;
        stage.Lathe("Housing", hub, Stuff.Tin.Dangerous(), new(radius, -0.6f), new(radius + 0.35f, -0.6f), new(radius + 0.35f, 0.4f),
            new(radius, 0.4f), new(radius, -0.6f));
        stage.Cylinder("Lamp", hub - Vector3.UnitY * 1.1f, radius + 0.1f, 0.3f, Stuff.Felt.Dyed(Teal).Glowing(1.3f)).Shadowless();
        stage.Rod("Arm", hub + new Vector3(0, -0.4f, radius + 0.3f), hub + new Vector3(0, -0.4f, BackZ), 0.3f, Stuff.Tin.Dyed(Ochre));
        stage.Group("Light", hub + new Vector3(0, 3, 0.5f)).Add<Light>(static lamp =>
            (lamp.Kind, lamp.Colour, lamp.Range, lamp.Intensity) = (LightKind.Point, new Colour(0.7f, 1, 0.9f), 14, 20));
    }

    static void Arrows(Stage stage, float x, Fan fan)
    {
        var chevron =
            Outline.Rounded([new(0, 0.5f), new(-0.8f, -0.15f), new(-0.8f, -0.6f), new(0, 0), new(0.8f, -0.6f), new(0.8f, -0.15f)], 0.08f);
        stage.Block("Sign", (x - 1.15f, x + 1.15f), (Top - 1.5f, Top + 3.1f), (BackZ - 0.3f, BackZ), Stuff.Tin.Dyed(Navy.Toned(0.7f)));
        var arrows = stage.Row(4, new(x, Top - 0.65f, BackZ - 0.35f), new(x, Top + 2.3f, BackZ - 0.35f), (at, _) =>
            stage.Extrusion("Arrow", at, chevron, 0.14f, Stuff.Plastic.Dyed(Ink)).Shadowless().Renderer());
        stage.Group("Arrows").Add<WindArrows>(signs => (signs.Fan, signs.Arrows) = (fan, arrows));
    }

    static void Struts(Stage stage, float side) => stage.Mirror(front =>
        stage.Rod("Strut", new(side * 9.2f, Top - 1.2f, front), new(side * EndX, Top - 5.5f, front), 0.16f, Stuff.Steel.Dyed(Ochre)));

    /// <summary>Two wheels of the clockwork, low on the back wall.</summary>
    static void Gears(Stage stage, float side)
    {
        Gear(new(side * 11.9f, Hub + 0.6f, BackZ - 0.3f), 12, Ochre, side * 20);
        Gear(new(side * 9.55f, Hub - 1.3f, BackZ - 0.3f), 8, Coral, side * -30);

        void Gear(Vector3 at, int teeth, Colour dye, float speed)
        {
            var radius = teeth * 0.15f;
            Vector2[] rim =
            [
                .. Outline.Circle(1, teeth * 4).Select((way, i) => way * (radius + (i % 4 < 2 ? 0.18f : -0.18f))),
            ];
            var gear = stage.Group("Gear", at).With<Turning>(turning => turning.Speed = new Vector3(0, 0, speed));
            gear.Extrusion("Wheel", default, rim, 0.25f, Stuff.Tin.Dyed(dye));
            gear.Ball("Pin", new(0, 0, -0.1f), 0.3f, Stuff.Steel);
        }
    }
}
