/*
 * Builds the visible shell of the wind machine on a stage. Build is the entry: it raises the walls
 * and the air intake, then gives both sides a housing, a sign, struts and gears, and ends with the
 * column and the backdrop. Walls leaves gaps in the back wall that Mouth and Porthole cover, so
 * the rows and columns there must agree with the place that Build hands to Mouth. Glimmer turns a
 * height into a wall colour and Paint writes it into the vertices, so that separate plates shade
 * as one wall. Build uses neither Light nor LollyStick, which are for outside callers.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Vents;

namespace KZ.Content;

/// <summary>The scenery of the wind machine: its tin walls, its key, its lamps, and the penguins at its portholes.</summary>
static class VentsScenery
{
    /// <summary>The width of a wall's staves, and the height of the machine's bottom.</summary>
    const float Stave = 2.7f, Bottom = -16.3f;

    /// <summary>
    /// Columns counts the staves on either side of the middle one, so the back wall has 2 * 5 + 1 =
    /// 11 of them and is 29.7 wide. Seven rows make 18.9, so the walls end at -16.3 + 18.9 = 2.6.
    /// </summary>
    const int Columns = 5, Rows = 7;

    /// <summary>The colours of the walls at the lamps, and far above them.</summary>
    static readonly Colour Lit = new(0.22f, 0.58f, 0.58f), Dim = new(0.06f, 0.13f, 0.22f);

    /// <summary>
    /// The with expression works on a copy of the window preset, so values that are not named here
    /// keep what that preset gives them.
    /// </summary>
    public static LightPreset Light => LightPreset.Window with
    {
        Sun = new(1, 0.94f, 0.84f),
        SunStrength = 1.5f,
        SunElevation = 50,
        SunAzimuth = 32,
        AmbientSky = new(0.42f, 0.50f, 0.62f),
        AmbientSides = new(0.40f, 0.52f, 0.60f),
        AmbientGround = new(0.50f, 0.86f, 0.78f),
        Zenith = new(0.04f, 0.09f, 0.16f),
        Horizon = new(0.08f, 0.18f, 0.26f),
        Fog = new(0.07f, 0.16f, 0.24f),
        FogDistance = 130,
        Vignette = 0.26f,
    };

    /// <summary>The logo on the machine: three curls of wind.</summary>
    public static Print Gust => Print.Picture("Gust", static sheet =>
    {
        // The curl's centre lies 0.2 above the stroke and its radius is 0.2, so the arc meets the
        // end of the stroke at its lowest point, -90 degrees.
        foreach (var (y, end) in ((float, float)[])[(0.3f, 0.1f), (-0.05f, 0.55f), (-0.6f, 0.2f)])
            sheet.Line([new(-0.75f, y), new(end, y)], 0.1f, Cream).Arc(new(end, y + 0.2f), 0.2f, -90, 170, 0.1f, Cream);
    }).On(Faces.Sides);

    /// <summary>
    /// Needs at least two fans: the first belongs to the side at negative x, the second to the side
    /// at positive x.
    /// </summary>
    public static void Build(Stage stage, Fan[] fans)
    {
        Walls(stage);
        // This is the middle of row 5, counted from 0, and so the centre of the gap that Walls
        // leaves in rows 4 to 6. If one moves, the other must follow.
        Mouth(stage, new(0, Bottom + 5.5f * Stave, BackZ));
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
        // It starts 0.02 below Top and is 0.028 thick, so it stands 0.008 proud and does not
        // flicker against a surface at Top.
        stage.Cylinder("Rosette", new(0, Top - 0.02f, 0), 1.15f, 0.028f, Stuff.Tin.Dyed(Mint).Printed(Gust.On(Faces.Top)));
        // The height equals the underside of the base block in Walls, so change the two together.
        Backdrops.Nursery(Bottom - 1.2f, clear: 17);
    }

    /// <summary>Draws a plank as a lolly stick, round at its ends and stained where the lolly was.</summary>
    public static void LollyStick(Piece plank, int number)
    {
        // A corner radius of 0.37 on a width of 0.79 leaves almost no straight edge at the ends,
        // which makes them round.
        var stick = Outline.Rounded(Outline.Rectangle(0.79f, plank.Bounds.Size.Z + 0.16f), 0.37f, 6);
        var stain = Outline.Rounded(Outline.Rectangle(0.66f, 0.8f), 0.3f, 6);
        plank.Extrusion("Stick", default, stick, 0.15f, Stuff.Wood.Dyed(Beech.Toned(number % 2 == 0 ? 1.08f : 1))).Turned(90, 0, 0)
            .Scenery();
        // The dye repeats after three planks, while tone and stained end alternate after two, so a
        // look comes back after six.
        var dye = Colour.Lerp(Beech, number % 3 == 0 ? Rose : number % 3 == 1 ? Moss : Lilac, 0.6f);
        plank.Extrusion("Stain", new(0, 0.07f, number % 2 == 0 ? 0.8f : -0.8f), stain, 0.02f, Stuff.Wood.Dyed(dye)).Turned(90, 0, 0)
            .Scenery();
    }

    static void Walls(Stage stage)
    {
        var walls = stage.Group("Walls").Merged();
        List<Seat> seats = [];
        for (var column = -Columns; column <= Columns; column++)
        {
            // Here from is the lowest row not yet covered. Plates are as tall as they can be and
            // are cut only where a gap begins.
            for (int row = 0, from = 0; row <= Rows; row++)
            {
                var porthole = (Math.Abs(column), row) is (3, 4) or (4, 6);
                // Goes on only at a gap or at the top. Column 3 stops at row 4 for a plate over
                // rows 0 to 3, then at 7 for one over rows 5 and 6. Columns -1 to 1 stop at rows
                // 4, 5 and 6, which leaves the square hole for the mouth.
                if (row < Rows && !porthole && (Math.Abs(column) > 1 || row < 4)) continue;
                Plate(new(column * Stave, 0, BackZ + 0.15f), new(Stave, 0, 0.3f), from, row);
                if (porthole) seats.Add(Porthole(walls, new(column * Stave, Bottom + (row + 0.5f) * Stave, BackZ + 0.15f)));
                from = row + 1;
            }
        }
        for (var column = 0; column < 4; column++)
        {
            // The plates are 0.3 thick and centred 0.15 beyond EndX, so their inner faces lie
            // exactly at EndX.
            foreach (var side in (float[])[-1, 1])
                Plate(new(side * (EndX + 0.15f), 0, BackZ - (column + 0.5f) * Stave), new(0.3f, 0, Stave), 0, Rows);
        }
        var brass = Stuff.Tin.Dyed(Ochre);
        var front = BackZ - 4 * Stave;
        var top = Bottom + Rows * Stave;
        walls.Tube("Rim", 0.35f, brass, new(-EndX, top, BackZ), new(0, top, BackZ), new(EndX, top, BackZ));
        walls.Mirror(side =>
        {
            walls.Rod("Rim", new(side * EndX, top, BackZ), new(side * EndX, top, front), 0.35f, brass);
            walls.Rod("Rim", new(side * EndX, top, front), new(side * EndX, Bottom, front), 0.35f, brass);
        });
        walls.Block("Base", EndX + 0.8f, (Bottom - 1.2f, Bottom), (front - 1, BackZ + 0.8f), Stuff.Tin.Dyed(Teal.Toned(0.6f)).Scaled(2));
        walls.Shadowless();
        Onlookers.Seat(seats, Animal.Penguin);

        void Plate(Vector3 at, Vector3 size, int from, int to)
        {
            // Neighbouring gaps, or a gap in the top row, leave no rows between them, and a plate
            // of no height must not be built.
            if (to <= from) return;
            (at.Y, size.Y) = (Bottom + (from + to) * Stave / 2, (to - from) * Stave);
            // Vertices are relative to the plate, so its own height is added before the colour is
            // looked up. That needs at.Y to be set first, as above.
            walls.Shape("Plate", at, () => Paint(MeshKit.Box(size, 0.06f), spot => Glimmer(at.Y + spot.Y)), Stuff.Plastic);
        }
    }

    /// <summary>The colour of the walls at a height, as the lamps below light them.</summary>
    static Colour Glimmer(float y) => Colour.Lerp(Lit, Dim, (y - Bottom) / (Rows * Stave));

    /// <summary>
    /// Changes the mesh it is given and returns the same one, so do not pass a mesh that something
    /// else shares.
    /// </summary>
    static Mesh Paint(Mesh mesh, Converter<Vector3, Colour> colour)
    {
        mesh.Colours = Array.ConvertAll(mesh.Positions, colour);
        return mesh;
    }

    /// <summary>Builds the air intake: a slow fan before the evening sky, and the key that winds up the machine.</summary>
    static void Mouth(Stage stage, Vector3 at)
    {
        const float radius = 3.4f, depth = 3.2f;
        var mouth = stage.Group("Mouth", at, new(-90, 0, 0));
        // The group is tipped by -90 degrees, so local Z is height and negative Y leads in behind
        // the wall. The flange's radius of 5.8 covers the corners of the 8.1 wide hole, which are
        // 5.73 from its centre. Just the innermost ring is apricot, so the colour blends along the
        // throat.
        mouth.Shape("Throat", default, () => Paint(
            MeshKit.Lathe([new(5.8f, -0.2f), new(5.8f, -0.05f), new(radius, -0.05f), new(radius, -0.06f), new(radius, -depth)], 48),
            spot => spot.Y > -depth ? Glimmer(at.Y + spot.Z) : Apricot), Stuff.Plastic);
        mouth.Shape("Lip", default, static () => MeshKit.Ring(radius + 0.1f, 0.26f, 48), Stuff.Steel.Dyed(Ochre));
        mouth.Cylinder("Evening", new(0, -depth - 0.2f, 0), radius + 0.1f, 0.2f, Stuff.Paper.Dyed(Apricot.Toned(0.8f)).Glowing(0.3f));
        mouth.Shadowless();

        var fan = stage.Group("Slow fan", at + Vector3.UnitZ * 1.6f).With<Turning>(static turning => turning.Speed = new(0, 0, -14));
        // The far corner at (1.25, 3.15) is 3.39 from the axle, barely within the throat's 3.4, so
        // a wider blade would cut into it.
        var blade = Outline.Rounded([new(-0.3f, 0.3f), new(0.3f, 0.3f), new(1.25f, radius - 0.25f), new(-0.9f, radius - 0.25f)], 0.35f);
        for (var i = 0; i < 6; i++) fan.Extrusion("Blade", default, blade, 0.1f, Stuff.Tin.Dyed(Dim)).Turned(0, 0, i * 60);
        fan.Shadowless();
        WindUpKey(stage.Group("Key", at + Vector3.UnitZ * 1.2f));

        stage.Group("Light", at - new Vector3(0, 1, 2.5f)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = new Colour(1, 0.72f, 0.45f);
            lamp.Range = 12;
            lamp.Intensity = 9;
        });
        // At -90 degrees the beam would run level out of the wall; the further 22 tip it down into
        // the machine.
        LightCone.Add(stage.Group("Beam", at, new(-112, 0, 0)), radius * 0.9f, 5, 10, Apricot.WithAlpha(0.2f));
    }

    /// <summary>Builds a porthole, and returns the seat behind it.</summary>
    static Seat Porthole(Site wall, Vector3 at)
    {
        // The gap is a square of 2.7, whose corners are 1.91 from the centre, so an outer radius
        // of 1.95 just hides them.
        wall.Shape("Flange", at, static () => MeshKit.Lathe([new(1.25f, 0), new(1.95f, 0), new(1.95f, 0.2f), new(1.25f, 0.2f),
            new(1.25f, 0)], 32),
            Stuff.Tin.Dyed(Mint)).Turned(-90, 0, 0);
        wall.Shape("Ring", at - Vector3.UnitZ * 0.25f, static () => MeshKit.Ring(1.3f, 0.16f), Stuff.Steel.Dyed(Ochre)).Turned(90, 0, 0);
        for (var i = 0; i < 10; i++)
            wall.Ball("Bolt", at + Vector3.Transform(new(0, 1.7f, -0.2f), Maths.FromEuler(0, 0, i * 36)), 0.09f, Stuff.Steel);
        wall.Block("Evening", at + new Vector3(0, -4.5f, 3), new(7, 6, 0.1f), Stuff.Paper.Dyed(Apricot).Glowing(0.5f));
        // The seat is 1.5 behind the wall, between the porthole and the glowing evening sheet at
        // 3.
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

    /// <summary>Builds the ring round a pinwheel, and the lamp that shines up through it.</summary>
    static void Housing(Stage stage, Vector3 hub)
    {
        const float radius = FanRadius + 0.25f;
        // The last point repeats the first, which closes the profile into a solid ring. The inner
        // radius leaves the pinwheel 0.25 of room.
        stage.Lathe("Housing", hub, Stuff.Tin.Dangerous(), new(radius, -0.6f), new(radius + 0.35f, -0.6f), new(radius + 0.35f, 0.4f),
            new(radius, 0.4f), new(radius, -0.6f));
        stage.Cylinder("Lamp", hub - Vector3.UnitY * 1.1f, radius + 0.1f, 0.3f, Stuff.Felt.Dyed(Teal).Glowing(1.3f)).Shadowless();
        stage.Rod("Arm", hub + new Vector3(0, -0.4f, radius + 0.3f), hub + new Vector3(0, -0.4f, BackZ), 0.3f, Stuff.Tin.Dyed(Ochre));
        LightCone.Add(stage.Group("Beam", hub), radius, radius * 1.35f, 11, new(0.6f, 1, 0.88f, 0.24f));
        stage.Group("Light", hub + new Vector3(0, 3, 0.5f)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = new Colour(0.7f, 1, 0.9f);
            lamp.Range = 14;
            lamp.Intensity = 20;
        });
    }

    static void Arrows(Stage stage, float x, Fan fan)
    {
        var chevron =
            Outline.Rounded([new(0, 0.5f), new(-0.8f, -0.15f), new(-0.8f, -0.6f), new(0, 0), new(0.8f, -0.6f), new(0.8f, -0.15f)], 0.08f);
        stage.Block("Sign", (x - 1.15f, x + 1.15f), (Top - 1.5f, Top + 3.1f), (BackZ - 0.3f, BackZ), Stuff.Tin.Dyed(Navy.Toned(0.7f)));
        // The row runs upwards because WindArrows expects its arrows from the lowest to the
        // highest. They sit 0.05 in front of the sign.
        var arrows = stage.Row(4, new(x, Top - 0.65f, BackZ - 0.35f), new(x, Top + 2.3f, BackZ - 0.35f), (at, _) =>
            stage.Extrusion("Arrow", at, chevron, 0.14f, Stuff.Plastic.Dyed(Ink)).Shadowless().Renderer());
        stage.Group("Arrows").Add<WindArrows>(signs => (signs.Fan, signs.Arrows) = (fan, arrows));
    }

    /// <summary>
    /// The mirror's sign serves directly as z, so each side gets one strut at -1 and one at 1.
    /// </summary>
    static void Struts(Stage stage, float side) => stage.Mirror(front =>
        stage.Rod("Strut", new(side * 9.2f, Top - 1.2f, front), new(side * EndX, Top - 5.5f, front), 0.16f, Stuff.Steel.Dyed(Ochre)));

    /// <summary>Adds two gear wheels, low on the back wall.</summary>
    static void Gears(Stage stage, float side)
    {
        // The wheels must mesh: 12 teeth * 20 equals 8 teeth * 30, with opposite signs, and the
        // centres are about 3.02 apart for radii of 1.8 and 1.2. Change teeth, speed and place
        // together.
        Gear(new(side * 11.9f, Hub + 0.6f, BackZ - 0.3f), 12, Ochre, side * 20);
        Gear(new(side * 9.55f, Hub - 1.3f, BackZ - 0.3f), 8, Coral, side * -30);

        void Gear(Vector3 at, int teeth, Colour dye, float speed)
        {
            var radius = teeth * 0.15f;
            // Four points make one tooth: two pushed out by 0.18, then two pulled in by as much.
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
