using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys on the ice.</summary>
static class PoolToys
{
    public static GameObject Snowball() => Piece.Make("Snowball", static snow =>
    {
        snow.Ball("Snow", default, 0.3f, Stuff.Cotton.Dyed(new(0.93f, 0.95f, 0.98f)));
        snow.Toy(8).Body.SpinDrag = 8;
    });

    public static GameObject FrozenFish() => Piece.Make("Frozen fish", static fish =>
    {
        var scales = Stuff.Plastic.Dyed(Apricot);
        fish.Egg("Body", default, new(0.55f, 0.11f, 0.25f), scales.Printed(Print.Stripes(White, 0.12f, share: 0.25f)));
        fish.Extrusion("Tail", new(-0.4f, 0, 0), [new(0, 0), new(-0.45f, 0.27f), new(-0.45f, -0.27f)], 0.08f, scales).Turned(90, 0, 0);
        fish.Egg("Eye", new(0.33f, 0, 0.04f), new(0.05f, 0.1f, 0.05f), Stuff.China.Dyed(Ink)).Scenery();
        fish.Toy(12);
    });

    public static GameObject Bucket() => Piece.Make("Bucket", static bucket =>
    {
        bucket.Cylinder("Pail", new(0, -0.28f, 0), 0.24f, 0.56f, Stuff.Plastic.Dyed(Butter), top: 0.33f);
        bucket.Cylinder("Inside", new(0, 0.26f, 0), 0.28f, 0.03f, Stuff.Plastic.Dyed(Ochre)).Scenery();
        bucket.Tube("Handle", 0.025f, Stuff.Steel,
            new(-0.32f, 0.22f, 0), new(-0.22f, 0.5f, 0), new(0.22f, 0.5f, 0), new(0.32f, 0.22f, 0)).Scenery();
        bucket.Toy(9);
    });
}
