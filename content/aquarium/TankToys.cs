using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys on the aquarium's decks. All of them float.</summary>
static class TankToys
{
    /// <summary>The label of the fish food: a fish that snaps at three flakes.</summary>
    public static Print Flakes(Colour ink) => Print.Picture($"Fish food {ink.ToHex()}", label => label
        .Oval(new(-0.1f, -0.1f), new(0.45f, 0.3f), ink).Fill([new(-0.4f, -0.1f), new(-0.8f, -0.4f), new(-0.8f, 0.2f)], ink)
        .Disc(new(0.13f, -0.02f), 0.06f, Navy).Disc(new(0.52f, 0.05f), 0.07f, Butter).Disc(new(0.6f, 0.33f), 0.06f, Coral)
        .Disc(new(0.38f, 0.52f), 0.07f, Butter));

    public static GameObject FoodTin(Colour dye) => Afloat("Fish food", 9, tin =>
    {
        tin.Cylinder("Tin", new(0, -0.3f, 0), 0.28f, 0.6f, Stuff.Tin.Dyed(dye).Printed(Flakes(Cream).Repeated(0.58f).On(Faces.Sides)));
        tin.Cylinder("Lid", new(0, 0.24f, 0), 0.3f, 0.09f, Stuff.Plastic.Dyed(Butter).Printed(Print.Dots(Cocoa, 0.13f).On(Faces.Top)))
            .Scenery();
    });

    public static GameObject Net() => Afloat("Net", 8, static net =>
    {
        net.Rod("Handle", new(-0.95f, 0, 0), new(0.25f, 0, 0), 0.06f, Stuff.Plastic.Dyed(Pine));
        net.Cylinder("Bag", new(0.65f, -0.1f, 0), 0.3f, 0.16f, Stuff.Canvas.Dyed(White).Printed(Print.Gingham(Teal, 0.06f)), top: 0.4f);
        net.Shape("Hoop", new(0.65f, 0.05f, 0), static () => MeshKit.Ring(0.4f, 0.045f, 20), Stuff.Plastic.Dyed(Pine)).Scenery();
    });

    public static GameObject Diver() => Afloat("Diver", 12, static diver =>
    {
        Stuff suit = Stuff.Rubber.Dyed(Coral), brass = Stuff.Steel.Dyed(Butter);
        diver.Block("Boots", new Vector3(0, -0.42f, 0.03f), new Vector3(0.42f, 0.12f, 0.32f), Stuff.Tin.Dyed(Pebble));
        diver.Cylinder("Suit", new(0, -0.3f, 0), 0.19f, 0.42f, suit);
        diver.Ball("Helmet", new(0, 0.27f, 0), 0.21f, brass);
        diver.Egg("Window", new(0, 0.28f, 0.16f), new(0.12f, 0.12f, 0.07f), Stuff.China.Dyed(Navy)).Scenery();
        diver.Rod("Bottle", new(0, -0.15f, -0.22f), new(0, 0.08f, -0.22f), 0.09f, Stuff.Tin.Dyed(Butter)).Scenery();
        diver.Mirror(side => diver.Rod("Arm", new(side * 0.2f, 0.03f, 0), new(side * 0.32f, -0.14f, 0.08f), 0.06f, suit).Scenery());
    });

    static GameObject Afloat(string name, float mass, Action<Piece> build) => Piece.Make(name, toy =>
    {
        build(toy);
        toy.Toy(mass).Object.Floating(2.5f);
    });
}
