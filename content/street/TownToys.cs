/*
 * Makes the small toys of the street, each from simple shapes round its own origin, and the mesh
 * of a wheel. Cone, Bin and Bench return finished pieces, whereas Wheel returns only a set of
 * shapes, which the caller has to join and show. TownTraffic does so for its trucks.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys of the street, and the wheel of all the town's vehicles.</summary>
static class TownToys
{
    public static GameObject Cone() => Piece.Make("Traffic cone", static cone =>
    {
        var plastic = Stuff.Plastic.Dyed(new(0.88f, 0.48f, 0.24f));
        cone.Block("Foot", 0.3f, (-0.25f, -0.17f), 0.3f, plastic);
        // A cylinder's position is the middle of its base, so the cone stands on the foot's top at
        // -0.17.
        cone.Cylinder("Cone", new(0, -0.17f, 0), 0.23f, 0.72f, plastic, top: 0.05f);
        // The band tapers with the cone and stays 0.0275 outside it: at its lower end the cone's
        // radius is 0.1625 and the band's 0.19.
        cone.Cylinder("Band", new(0, 0.1f, 0), 0.19f, 0.18f, plastic.Dyed(White), top: 0.145f).Scenery();
        cone.Toy(6);
    });

    public static GameObject Bin() => Piece.Make("Bin", static bin =>
    {
        bin.Cylinder("Can", new(0, -0.4f, 0), 0.28f, 0.75f, Stuff.Tin.Dyed(Silver).Printed(Print.Stripes(Pebble, 0.06f).On(Faces.Sides)),
            top: 0.34f);
        // The lid starts 0.02 below the can's rim and is 0.03 wider, so no gap shows.
        bin.Cylinder("Lid", new(0, 0.33f, 0), 0.37f, 0.1f, Stuff.Tin.Dyed(Pine), top: 0.3f).Scenery();
        bin.Ball("Knob", new(0, 0.46f, 0), 0.07f, Stuff.Steel).Scenery();
        bin.Toy(14);
    });

    public static GameObject Bench() => Piece.Make("Bench", static bench =>
    {
        var wood = Stuff.Wood.Dyed(Pine);
        bench.Block("Seat", 0.9f, 0.05f, 0.28f, wood);
        bench.Block("Back", 0.9f, (0.15f, 0.5f), (0.2f, 0.28f), wood);
        // The ends reach up to 0.2 and so overlap the back, which starts at 0.15 and doesn't touch
        // the seat.
        bench.Mirror(side => bench.Block("End", (side * 0.7f, side * 0.8f), (-0.4f, 0.2f), 0.3f, Stuff.Wood));
        bench.Toy(24);
    });

    /// <summary>A wheel that turns about x. Its bolts make the turning visible.</summary>
    public static StuffSet Wheel(float radius)
    {
        var lying = new Vector3(0, 0, 90);
        // A drum's axis is upright; 90 degrees about z lays it along x. The widths of 0.42, 0.46
        // and 0.5 let the disc stand out from the tyre and the bolts from the disc on both sides.
        var wheel = new StuffSet().Drum(Stuff.Rubber.Dyed(Ink), default, radius, 0.42f, lying)
            .Drum(Stuff.Tin.Dyed(Cream), default, radius * 0.58f, 0.46f, lying);
        // Ring spreads its points over x and z. Its x becomes the wheel's y, which stands the ring
        // up in the plane of the wheel.
        foreach (var at in Spots.Ring(3, default, radius * 0.32f).Points)
            wheel.Drum(Stuff.Tin.Dyed(Cherry), new(0, at.X, at.Z), radius * 0.13f, 0.5f, lying, sides: 10);
        return wheel;
    }
}
