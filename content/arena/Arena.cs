using KZ.Input;
using Skein.Utils;

namespace KZ.Content;

/// <summary>A small floating stage to brawl on: steps, a wall to climb, things to throw, and edges to fall off.</summary>
public static class Arena
{
    public const string Key = "Arena";

    const float Width = 16, Depth = 12;

    static readonly Colour
        Sand = new(0.87f, 0.79f, 0.64f), Cream = new(0.94f, 0.89f, 0.78f), Clay = new(0.76f, 0.55f, 0.44f),
        Sage = new(0.58f, 0.68f, 0.55f), Slate = new(0.47f, 0.56f, 0.66f), Wood = new(0.8f, 0.62f, 0.42f);

    /// <summary>The stage with its light, camera and players' places.</summary>
    public static void Build()
    {
        BuildStage();
        BuildToys();
        BuildStarts();
        BuildView();
        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Input").Add<EngineInputSystemManager>();
        new GameObject("Host").Add<ArenaHost>();
    }

    /// <summary>The fixed parts and the deep below.</summary>
    public static void BuildStage()
    {
        Block("Slab", new(0, -0.6f, 0), new(Width, 1.2f, Depth), Sand, 0.14f, isTarget: false);
        Block("Keel", new(0, -1.9f, 0), new(Width - 3, 1.5f, Depth - 3), Clay, 0.2f, isTarget: false);
        Mat("Mat", new(0, 0.005f, -1), new(8.4f, 6), Cream);

        // Steps lead up to a ledge, and from there a wall to climb bars the way to the top.
        for (var i = 0; i < 3; i++)
            Block("Step", new(-6.1f + i * 0.7f, 0.15f * (i + 1), 4.1f), new(0.75f, 0.3f * (i + 1), 2.6f), Sage, 0.05f);
        Block("Ledge", new(-2.5f, 0.6f, 4.1f), new(3.8f, 1.2f, 2.8f), Sage, 0.08f);
        Block("Tower", new(1.6f, 1.15f, 4.3f), new(4.4f, 2.3f, 2.4f), Slate, 0.1f);
        Block("Post", new(6.9f, 0.45f, -4.9f), new(0.7f, 0.9f, 0.7f), Slate, 0.1f);
        Block("Post", new(-6.9f, 0.45f, -4.9f), new(0.7f, 0.9f, 0.7f), Slate, 0.1f);

        var deep = new GameObject("Deep") { Tag = "Helper (Falling Kill Volume)", Layer = Layers.Find("Kill Volume") };
        deep.Transform.Position = new Vector3(0, -12, 0);
        deep.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(200, 4, 200), true));
    }

    static void BuildToys()
    {
        Crate(new(5.6f, 0.3f, 2.6f));
        Crate(new(6.3f, 0.3f, 2.9f));
        Crate(new(5.95f, 0.9f, 2.75f));
        Crate(new(-6.4f, 0.3f, -1.5f));
        Crate(new(3.2f, 2.6f, 4.4f));
        Ball(new(-3, 0.35f, 0.8f), 0.34f);
        Ball(new(4.6f, 0.35f, -2.6f), 0.34f);
        Ball(new(-2.4f, 1.5f, 4.3f), 0.28f);
    }

    static void BuildStarts()
    {
        for (var i = 0; i < 8; i++)
        {
            var angle = MathF.Tau * i / 8 + 0.4f;
            var start = new GameObject($"Start {i + 1}");
            start.Transform.Position = new Vector3(MathF.Cos(angle) * 4.6f, 0.02f, MathF.Sin(angle) * 2.9f - 1.3f);
            start.Transform.LookAt(new Vector3(0, 0.02f, -1.3f));
            start.Add<ArenaStart>();
        }
    }

    static void BuildView()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        sun.Intensity = 2.3f;
        sun.Colour = new Colour(1, 0.95f, 0.86f);
        sun.Transform.Forward = new Vector3(0.5f, -0.85f, 0.45f);

        GameCamera.AddView(new Vector3(0, 0.6f, -0.5f), new Vector3(0, 10, -18), new Vector3(17, 9, -7), new Vector3(-17, 9, -7));
    }

    static void Block(string name, Vector3 centre, Vector3 size, Colour colour, float bevel, bool isTarget = true)
    {
        var block = new GameObject(name);
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        Show(block, MeshKit.Box(size, bevel, 2), colour);
        block.Add<InteractableObject>(record =>
        {
            record.interactableObjectData.targetForActors = isTarget;
            record.priorityModifier = InteractableObject.Priority.Lowest;
        });
    }

    static void Mat(string name, Vector3 centre, Vector2 size, Colour colour)
    {
        var mat = new GameObject(name);
        mat.Transform.Position = centre;
        Show(mat, MeshKit.Box(new Vector3(size.X, 0.02f, size.Y), 0.008f), colour);
    }

    static void Crate(Vector3 centre)
    {
        var crate = new GameObject("Crate");
        crate.Transform.Position = centre;
        crate.Add<BoxCollider>(box => box.Size = new Vector3(0.6f));
        Toy(crate, 18);
        var slat = new Vector3(0.62f, 0.09f, 0.62f);
        var box = MeshKit.Merge("Crate",
            new MeshPart(MeshKit.Box(0.57f, 0.57f, 0.57f, 0.03f), Vector3.Zero, Wood),
            new MeshPart(MeshKit.Box(slat, 0.02f), new Vector3(0, 0.255f, 0), Wood * 0.86f),
            new MeshPart(MeshKit.Box(slat, 0.02f), new Vector3(0, -0.255f, 0), Wood * 0.86f));
        Show(crate, box, Colour.White).ShadesGround = true;
    }

    static void Ball(Vector3 centre, float radius)
    {
        var ball = new GameObject("Ball");
        ball.Transform.Position = centre;
        ball.Add<SphereCollider>(sphere => sphere.Radius = radius);
        Toy(ball, 6).Bounciness = 0.6f;
        Show(ball, MeshKit.Sphere(radius, 32), Cream).ShadesGround = true;
    }

    /// <summary>Makes a thing heavy, and hard for whoever it hits.</summary>
    static Body Toy(GameObject thing, float mass)
    {
        thing.Add<InteractableObject>(record => record.damageModifier = InteractableObject.Damage.Object);
        return thing.Add<Body>(body => (body.Mass, body.SpinLimit) = (mass, 20));
    }

    static MeshRenderer Show(GameObject thing, Mesh mesh, Colour colour)
    {
        var renderer = thing.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterial = Material.Lit(colour, thing.Name);
        return renderer;
    }
}

/// <summary>One of the places where players appear.</summary>
sealed class ArenaStart : SkeinSpawnPosition;
