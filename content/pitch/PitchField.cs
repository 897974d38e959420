/*
 * Draws the field over the invisible colliders, from the same lengths, Boards and Mouth that Pitch
 * builds them with. Fence and goals therefore follow when those change, while the spikes stand at
 * fixed coordinates and do not. Build lays the ground, then adds markings, fence, goals and
 * spikes. Solid pieces go straight to the stage, but nets and panes are gathered in one Netting,
 * which is handed to Fence and Goal and shown at the end.
 */
using KZ.Networking.Utils;
using static KZ.Content.Dyes;
using static KZ.Content.Pitch;

namespace KZ.Content;

/// <summary>The look of the field: felt, stitched lines, a wooden fence and two goals. The colliders are in <see cref="Pitch"/>.</summary>
static class PitchField
{
    static readonly Colour Chalk = new(0.9f, 0.88f, 0.8f), Grass = new(0.29f, 0.47f, 0.34f);
    /// <summary>
    /// Outlines are drawn in x and y. This quarter turn about x lays their extrusions on the
    /// ground.
    /// </summary>
    static readonly Vector3 Flat = new(90, 0, 0);

    public static void Build(Stage stage)
    {
        const float x = HalfLength, z = HalfWidth, cut = CutOff;
        // These are four of the eight corners: (-7.75, -6.5), (7.75, -6.5), (10.25, -4) and
        // (10.25, 4). Negating them in the same order gives the other four and continues round the
        // outline, so the field must stay symmetrical about the centre spot.
        Vector2[] half = [new(cut - x, -z), new(x - cut, -z), new(x, cut - z), new(x, z - cut)];
        var mown = Stuff.Felt.Dyed(Grass).Printed(Print.Stripes(Grass.Toned(1.1f), 2.05f));
        stage.Extrusion("Felt", new(0, -0.01f, 0), [.. half, .. half.Select(static corner => -corner)], 0.02f, mown).Turned(Flat)
            .Shadowless();
        stage.Block("Board", x: x + GoalDepth + 1, y: (TableTop, -0.02f), z: z + 1, Stuff.Wood);

        var netting = new Netting();
        Lines(stage);
        foreach (var board in Boards) Fence(stage, netting, board);
        for (var crew = 0; crew < 2; crew++) Goal(stage, netting, crew);
        Spikes(stage);
        // The mesh is built here from the quads gathered so far, so this must come after the last
        // Fence and Goal. A net hung later would be missing.
        netting.Show();
    }

    /// <summary>A crew's colour as paint on wood or cloth.</summary>
    public static Colour PaintOf(int crew) => Colour.Lerp(KZNetUtils.GetCrewColour(crew), Cream, 0.12f).Toned(0.92f);

    /// <summary>Draws the markings as running stitches of white wool, with a patch in the crew's colour before each goal.</summary>
    static void Lines(Stage stage)
    {
        Seam(17, static along => new(0, 0, (along * 2 - 1) * (HalfWidth - 0.1f)));
        Seam(18, static along => Round(along * 360) * 2.1f);
        stage.Cylinder("Centre spot", default, 0.26f, 0.02f, Stuff.Cotton.Dyed(Chalk));
        for (var crew = 0; crew < 2; crew++)
        {
            var mouth = Mouth(crew);
            var area = mouth.Frame(stage, "Goal area");
            var patch = Stuff.Felt.Dyed(Colour.Lerp(PaintOf(crew), Chalk.Toned(0.8f), 0.62f));
            // Points 0 to 24 of 48 make half a circle with both its ends, so the straight edge
            // lies on the goal line. The radius is 0.2 more than that of the seam below, which
            // leaves a rim of felt outside the stitches.
            area.Extrusion("Patch", default, [.. Outline.Circle(3.1f, 48)[..25].Select(static point => -point)], 0.016f, patch)
                .Turned(Flat);
            // This carries the patch on from the goal line to the back of the goal.
            area.Block("Patch", x: GoalWidth / 2, y: (-0.03f, 0.008f), z: (0, GoalDepth), patch);
            // The angle starts a quarter turn from outwards and sweeps through the field side. For
            // crew 0, Angles.Y is -90, so it runs from 0 to 180 and its middle, 90, points along
            // +x, into the field.
            Seam(13, along => mouth.Middle + Round(mouth.Angles.Y + 90 + along * 180) * 2.9f);
            Seam(6, along => Vector3.Lerp(mouth.From, mouth.To, along));
        }

        // 0 degrees points along +z and 90 along +x, as in Stretch.Angles, so the two can be
        // added.
        static Vector3 Round(float degrees) => new(MathF.Sin(degrees * Maths.ToRadians), 0, MathF.Cos(degrees * Maths.ToRadians));

        void Seam(int stitches, Func<float, Vector3> way)
        {
            // Rods are lowered by this much, so that they look sewn into the felt and not laid on
            // it.
            var sunk = Vector3.UnitY * 0.04f;
            // A stitch fills the middle 60% of its share of the way. With 6 stitches, the first
            // runs from 0.033 to 0.133 of the way and the next starts at 0.2.
            for (var i = 0; i < stitches; i++)
                stage.Rod("Stitch", way((i + 0.2f) / stitches) - sunk, way((i + 0.8f) / stitches) - sunk, 0.09f, Stuff.Yarn.Dyed(Chalk));
        }
    }

    /// <summary>
    /// Draws a section of the fence. Far boards are painted wood; a near one is a rail with a clear pane, which does not hide the ball.
    /// </summary>
    static void Fence(Stage stage, Netting netting, Stretch board)
    {
        var fence = board.Frame(stage, "Fence");
        var half = board.Length / 2;
        // Sections beside a goal face along x, so their outward z is 0 and only the z of their
        // middle tells near from far.
        var near = board.Outward.Z < -0.1f || board.Middle.Z < 0;
        if (near)
        {
            fence.Block("Foot", half + 0.1f, (0, 0.14f), (0, Thickness), Stuff.Wood.Dyed(Walnut));
            fence.Block("Rail", half + 0.1f, (BoardHeight - 0.1f, BoardHeight), (0, 0.12f), Stuff.Wood);
            netting.Pane(board.From, board.To, BoardHeight);
        }
        else
        {
            fence.Block("Rail", half + 0.1f, (BoardHeight - 0.14f, BoardHeight), (-0.03f, Thickness + 0.03f), Stuff.Wood);
            // Panels come out about 2 m wide: a long side of 15.5 m gets 8, a cut corner of 3.5 m
            // gets 2, and the 2 m beside a goal get 1.
            var panels = (int)MathF.Round(half);
            for (var i = 0; i < panels; i++)
                fence.Block("Panel", ((2f * i / panels - 1) * half, (2f * (i + 1) / panels - 1) * half), (0, BoardHeight - 0.1f),
                    (0, Thickness), Panel(i));
        }
        netting.Hang(board.From, board.To, BoardHeight, NetHeight, near ? 0.07f : 0.32f);
        // Posts are pushed out from the centre spot and not along the section's own outward axis.
        // Two sections that meet at a corner thus put their posts in the same place.
        Vector3 from = board.From + Maths.Direction(board.From) * 0.2f, to = board.To + Maths.Direction(board.To) * 0.2f;
        stage.Mirror(end => stage.Cylinder("Post", end < 0 ? from : to, 0.16f, BoardHeight + 0.1f, Stuff.Wood));
        // Straws stand at the start of a section only, so that neighbours don't both draw one.
        // Skipping the start beside a goal leaves four, one at each corner of the far side.
        if (near || MathF.Abs(board.From.Z) <= GoalWidth / 2) return;
        stage.Cylinder("Straw", from, 0.075f, NetHeight, Stuff.Plastic.Dyed(Chalk).Printed(Print.Stripes(Teal, 0.15f, slant: 60)));
    }

    /// <summary>The material of a board, with a picture like an advertisement.</summary>
    static Stuff Panel(int number) => number % 2 == 0
        ? Stuff.Wood.Dyed(Cream).Printed(Print.Shape(Outline.Rounded(Outline.Star(5, 1, 0.5f), 0.1f, 2), Ochre, 0.7f).On(Faces.Front))
        : Stuff.Wood.Dyed(Teal).Printed(Print.Shape(Outline.Circle(1), Cream, 0.5f).On(Faces.Front));

    static void Goal(Stage stage, Netting netting, int crew)
    {
        var mouth = Mouth(crew);
        var paint = Stuff.Plastic.Dyed(PaintOf(crew));
        // Posts stand 0.14 outside the mouth, both sideways and outwards, which keeps the opening
        // at its full width and puts them within the thickness of the invisible walls.
        var along = Maths.Direction(mouth.To - mouth.From) * 0.14f;
        Vector3 from = mouth.From - along + mouth.Outward * 0.14f, to = mouth.To + along + mouth.Outward * 0.14f;
        Vector3 back = mouth.Outward * GoalDepth, up = Vector3.UnitY * (GoalHeight + 0.14f);

        stage.Rod("Crossbar", from + up, to + up, 0.19f, paint);
        stage.Rod("Frame", from + up + back, to + up + back, 0.09f, paint);
        foreach (var post in (ReadOnlySpan<Vector3>)[from, to])
        {
            stage.Rod("Post", post, post + up, 0.19f, paint);
            stage.Rod("Frame", post + up, post + up + back, 0.09f, paint);
            stage.Rod("Frame", post + back, post + up + back, 0.09f, paint);
            // The side net at negative z lies between the camera and the goal, so it is fainter
            // and the ball shows through.
            netting.Hang(post, post + back, 0, up.Y, post.Z < 0 ? 0.35f : 0.8f);
        }
        netting.Hang(from + back, to + back, 0, up.Y, 0.8f);
        netting.Span(from + up, to + up, back, 0.45f);
        // Boards leaves out the goal mouths, so this net closes the gap in the fence above the
        // crossbar.
        netting.Hang(mouth.From, mouth.To, up.Y, NetHeight, 0.3f);

        // The roof has cocktail sticks with pennants, so that no ball rests on it.
        Vector2[] pennant = [new(0, 0), new(mouth.Outward.X * 0.95f, 0.3f), new(0, 0.6f)];
        // The pennant's tip is at x -0.95 for crew 0 and 0.95 for crew 1, so it points away from
        // the field.
        stage.Row(3, from + up + back, to + up + back, (foot, _) => stage.Cylinder("Stick", foot, 0.06f, 1.7f, Stuff.Wood, top: 0)
            .Extrusion("Pennant", new(0, -0.25f, 0), pennant, 0.03f, Stuff.Paper.Dyed(PaintOf(crew))));
    }

    /// <summary>
    /// Adds spikes that explain why the ball pops outside: forks and cocktail sticks, stuck into corks and cubes of cheese.
    /// </summary>
    static void Spikes(Stage stage)
    {
        // The forks and the cheeses draw from this one dice in turn, so adding or moving a spike
        // also changes the look of those after it.
        var dice = new Dice(8);
        stage.Mirror(side =>
        {
            foreach (var (x, z) in ((float, float)[])[(10.4f, 6.5f), (12.3f, 4.4f), (11.9f, 6.3f)])
            {
                // The lean takes its sign from the side, so forks at both ends tip the same way as
                // seen from the field.
                stage.Cylinder("Cork", new(side * x, -0.02f, z), 0.42f, 0.7f, Stuff.Sand.Dyed(Kraft), top: 0.36f)
                    .Shape("Fork", default, Breakfast.Fork, Stuff.Steel)
                    .Turned(dice.Range(-6f, 6f), dice.Range(-25f, 25f), -side * dice.Range(0f, 12f));
            }
            foreach (var (x, z) in ((float, float)[])[(10.2f, -6.6f), (12.3f, -4.2f), (11.6f, -5.6f), (12.4f, -6.7f)])
                Cheese(new(side * x, -0.02f, z), 1.7f);
        });
        // This row stands on the table, in front of the board, whose edge is at z -7.5. A turned
        // cube reaches 0.37 from its middle, so even at -7.9 it stays clear.
        for (var i = 0; i < 6; i++) Cheese(new(-7.5f + i * 3, TableTop, -8.1f + dice.Range(-0.2f, 0.2f)), 1.2f);

        void Cheese(Vector3 foot, float stick)
        {
            var cheese = stage.Block("Cheese", foot, new Vector3(0.52f), Stuff.Dough.Dyed(Butter).Scaled(0.3f))
                .Turned(0, dice.Range(0f, 90f), 0);
            cheese.Cylinder("Stick", default, 0.055f, stick, Stuff.Wood.Dyed(Cream), top: 0);
            cheese.Egg("Grape", new(0, 0.46f, 0), new(0.19f, 0.23f, 0.19f), Stuff.China.Dyed(dice.Chance(0.5f) ? Lilac : Moss));
        }
    }
}
