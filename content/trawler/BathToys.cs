using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys on the boat.</summary>
static class BathToys
{
    public static GameObject Soap() => Piece.Make("Soap", static soap =>
    {
        var cake = Stuff.Plastic.Dyed(Pink).Printed(Print.Border(Rose, 0.03f, 0.11f).On(Faces.Top | Faces.Bottom)) with { Bevel = 0.13f };
        soap.Block("Cake", x: 0.42f, y: 0.15f, z: 0.27f, cake).Collider!.Friction = 0.15f;
        soap.Toy(10);
    });

    public static GameObject Sponge() => Piece.Make("Sponge", static sponge =>
    {
        sponge.Block("Foam", x: 0.45f, y: 0.2f, z: 0.3f, Stuff.Sand.Dyed(Butter).Printed(Print.Dots(Ochre, 0.16f)));
        sponge.Block("Scourer", x: 0.46f, y: (0.1f, 0.21f), z: 0.31f, Stuff.Felt.Dyed(Pine)).Scenery();
        sponge.Toy(5);
    });

    public static GameObject LifeRing() => Piece.Make("Life ring", static ring =>
    {
        ring.Shape("Ring", default, static () => MeshKit.Ring(0.42f, 0.15f, 20), Stuff.Rubber.Dyed(White));
        ring.Ring(4, default, 0.42f, (at, _) => ring.Egg("Band", at, new(0.14f, 0.17f, 0.17f), Stuff.Rubber.Dyed(Coral)).Scenery());
        ring.Toy(7);
    });

    public static GameObject NailBrush() => Piece.Make("Nail brush", static brush =>
    {
        brush.Block("Back", x: 0.55f, y: (0, 0.16f), z: 0.19f, Stuff.Wood);
        brush.Block("Bristles", x: 0.5f, y: (-0.2f, 0), z: 0.16f, Stuff.Canvas.Dyed(White).Printed(Print.Stripes(Sand, 0.03f)));
        brush.Toy(11);
    });
}
