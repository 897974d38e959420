/*
 * Lays out the part of the mat on the low-z side of the road. Build starts with the lawn, which
 * leaves a square opening round the plughole, and then puts the brook, plaza, flower beds and car
 * park on it as thin sheets. The pieces stay apart by height alone, in steps of about a hundredth,
 * so the numbers for height and layer in all the methods depend on one another. Ribbon turns the
 * brook's line into an outline, and TownScenery.Patch lays the rectangles. Plughole, Near and Side
 * come from other classes and fix the position of nearly everything here.
 */
using static KZ.Content.Dyes;
using static KZ.Content.TownMat;
using static KZ.Content.TownScenery;

namespace KZ.Content;

/// <summary>The near half of the mat: a round square with the plughole among flower beds, a pond and its brook, and a car park.</summary>
static class TownPark
{
    /// <summary>Half the size of the square hole under the plughole, and the radius of the round square.</summary>
    const float Hole = 2, Rim = 5.9f;

    /// <summary>
    /// The meadow ends at CarPark, and the car park's felt and the path to it meet it there, so the
    /// three move together.
    /// </summary>
    const float Edge = Side - 0.2f, CarPark = 14;

    static readonly Colour Grass = new(0.42f, 0.58f, 0.36f), Mown = new(0.49f, 0.64f, 0.40f);

    /// <summary>
    /// Places all of the park. TownScenery.Build calls it once the road lies.
    /// </summary>
    public static void Build(Stage stage)
    {
        Lawn(stage);
        Brook(stage);
        Plaza(stage);
        // The nested mirrors call FlowerBed with each pair of signs, which makes four beds from
        // one quarter.
        stage.Mirror(side => stage.Mirror(way => FlowerBed(stage, side, way)));
        Patch(stage, (CarPark, Edge), (-17, -5), Stuff.Felt.Dyed(Pebble));
        // Four lines, at x = 16, 19, 22 and 25. Layer 2 raises them to 0.024, above the car park's
        // 0.012; on layer 1 both tops would share one plane and flicker.
        for (var x = 16; x < 28; x += 3) Patch(stage, (x - 0.08f, x + 0.08f), (-16.5f, -11.5f), Stuff.Felt.Dyed(White), layer: 2);
    }

    static void Lawn(Stage stage)
    {
        var lawn = Stuff.Felt.Dyed(Grass);
        // The lighter box covers only the left half of the picture, from -1 to 0, so repeating the
        // picture gives mown stripes.
        var daisies = Print.Picture("Mown lawn", static lawn =>
        {
            lawn.Box(new(-0.5f, 0), new(1, 2), Mown);
            foreach (var (x, y, size) in
                ((float, float, float)[])[(-0.62f, 0.5f, 1), (-0.3f, 0.22f, 0.7f), (0.38f, -0.55f, 1), (0.62f, 0.72f, 0.75f)])
            {
                // Five petals surround each daisy's centre. Ring spreads its points over x and z,
                // hence Z serves as the picture's y. The yellow disc comes last in order to cover
                // the petals' inner ends.
                foreach (var at in Spots.Ring(5, new(x, 0, y), 0.07f * size).Points) lawn.Disc(new(at.X, at.Z), 0.045f * size, White);
                lawn.Disc(new(x, y), 0.04f * size, Butter);
            }
        });
        var meadow = lawn.Printed(daisies.Repeated(3.8f));
        Patch(stage, Edge, (Near + 0.2f, -17), lawn);
        // This patch and the next leave the strip from x = -2 to 2 free. The mirrored patches
        // after them fill it except within Hole of the plughole, which keeps a square of 4 by 4
        // open.
        Patch(stage, (-Edge, -Hole), (-17, -5), meadow);
        Patch(stage, (Hole, CarPark), (-17, -5), meadow);
        stage.Mirror(side => Patch(stage, Hole, (StreetsRemake.Plughole.Z + side * Hole, StreetsRemake.Plughole.Z + side * 6), lawn));
    }

    /// <summary>Builds the brook, which winds from the pond along the near edge, and over it.</summary>
    static void Brook(Stage stage)
    {
        // The line of the brook as x and z: three points leave the pond, 33 wind from x = -19 to
        // 13 with a swing of 0.4, and two turn to the near edge at x = 15, where the waterfall
        // starts.
        Vector2[] course =
        [
            new(-23, -14), new(-22.6f, -16), new(-21, -17.6f),
            .. Enumerable.Range(0, 33).Select(static i => new Vector2(i - 19, -18.45f + 0.4f * MathF.Sin(i * 0.62f))),
            new(14.6f, -18.9f), new(15, -19.8f),
        ];
        Stuff bank = Stuff.Felt.Dyed(Sand), water = Stuff.Felt.Dyed(new(0.42f, 0.66f, 0.72f));
        // Bank and brook follow the same line. The bank is 0.27 wider on either side and lies
        // lower, so it shows as a sandy rim.
        Lay("Bank", Ribbon(course, 1.05f), bank, 0.012f);
        Lay("Brook", Ribbon(course, 0.78f), water, 0.026f);
        stage.Cylinder("Bank", new(-23, -0.02f, -13), 3.3f, 0.046f, bank).Scaled(1.4f, 1, 1).Shadowless();
        stage.Cylinder("Pond", new(-23, -0.02f, -13), 3, 0.058f, water).Scaled(1.4f, 1, 1).Shadowless();
        // Starts at 5 and stops before the last three points to stay on the winding stretch. The
        // remainder of i shifts each ripple by -0.3, 0 or 0.3 across the water: i = 5 gives 0.3, i
        // = 9 gives -0.3.
        for (var i = 5; i < course.Length - 3; i += 4)
        {
            var (x, z) = (course[i].X, course[i].Y + i % 3 * 0.3f - 0.3f);
            var ripple = Enumerable.Range(0, 13).Select(step => new Vector2(x + step * 0.1f, z + 0.08f * MathF.Sin(step * 1.05f)));
            Lay("Ripple", Ribbon([.. ripple], 0.04f), water.Dyed(White), 0.036f);
        }
        // Y holds the radius of the pad here, not a height, and is set to 0 for the position. A
        // pad of 0.3 carries a flower of 0.12.
        foreach (var lily in (Vector3[])[new(-10.3f, 0.3f, -18.2f), new(-9.6f, 0.2f, -18.5f), new(5.6f, 0.3f, -18.9f),
            new(6.3f, 0.2f, -18.6f), new(-21, 0.5f, -12), new(-22, 0.35f, -12.4f), new(-24.6f, 0.5f, -14.4f)])
        {
            stage.Cylinder("Lily pad", lily with { Y = 0 }, lily.Y, 0.05f, water.Dyed(Moss)).Shadowless();
            stage.Cylinder("Lily", lily with { Y = 0 }, lily.Y * 0.4f, 0.1f, water.Dyed(Pink)).Shadowless();
        }
        // The water falls in two pieces because the hem does not hang in one plane. The upper
        // piece lies just before the border, the lower one further out, before the flaps.
        stage.Block("Waterfall", (14.2f, 15.7f), (-0.9f, 0), (Near - 0.07f, Near), water).Shadowless();
        stage.Block("Waterfall", (14.2f, 15.7f), (-2.3f, -0.9f), (Near - 0.32f, Near - 0.2f), water).Shadowless();
        // A plank bridge. Layer 4 puts its top at 0.048, above the 0.036 at which the ripples are
        // laid.
        Patch(stage, 1.2f, (Near + 0.1f, -17), Stuff.Planks.Dyed(Honey), layer: 4);

        // Outlines are drawn upright in x and y. The quarter turn about x lays them flat, and
        // their y becomes z.
        void Lay(string name, Vector2[] outline, Stuff felt, float height) =>
            stage.Extrusion(name, new(0, height, 0), outline, 0.02f, felt).Turned(90, 0, 0).Shadowless();
    }

    static void Plaza(Stage stage)
    {
        var at = StreetsRemake.Plughole;
        var paving = Stuff.Felt.Dyed(Sand);
        // These paths lead to the pond and to the car park.
        foreach (var x in (Interval[])[(-19, -4), (4, CarPark)]) Patch(stage, x, (at.Z - 1.3f, at.Z + 1.3f), paving, layer: 2);
        // The profile stops at a radius of 2.9, just outside the corners of the square opening,
        // which are 2.83 from its middle. Its top at 0.03 also covers the paths' inner ends, which
        // reach only 0.024.
        stage.Lathe("Plaza", at, paving.Dyed(Cream), new(Rim, -0.02f), new(Rim, 0.03f), new(2.9f, 0.03f)).Shadowless();
        for (var turn = 0; turn < 360; turn += 45)
        {
            // Wide rays at every 45 degrees and narrow ones halfway between overlap near the
            // plughole. The wide ones lie 0.01 higher and so cover the others there.
            Ray(turn, 1.05f, Rim - 0.35f, new(0.36f, 0.56f, 0.58f), 0.036f);
            Ray(turn + 22.5f, 0.62f, Rim - 1.5f, Apricot, 0.026f);
        }

        void Ray(float turn, float half, float tip, Colour dye, float height) => stage
            .Extrusion("Ray", at with { Y = height }, [new(-half, 2.75f), new(half, 2.75f), new(0, tip)], 0.02f, paving.Dyed(dye))
            .Turned(90, turn, 0).Shadowless();
    }

    /// <summary>Builds a quarter of the ring of flower beds. The flowers are low enough to run through.</summary>
    static void FlowerBed(Stage stage, float side, float way)
    {
        const float inner = Rim + 0.25f, outer = inner + 1.15f;
        var at = StreetsRemake.Plughole;
        // Goes out along the inner arc and back along the outer one, which closes the outline
        // without crossing itself.
        Vector2[] bed = [.. Arc(inner, 0, 8), .. Arc(outer, 8, 0)];
        stage.Extrusion("Bed", at with { Y = 0.014f }, bed, 0.03f, Stuff.Felt.Dyed(Cocoa)).Turned(90, 0, 0).Shadowless();
        stage.Show("Flowers", at, () =>
        {
            var flowers = new StuffSet();
            for (var row = 0; row < 2; row++)
            {
                // From 0.5 to 7.5 instead of 0 to 8, so that no flower hangs over the ends of the
                // bed.
                foreach (var place in Arc(inner + 0.3f + row * 0.55f, 0.5f, 7.5f))
                {
                    flowers.Egg(Stuff.Yarn.Dyed(row == 0 ? Butter : Pink), new(place.X, 0.07f, place.Y), new(0.21f, 0.1f, 0.21f),
                        sides: 10);
                }
            }
            return flowers;
        }).Shadowless();

        // Gives nine points. The parameters count steps of 4.2 degrees from 16 degrees, so 0 to 8
        // spans 16 to 49.6 degrees, which keeps the bed clear of the paths along x. The signs of
        // side and way choose the quarter.
        IEnumerable<Vector2> Arc(float radius, float from, float to) => Enumerable.Range(0, 9)
            .Select(i => MathF.SinCos((16 + float.Lerp(from, to, i / 8f) * 4.2f) * Maths.ToRadians))
            .Select(turn => new Vector2(side * turn.Cos, way * turn.Sin) * radius);
    }

    /// <summary>The outline of a band along a line.</summary>
    static Vector2[] Ribbon(Vector2[] line, float half)
    {
        // The direction at a point runs from its previous to its next neighbour, which smooths the
        // bends; at the ends the point stands in for the missing one. Those two must differ, as
        // normalizing a zero vector gives NaN.
        var across = line.Select((_, i) =>
        {
            var along = Vector2.Normalize(line[Math.Min(i + 1, line.Length - 1)] - line[Math.Max(i - 1, 0)]);
            return new Vector2(along.Y, -along.X) * half;
        }).ToArray();
        // One edge forwards, then the other backwards, so a line of n points gives a closed
        // outline of 2n.
        return [.. line.Zip(across, static (at, offset) => at + offset), .. line.Zip(across, static (at, offset) => at - offset).Reverse()];
    }
}
