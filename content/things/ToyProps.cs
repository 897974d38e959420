/*
 * Builds toy meshes in code from simple solids. Coloured parts are gathered in a ToySet, whose
 * Join turns them into one named mesh, while Striped fills a MeshBuilder vertex by vertex for the
 * balls. CratePieces serves both the whole crate and the broken one, so the two match. No method
 * keeps its result: each call does the work again.
 */
namespace KZ.Content;

/// <summary>Meshes of toys that lie about on stages, to be thrown.</summary>
public static class ToyProps
{
    static readonly Colour
        Wood = new(0.69f, 0.57f, 0.44f), Frame = new(0.54f, 0.42f, 0.33f), Cream = new(0.86f, 0.81f, 0.71f), Petrol = new(0.36f, 0.50f, 0.55f);

    static readonly Colour
        Coral = new(0.82f, 0.42f, 0.36f), Mustard = new(0.86f, 0.69f, 0.33f), Plum = new(0.27f, 0.19f, 0.30f),
        Lilac = new(0.62f, 0.52f, 0.74f);

    /// <summary>A wooden crate with a frame and a star on each side.</summary>
    public static Mesh Crate(float size) => MeshKit.Merge("Crate", [.. CratePieces(size).Select(static piece => new MeshPart(piece))]);

    /// <summary>The boards and beams of a crate, and the cracks that show before it breaks.</summary>
    public static FractureCut BrokenCrate(float size) => new(
        CratePieces(size), FractureCut.Cells(MeshKit.Box(new Vector3(size * 0.93f), 0.001f), seed: 3).SelectMany(static cell => cell.Seams));

    /// <summary>
    /// The four passes yield 16 pieces: each gives an upright post, a beam along x, half of the
    /// floor or the top, and a side with its star. The iterator builds them as the caller walks
    /// through, and anew for each walk. For a size of 1 the frame reaches out to 0.5 and the boards
    /// to 0.465, so the frame stands proud by 0.035.
    /// </summary>
    static IEnumerable<Mesh> CratePieces(float size)
    {
        float beam = size * 0.16f, far = (size - beam) / 2, inner = size * 0.93f, board = size * 0.07f, span = size - beam;
        for (var i = 0; i < 4; i++)
        {
            var side = new Vector3(i % 2 * 2 - 1, i / 2 * 2 - 1, 0);
            yield return new ToySet().Box(new Vector3(side.X, 0, side.Y) * far, new(beam, size, beam), Frame, beam * 0.25f).Join("Post");
            yield return new ToySet().Box(new Vector3(0, side.Y, side.X) * far, new(size, beam, beam), Frame, beam * 0.25f).Join("Beam");
            var lid = new Vector3(0, side.Y * (inner - board) / 2, side.X * span / 4);
            yield return new ToySet().Box(lid, new(inner, board, span / 2), Wood, 0.008f).Join("Lid");

            var (sine, cosine) = MathF.SinCos(i * MathF.PI / 2);
            Vector3 outward = new(-sine, 0, -cosine), turn = new(0, i * 90, 0);
            yield return new ToySet().Box(outward * (inner - board) / 2, new(span, inner - 2 * board, board), Wood, 0.008f, turn)
                .Add(MeshKit.Extrude(Outline.Star(5, size * 0.24f, size * 0.12f), 0.01f, 0), outward * inner / 2, Cream, turn).Join("Side");
        }
    }

    /// <summary>A ball with stripes, so that one sees it roll.</summary>
    public static Mesh Ball(float radius) => Striped(radius, 24, Petrol);

    /// <summary>A beach ball in three colours, with its valve.</summary>
    public static Mesh BeachBall(float radius) => new ToySet()
        .Add(Striped(radius, 36, Coral, Petrol, Mustard), Vector3.Zero)
        .Add(MeshKit.Cylinder(0.045f, 0.04f, 0.015f, 12), Vector3.UnitY * radius, Coral)
        .Join("Beach ball");

    /// <summary>A skittle of 0.7 m with two rings round its neck and a worried face.</summary>
    public static Mesh Skittle()
    {
        var outline = MeshKit.Smooth(
        [
            new(0.085f, -0.35f, 0), new(0.135f, -0.17f, 0), new(0.11f, 0, 0), new(0.058f, 0.13f, 0), new(0.082f, 0.25f, 0),
            new(0.06f, 0.325f, 0), new(0, 0.35f, 0),
        ], 4);
        // The added point on the axis closes the base; the top closes itself, as the outline ends
        // at radius 0. The face looks towards -z.
        var skittle = new ToySet().Add(MeshKit.Lathe([new(0, -0.35f), .. outline.Select(static point => point.AsVector2())]), Vector3.Zero, Cream)
            .Add(MeshKit.Ring(0.06f, 0.016f, 16), new(0, 0.115f, 0), Coral)
            .Add(MeshKit.Ring(0.079f, 0.016f, 16), new(0, 0.06f, 0), Coral)
            .Egg(new(0, 0.215f, -0.073f), new(0.014f, 0.018f, 0.01f), Plum, sides: 8);
        foreach (var x in (ReadOnlySpan<float>)[-0.032f, 0.032f]) skittle.Egg(new(x, 0.265f, -0.072f), new(0.012f, 0.016f, 0.01f), Plum, sides: 8);
        return skittle.Join("Skittle");
    }

    /// <summary>A plump cushion of 0.9 m, buttoned in the middle, with piping and a bobble at each corner.</summary>
    public static Mesh Cushion()
    {
        const float half = 0.42f;
        var plump = MeshKit.Sphere(1, 40);
        for (var i = 0; i < plump.Positions.Length; i++)
        {
            // The rings of a sphere are stretched to squares, and its poles pressed in by the buttons.
            var point = plump.Positions[i];
            var flat = new Vector2(point.X, point.Z);
            var reach = flat.Length();
            // At the rim the stretch is full: the diagonal point (0.707, 0.707) has reach 1 and is
            // multiplied by 1.414, to (1, 1), while (1, 0) stays. Towards the middle the circles
            // keep their form. The test avoids a division by zero at the poles.
            if (reach > 1e-4f) flat *= Maths.Lerp(1, reach / Math.Max(Math.Abs(flat.X), Math.Abs(flat.Y)), reach * reach);
            plump.Positions[i] = new Vector3(flat.X * half, point.Y * (0.17f - 0.09f * MathF.Exp(-reach * reach * 14)), flat.Y * half);
        }
        plump.RecalculateNormals();
        Vector3[] corners = [new(-half, 0, -half), new(half, 0, -half), new(half, 0, half), new(-half, 0, half)];
        // One egg serves as both buttons: its half-height of 0.115 reaches past the pressed-in
        // poles, which lie at 0.08.
        var cushion = new ToySet().Add(plump, Vector3.Zero, Lilac).Egg(Vector3.Zero, new(0.085f, 0.115f, 0.085f), Mustard);
        for (var i = 0; i < corners.Length; i++)
        {
            cushion.Add(MeshKit.Tube([corners[i], corners[(i + 1) % 4]], 0.022f, 8), Vector3.Zero, Cream);
            cushion.Egg(corners[i], new Vector3(0.06f), Mustard, sides: 12);
        }
        return cushion.Join("Cushion");
    }

    /// <summary>A wax crayon of 1.4 m along x, in its paper sleeve.</summary>
    public static Mesh Crayon()
    {
        var lying = new Vector3(0, 0, -90);
        // The turn lays y along +x, so the tip points that way. The wax runs from -0.7 to 0.44 and
        // the tip from 0.43 to 0.7, so they overlap a little. The radii grow from wax (0.105) to
        // sleeve (0.112), bands (0.115) and oval (0.123), so that each layer shows above the one
        // beneath.
        var crayon = new ToySet()
            .Add(MeshKit.Cylinder(0.105f, 1.14f, 0.02f), new(-0.13f, 0, 0), Coral, lying)
            .Add(MeshKit.Cone(0.09f, 0.028f, 0.27f, 0.012f), new(0.565f, 0, 0), Coral, lying)
            .Add(MeshKit.Cylinder(0.112f, 0.9f, 0.004f), new(-0.14f, 0, 0), Cream, lying)
            .Egg(new(-0.14f, 0, 0), new(0.26f, 0.123f, 0.123f), Coral, sides: 24);
        foreach (var x in (ReadOnlySpan<float>)[-0.53f, -0.47f, 0.19f, 0.25f])
            crayon.Add(MeshKit.Cylinder(0.115f, 0.028f, 0.002f), new(x, 0, 0), Plum, lying);
        return crayon.Join("Crayon");
    }

    /// <summary>A wooden ruler of 3 m along x, marked on both faces.</summary>
    public static Mesh Ruler()
    {
        var ruler = new ToySet().Box(Vector3.Zero, new(3, 0.08f, 0.55f), Mustard, 0.025f)
            .Add(MeshKit.Cylinder(0.06f, 0.086f, 0, 16), new(1.3f, 0, 0.1f), Plum);
        for (var mark = -14; mark <= 14; mark++)
        {
            var length = mark % 5 == 0 ? 0.26f : 0.13f;
            // Each mark starts at z = -0.25, whatever its length. Its height of 0.086 against the
            // ruler's 0.08 lets one box show by 3 mm on both faces.
            ruler.Add(MeshKit.Box(0.024f, 0.086f, length, 0), new(mark * 0.1f, 0, length / 2 - 0.25f), Plum);
        }
        return ruler.Join("Ruler");
    }

    /// <summary>A die of 1 m; opposite faces add up to seven.</summary>
    public static Mesh Die()
    {
        var die = new ToySet().Add(MeshKit.Box(Vector3.One, 0.11f, rounds: 3), Vector3.Zero, Cream);
        // A face's place in the list is its number of pips less one. Entries 0 and 5, 1 and 4, 2
        // and 3 are opposites, which gives the sum of seven; keep that when reordering.
        Vector3[] faces = [Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX];
        Vector2[] pairs = [new(1, 1), new(1, -1), new(1, 0)];
        for (var pips = 1; pips <= faces.Length; pips++)
        {
            var normal = faces[pips - 1];
            Vector3 across = new(normal.Y, normal.Z, normal.X), up = new(normal.Z, normal.X, normal.Y);
            if (pips % 2 == 1) Pip(Vector2.Zero);
            foreach (var pair in pairs[..(pips / 2)])
            {
                Pip(pair);
                Pip(-pair);
            }

            // The egg is 0.022 thick along the normal and wide across it; centred at 0.495, it
            // stands 0.017 out of the face.
            void Pip(Vector2 at) => die.Egg(normal * 0.495f + (across * at.X + up * at.Y) * 0.235f,
                Vector3.Lerp(new Vector3(pips == 1 ? 0.16f : 0.095f), new Vector3(0.022f), Vector3.Abs(normal)), pips == 1 ? Coral : Plum);
        }
        return die.Join("Die");
    }

    /// <summary>A sphere of six gores: cream ones, and the given colours in turn.</summary>
    internal static Mesh Striped(float radius, int sides, params Colour[] gores)
    {
        // The number of sides must be a multiple of six, as 24 and 36 are, or gaps open between
        // the gores. At least one colour must be given, or the remainder by the length of gores
        // throws.
        const int stripes = 6;
        var ball = new MeshBuilder();
        var colours = new List<Colour>();
        for (var stripe = 0; stripe < stripes; stripe++)
        {
            for (var row = 0; row <= sides / 2; row++)
            {
                var (rise, flat) = MathF.SinCos(MathF.PI * (row / (sides / 2f) - 0.5f));
                // Each gore has vertices of its own along both edges, so its colour ends sharply
                // there instead of blending into the next.
                for (var side = 0; side <= sides / stripes; side++)
                {
                    var (sine, cosine) = MathF.SinCos(MathF.Tau * (stripe / (float)stripes + side / (float)sides));
                    var way = row == 0 ? -Vector3.UnitY : row == sides / 2 ? Vector3.UnitY : new Vector3(cosine * flat, rise, sine * flat);
                    var made = ball.Vertex(way * radius, way);
                    // The two lowest and the two highest rows form cream caps. Stripes 1, 3 and 5
                    // take gores 0, 1 and 2, starting over if fewer are given.
                    colours.Add(row < 2 || row > sides / 2 - 2 || stripe % 2 == 0 ? Cream : gores[stripe / 2 % gores.Length]);
                    // With 24 sides a row has 5 vertices, so made - 5 lies right below made, and
                    // made - 6 below made - 1. This counts on Vertex numbering them one by one.
                    if (row > 0 && side > 0) ball.Quad(made - sides / stripes - 2, made - 1, made, made - sides / stripes - 1);
                }
            }
        }
        var mesh = ball.Build("Ball");
        mesh.Colours = [.. colours];
        return mesh;
    }
}
