using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys of the feeding kitchen. All of them bob in the dishwater.</summary>
static class ChuteToys
{
    public static GameObject Carrot() => Afloat("Carrot", 8, 0.3f, static carrot =>
    {
        var peel = Stuff.Wood.Dyed(new(0.86f, 0.5f, 0.22f));
        carrot.Cylinder("Root", new(0, -0.45f, 0), 0.17f, 0.9f, peel, top: 0.06f).Turned(0, 0, 90);
        foreach (var leaf in (float[])[-0.14f, 0, 0.14f])
            carrot.Rod("Leaf", new(0.45f, 0, 0), new(0.78f, 0.04f - leaf * leaf, leaf), 0.045f, Stuff.Felt).Scenery();
    });

    public static GameObject Apple() => Afloat("Apple", 7, 0.08f, static apple =>
    {
        apple.Ball("Fruit", default, 0.27f, Stuff.Wood.Dyed(Cherry));
        apple.Rod("Stalk", new(0, 0.25f, 0), new(0.03f, 0.38f, 0), 0.025f, Stuff.Wood.Dyed(Walnut)).Scenery();
        apple.Egg("Leaf", new(0.13f, 0.33f, 0), new(0.12f, 0.025f, 0.07f), Stuff.Felt).Scenery();
    });

    public static GameObject Ladle() => Afloat("Ladle", 11, 0.4f, static ladle =>
    {
        ladle.Lathe("Bowl", new(0.55f, -0.12f, 0), Stuff.Steel, new(0.14f, 0), new(0.26f, 0.12f), new(0.29f, 0.28f), new(0.25f, 0.28f),
            new(0.14f, 0.08f), new(0, 0.06f));
        ladle.Rod("Neck", new(0.28f, 0.1f, 0), new(-0.3f, -0.02f, 0), 0.045f, Stuff.Steel);
        ladle.Rod("Handle", new(-0.3f, -0.02f, 0), new(-0.8f, -0.03f, 0), 0.085f, Stuff.Plastic.Dyed(Rose));
    });

    /// <param name="spread">The distance of the toy's two float points from its middle.</param>
    static GameObject Afloat(string name, float mass, float spread, Action<Piece> build) => Piece.Make(name, toy =>
    {
        build(toy);
        // The water only slows the toy down; the sink's push carries it.
        toy.Toy(mass).Object.Floating(0.1f);
        toy.Body.SpinDrag = 1.5f;
        var points = toy.Mirror(side => toy.Group("Float point", new(side * spread, 0, 0)).Transform);
        toy.Add<PushVolumeClient>(client => (client.floatPoints, client.forceOverrideMultiplier) = (points, mass));
    });
}
