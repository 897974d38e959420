namespace KZ.Content;

/// <summary>The big ones of the zoo: soft toys as tall as towers, of whom one sees head and neck. They look along z and stand on the origin.</summary>
public static class ZooAnimals
{
    const float Cell = 0.13f;

    public static readonly Colour
        Honey = new(0.80f, 0.66f, 0.44f), Brown = new(0.55f, 0.38f, 0.29f), Grey = new(0.52f, 0.57f, 0.68f), Rosy = new(0.74f, 0.56f, 0.58f),
        Mane = new(0.62f, 0.40f, 0.27f), Cocoa = new(0.56f, 0.44f, 0.37f), Milk = new(0.86f, 0.80f, 0.72f), Bead = new(0.09f, 0.09f, 0.13f);

    public static Mesh Giraffe()
    {
        var animal = new ToySet();
        Skin(animal, Honey, Ball(0, 3.1f, 0.1f, 0.36f, 0.34f, 0.4f), Ball(0, 2.95f, 0.5f, 0.25f, 0.22f, 0.28f),
            Limb(0, -0.5f, -0.35f, 0, 2.9f, 0, 0.42f, 0.23f));
        Pair(side =>
        {
            animal.Add(MeshKit.Capsule(0.05f, 0.42f, 8), new(side * 0.17f, 3.48f, 0), Brown, new(0, 0, -side * 8));
            animal.Egg(new(side * 0.2f, 3.68f, 0), new(0.1f), Brown, sides: 10);
            animal.Egg(new(side * 0.52f, 3.3f, -0.05f), new(0.28f, 0.12f, 0.1f), Honey, new(0, 0, side * 22), 12);
        });
        Eyes(animal, 0.27f, 3.2f, 0.34f, 0.09f);
        // Large patches, as on a cloth toy.
        ReadOnlySpan<(float Turn, float Height, float Size)> patches =
        [
            (20, 2.3f, 0.15f), (-45, 1.9f, 0.17f), (50, 1.6f, 0.18f), (-10, 1.25f, 0.2f), (-70, 0.9f, 0.2f),
            (35, 0.7f, 0.22f), (80, 2.1f, 0.14f), (-85, 2.4f, 0.14f), (95, 1.1f, 0.2f),
        ];
        foreach (var (turn, height, size) in patches)
        {
            var down = (2.9f - height) / 3.4f;
            var radius = 0.23f + 0.19f * down;
            var (sine, cosine) = MathF.SinCos(turn * Maths.ToRadians);
            animal.Egg(new(sine * radius, height, cosine * radius - 0.35f * down), new(size, size * 1.15f, 0.04f), Brown, new(0, turn, 0), 10);
        }
        return animal.Join("Giraffe");
    }

    public static Mesh Elephant() => Elephant(asleep: false);

    public static Mesh Elephant(bool asleep)
    {
        var animal = new ToySet();
        Skin(animal, Grey, Ball(0, 1.2f, 0, 0.85f, 0.8f, 0.75f), Limb(0, 1, 0.6f, 0, 0.45f, 1.05f, 0.34f, 0.27f),
            Limb(0, 0.45f, 1.05f, 0, 0.5f, 1.55f, 0.27f, 0.22f), Limb(0, 0.5f, 1.55f, 0, 1.05f, 1.8f, 0.22f, 0.19f));
        Pair(side =>
        {
            animal.Egg(new(side * 1.25f, 1.3f, -0.2f), new(0.75f, 0.85f, 0.13f), Grey, new(0, side * 25, 0));
            animal.Egg(new(side * 1.25f, 1.28f, -0.12f), new(0.52f, 0.62f, 0.11f), Rosy, new(0, side * 25, 0));
        });
        animal.Egg(new(0, -0.4f, -0.8f), new(1.25f, 1.3f, 1.2f), Grey);
        Eyes(animal, 0.48f, 1.4f, 0.6f, 0.12f, asleep);
        return animal.Join("Elephant");
    }

    public static Mesh Lion() => Lion(asleep: false);

    public static Mesh Lion(bool asleep)
    {
        var animal = new ToySet();
        for (var i = 0; i < 9; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / 9);
            animal.Egg(new(sine * 0.78f, 1.2f + cosine * 0.78f, -0.15f), new(0.47f, 0.47f, 0.38f), i % 2 == 0 ? Mane : Brown, sides: 12);
        }
        animal.Egg(new(0, 1.2f, 0.1f), new(0.78f, 0.74f, 0.66f), Honey, sides: 20);
        Pair(side =>
        {
            animal.Egg(new(side * 0.17f, 0.98f, 0.7f), new(0.24f, 0.2f, 0.18f), Milk, sides: 12);
            animal.Egg(new(side * 0.66f, 1.95f, 0.1f), new(0.26f, 0.26f, 0.14f), Honey, sides: 12);
        });
        animal.Egg(new(0, 1.16f, 0.84f), new(0.13f, 0.09f, 0.08f), Bead, sides: 10);
        animal.Egg(new(0, -0.4f, -0.4f), new(0.95f, 1.2f, 0.9f), Honey);
        Eyes(animal, 0.3f, 1.38f, 0.68f, 0.1f, asleep);
        return animal.Join("Lion");
    }

    public static Mesh Bear() => Bear(asleep: false);

    public static Mesh Bear(bool asleep)
    {
        var animal = new ToySet();
        animal.Egg(new(0, 1.2f, 0), new(0.88f, 0.8f, 0.74f), Cocoa, sides: 20);
        Pair(side =>
        {
            animal.Egg(new(side * 0.68f, 1.9f, -0.1f), new(0.31f, 0.31f, 0.18f), Cocoa, sides: 12);
            animal.Egg(new(side * 0.68f, 1.9f, 0.02f), new(0.18f, 0.18f, 0.1f), Milk, sides: 10);
        });
        animal.Egg(new(0, 1, 0.66f), new(0.36f, 0.28f, 0.26f), Milk, sides: 12);
        animal.Egg(new(0, 1.13f, 0.9f), new(0.14f, 0.1f, 0.08f), Bead, sides: 10);
        animal.Egg(new(0, -0.4f, -0.3f), new(1.15f, 1.2f, 1), Cocoa);
        Eyes(animal, 0.36f, 1.4f, 0.61f, 0.1f, asleep);
        return animal.Join("Bear");
    }

    static void Pair(Action<float> build)
    {
        build(-1);
        build(1);
    }

    static RoundShape Ball(float x, float y, float z, float width, float height, float depth) =>
        RoundShape.Ball(0, new(x, y, z), new(width, height, depth));

    static RoundShape Limb(float x, float y, float z, float toX, float toY, float toZ, float radius, float toRadius) =>
        RoundShape.Limb(0, new(x, y, z), new(toX, toY, toZ), radius, toRadius);

    /// <summary>Pieces melted into one soft skin.</summary>
    static void Skin(ToySet animal, Colour colour, params RoundShape[] shapes)
    {
        foreach (var shape in shapes) shape.Melt = 0.14f;
        var skin = new MeltedSkin(shapes, [-1]).Grow("Skin", Cell);
        skin.Weights = [];
        animal.Add(skin, Vector3.Zero, colour);
    }

    /// <summary>Bead eyes with a light in them, or a stitch for each when they are shut.</summary>
    internal static void Eyes(ToySet animal, float apart, float height, float forward, float radius, bool shut = false) => Pair(side =>
    {
        if (shut)
        {
            Vector3[] lid = [new(-1.3f, 0.4f, 0), new(-0.8f, -0.3f, 0.2f), new(0, -0.55f, 0.3f), new(0.8f, -0.3f, 0.2f), new(1.3f, 0.4f, 0)];
            animal.Add(MeshKit.Tube(lid, 0.26f, 6), new(side * apart, height, forward + 0.02f), Bead, new(0, side * 26, 0), radius);
            return;
        }
        animal.Egg(new(side * apart, height, forward), new(radius), Bead, sides: 12);
        animal.Egg(new(side * apart - radius * 0.35f, height + radius * 0.45f, forward + radius * 0.75f), new(radius * 0.34f), Colour.White, sides: 8);
    });
}
