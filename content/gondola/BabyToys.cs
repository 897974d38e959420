using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys that the baby has thrown into the baskets.</summary>
static class BabyToys
{
    public static GameObject Rattle() => Piece.Make("Rattle", static rattle =>
    {
        rattle.Ball("Head", new(0.35f, 0, 0), 0.26f, Stuff.Plastic.Dyed(Butter).Printed(Print.Stripes(Coral, 0.09f, slant: 90)));
        rattle.Rod("Stem", new(0.1f, 0, 0), new(-0.45f, 0, 0), 0.07f, Stuff.Plastic.Dyed(White));
        rattle.Ball("Knob", new(-0.5f, 0, 0), 0.12f, Stuff.Plastic.Dyed(Coral));
        rattle.Toy(9);
    });

    public static GameObject TeethingRing() => Piece.Make("Teething ring", static ring =>
    {
        ring.Cylinder("Disc", new(0, -0.09f, 0), 0.36f, 0.18f, Stuff.Rubber).Unseen();
        ring.Shape("Ring", default, static () => MeshKit.Ring(0.27f, 0.06f, 20), Stuff.Wood).Scenery();
        ring.Ring(6, default, 0.27f, (at, i) => ring.Ball("Bead", at, 0.1f, Stuff.Plastic.Dyed(InTurn(i))).Scenery());
        ring.Toy(6);
    });
}
