/*
 * Turns hand-placed pen strokes into solid letter meshes by way of a distance function. Strokes
 * gives a letter's paths in flat coordinates, Box measures them, and Puff has MeshKit.Mould sample
 * a rounded solid around them. Mould does this twice, for a slim face and a wider rim, and merges
 * both into one coloured mesh. The two shapes are cached per letter, while the merged mesh with
 * its colours is made anew at each call.
 */
namespace KZ.Content;

/// <summary>
/// The meshes of the fat letters of the game's name. Each stands on the origin, is about 1.5 tall and faces whoever looks along z.
/// </summary>
static class VinylLetters
{
    /// <summary>The height of the middle of the o.</summary>
    public const float MiddleOfO = 0.64f;

    const float HalfDepth = 0.2f, Rim = 0.09f;

    /// <summary>A stroke of the pen: its path, and half its width.</summary>
    readonly record struct Stroke(float Radius, Vector3[] Way);

    /// <summary>
    /// Leaves out the rim, which adds 0.09 on each side. For 'o' this gives 2 * (0.44 + 0.175) =
    /// 1.23.
    /// </summary>
    public static float Width(char letter) => Box(Strokes(letter)) is var (left, right) ? right.X - left.X : 0;

    /// <summary>A letter with a colour gradient from its foot to its top, on a rim of a third colour.</summary>
    public static Mesh Mould(char letter, Colour foot, Colour top, Colour rim)
    {
        var face = SharedAssets.GetOrAdd($"Letter {letter}", () => Puff(Strokes(letter), 0, 0.045f));
        var back = SharedAssets.GetOrAdd($"Rim of letter {letter}", () => Puff(Strokes(letter), Rim, 0.07f));
        // The rim sits 0.16 farther along z, behind the face for the onlooker, so it shows only
        // around the edge.
        var whole =
            MeshKit.Merge(letter.ToString(), new MeshPart(face, default, top), new MeshPart(back, new(0, -0.02f, HalfDepth * 0.8f), rim));
        // Relies on the merged mesh listing the face's vertices first and in the same order; those
        // of the rim follow and keep their colour. Height 0.6 gets the even mix, and from 1.2 up
        // it is all top colour.
        for (var i = 0; i < face.Positions.Length; i++)
            whole.Colours[i] = Colour.Lerp(foot, top, Math.Clamp(face.Positions[i].Y / 1.2f, 0, 1));
        return whole;
    }

    /// <summary>
    /// After the radius, Line and Curve take x, y pairs.
    /// </summary>
    static Stroke[] Strokes(char letter) => letter switch
    {
        'K' => [Line(0.21f, 0, 0.21f, 0, 1.42f), Line(0.19f, 0.72f, 1.42f, 0.12f, 0.78f), Line(0.2f, 0.3f, 0.86f, 0.8f, 0.2f)],
        'e' => [Arc(0.16f, new(0.39f, 0.43f), 0.59f, 8, 308), Line(0.115f, -0.34f, 0.57f, 0.38f, 0.61f)],
        'r' => [Line(0.185f, 0, 0.185f, 0, 0.99f), Curve(0.165f, 0, 0.55f, 0.17f, 0.9f, 0.47f, 1.01f)],
        'f' => [Curve(0.18f, 0.16f, 0.18f, 0.16f, 0.7f, 0.17f, 1.2f, 0.3f, 1.44f, 0.53f, 1.47f), Line(0.14f, -0.06f, 0.92f, 0.48f, 0.94f)],
        'u' =>
            [Curve(0.18f, 0, 0.99f, 0, 0.5f, 0.09f, 0.25f, 0.3f, 0.18f, 0.52f, 0.3f, 0.62f, 0.6f), Line(0.18f, 0.63f, 0.99f, 0.65f, 0.18f)],
        'l' => [Curve(0.185f, 0, 1.46f, 0, 0.9f, 0, 0.42f, 0.05f, 0.23f, 0.18f, 0.185f)],
        'Z' => [Line(0.2f, 0.03f, 1.28f, 0.83f, 1.3f), Line(0.2f, 0.83f, 1.3f, 0, 0.2f), Line(0.2f, 0, 0.2f, 0.88f, 0.21f)],
        'o' => [Arc(0.175f, new(0.44f, 0.465f), MiddleOfO, 0, 360)],
        _ => throw new ArgumentException($"There is no vinyl letter '{letter}'."),
    };

    static Stroke Line(float radius, params float[] points) =>
        new(radius, [.. points.Chunk(2).Select(static at => new Vector3(at[0], at[1], 0))]);

    static Stroke Curve(float radius, params float[] points) => new(radius, MeshKit.Smooth(Line(radius, points).Way, 5));

    static Stroke Arc(float radius, Vector2 size, float height, float from, float to)
    {
        // 41 points make 40 segments. From 0 to 360 degrees the last point meets the first and
        // closes the ring.
        var way = new Vector3[41];
        for (var i = 0; i < way.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(Maths.Lerp(from, to, i / 40f) * Maths.ToRadians);
            way[i] = new Vector3(cosine * size.X, height + sine * size.Y, 0);
        }
        return new Stroke(radius, way);
    }

    static (Vector3 Least, Vector3 Most) Box(Stroke[] strokes) =>
        (strokes.SelectMany(static stroke => stroke.Way.Select(at => at - new Vector3(stroke.Radius))).Aggregate(Vector3.Min),
            strokes.SelectMany(static stroke => stroke.Way.Select(at => at + new Vector3(stroke.Radius))).Aggregate(Vector3.Max));

    /// <summary>Inflates the strokes into one soft shape, which is wider than they are by a margin.</summary>
    static Mesh Puff(Stroke[] strokes, float wider, float cell)
    {
        const float Round = 0.17f;
        var (least, most) = Box(strokes);
        // Centres the letter sideways only, so heights still count from the baseline.
        var middle = new Vector3((least.X + most.X) / 2, 0, 0);
        var margin = new Vector3(wider + cell) with { Z = cell * 2 };
        return MeshKit.Mould(least - middle - margin, most - middle + margin, cell, point =>
        {
            // Rounds the edge between outline and front with radius 0.17. At z = 0 on the outline,
            // corner is (0.17, -0.03) and the result 0.17 + 0 - 0.17 = 0, which is the surface.
            var corner =
                new Vector2(Outside(strokes, (point + middle) with { Z = 0 }) - wider + Round, MathF.Abs(point.Z) - HalfDepth + Round);
            return Vector2.Max(corner, Vector2.Zero).Length() + Math.Min(Math.Max(corner.X, corner.Y), 0) - Round;
        });
    }

    static float Outside(Stroke[] strokes, Vector3 point)
    {
        var outside = 10f;
        foreach (var (radius, way) in strokes)
        {
            var nearest = 10f;
            // A plain minimum within one stroke keeps its thickness even at the joints; only
            // separate strokes are blended, by Melt.
            for (var i = 1; i < way.Length; i++) nearest = Math.Min(nearest, Clay.Rod(point, way[i - 1], way[i], radius, radius));
            outside = Clay.Melt(outside, nearest, 0.07f);
        }
        return outside;
    }
}
