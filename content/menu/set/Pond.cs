using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>A pond of blue felt, round which the plush animals doze.</summary>
static class Pond
{
    static readonly Vector2 Radii = new(4.4f, 2.9f);

    public static Vector3 Centre => new(-20, 0, -0.6f);

    public static void AddWater(ToySet rug)
    {
        Rug.Patch(rug, Centre with { Y = 0.04f }, Radii, new Colour(0.4f, 0.62f, 0.76f));
        Rug.Patch(rug, Centre + new Vector3(0.3f, 0.06f, 0), Radii * 0.62f, new Colour(0.34f, 0.55f, 0.73f));
    }

    public static void Add(ToySet set)
    {
        var dice = new Dice(2);
        foreach (var at in Outline.Circle(1.04f, 34))
        {
            var size = dice.Range(0.26f, 0.42f);
            var grey = Colour.Lerp(Cream, Lilac, dice.Range(0.1f, 0.5f)).Shade(0.9f);
            set.Egg(Centre + new Vector3(at.X * Radii.X, 0.05f, at.Y * Radii.Y), new(size * 1.2f, size * 0.6f, size), grey,
                new(0, dice.Range(0, 180f), 0), 10);
        }
        foreach (var at in (ReadOnlySpan<Vector3>)[new(3, 0, -1.1f), new(-1.6f, 0, -1.9f), new(-2.9f, 0, 0.6f)])
            set.Add(MeshKit.Cylinder(0.42f, 0.18f, 0.03f, 14), Centre + at, Sage).Add(Garden.Flower(Rose),
                Centre + at - new Vector3(0, 0.16f, 0));
        for (var i = 0; i < 7; i++)
        {
            var foot = Centre + new Vector3(4.7f + i % 3 * 0.25f, 0, -0.9f + i * 0.16f);
            var top = foot + new Vector3(dice.Range(-0.35f, 0.45f), dice.Range(1.1f, 1.9f), 0);
            set.Add(MeshKit.Tube([foot, top], 0.03f, 5), default, Leaf).Add(MeshKit.Tube([Vector3.Lerp(foot, top, 0.78f), top], 0.085f, 8),
                default, Walnut);
        }
    }

    public static void BuildSleepers(Material flock)
    {
        Doze(Plush.Sitting(ZooAnimals.Elephant(asleep: true), ZooAnimals.Grey), new(-0.5f, 0, 4.7f), -8, 1.1f, -7);
        Doze(Plush.Sitting(ZooAnimals.Lion(asleep: true), ZooAnimals.Honey), new(2.3f, 0, 3.9f), 12, 0.88f, -13);
        Doze(Plush.Sitting(ZooAnimals.Bear(asleep: true), ZooAnimals.Cocoa), new(4.5f, 0, 2.7f), 28, 0.72f, -16);
        Doze(Plush.Hippo(), new(0.9f, 0, -0.5f), 28, 1, 0);
        Plush.Place(BigToys.Duck(), flock, Centre + new Vector3(1.45f, 0.85f, 0.6f), 50, 0.5f)
            .Add<Bobbing>(static bobbing => (bobbing.Height, bobbing.Period) = (0.04f, 5));

        void Doze(Mesh toy, Vector3 at, float turn, float scale, float lean) => Plush.Place(toy, flock, Centre + at, turn, scale, lean)
            .Add<Bobbing>(static breath => (breath.Height, breath.Lean, breath.Period) = (0.03f, 1.2f, 5));
    }
}
