/*
 * Builds tableware, food and packages from glazed, painted and printed parts, each method
 * returning a new StuffSet. Plate is the one that combines others: it heaps Fruit or Biscuit,
 * whose sizes its heights depend on. Glazed sets the scale of the china for these things, and for
 * garden things too.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

public static partial class BigThings
{
    public static Stuff Glazed(Colour dye) => Stuff.China.Dyed(dye).Scaled(3);

    /// <summary>
    /// The inner wall goes down only to 3, so the cocoa disc at 3.3 must close the mug. At radius
    /// 1.85 it reaches slightly into the wall and leaves no slit.
    /// </summary>
    public static StuffSet Mug(Colour dye) => new StuffSet()
        .Add(Glazed(dye).Printed(Print.Dots(White, 1.3f)),
            MeshKit.Lathe([new(1.7f, 0), new(2, 0.4f), new(2.1f, 4), new(2, 4.15f), new(1.85f, 4), new(1.8f, 3)], 20))
        .Add(Glazed(Cocoa), MeshKit.Cylinder(1.85f, 0.1f, 0, 20), new(0, 3.3f, 0))
        .Add(Glazed(dye), MeshKit.Ring(1.05f, 0.28f, 14), new(2.6f, 2.2f, 0), new(90, 0, 0));

    public static StuffSet Plate(int number)
    {
        var plate = new StuffSet()
            .Add(Glazed(White), MeshKit.Lathe([new(3, 0), new(5, 0.8f), new(4.9f, 0.95f), new(3.3f, 0.4f), new(0, 0.4f)], 28))
            .Add(Glazed(InTurn(number)), MeshKit.Ring(4.85f, 0.2f, 28), new(0, 0.9f, 0));
        // Integer division sets the last piece apart: 0 to 2 lie in a circle at height 0.4, and 3
        // goes on top in the middle. A biscuit's top is at 0.55 and its underside at 0.05, so a
        // step of 0.5 stacks them exactly; round fruit needs 2.
        for (var i = 0; i < 4; i++) plate.Add(number % 2 == 0 ? Fruit(i) : Biscuit(i),
            Seats.PointAt(i * 120, i / 3 == 0 ? 1.7f : 0, 0.4f + i / 3 * (number % 2 == 0 ? 2 : 0.5f)));
        return plate;
    }

    public static StuffSet Biscuit(int number) => new StuffSet()
        .Drum(Stuff.Sand.Dyed(number % 3 == 0 ? Cocoa : Honey)
        .Printed(Print.Dots(Walnut, 0.7f, 0.3f).On(Faces.Top)), new(0, 0.3f, 0), 1.2f, 0.5f, sides: 14);

    public static StuffSet Fruit(int number) => new StuffSet()
        .Egg(Glazed((number % 3) switch { 0 => Coral, 1 => new(0.63f, 0.70f, 0.36f), _ => new(0.86f, 0.60f, 0.30f) }), new(0, 1.4f, 0),
            new(1.55f, 1.4f, 1.55f))
        .Rod(Painted(Walnut), 0.1f, new(0, 2.6f, 0), new(0.15f, 3.3f, 0))
        .Egg(Glazed(Moss), new(0.6f, 3, 0), new(0.55f, 0.08f, 0.3f), new(0, 0, 20), 8);

    /// <summary>
    /// Bowl and handle overlap between x -2 and -1.5, which joins them.
    /// </summary>
    public static StuffSet Spoon() => new StuffSet()
        .Egg(Stuff.Steel, new(-3, 0.35f, 0), new(1.5f, 0.3f, 1)).Egg(Stuff.Steel, new(1.4f, 0.35f, 0), new(3.4f, 0.16f, 0.38f), sides: 12);

    public static StuffSet Teapot(Colour dye) => new StuffSet()
        .Egg(Glazed(dye).Printed(Print.Dots(White, 1.3f)), new(0, 3.4f, 0), new(4.2f, 3.6f, 4.2f), sides: 24)
        .Egg(Glazed(White), new(0, 6.7f, 0), new(2.2f, 0.7f, 2.2f)).Ball(Glazed(dye), new(0, 7.7f, 0), 0.65f, 10)
        .Rod(Glazed(dye), 0.7f, MeshKit.Smooth([new(-3.6f, 2.6f, 0), new(-5.3f, 3.4f, 0), new(-5.9f, 5.3f, 0), new(-6.9f, 6.2f, 0)], 3))
        .Add(Glazed(dye), MeshKit.Ring(1.9f, 0.42f, 16), new(4.7f, 3.9f, 0), new(90, 0, 0));

    public static StuffSet Jar(int number)
    {
        var height = 6 + number % 3 * 1.8f;
        // The label is 0.06 wider than the jar, or the two surfaces would coincide. Label and lid
        // are placed from the height, so they fit at 6, 7.8 and 9.6 alike.
        return new StuffSet().Drum(Glazed(InTurn(number)), new(0, height / 2, 0), 3, height)
            .Drum(Glazed(Cream), new(0, height * 0.45f, 0), 3.06f, height * 0.4f)
            .Drum(Painted(Beech), new(0, height + 0.4f, 0), 3.1f, 0.9f).Ball(Painted(Beech), new(0, height + 1.3f, 0), 0.7f, 10);
    }

    /// <summary>
    /// A static lambda cannot capture the dye, so the picture is the same on cartons of any colour.
    /// The bowl is drawn last, over the lower edges of the discs, so that they seem to lie in it.
    /// </summary>
    public static StuffSet Carton(Colour dye) => new StuffSet().Box(
        Stuff.Cardboard.Dyed(dye).Scaled(3).Printed(Print.Picture("Bowl", static drawing => drawing
            .Disc(default, 0.95f, Cream).Disc(new(-0.3f, 0.15f), 0.22f, Ochre).Disc(new(0.3f, 0.15f), 0.22f, Ochre)
            .Disc(new(0, 0.3f), 0.24f, Honey)
            .Fill([new(-0.7f, 0.05f), new(-0.4f, -0.55f), new(0.4f, -0.55f), new(0.7f, 0.05f)], Slate)).On(Faces.Front | Faces.Back)),
        new(0, 7, 0), new(10, 14, 4));
}
