/*
 * Lays the town's ground from floor pieces that leave gaps for the plughole and the drains, then
 * fits out each gap and adds the skyline and trees. Build runs it all: the floors come first, and
 * Plughole and Drain put rims, hedges and kill volumes where those floors leave room, so the
 * numbers in them must agree. Solid parts and kill volumes are made directly, while shafts, pipes,
 * markings and lit windows go through VisualOnly.
 */
using static KZ.Content.Dyes;
using static KZ.Content.StreetsRemake;

namespace KZ.Content;

/// <summary>The ground of the town: the table with its holes, the pavements, and the fixed things on them.</summary>
static class TownMat
{
    /// <summary>
    /// The table runs from -32 to 32 in x and from -20 to 14 in z. The camera's followed spot is
    /// clamped to the same numbers, so resizing the table moves that limit too.
    /// </summary>
    public const float Side = 32, Near = -20, Far = 14;

    /// <summary>The haze round the cardboard houses, far behind the real ones.</summary>
    static readonly Colour Distant = new(0.72f, 0.66f, 0.72f);

    /// <summary>The x of the open drains in the far pavement.</summary>
    public static float[] Drains => [-16, -6, 6, 16];

    public static void Build(Stage stage)
    {
        var table = Stuff.Wood.Dyed(Cocoa).Scaled(2);
        // The two sides start at x 2 and the middle strips stop at z -13 and start again at -9.
        // That leaves a square hole of 4 by 4 metres round the plughole's centre at z -11.
        stage.Mirror(side => stage.Floor("Table", (side * 2, side * Side), (Near, 5), 0, table));
        stage.Floor("Table", 2, (Near, -13), 0, table, sills: Edge.Front | Edge.Back);
        stage.Floor("Table", 2, (-9, 5), 0, table, sills: Edge.Front);
        stage.Floor("Table", Side, (7, Far), 0, table);

        // Shadows of flat things on the table would not be seen, but would cost a draw call in each shadow map.
        var paving = Stuff.Tile.Dyed(new(0.74f, 0.69f, 0.62f)).Scaled(1.25f);
        // Ends 0.2 short of the table's edge. With its top at 0.12 and a thickness of 0.3, it
        // reaches below the table's surface and leaves no slit.
        stage.Floor("Kerb", Side - 0.2f, (-5, -4), Kerb, paving, thick: 0.3f).Shadowless();
        stage.Floor("Kerb", Side - 0.2f, (4, 5), Kerb, paving, thick: 0.3f).Shadowless();
        stage.Floor("Gardens", Side - 0.2f, (7, Far), Kerb, Stuff.Felt.Dyed(Sage), thick: 0.3f).Shadowless();
        // Pairs the right edge of each drain with the left edge of the next. The stretches are -32
        // to -17, -15 to -7, -5 to 5, 7 to 15 and 17 to 32, with holes 2 wide between them. Drains
        // must stay in ascending order, more than 2 apart.
        foreach (var (from, to) in Drains.Select(static x => x + 1).Prepend(-Side).Zip(Drains.Select(static x => x - 1).Append(Side)))
        {
            stage.Floor("Table", (from, to), (5, 7), 0, table, sills: Edge.Left | Edge.Right);
            // The limits touch only the outermost ends, which they pull in to 31.8 like the other
            // paving.
            stage.Floor("Pavement", (Math.Max(from, 0.2f - Side), Math.Min(to, Side - 0.2f)), (5, 7), Kerb, paving, thick: 0.3f).Shadowless();
        }

        Plughole(stage);
        foreach (var x in Drains) Drain(stage, x);
        Skyline(stage);
        foreach (var at in (Vector3[])[new(-29.5f, Kerb, 10), new(29.5f, Kerb, 10), new(-20, 0, -7.5f), new(-28, 0, -9), new(28.5f, 0, -7.5f)])
            Tree(stage, at);
    }

    /// <summary>
    /// Builds a round steel rim over the square hole. Victims must be lifted over its railing, until somebody has been thrown through that.
    /// </summary>
    static void Plughole(Stage stage)
    {
        // The class name is needed, since Plughole alone means this method here. Moving that point
        // also means changing the gap in Build and the kill volume's x range, which are plain
        // numbers round x 0.
        var at = StreetsRemake.Plughole;
        // Unseen blocks carry the rim, and the lathe below shows it. They span radii of about 2 to
        // 2.9, which covers the square hole's corners at 2.83, and their tops are level with the
        // pavements.
        stage.Ring(12, at with { Y = -0.2f }, 2.45f, (foot, _) =>
            stage.Block("Rim", foot, new(1.5f, 0.2f + Kerb, 0.9f), Stuff.Steel).Unseen().Target(false));
        var posts = Spots.Ring(10, at with { Y = Kerb }, 2.15f).Points;
        var striped = Stuff.Plastic.Dyed(White).Printed(Print.Stripes(Cherry, 0.2f, slant: 90));
        // Joins each of the ten posts to the next. Appending the first post closes the ring with a
        // tenth rail.
        foreach (var (from, to) in posts.Zip(posts.Skip(1).Append(posts[0])))
            stage.Rail("Railing", 0.62f, striped, from, to).Target(false).BreaksAway();
        // Reaches 0.6 beyond the hole on every side, so a body that drifts under the table's edge
        // is still caught.
        stage.KillVolume("Drain", 2.6f, (-5, -2.8f), (at.Z - 2.6f, at.Z + 2.6f));
        stage.Group("Gurgle", at).LoopedSound("drain-gurgle-loop", 0.25f, running: true);
        stage.VisualOnly(() =>
        {
            stage.Lathe("Plughole", at, Stuff.Steel, new(2.98f, 0), new(2.9f, Kerb), new(2.1f, Kerb + 0.01f), new(1.98f, 0), new(1.98f, -0.3f));
            stage.Lathe("Mark", at, Stuff.Tin.Dangerous(), new(2.55f, Kerb + 0.02f), new(2.2f, Kerb + 0.02f)).Shadowless();
            Pipe(stage, at, 1.97f);
        });
    }

    static void Drain(Stage stage, float x)
    {
        // The hole spans 2 by 2 metres round z 6, and the volume again reaches 0.6 further each
        // way.
        stage.KillVolume("Drain", (x - 1.6f, x + 1.6f), (-5, -2.8f), (4.4f, 7.6f));
        // There is no ledge behind the hole, since paths would not lead off it.
        stage.Block("Hedge", (x - 1, x + 1), (Kerb, 2), (7.15f, 13), Stuff.Knit.Dyed(Pine));
        stage.VisualOnly(() =>
        {
            var frame = stage.Group("Drain", new(x, 0, 6)).Merged();
            frame.Ring(4, default, 1.08f, (foot, _) => frame.Block("Frame", foot, new(2.2f, Kerb + 0.03f, 0.22f), Stuff.Tin.Dangerous()));
            // Four walls line the hole down to -6, where the sump closes it. That is below the
            // kill volume's lower end at -5, so the bottom is only for looks.
            frame.Ring(4, new(0, -6, 0), 1, (foot, _) => frame.Block("Shaft", foot, new(2, 6, 0.04f), Stuff.Rubber.Dyed(Ink)));
            frame.Block("Sump", 1, (-6, -5.9f), 1, Stuff.Rubber.Dyed(Ink));
            // The grating of the drain leans against the hedge.
            frame.Block("Grating", new Vector3(0, Kerb, 1.08f), new Vector3(1.7f, 1.5f, 0.08f),
                Stuff.Tin.Dyed(Pebble).Printed(Print.Stripes(Ink, 0.12f))).Turned(3, 0, 0);
            frame.Shadowless();
        });
    }

    static void Pipe(Stage stage, Vector3 at, float radius)
    {
        // The dark lining closes at -7 with a disc. The solid cylinder below it rises from the
        // scenery's floor to -7.1, just short of that disc, and an open tube hides the lining from
        // outside.
        stage.Lathe("Dark", at, Stuff.Rubber.Dyed(Ink), new(radius, -0.25f), new(radius - 0.25f, -0.8f), new(radius - 0.25f, -7), new(0, -7));
        stage.Cylinder("Pipe", at with { Y = TownScenery.Floor }, radius + 0.2f, -TownScenery.Floor - 7.1f, Stuff.Steel.Scaled(2));
        stage.Lathe("Pipe", at, Stuff.Steel.Scaled(2), new(radius + 0.2f, -7.1f), new(radius + 0.2f, -1.2f));
    }

    /// <summary>Builds the cardboard houses that close the far edge.</summary>
    static void Skyline(Stage stage)
    {
        Colour frame = Colour.Lerp(White, Distant, 0.5f), pane = Colour.Lerp(Navy, Distant, 0.6f);
        // Window centres in the picture's coordinates, from -1 to 1. Lights uses them as well, so
        // the lit panes land on the painted ones.
        float[] columns = [-0.48f, 0.48f], rows = [-0.62f, -0.16f, 0.3f, 0.74f];
        var windows = Print.Picture("Town front", wall =>
        {
            foreach (var x in columns)
            {
                foreach (var y in rows)
                {
                    wall.Box(new(x, y), new(0.52f, 0.32f), frame, 0.02f).Box(new(x, y), new(0.42f, 0.25f), pane, 0.01f)
                        .Box(new(x, y), new(0.05f, 0.3f), frame).Box(new(x, y - 0.19f), new(0.62f, 0.05f), frame);
                }
            }
        });
        for (var i = 0; i < 16; i++)
        {
            var x = i * 4 + 2 - Side;
            // The remainder runs 0, 2, 4, 1, 3 and repeats, so neighbours differ in height. House
            // 1 gets 6.2 + 2 * 0.7 = 7.6, and the tallest is 9.
            var height = 6.2f + i * 7 % 5 * 0.7f;
            var card = Stuff.Cardboard.Dyed(Colour.Lerp((i % 3) switch { 0 => Lilac, 1 => Teal, _ => Slate }, Distant, 0.7f));
            stage.Block("Skyline", (x - 2, x + 2), (Kerb, height), (13, Far), card.Printed(windows.Stretched().On(Faces.Front)))
                .Target(false).Shadowless();
            stage.Extrusion("Gable", new(x, height, 13.5f), [new(-2.15f, 0), new(2.15f, 0), new(0, 1.7f)], 1.2f,
                Stuff.Cardboard.Dyed(Colour.Lerp(i % 2 == 0 ? Brick : Coral, Distant, 0.55f))).Shadowless();
            // A for loop has one i for all its rounds, so a lambda run later would see its final
            // value. This copy belongs to one round.
            var number = i;
            stage.VisualOnly(() => Lights(number, x, height));
        }

        void Lights(int number, float x, float height)
        {
            var lamp = Stuff.Plastic.Dyed(new(0.95f, 0.78f, 0.52f)).Glowing(0.6f);
            for (var i = 0; i < 8; i++)
            {
                // A fixed pattern instead of chance gives the same lights each time. House 0
                // lights windows 0, 3, 5 and 7.
                if ((number * 5 + i * 3) % 7 > 2) continue;
                // Scales picture coordinates to the card: x by its half width of 2, and the row
                // from -1..1 to Kerb..height. At z 12.98 the lamp stands 0.02 in front of the
                // card.
                var at = new Vector3(x + columns[i % 2] * 2, float.Lerp(Kerb, height, (rows[i / 2] + 1) / 2), 12.98f);
                stage.Mirror(side => stage.Block("Lit window", (at.X + side * 0.06f, at.X + side * 0.4f), (at.Y - 0.4f, at.Y + 0.4f),
                    (at.Z, at.Z + 0.04f), lamp).Shadowless());
            }
        }
    }

    static void Tree(Stage stage, Vector3 at)
    {
        var tree = stage.Group("Tree", at).Fades();
        tree.Cylinder("Foot", default, 0.6f, 0.2f, Stuff.Wood.Dyed(Moss));
        tree.Cylinder("Trunk", default, 0.22f, 2.6f, Stuff.Wood.Dyed(Cocoa));
        // The crown's lower end is at 2.05, so it swallows the top of the trunk at 2.6.
        tree.Ball("Crown", new(0, 3.5f, 0), 1.45f, Stuff.Yarn.Dyed(at.X < 0 ? Moss : Sage));
    }
}
