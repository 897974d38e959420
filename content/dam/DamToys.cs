/*
 * Makes small things for the dam's apron and crest. Dam.Places puts out the twig, boat and shell
 * itself, then calls Strew, which chooses among the toadstool, the pot, a row of acorns and a
 * pyramid of crates. The light things made here end in Toy; the toadstool and the pot end in
 * Kinematic and NavObstacle, as paths must lead round them.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Toys that the stream has washed up.</summary>
static class DamToys
{
    /// <summary>
    /// The z of the strewn things, 1.3 inside the apron's edge at -4.
    /// </summary>
    const float Front = -2.7f;

    /// <summary>Scatters things over the apron that differ from match to match.</summary>
    public static void Strew(Stage stage) => stage.AnyOf(keep: 2,
        [Toadstool(stage, new(-11, 0, Front))],
        [FlowerPot(stage, new(9.9f, 0, Front))],
        [.. Spots.Row(3, new(-7.9f, 0, Front), new(-6.3f, 0, Front)).Points.Select(at => stage.Toy(Acorn, at))],
        [.. Toys.Pyramid(stage, Toys.Crate, new(7, 0, Front), apart: 0.64f)]);

    static GameObject Toadstool(Stage stage, Vector3 foot)
    {
        var stool = stage.Group("Toadstool", foot);
        stool.Cylinder("Stem", default, 0.32f, 0.8f, Stuff.Cotton.Dyed(Cream), top: 0.24f);
        // The outline runs as (radius, height) from under the cap to radius 0 at the top, which
        // closes it. The cap starts at 0.62 on a stem 0.8 high, so no gap shows.
        stool.Lathe("Cap", new(0, 0.62f, 0), Stuff.China.Dyed(Coral).Printed(Print.Dots(White, 0.42f)),
            new(0.2f, 0.03f), new(0.74f, 0), new(0.78f, 0.14f), new(0.62f, 0.42f), new(0.32f, 0.6f), new(0, 0.64f));
        return stool.Kinematic(500).NavObstacle().Object;
    }

    /// <summary>Builds a flower pot that stands upside down.</summary>
    static GameObject FlowerPot(Stage stage, Vector3 foot)
    {
        var pot = stage.Group("Flower pot", foot);
        var clay = Stuff.Sand.Dyed(new(0.72f, 0.46f, 0.35f));
        pot.Cylinder("Rim", default, 0.72f, 0.3f, clay);
        pot.Cylinder("Pot", new(0, 0.28f, 0), 0.63f, 0.82f, clay, top: 0.46f);
        // The pot ends at 0.28 + 0.82 = 1.1 and this disc at 1.105, so it shows just above the
        // clay and does not share its plane.
        pot.Cylinder("Hole", new(0, 1.095f, 0), 0.1f, 0.01f, Stuff.Felt.Dyed(Ink)).Scenery();
        return pot.Kinematic(500).NavObstacle().Object;
    }

    static GameObject Acorn() => Piece.Make("Acorn", static acorn =>
    {
        acorn.Egg("Nut", default, new(0.24f, 0.34f, 0.24f), Stuff.Wood.Dyed(Honey));
        acorn.Egg("Cup", new(0, 0.17f, 0), new(0.27f, 0.19f, 0.27f), Stuff.Knit.Dyed(Cocoa));
        acorn.Rod("Stalk", new(0, 0.34f, 0), new(0.03f, 0.46f, 0), 0.035f, Stuff.Wood.Dyed(Cocoa)).Scenery();
        acorn.Toy(9);
    });

    public static GameObject Twig() => Piece.Make("Twig", static twig =>
    {
        var bark = Stuff.Wood.Dyed(Cocoa);
        twig.Rod("Stem", new(0, 0, -0.75f), new(0, 0, 0.75f), 0.08f, bark);
        twig.Rod("Fork", new(0, 0, 0.15f), new(0.35f, 0, 0.6f), 0.06f, bark);
        twig.Egg("Leaf", new(0.48f, 0.03f, 0.8f), new(0.14f, 0.03f, 0.26f), Stuff.Felt).Turned(0, 35, 0).Scenery();
        twig.Toy(9);
    });

    public static GameObject PaperBoat() => Piece.Make("Paper boat", static boat =>
    {
        boat.Extrusion("Hull", default, [new(-0.35f, -0.14f), new(0.35f, -0.14f), new(0.62f, 0.16f), new(-0.62f, 0.16f)], 0.36f,
            Stuff.Paper.Printed(Print.Stripes(Sky, 0.05f, slant: 90, share: 0.2f)));
        // The sail's foot is at 0.16, the height of the hull's rim, so the two meet.
        boat.Extrusion("Sail", default, [new(-0.3f, 0.16f), new(0.3f, 0.16f), new(0, 0.55f)], 0.1f, Stuff.Paper);
        boat.Toy(4);
    });

    public static GameObject SnailShell() => Piece.Make("Snail shell", static shell =>
    {
        shell.Egg("Shell", default, new(0.36f, 0.2f, 0.36f), Stuff.China.Dyed(Honey));
        // Sixteen points, 55 degrees apart, wind about 2.3 times round while the radius falls from
        // 0.32 to 0.02 and the height climbs from 0.05 to 0.245. One more point would bring the
        // radius to zero.
        shell.Tube("Whorl", 0.09f, Stuff.China.Dyed(Cocoa.Toned(1.2f)),
            [.. Enumerable.Range(0, 16).Select(static i => Seats.PointAt(i * 55, 0.32f - i * 0.02f, 0.05f + i * 0.013f))]).Scenery();
        shell.Toy(11);
    });
}
