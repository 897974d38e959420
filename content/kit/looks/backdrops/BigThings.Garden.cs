/*
 * Builds garden things as sets of meshes: the public methods each start a new StuffSet, chain
 * parts onto it and return it, keeping no state between calls. Larger things reuse smaller ones,
 * so a change to Flower shows in FlowerPot, and one to Bush in Tree. Numbers go through
 * remainders, so the same number gives the same look and looks recur in cycles.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

public static partial class BigThings
{
    static Stuff Leafy(Colour dye) => Stuff.Cotton.Dyed(dye).Scaled(2);

    public static StuffSet Grass(int number)
    {
        var tuft = new StuffSet();
        for (var i = 0; i < 5; i++)
        {
            // Height and tone share one remainder: 2.2, 2.7 or 3.2 high with tone 0.85, 0.97 or
            // 1.09. Numbers 1 and 4 therefore give the same tuft.
            var blade = MeshKit.Lathe([new(0.2f, 0), new(0.27f, 1), new(0, 2.2f + (number + i) % 3 * 0.5f)], 4);
            tuft.Add(Leafy(Moss.Toned(0.85f + (number + i) % 3 * 0.12f)), blade, Seats.PointAt(i * 72, 0.3f), new(12 + i * 5, i * 72, 0));
        }
        return tuft;
    }

    public static StuffSet Pebbles(int number) => new StuffSet()
        .Egg(Stuff.Sand.Dyed(Pebble.Toned(1 + number % 3 * 0.1f)).Scaled(2), new(0, 0.5f, 0), new(1.7f, 1, 1.3f), sides: 12)
        .Egg(Stuff.Sand.Dyed(Cream.Toned(0.85f)).Scaled(2), new(1.9f, 0.3f, -0.7f), new(0.8f, 0.55f, 0.7f), sides: 10);

    /// <summary>A daisy, now and then a coloured one, some 4 m tall.</summary>
    public static StuffSet Flower(int number)
    {
        var petal = Leafy((number % 5) switch { 1 => Pink, 3 => Lilac.Toned(1.15f), _ => White });
        var head = new StuffSet().Egg(Leafy(Ochre.Toned(1.1f)), new(0, 0.1f, 0), new(0.55f, 0.3f, 0.55f), sides: 10);
        for (var i = 0; i < 8; i++) head.Egg(petal, Seats.PointAt(i * 45, 1), new(0.36f, 0.08f, 0.66f), new(-8, i * 45, 0), 8);
        // Head and stem both end at this point, so they stay joined at 3, 3.8 or 4.6.
        var top = new Vector3(0.3f, 3 + number % 3 * 0.8f, -0.4f);
        return new StuffSet().Add(head, top, new(-28, 0, 0))
            .Add(Leafy(Moss), MeshKit.Tube([default, new(0, top.Y / 2, 0.1f), top], 0.11f, 5))
            .Egg(Leafy(Moss), new(0.7f, 1, 0), new(0.85f, 0.08f, 0.36f), new(0, 0, 35), 8);
    }

    public static StuffSet Toadstool() => new StuffSet().Add(Leafy(Cream), MeshKit.Cone(0.9f, 0.6f, 2.4f, 0, 12), new(0, 1.2f, 0))
        .Add(Glazed(Coral).Printed(Print.Dots(White, 1.3f)),
            MeshKit.Lathe([new(0.5f, 2.3f), new(2.1f, 2.2f), new(2.2f, 2.6f), new(1.8f, 3.4f), new(1, 3.95f), new(0, 4.1f)], 18));

    public static StuffSet FlowerPot()
    {
        var clay = Stuff.Sand.Dyed(new(0.72f, 0.46f, 0.35f)).Scaled(2);
        var pot = new StuffSet().Add(clay, MeshKit.Cone(2.6f, 3.6f, 5.4f, 0, 20), new(0, 2.7f, 0)).Drum(clay, new(0, 5.6f, 0), 4, 1.4f)
            .Drum(Leafy(Walnut), new(0, 6.2f, 0), 3.4f, 0.4f);
        // Numbers 1 to 3 give a pink, a white and a lilac flower. They start at 6.2, inside the
        // soil disc, which hides the stem ends.
        for (var i = 0; i < 3; i++) pot.Add(Flower(i + 1), Seats.PointAt(i * 120, 1.7f, 6.2f), new(0, i * 30 - 30, 0), 1.3f);
        return pot;
    }

    public static StuffSet WateringCan()
    {
        var tin = Stuff.Tin.Dyed(Slate).Scaled(3);
        // The spout starts inside the body, so no gap shows. It runs 5.2 out and 5.6 up, about 43
        // degrees from upright, hence the turn of the cone at its end.
        return new StuffSet().Drum(tin, new(0, 3.8f, 0), 3.8f, 7.6f).Rod(Glazed(Slate), 0.6f, new(-3.4f, 1.8f, 0), new(-8.6f, 7.4f, 0))
            .Add(Stuff.Steel, MeshKit.Cone(0.6f, 1.6f, 1.4f, 0.1f, 12), new(-9, 7.85f, 0), new(0, 0, 43))
            .Add(Stuff.Steel, MeshKit.Ring(2.7f, 0.3f, 18), new(3.9f, 4.8f, 0), new(90, 0, 0));
    }

    /// <summary>A picket fence along x.</summary>
    public static StuffSet Fence(float length)
    {
        var fence = new StuffSet();
        var picket = MeshKit.Extrude([new(-1, 0), new(1, 0), new(1, 9), new(0, 10.4f), new(-1, 9)], 0.5f, 0);
        // Half a gap stays free at both ends: length 16 puts pickets at -6, -2, 2 and 6, so fences
        // set end to end keep their spacing.
        for (var i = 0; i < 4; i++) fence.Add(Painted(White), picket, new((i - 1.5f) * length / 4, 0, 0));
        for (var i = 0; i < 2; i++) fence.Add(Painted(Cream), MeshKit.Box(length, 1, 0.5f, 0), new(0, 2.6f + i * 4.6f, 0.5f));
        return fence;
    }

    public static StuffSet Bush(int number)
    {
        // The remainder keeps the blend below 1 and sets neighbours apart: 1, 2 and 3 give 0.37,
        // 0.74 and 0.11.
        var wool = Stuff.Knit.Dyed(Colour.Lerp(Pine, Moss, number * 0.37f % 1)).Scaled(6);
        return new StuffSet().Ball(wool, new(0, 5, 0), 7.5f, 14).Ball(wool, new(6.5f, 3, 1), 5.4f, 12).Ball(wool, new(-6, 2.6f, -1), 5, 12);
    }

    /// <summary>
    /// The trunk ends at 24, well inside the crown, whose middle ball starts near 15.8 once scaled.
    /// </summary>
    public static StuffSet Tree(int number) => new StuffSet()
        .Add(Painted(Cocoa), MeshKit.Cone(3, 2, 24, 0, 10), new(0, 12, 0)).Add(Bush(number), new(0, 20, 0), scale: 1.7f);
}
