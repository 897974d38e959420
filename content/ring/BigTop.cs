/*
 * Builds the surroundings of the fight; `Ring.Build` calls `Build` inside `VisualOnly`, once the
 * mat and the applause exist. The drum's spring needs the mat, and `Stands` adds its crowds to the
 * applause, whose `Cheer` and `DrumRoll` address them later. Heights are measured from `Ground`,
 * and angles start at the screen, where the seats leave a gap. `Ring` also reads the prints and
 * the light preset, for the mat and the stage.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Ring;

namespace KZ.Content;

/// <summary>The scenery of the circus: drum, sawdust, stands, tent, the screen's frame, and the lights.</summary>
static class BigTop
{
    /// <summary>
    /// `Ring.Build` makes its unseen floor and drum from these radii too, so a change here moves
    /// more than the scenery.
    /// </summary>
    public const float Radius = 31, DrumRadius = 4.7f;

    /// <summary>
    /// The radii of the sawdust ring and of the first seats; the degrees that the rows leave free on each side of the screen; the depth and
    /// rise of a row.
    /// </summary>
    const float Kerb = 11.5f, FirstRow = 14, Gap = 27, RowDepth = 2, RowRise = 1.1f;

    const int Rows = 4;

    static readonly Vector2[] FivePoints = Outline.Rounded(Outline.Star(5, 1, 0.48f), 0.06f, 2);

    public static LightPreset Light => LightPreset.Lamps with
    {
        SunStrength = 0.3f,
        SunElevation = 62,
        SunAzimuth = 20,
        Beam = 1.6f,
        BeamPlace = new(-2, 15, -8),
        AmbientSky = new(0.34f, 0.30f, 0.40f),
        AmbientSides = new(0.36f, 0.30f, 0.37f),
        Fog = new(0.15f, 0.07f, 0.13f),
        FogDistance = 95,
        Vignette = 0.3f,
    };

    public static Stuff Bulb => Stuff.Plastic.Dyed(Butter).Glowing();

    public static Print Star => Print.Picture("Ring mat", static mat => mat
        .Ground(Silver).Disc(default, 0.74f, Slate).Disc(default, 0.7f, Silver).Disc(default, 0.66f, White)
        .Fill(FivePoints, Coral, scale: 0.56f).Fill(FivePoints, Butter, scale: 0.42f)).On(Faces.Top);

    public static Print Valance =>
        Print.Picture("Ring star", static side => side.Fill(FivePoints, Butter, new(0, 0.2f), 0.5f)).Repeated(1.25f).On(Faces.Sides);

    public static void Build(Stage stage, Piece mat, Applause crowd)
    {
        Drum(stage, mat);
        Sawdust(stage);
        Stands(stage, crowd);
        Tent(stage.Group("Tent").Merged());
        Proscenium(stage);
        stage.Mirror(side => PopcornBox(stage, new(side * 9.3f, Ground, side < 0 ? 1.2f : 0.2f)));
        Colour[] gels = [new(1, 0.72f, 0.62f), new(1, 0.95f, 0.8f), new(0.68f, 0.84f, 1)];
        Vector3[] rigging = [new(-12, 10, 4), new(3, 14, -8), new(12, 10, 4)];
        // The index picks the place, the colour and the number by which a spot chooses its
        // bruiser, so both arrays need the same length.
        for (var i = 0; i < gels.Length; i++) FollowSpot.Add(stage.Group("Spot", rigging[i]), i, gels[i]);
    }

    /// <summary>Builds a toy drum with laces, and the spring inside it that lifts the mat at the end.</summary>
    static void Drum(Stage stage, Piece mat)
    {
        // Equals `Ground` + 1.39, the top of the unseen drum in `Ring.Build`; change the two
        // together.
        const float top = -1.21f;
        stage.Cylinder("Shell", new(0, Ground, 0), DrumRadius - 0.08f, top - Ground, Stuff.Wood.Dyed(Cream));
        foreach (var y in (float[])[Ground, top - 0.27f])
            stage.Cylinder("Hoop", new(0, y, 0), DrumRadius + 0.04f, 0.26f, Stuff.Wood.Dangerous(Faces.Sides));
        for (var i = 0; i < 32; i++)
            stage.Rod("Lace", Lace(i), Lace(i + 1), 0.06f, Stuff.Yarn.Dyed(Teal));

        // Forty-eight steps of 45 degrees make six turns, which narrow from 4.2 to about 0.5 while
        // they climb 4 units. The scale of 0.25 below brings that climb down to 1.
        Vector3[] turns = [.. Enumerable.Range(0, 49).Select(static i => Seats.PointAt(i * 45, 4.2f - i / 13f, i / 12f))];
        var coil = stage.Group("Spring", new(0, Ground, 0)).With<StretchedSpring>(coil => coil.Top = mat.Transform);
        coil.Tube("Coil", 0.2f, Stuff.Steel, turns).Scaled(1, 0.25f, 1).Transform.LocalPosition = Vector3.UnitY * 0.48f;

        // Even points lie low and odd ones high, which gives a zigzag. 32 steps of 11.25 degrees
        // make 360, so the last lace ends where the first began; an odd count would not close.
        static Vector3 Lace(int i) => Seats.PointAt(i * 11.25f, DrumRadius, i % 2 == 0 ? Ground + 0.25f : top - 0.27f);
    }

    static void Sawdust(Stage stage)
    {
        stage.Cylinder("Ground", new(0, Ground - 0.55f, 0), Radius + 1, 0.5f, Stuff.Felt.Dyed(Plum).Scaled(2)).Shadowless();
        stage.Cylinder("Sawdust", new(0, Ground - 0.5f, 0), Kerb, 0.5f, Stuff.Sand.Dyed(Honey)).Shadowless();
        // The circle is about 72.3 long, or 2.01 for each of 36 blocks; a width of 2.06 lets
        // neighbours overlap and hides gaps.
        stage.Ring(36, new(0, Ground, 0), Kerb, (foot, i) =>
            stage.Block("Kerb", foot, new(2.06f, 0.6f, 0.8f), Stuff.Wood.Dyed(i % 2 == 0 ? Cherry : Cream)));
    }

    static void Stands(Stage stage, Applause crowd)
    {
        const int benches = 26;
        const float each = (360 - 2 * Gap) / benches;
        for (var i = 0; i < benches * Rows; i++)
        {
            var row = i / benches;
            // For `i` = 27 both the row and the bench within it are 1, so the angle is 27 + 1.5 ×
            // 11.77, about 44.7 degrees. The half centres a bench in its share.
            var angle = Gap + (i % benches + 0.5f) * each;
            var away = FirstRow + row * RowDepth;
            // The width is the arc at the bench's outer edge, about 3.08 in the first row (15 ×
            // 11.77 degrees), so no gaps open at the back. The extra 0.01 on every other bench
            // keeps overlapping tops out of one plane.
            var size = new Vector3((away + RowDepth / 2) * each * Maths.ToRadians, 0.7f + row * RowRise + i % 2 * 0.01f, RowDepth);
            stage.Block("Bench", Seats.PointAt(angle, away, Ground), size, Stuff.Wood.Dyed(row % 2 == 0 ? Navy : Teal.Toned(0.8f)))
                .Turned(0, angle, 0).Shadowless();
        }
        // Takes the same first height of 0.7, row depth and rise as the benches; otherwise the
        // onlookers would float or sink.
        crowd.Stands.Add(Onlookers.Crowd(Seats.Rows(FirstRow, Ground + 0.7f, Rows, Gap, 360 - Gap, size: 2.1f, RowDepth, RowRise), shade: new(0.31f, 0.41f, 0.66f)));
        Seat[] boxes = [.. ((float[])[-36, 36, -68, 68]).Select(static angle => new Seat(Seats.PointAt(angle, 24.5f, Ground), 8.5f))];
        crowd.Stands.Add(Onlookers.Seat(boxes, Animal.Elephant, Animal.Lion, Animal.Giraffe, Animal.Bear));
    }

    static void Tent(Piece tent)
    {
        const int stripes = 56;
        const float wall = 13, width = MathF.Tau * Radius / stripes + 0.06f;
        tent.Ring(stripes, new(0, Ground, 0), Radius, (foot, i) =>
        {
            var canvas = Stuff.Canvas.Dyed(i % 2 == 0 ? Cherry : Cream).Scaled(3);
            var stripe = tent.Block("Wall", foot, new(width, wall, 0.2f), canvas);
            // The triangle starts upright and tilts by 60 degrees, which leaves it 30 degrees
            // above the horizontal. Its length of 31 / 0.866, about 35.8, then spans 31 level
            // units, so the tips meet above the middle.
            stripe.Extrusion("Roof", new(0, wall / 2, 0), [new(-width / 2, 0), new(width / 2, 0), new(0, Radius / 0.866f)], 0.04f, canvas)
                .Turned(-60, 0, 0);
            stripe.Cylinder("Scallop", new(0, wall / 2 - 1, -0.5f), width / 2, 0.1f, canvas.Dyed(Ochre)).Turned(90, 0, 0);
            return stripe;
        });
        tent.Shadowless();
    }

    /// <summary>
    /// Builds the screen's frame on two striped poles, with a curtain below, bulbs all round, and garlands out to the stands.
    /// </summary>
    static void Proscenium(Stage stage)
    {
        var centre = RingScreen.Centre;
        var x = RingScreen.Size.X / 2 + 0.28f;
        var y = RingScreen.Size.Y / 2 + 0.28f;
        var front = stage.Group("Proscenium", centre).Merged();
        // Positions in this group are relative to the screen's centre, so the sawdust lies at a
        // negative height.
        var floor = Ground - centre.Y;
        front.Block("Frame", x + 0.3f, y + 0.3f, (0.04f, 0.6f), Stuff.Wood.Dyed(Navy));
        front.Row(18, new(-4.3f, floor, 0.1f), new(4.3f, floor, 0.1f), (foot, i) =>
            front.Cylinder("Fold", foot + Vector3.UnitZ * (i % 2 * 0.2f), 0.33f, -floor - y - 0.2f, Stuff.Plush.Dyed(Cherry)));

        // The garlands read `AudioReader.bandBuffer` in each frame. The mask `~0` has all bits
        // set, so it leaves no source out.
        new GameObject("Music").Add<AudioReader>()._audioSourceMask = (AudioReader.AudioSourceMask)~0;
        Piece[] garlands = [Garland(1, new(1, 0.8f, 0.4f)), Garland(3, new(1, 0.5f, 0.4f)), Garland(5, new(1, 0.95f, 0.8f))];
        front.Mirror(side =>
        {
            var pole = new Vector3(side * (x + 0.75f), floor, 0.2f);
            front.Cylinder("Pole", pole, 0.42f, y - floor, Stuff.Wood.Dyed(Cream).Printed(Print.Stripes(Cherry, 0.45f, slant: 60)));
            front.Extrusion("Star", pole with { Y = y - 0.3f, Z = -0.4f }, FivePoints, 0.25f, Stuff.Tin.Dyed(Butter).Glowing(0.5f))
                .With<RotateOverTime>(star => star.rotationSpeed = new Vector3(0, 0, side * 40));
            // One pass lights the upper or lower edge, and the next line one side; the two passes
            // together close the frame.
            Bulbs(Spots.Row(15, new(-x, side * y, -0.05f), new(x, side * y, -0.05f)).Points);
            Bulbs(Spots.Row(7, new(side * x, -y * 0.75f, -0.05f), new(side * x, y * 0.75f, -0.05f)).Points);

            var (from, to) = (pole with { Y = 0.9f }, Seats.PointAt(side * 72, 19, 5) - centre);
            // The sag is zero at both ends and greatest at `i` = 10, where 100 / 55 lowers the
            // cord by about 1.8.
            Vector3[] cord =
                [.. Enumerable.Range(0, 21).Select(i => Vector3.Lerp(from, to, i / 20f) - Vector3.UnitY * (i * (20 - i) / 55f))];
            front.Tube("Cord", 0.04f, Stuff.Yarn.Dyed(Walnut), cord);
            front.Rod("Mast", to, to with { Y = floor }, 0.2f, Stuff.Wood.Dyed(Cream));
            Bulbs(cord.Select(static at => at - Vector3.UnitY * 0.15f));
            Balloons(front, new(side * (x + 1.9f), floor, -1.2f));
        });
        front.Shadowless();

        Piece Garland(int band, Colour glow) => front.Group("Garland").With<Garland>(lit => (lit.Band, lit.Glow) = (band, glow));

        void Bulbs(IEnumerable<Vector3> places)
        {
            // Neighbouring bulbs go to different garlands and so flash with different bands.
            foreach (var (i, at) in places.Index()) garlands[i % garlands.Length].Ball("Bulb", at, 0.13f, Stuff.Plastic.Dyed(Cream));
        }
    }

    /// <summary>
    /// Adds a bunch of balloons. They are inflated one by one as the show begins, to twice the size in which they are built.
    /// </summary>
    static void Balloons(Piece site, Vector3 peg)
    {
        for (var i = 0; i < 5; i++)
        {
            var knot = peg + Seats.PointAt(i * 144, 0.65f, 3.4f + i * 0.42f);
            site.Rod("String", peg, knot, 0.015f, Stuff.Paper);
            var delay = 0.3f * i;
            site.Group("Balloon", knot).With<Inflate>(air => (air.startDelay, air.endDelay) = (delay, 3600))
                .Egg("Skin", new(0, 0.3f, 0), new(0.26f, 0.31f, 0.26f), Stuff.Plastic.Dyed(White)).With<RandomColor>().Renderer();
        }
    }

    static void PopcornBox(Stage stage, Vector3 foot)
    {
        var box = stage.Cylinder("Popcorn", foot, 0.7f, 1.9f, Stuff.Paper.Printed(Print.Stripes(Cherry, 0.26f).On(Faces.Sides)), top: 1);
        // Steps of 137.5 degrees with a square-root radius spread the puffs evenly, while the
        // height falls from 1.5 in the middle to about 1.02 at the rim.
        for (var i = 0; i < 22; i++)
            box.Show("Heap", Seats.PointAt(i * 137.5f, MathF.Sqrt(i / 22f) * 0.85f, 1.5f - i * 0.023f), Popcorn.Puff)
                .Turned(0, i * 70, 0).Merged();
        stage.Group("Popper", foot + Vector3.UnitY * 2.1f).Add<SpawnInArea>(popper =>
        {
            popper.meat = [new Template("Popcorn", Popcorn.Build)];
            popper.minFrequency = 0.5f;
            popper.maxFrequency = 2;
            (popper.minVector, popper.maxVector) = (new(-0.5f, 0, -0.5f), new(0.5f, 0, 0.5f));
        });
    }
}
