using KZ.Content;

namespace KZ.Show;

/// <summary>The small stage that light and materials are judged on.</summary>
public sealed class Diorama : ShowScene
{
    public override string Name => "diorama";
    public override string Shows => "blocks in the sun, a far skyline";

    public override void Build()
    {
        Stage();
        Sun(new Colour(1, 0.92f, 0.78f), 1.15f);
    }

    /// <summary>The things on the stage; gives the camera that looks at them.</summary>
    public static Camera Stage()
    {
        var camera = Look(new Vector3(1.1f, 1.9f, -4.6f), new Vector3(0, 0.7f, 0.3f), 35);

        Block("Floor", new(0, -0.25f, 0.5f), new(7, 0.5f, 5), new(0.55f, 0.74f, 0.46f), stands: false);
        Block("Crate", new(-1.5f, 0.35f, 1.4f), new(1.1f, 0.7f, 0.9f), new(0.85f, 0.7f, 0.52f));
        Block("Chest", new(1.6f, 0.22f, 1.1f), new(0.7f, 0.44f, 0.7f), new(0.5f, 0.63f, 0.78f));
        Block("Lid", new(1.55f, 0.62f, 1.15f), new(0.48f, 0.36f, 0.48f), new(0.88f, 0.8f, 0.62f));
        Block("Wall", new(0, 0.55f, 2.7f), new(5.8f, 1.1f, 0.32f), new(0.9f, 0.82f, 0.7f), stands: false);
        var doll = new FigureDoll("Toy");
        ToyFigure.Dress(doll.Root);
        doll.Bend(("leftArm", new(0, 0, -40)), ("leftForarm", new(-35, 0, 0)), ("rightArm", new(0, 0, 100)), ("rightForarm", new(0, 0, 25)), ("head", new(0, 0, 8)))
            .Paint(new Colour(0.96f, 0.32f, 0.17f));
        doll.Root.Transform.LocalEulerAngles = new Vector3(0, 200, 0);
        for (var i = 0; i < 7; i++)
            Block("Tower", new(-27 + i * 9, -14 + i % 3 * 2.5f, 42 + i % 2 * 14), new(5, 40, 5), new(0.62f + i % 3 * 0.1f, 0.7f, 0.82f - i % 2 * 0.12f), stands: false);
        return camera;
    }

    static void Block(string name, Vector3 at, Vector3 size, Colour colour, bool stands = true)
    {
        var renderer = new GameObject(name).Add<MeshRenderer>();
        renderer.Transform.Position = at;
        renderer.Mesh = MeshKit.Box(size, 0.06f, 2);
        renderer.SharedMaterial = Material.Lit(colour, name);
        renderer.ShadesGround = stands;
    }
}
