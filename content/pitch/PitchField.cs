using KZ.Networking.Utils;
using static KZ.Content.Paints;
using static KZ.Content.Pitch;

namespace KZ.Content;

/// <summary>The field's look: felt, stitched lines, a wooden fence and two goals. What collides stands in <see cref="Pitch"/>.</summary>
static class PitchField
{
    static readonly Colour Chalk = new(0.9f, 0.88f, 0.8f), Steel = new(0.72f, 0.75f, 0.8f);

    public static void Build()
    {
        Felt();
        var field = new ToySet();
        var netting = new Netting();
        field.Box(new(0, TableTop / 2 - 0.02f, 0), new(2 * (HalfLength + GoalDepth + 1), -TableTop, 2 * HalfWidth + 2), Beech, 0.1f,
            foot: 0.3f);
        Lines(field);
        foreach (var board in Boards) Fence(field, netting, board);
        for (var crew = 0; crew < 2; crew++) Goal(field, netting, crew);
        Spikes(field);
        field.Show("Field", ToyAir.Painted("Field"));
        netting.Show();
    }

    /// <summary>A crew's colour as paint on wood or cloth.</summary>
    public static Colour PaintOf(int crew) => Colour.Lerp(KZNetUtils.GetCrewColour(crew), Cream, 0.12f).Shade(0.92f);

    static void Felt()
    {
        const float x = HalfLength, z = HalfWidth, cut = CutOff;
        Vector2[] half = [new(cut - x, -z), new(x - cut, -z), new(x, cut - z), new(x, z - cut)];
        var felt = MeshKit.Extrude([.. half, .. half.Select(static corner => -corner)], 0.02f, 0);
        var material = Material.Lit(Colour.White, "Felt");
        material.SetTexture("_BaseMap", Made.Once("Felt", Cloths.Felt));
        material.SetTextureScale("_BaseMap", new Vector2(5, 3));
        material.SetFloat("_Smoothness", 0);
        var renderer = new GameObject("Felt").Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial, renderer.CastsShadows) = (felt, material, false);
        renderer.Transform.SetPose(new Vector3(0, -0.01f, 0), Maths.FromEuler(90, 0, 0));
    }

    /// <summary>The markings are running stitches of white wool, and before each goal lies a patch in its crew's colour.</summary>
    static void Lines(ToySet field)
    {
        Seam(17, along => new(0, 0, (along * 2 - 1) * (HalfWidth - 0.1f)));
        Seam(18, static along => Round(along * 360) * 2.1f);
        field.Add(MeshKit.Cylinder(0.26f, 0.02f), new(0, 0.005f, 0), Chalk);
        for (var crew = 0; crew < 2; crew++)
        {
            var mouth = Mouth(crew);
            var patch = Colour.Lerp(PaintOf(crew), Chalk.Shade(0.8f), 0.62f);
            Vector2[] half = [.. Outline.Circle(3.1f, 48)[..25].Select(static point => -point)];
            field.Add(MeshKit.Extrude(half, 0.016f, 0), mouth.Middle, patch, mouth.Angles with { X = 90 });
            field.Box(mouth.At(-0.012f, GoalDepth / 2), new(GoalWidth, 0.04f, GoalDepth), patch, 0, mouth.Angles);
            Seam(13, along => mouth.Middle + Round(mouth.Angles.Y + 90 + along * 180) * 2.9f);
            Seam(6, along => Vector3.Lerp(mouth.From, mouth.To, along));
        }

        static Vector3 Round(float degrees) => new(MathF.Sin(degrees * Maths.ToRadians), 0, MathF.Cos(degrees * Maths.ToRadians));

        void Seam(int stitches, Func<float, Vector3> way)
        {
            for (var i = 0; i < stitches; i++)
            {
                Vector3 from = way((i + 0.12f) / stitches), to = way((i + 0.88f) / stitches);
                var turn = MathF.Atan2(to.X - from.X, to.Z - from.Z) * Maths.ToDegrees;
                field.Egg((from + to) / 2, new(0.085f, 0.03f, Vector3.Distance(from, to) * 0.55f), Chalk, new(0, turn, 0), 8);
            }
        }
    }

    /// <summary>Far boards are painted wood. The near ones are a rail with a clear pane, or they would hide the ball.</summary>
    static void Fence(ToySet field, Netting netting, Stretch board)
    {
        var near = board.Outward.Z < -0.1f || board.Middle.Z < 0;
        var size = new Vector3(board.Length + 0.2f, 0.14f, Thickness);
        if (near)
        {
            field.Box(board.At(0.07f, Thickness / 2), size, Walnut, 0.05f, board.Angles);
            field.Box(board.At(BoardHeight - 0.05f, 0.06f), new(size.X, 0.1f, 0.12f), Beech, 0.04f, board.Angles);
            netting.Pane(board.From, board.To, BoardHeight);
        }
        else
        {
            field.Box(board.At(BoardHeight - 0.07f, Thickness / 2), size with { Z = Thickness + 0.06f }, Beech, 0.06f, board.Angles);
            var panels = (int)MathF.Round(board.Length / 2);
            for (var i = 0; i < panels; i++) Panel(field, board, (i + 0.5f) / panels, board.Length / panels, i);
        }
        netting.Hang(board.From, board.To, BoardHeight, NetHeight, near ? 0.07f : 0.32f);
        foreach (var end in (ReadOnlySpan<Vector3>)[board.From, board.To])
        {
            var foot = end + Maths.Direction(end) * 0.2f;
            field.Add(MeshKit.Cylinder(0.16f, BoardHeight + 0.1f, 0.06f, 12), foot with { Y = BoardHeight / 2 + 0.05f }, Beech);
        }
        if (!near && MathF.Abs(board.From.Z) > GoalWidth / 2) Straw(field, board.From + Maths.Direction(board.From) * 0.2f);
    }

    /// <summary>Each has a picture, as the advertisements round a real pitch.</summary>
    static void Panel(ToySet field, Stretch board, float along, float width, int number)
    {
        var centre = Vector3.Lerp(board.From, board.To, along) + new Vector3(0, BoardHeight / 2 - 0.05f, 0);
        var paint = number % 2 == 0 ? Cream : Teal;
        field.Box(centre + board.Outward * (Thickness / 2), new(width, BoardHeight - 0.1f, Thickness), paint, 0.04f, board.Angles, 0.25f);
        var picture = number % 2 == 0 ? Outline.Rounded(Outline.Star(5, 0.34f, 0.17f), 0.04f, 2) : Outline.Circle(0.24f, 16);
        field.Add(MeshKit.Extrude(picture, 0.02f, 0), centre, number % 2 == 0 ? Butter : Cream, board.Angles);
    }

    /// <summary>The net hangs on drinking straws.</summary>
    static void Straw(ToySet field, Vector3 foot)
    {
        const float band = 0.3f;
        for (var i = 0; BoardHeight + i * band < NetHeight; i++)
            field.Add(MeshKit.Cylinder(0.075f, band, 0, 8), foot with { Y = BoardHeight + (i + 0.5f) * band }, i % 2 == 0 ? Chalk : Teal);
    }

    static void Goal(ToySet field, Netting netting, int crew)
    {
        var (mouth, paint) = (Mouth(crew), PaintOf(crew));
        var along = Maths.Direction(mouth.To - mouth.From) * 0.14f;
        Vector3 from = mouth.From - along + mouth.Outward * 0.14f, to = mouth.To + along + mouth.Outward * 0.14f;
        Vector3 back = mouth.Outward * GoalDepth, up = Vector3.UnitY * (GoalHeight + 0.14f);

        foreach (var (one, other) in (ReadOnlySpan<(Vector3, Vector3)>)[(from, from + up), (to, to + up), (from + up, to + up)])
            field.Add(MeshKit.Tube([one, other], 0.19f), default, paint);
        foreach (var post in (ReadOnlySpan<Vector3>)[from, to])
        {
            field.Add(MeshKit.Tube([post + up, post + up + back], 0.09f, 8), default, paint);
            field.Add(MeshKit.Tube([post + back, post + up + back], 0.09f, 8), default, paint);
            netting.Hang(post, post + back, 0, up.Y, post.Z < 0 ? 0.35f : 0.8f);
        }
        field.Add(MeshKit.Tube([from + up + back, to + up + back], 0.09f, 8), default, paint);
        netting.Hang(from + back, to + back, 0, up.Y, 0.8f);
        netting.Span(from + up, to + up, back, 0.45f);
        netting.Hang(mouth.From, mouth.To, up.Y, NetHeight, 0.3f);

        // Cocktail sticks with a pennant each: no ball rests on this roof.
        for (var i = 0; i < 3; i++)
        {
            var foot = Vector3.Lerp(from, to, i / 2f) + up + back;
            field.Add(MeshKit.Cone(0.06f, 0, 1.7f, 0, 6), foot + new Vector3(0, 0.85f, 0), Beech);
            field.Add(MeshKit.Extrude([new(0, 0), new(mouth.Outward.X * 0.95f, 0.3f), new(0, 0.6f)], 0.03f, 0),
                foot + new Vector3(0, 0.6f, 0), paint);
        }
    }

    /// <summary>What pops a ball that has flown out: forks and cocktail sticks, stuck into corks and cubes of cheese.</summary>
    static void Spikes(ToySet field)
    {
        var (dice, fork) = (new Dice(8), Breakfast.Fork());
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(10.4f, 6.5f), (12.3f, 4.4f), (11.9f, 6.3f)])
            {
                field.Add(MeshKit.Cone(0.42f, 0.36f, 0.7f, 0.06f, 12), new(side * x, 0.33f, z), Brick);
                field.Add(fork, new(side * x, 0.3f, z), Steel,
                    new(dice.Range(-6f, 6f), dice.Range(-25f, 25f), -side * dice.Range(0f, 12f)));
            }
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(10.2f, -6.6f), (12.3f, -4.2f), (11.6f, -5.6f), (12.4f, -6.7f)])
                Cheese(new(side * x, 0, z), 1.7f);
        }
        for (var i = 0; i < 6; i++) Cheese(new(-7.5f + i * 3, TableTop, -8.1f + dice.Range(-0.2f, 0.2f)), 1.2f);

        void Cheese(Vector3 foot, float stick)
        {
            var lean = new Vector3(dice.Range(-10f, 10f), dice.Range(0f, 90f), 0);
            field.Box(foot + new Vector3(0, 0.24f, 0), new(0.52f), Butter, 0.06f, lean with { X = 0 }, 0.15f);
            Vector3 Up(float height) => foot + Vector3.Transform(new Vector3(0, height, 0), Maths.FromEuler(lean));
            field.Add(MeshKit.Cone(0.055f, 0, stick, 0, 6), Up(0.2f + stick / 2), Cream, lean);
            field.Egg(Up(0.7f), new(0.19f, 0.23f, 0.19f), dice.Chance(0.5f) ? Lilac : Leaf, sides: 10);
        }
    }
}
