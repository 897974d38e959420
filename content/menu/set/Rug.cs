/*
 * Lays the ground in thin layers, each a little higher than the one beneath, so that no two share
 * a plane: the cross path at 0.01, the path through the gate at 0.02, the gravel at 0.03, then the
 * pond's water. Path sweeps a strip along a smoothed line and hands its two seams to Stitch. Patch
 * also serves Pond for the water.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The zoo's ground: a green knitted rug with paths of felt stitched on.</summary>
static class Rug
{
    static readonly Colour Grass = new(0.52f, 0.68f, 0.44f), Gravel = new(0.84f, 0.77f, 0.63f);

    public static void Build(Site set)
    {
        var rug = set.Group("Rug").Merged();
        var edge = Outline.Rounded(Outline.Rectangle(76, 32), 10, 10);
        rug.Extrusion("Rug", new(0, -0.1f, -2), edge, 0.2f, Stuff.Knit.Dyed(Grass).Scaled(0.6f) with { Bevel = 0 }).Turned(90, 0, 0);
        for (var braid = 0; braid < 3; braid++)
        {
            // Each braid lies about 0.47 further out on both axes, from 38 / 80 and 16 / 34. That
            // is less than its width of 0.52, so the braids touch. The -2 matches the rug's own
            // shift.
            var way = Array.ConvertAll(edge, at => new Vector3(at.X * (1 + braid / 80f), -0.06f, at.Y * (1 + braid / 34f) - 2));
            rug.Shape("Braid", default, () => MeshKit.Tube(way, 0.26f, 6, closed: true), Stuff.Yarn.Dyed(braid == 1 ? Rose : Cream));
        }
        Path(rug, 1.15f, 0.01f, new(-36, 0, -5), new(-22, 0, -5.6f), new(-10, 0, -3), new(0, 0, -3.2f), new(9, 0, -4.6f), new(19, 0, -4.2f),
            new(36, 0, -6));
        Path(rug, 1.7f, 0.02f, new(0, 0, -3), new(0, 0, 1), new(1.2f, 0, 5), new(-0.5f, 0, 9), new(1, 0, 13.5f));
        Patch(rug, new(0, 0.03f, -2.6f), new(4.3f, 2.7f), Gravel);
        var trodden = Garden.Felt(Gravel.Toned(0.86f));
        for (var i = 0; i < 9; i++)
        {
            // Odd steps lie 0.55 further right, which makes a left and a right track.
            var step = new Vector3(MathF.Sin(i * 0.5f) * 0.7f - 0.4f + i % 2 * 0.55f, 0.03f, -4.6f + i * 0.95f);
            var paw = rug.Egg("Paw", step, new(0.17f, 0.025f, 0.135f), trodden).Turned(0, 12, 0);
            for (var toe = 0; toe < 4; toe++) paw.Egg("Toe", Seats.PointAt((toe - 1.5f) * 34, 0.27f), new(0.065f, 0.02f, 0.08f), trodden);
        }
        Pond.AddWater(rug);
        rug.Shadowless();
    }

    /// <summary>Adds an oval of felt, which has a seam of its own.</summary>
    public static void Patch(Site rug, Vector3 top, Vector2 radii, Colour colour) =>
        rug.Cylinder("Patch", top - Vector3.UnitY * 0.04f, radii.Y, 0.04f, Garden.Felt(colour)).Scaled(radii.X / radii.Y, 1, 1);

    static void Path(Site rug, float halfWidth, float top, params Vector3[] points)
    {
        var way = MeshKit.Smooth(points, 10);
        rug.Shape("Path", default, () => MeshKit.Merge("Path", new MeshPart(MeshKit.Sweep(way, Outline.Rectangle(halfWidth * 2, top * 2)))),
            Garden.Felt(Gravel.Toned(0.96f)));
        // Moves each point but the last sideways by halfWidth - 0.18. Neighbouring points must
        // differ, since a step of zero length has no direction.
        rug.Mirror(side => Stitch(rug, [.. way.Zip(way.Skip(1), (at, next) =>
            at + Vector3.Normalize(Vector3.Cross(Vector3.UnitY, next - at)) * side * (halfWidth - 0.18f) + Vector3.UnitY * top)]));
    }

    static void Stitch(Site rug, Vector3[] seam)
    {
        var thread = Garden.Felt(Gravel.Toned(0.8f));
        var stitch = MeshKit.Merge("Stitch", new MeshPart(MeshKit.Box(0.06f, 0.012f, 0.27f, 0)));
        // Distance from the start of the current piece to the next stitch, carried over so that
        // corners do not upset the spacing. A piece of 0.7 gets stitches at 0 and 0.5, which
        // leaves 1 - 0.7 = 0.3 for the next.
        var next = 0f;
        for (var i = 1; i < seam.Length; i++)
        {
            var step = seam[i] - seam[i - 1];
            for (; next < step.Length(); next += 0.5f)
                rug.Shape("Stitch", seam[i - 1] + Vector3.Normalize(step) * next, () => stitch, thread)
                    .Turned(0, MathF.Atan2(step.X, step.Z) * Maths.ToDegrees, 0);
            next -= step.Length();
        }
    }
}
