using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>What the stream has washed up.</summary>
static class DamToys
{
    public static GameObject Twig() => Piece.Make("Twig", static twig =>
    {
        var bark = Stuff.Wood.Dyed(Cocoa);
        twig.Rod("Stem", new(0, 0, -0.75f), new(0, 0, 0.75f), 0.08f, bark);
        twig.Rod("Fork", new(0, 0, 0.15f), new(0.35f, 0, 0.6f), 0.06f, bark);
        twig.Egg("Leaf", new(0.48f, 0.03f, 0.8f), new(0.14f, 0.03f, 0.26f), Stuff.Felt).Turned(0, 35, 0).Scenery();
        twig.Toy(9);
    });

    public static GameObject PaperBoat() => Piece.Make("Paper boat", static boat =>
    {
        boat.Extrusion("Hull", default, [new(-0.35f, -0.14f), new(0.35f, -0.14f), new(0.62f, 0.16f), new(-0.62f, 0.16f)], 0.36f,
            Stuff.Paper.Printed(Print.Stripes(Sky, 0.05f, slant: 90, share: 0.2f)));
        boat.Extrusion("Sail", default, [new(-0.3f, 0.16f), new(0.3f, 0.16f), new(0, 0.55f)], 0.1f, Stuff.Paper);
        boat.Toy(4);
    });

    public static GameObject SnailShell() => Piece.Make("Snail shell", static shell =>
    {
        shell.Egg("Shell", default, new(0.36f, 0.2f, 0.36f), Stuff.China.Dyed(Honey));
        shell.Tube("Whorl", 0.09f, Stuff.China.Dyed(Cocoa.Toned(1.2f)),
            [.. Enumerable.Range(0, 16).Select(static i => Seats.Round(i * 55, 0.32f - i * 0.02f, 0.05f + i * 0.013f))]).Scenery();
        shell.Toy(11);
    });
}
