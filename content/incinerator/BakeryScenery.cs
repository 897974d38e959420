/*
 * Dresses the bakery with things that take no part in its machinery. Build lays out the kitchen
 * and mirrors jars, hopper stands and baking paper to both sides, then has Whisk hang a spinning
 * whisk at the oven's rear and Bakers seat bears in hats on flour sacks. Heights are measured from
 * the shared Table level.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Incinerator;

namespace KZ.Content;

/// <summary>The scenery of the bakery: the jars that it stands on, its whisk, and the bears who bake.</summary>
static class BakeryScenery
{
    public static void Build(Stage stage)
    {
        Backdrops.Kitchen(Table, clear: 19);
        stage.Mirror(side =>
        {
            // The product of z and side gives jars that face each other diagonally the same
            // argument: 3 for (1, 3) and (-1, -3), 0 for the other two.
            foreach (var z in (float[])[-3, 3])
                stage.Show("Jar", new(side * 8, Table, z), () => BigThings.Jar(z * side < 0 ? 0 : 3)).Scaled(0.55f, 0.8f, 0.55f).Shadowless();
            stage.Tube("Hopper's stand", 0.14f, Stuff.Steel, new(side * 10.2f, 4.6f, 0), new(side * 11.6f, 4.2f, 0),
                new(side * 12.2f, 2, 0), new(side * 12.2f, Table, 0));
            stage.Block("Baking paper", (side * 5.9f, side * 9.6f), (-0.05f, 0.006f), (1.6f, 4.7f), Paper);
            stage.Block("Baking paper", (side * 2.7f, side * 9.6f), (-0.05f, 0.006f), (-4.7f, -1.6f), Paper);
        });
        Whisk(stage);
        Bakers(stage);
    }

    static Stuff Paper => Stuff.Paper.Dyed(Cream).Printed(Print.Dots(Honey, 0.9f, 0.5f).On(Faces.Top));

    static void Whisk(Stage stage)
    {
        var whisk = stage.Group("Whisk", new(-4.2f, 4.6f, Oven.Rear + 0.3f), new(-90, 0, 0)).With<Fan_rotation>(static turn => turn.speed = 260);
        whisk.Rod("Handle", new(0, 0, -2.2f), new(0, 0, -0.7f), 0.16f, Stuff.Wood.Dyed(Cherry));
        // Each loop passes down both sides of the axis, so three loops 60 degrees apart look like
        // six evenly spaced wires.
        for (var i = 0; i < 3; i++)
        {
            whisk.Group("Loop", angles: new(0, 0, i * 60)).Tube("Wire", 0.035f, Stuff.Steel,
                new(0.08f, 0, -0.7f), new(0.55f, 0, 0.6f), new(0, 0, 1.3f), new(-0.55f, 0, 0.6f), new(-0.08f, 0, -0.7f));
        }
    }

    static void Bakers(Stage stage)
    {
        Vector3[] sacks = [new(-9.5f, -1.6f, 10), new(10, -1.6f, 9.6f), new(-16, -2.4f, 4), new(16.5f, -2.4f, 3.5f), new(1.5f, 0.4f, 13)];
        var sacking = Stuff.Canvas.Dyed(Sand).Scaled(2).Printed(Print.Stripes(Slate, 0.5f, slant: 90, share: 0.2f));
        // The points are seats, and each sack is fitted between its seat and the table. The extra
        // 0.5 in its half-height sinks it into the table and lets it bulge above the seat.
        foreach (var at in sacks)
            stage.Egg("Flour sack", at with { Y = (at.Y + Table) / 2 }, new(3, (at.Y - Table) / 2 + 0.5f, 2.8f), sacking).Shadowless();

        var linen = Stuff.Cotton.Glowing(0.15f);
        var hat = new StuffSet().Drum(linen, new(0, 0.2f, 0), 0.5f, 0.6f);
        // Five balls, 72 degrees apart, close the ring and overlap into one puffy crown.
        for (var i = 0; i < 5; i++) hat.Ball(linen, Seats.PointAt(i * 72, 0.36f, 0.7f), 0.38f, 12);
        foreach (var baker in Onlookers.Seat(sacks.Select(static at => new Seat(at, 5.6f)), Animal.Bear).Members) baker.Wear(hat);
    }
}
