using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys in the cabins.</summary>
static class LiftLuggage
{
    public static GameObject Suitcase() => Piece.Make("Suitcase", static suitcase =>
    {
        suitcase.Block("Case", x: 0.45f, y: 0.3f, z: 0.16f, Stuff.Canvas.Dyed(Cocoa).Printed(Print.Stripes(Walnut, 0.22f, share: 0.2f)));
        suitcase.Tube("Handle", 0.035f, Stuff.Rubber.Dyed(Walnut), new(-0.15f, 0.3f, 0), new(0, 0.42f, 0), new(0.15f, 0.3f, 0)).Scenery();
        suitcase.Toy(14);
    });

    public static GameObject PotPlant() => Piece.Make("Pot plant", static plant =>
    {
        plant.Cylinder("Pot", new(0, -0.22f, 0), 0.2f, 0.44f, Stuff.China.Dyed(Brick), top: 0.28f);
        plant.Ring(6, new(0, 0.5f, 0), 0.14f, (at, i) =>
            plant.Egg("Leaf", at, new(0.12f, 0.36f, 0.03f), Stuff.Plastic.Dyed(i % 2 == 0 ? Moss : Pine)).Turned(24, 0, 0).Scenery());
        plant.Toy(10);
    });
}
