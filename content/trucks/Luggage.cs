/*
 * Makes the two loose roof toys from simple shapes; Trucks hands these methods to stage.Toy, which
 * places what they return.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys on the lorries' roofs.</summary>
static class Luggage
{
    public static GameObject Suitcase() => Piece.Make("Suitcase", static bag =>
    {
        var leather = Stuff.Plastic.Dyed(Cocoa);
        bag.Block("Case", x: 0.5f, y: 0.15f, z: 0.34f,
            leather.Printed(Print.Shape(Outline.Star(5, 0.9f, 0.45f), Butter, 0.36f).On(Faces.Top)));
        // The straps are a little larger than the case, 0.16 against 0.15 and 0.35 against 0.34,
        // so they stand proud of its surfaces.
        bag.Mirror(side => bag.Block("Strap", (side * 0.27f, side * 0.36f), 0.16f, 0.35f, leather.Dyed(Honey)).Scenery());
        bag.Tube("Handle", 0.035f, leather.Dyed(Walnut), new(-0.16f, 0, -0.33f), new(-0.1f, 0, -0.45f), new(0.1f, 0, -0.45f),
            new(0.16f, 0, -0.33f)).Scenery();
        bag.Toy(14);
    });

    /// <summary>A melon. It has a flat side, or the first swerve would make it roll off.</summary>
    public static GameObject Melon() => Piece.Make("Melon", static melon =>
    {
        melon.Egg("Rind", default, new(0.29f, 0.38f, 0.29f), Stuff.Plastic.Dyed(Sage).Printed(Print.Stripes(Pine, 0.075f)))
            .Turned(0, 0, 90);
        // The rind, turned on its side, reaches down to -0.29; this block ends at -0.295 and so
        // meets the roof first.
        melon.Block("Flat", x: 0.13f, y: (-0.295f, -0.2f), z: 0.12f, Stuff.Plastic).Unseen();
        melon.Rod("Stalk", new(0.36f, 0, 0), new(0.46f, 0.05f, 0), 0.03f, Stuff.Plastic.Dyed(Cocoa)).Scenery();
        melon.Toy(10);
    });
}
