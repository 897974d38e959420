/*
 * Builds head pieces as chains of calls on a Tailor, which gathers meshes in a list until Sew
 * merges them into one garment. The yarn styles go through Strands, which lays the cap before its
 * tubes; Curls, Spikes and Quiff lay the cap themselves, and the other recipes do without it.
 * Places are either plain coordinates of the standing cub or come from Above, which turns two
 * angles and a lift into a point. Both gives a copy that shares the original's lists, so just the
 * calls chained after it are mirrored, yet all land in one item.
 */
using static System.MathF;
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>Recipes for hair of fat yarn, and for tight caps.</summary>
static class Wigs
{
    const float Yarn = 0.048f;

    public static void Bowl(Tailor t) => t.Strands(100);
    public static void LongHair(Tailor t) => t.Strands(108, hanging: 0.25f);

    public static void Pigtails(Tailor t)
    {
        // Strands returns the tailor it was given, unmirrored, so Both has to be asked for here
        // and again in the loop.
        t.Strands(88).Both.Ball(Trim, new(0.46f, 1.27f, -0.03f), 0.065f);
        for (var i = -1; i <= 1; i++) t.Both.Tube(DarkFur, 0.045f, Yarn, new(0.48f, 1.28f, -0.03f), new(0.6f, 1.28f + i * 0.06f, -0.03f),
            new(0.66f + i * 0.05f, 1.12f + i * 0.08f, -0.03f));
    }

    public static void Bun(Tailor t) => t.Strands(88).Ball(DarkFur, new(0, 1.63f, -0.05f), 0.14f)
        .Shape(Trim, MeshKit.Ring(0.1f, 0.05f, 16), new(0, 1.53f, -0.04f));

    public static void Ponytail(Tailor t)
    {
        t.Strands(88).Ball(Trim, new(0, 1.46f, -0.25f), 0.07f);
        for (var i = -1; i <= 1; i++) t.Tube(DarkFur, 0.05f, Yarn, new(0, 1.47f, -0.27f), new(i * 0.06f, 1.56f, -0.44f),
            new(i * 0.09f, 1.25f, -0.55f));
    }

    public static void Curls(Tailor t)
    {
        t.Cap();
        foreach (var (round, down) in Spread(26)) t.Ball(DarkFur, Above(round, down, 0.07f), 0.125f);
    }

    public static void Spikes(Tailor t)
    {
        t.Cap();
        // The tip's angle is 8% smaller than the root's, so each spike leans towards the crown: a
        // root at 50 degrees has its tip at 46.
        foreach (var (round, down) in Spread(22)) t.Spike(DarkFur, Above(round, down, 0), Above(round, down * 0.92f, 0.22f), 0.075f,
            0.075f);
    }

    public static void Crest(Tailor t)
    {
        // Negative angles tilt to the back of the head, so the eight tubes run from -90 over the
        // crown to 50 in front.
        for (var down = -90; down <= 50; down += 20)
            t.Tube(DarkFur, 0.06f, 0.045f, Above(0, down, 0), Above(0, down, 0.22f)).Ball(Trim, Above(0, down, 0.235f), 0.052f);
    }

    public static void Quiff(Tailor t)
    {
        t.Cap();
        // The square of i lowers the outer tubes equally on both sides: the tips are 1.62 high for
        // 0, 1.6 for 1 and 1.54 for 2.
        for (var i = -2; i <= 2; i++)
            t.Tube(DarkFur, Yarn, 0.065f, new(i * 0.08f, 1.33f, -0.29f), new(i * 0.095f, 1.49f - i * i * 0.012f, -0.05f),
                new(i * 0.08f, 1.5f - i * i * 0.012f, 0.24f), new(i * 0.06f, 1.62f - i * i * 0.02f, 0.33f));
    }

    public static void Clown(Tailor t)
    {
        foreach (var at in (Vector3[])[new(0.42f, 1.3f, 0), new(0.5f, 1.18f, -0.03f), new(0.33f, 1.39f, -0.06f), new(0.37f, 1.24f, -0.19f),
            new(0.24f, 1.15f, -0.27f), new(0.08f, 1.18f, -0.33f), new(0.16f, 1.3f, -0.27f)])
            t.Both.Ball(DarkFur, at, 0.125f);
        // The hat is added to t itself and stays single, while the seven balls above become
        // fourteen.
        t.Shape(Fur, MeshKit.Cone(0.11f, 0.085f, 0.14f, 0.03f, 16), new(0, 1.53f, 0))
            .Shape(Fur, MeshKit.Cylinder(0.17f, 0.035f, 0.015f, 20), new(0, 1.47f, 0))
            .Tube(Moss, 0.012f, 0.012f, new(0.05f, 1.58f, 0), new(0.12f, 1.72f, 0.02f)).Ball(Trim, new(0.125f, 1.74f, 0.02f), 0.05f);
    }

    public static void Hairnet(Tailor t) => t.Wear(Fur, Scalp(1.3f, 1.02f), 0.04f, Trim, 0.026f)
        .Egg(Fur, new(0, 1.35f, -0.07f), new(0.47f, 0.21f, 0.4f), new(-22, 0, 0))
        .Ball(Trim, new(0, 1.57f, -0.15f), 0.05f);

    public static void DivingHood(Tailor t) => t.Wear(Fur, Cowl, 0.018f, Charcoal.Dyeable);

    public static void SpaceHelmet(Tailor t) => t.Wear(Fur, Cowl, 0.065f, Trim, 0.042f)
        .Tube(Steel, 0.014f, 0.014f, new(0.48f, 1.2f, 0), new(0.52f, 1.58f, 0)).Ball(Coral, new(0.523f, 1.61f, 0), 0.045f)
        .Both.Shape(Trim, MeshKit.Cylinder(0.125f, 0.1f, 0.035f, 20), new(0.495f, 1.13f, -0.02f), new(0, 0, 90));

    public static void Plait(Tailor t)
    {
        // Min ends the outward drift at the fourth ball, and i % 2 pulls the odd ones back in,
        // which makes the zigzag: x is 0.4, 0.42, 0.49, 0.51 and 0.535.
        for (var i = 0; i < 5; i++) t.Ball(DarkFur, new(0.4f + Min(i, 3) * 0.045f - i % 2 * 0.025f, 1.27f - i * 0.085f, -0.15f),
            0.085f - i * 0.006f);
        t.Ball(Trim, new(0.54f, 0.87f, -0.15f), 0.048f).Spike(DarkFur, new(0.545f, 0.85f, -0.15f), new(0.58f, 0.73f, -0.17f), 0.06f, 0.06f);
    }

    static Tailor Cap(this Tailor t) => t.Wear(DarkFur, Scalp(1.33f, 1.04f), 0.016f);

    /// <summary>
    /// Adds strands of yarn from the crown: to the brow in front, elsewhere down by an angle in degrees, and then hanging free.
    /// </summary>
    static Tailor Strands(this Tailor t, float down, float hanging = 0)
    {
        t.Cap();
        // Gives eleven strands a side, from 8 to 172 degrees. Starting at 8 and not at 0 keeps the
        // first strand apart from its own mirror image.
        for (var round = 8f; round < 180; round += 16.4f)
        {
            var end = round < 62 ? 62 : down;
            Vector3[] path = [Above(round, 8, 0.015f), Above(round, end * 0.52f, 0.03f), Above(round, end, 0.025f)];
            // The four strands below 62 degrees never get the hanging point, or long hair would
            // fall over the face.
            t.Both.Tube(DarkFur, 0.034f, Yarn, round < 62 || hanging == 0 ? path : [.. path, path[^1] - Vector3.UnitY * hanging]);
        }
        return t;
    }

    /// <summary>Evenly spread places on the scalp, in degrees round from the nose and down from the crown.</summary>
    static IEnumerable<(float Round, float Down)> Spread(int count) => Enumerable.Range(0, count).Select(i =>
        (i * 137.5f, Sqrt((i + 0.3f) / count) * (78 - 26 * Cos(i * 137.5f * Maths.ToRadians))));

    /// <summary>
    /// Tilts the up axis by one angle, turns it by the other, and asks Clay.Exit for the skull's
    /// point that way. The lift follows the same direction, not the surface normal. The head's pose
    /// is applied last, so the angles belong to the head's own frame.
    /// </summary>
    static Vector3 Above(float round, float down, float lift)
    {
        var way = Vector3.Transform(Vector3.UnitY, Maths.FromEuler(down, round, 0));
        return Vector3.Transform(Clay.Exit(CubShape.Skull, default, way) + way * lift, CubShape.HeadPose);
    }
}
