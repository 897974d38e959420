using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys in the cable cars.</summary>
static class SummitToys
{
    public static GameObject Sledge() => Piece.Make("Sledge", static sledge =>
    {
        sledge.Block("Seat", x: 0.28f, y: (0.06f, 0.14f), z: (-0.5f, 0.42f), Stuff.Wood.Printed(Print.Stripes(Cocoa, 0.07f, share: 0.2f)));
        sledge.Mirror(x =>
        {
            sledge.Block("Runner", x: (x * 0.2f, x * 0.28f), y: (-0.12f, 0.06f), z: (-0.55f, 0.45f), Stuff.Wood.Dyed(Slate));
            sledge.Tube("Horn", 0.05f, Stuff.Wood.Dyed(Slate), new(x * 0.24f, -0.07f, 0.4f), new(x * 0.24f, 0, 0.62f),
                new(x * 0.24f, 0.2f, 0.66f), new(x * 0.24f, 0.28f, 0.52f)).Scenery();
        });
        sledge.Toy(14);
    });

    /// <summary>A lumpy snowball, which does not roll away.</summary>
    public static GameObject Snowball() => Piece.Make("Snowball", static ball =>
    {
        ball.Ball("Snow", default, 0.27f, Stuff.Cotton);
        ball.Ring(5, default, 0.15f, (at, i) => ball.Ball("Lump", at + Vector3.UnitY * (i % 3 - 1) * 0.09f, 0.15f, Stuff.Cotton).Scenery());
        ball.Toy(6).Body.SpinDrag = 6;
    });
}
