namespace KZ.Show;

/// <summary>Shows all moves of a bruiser side by side; nothing is posed, the movement code really runs.</summary>
public class Poses : GameScene
{
    /// <summary>The distance between two neighbours.</summary>
    public const float Gap = 1.9f;

    public override string Name => "poses";
    public override string Shows => "bruisers that stand, run, jump, punch, lift, hang from a ledge and lie knocked out";

    public override void Build()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        sun.Intensity = 2.3f;
        sun.Colour = new Colour(1, 0.95f, 0.86f);
        sun.Transform.Forward = new Vector3(0.45f, -0.8f, 0.6f);

        Look(new Vector3(0, 2.6f, -16), new Vector3(0, 1, 0), 17);

        Block("Floor", new(0, -0.5f, 1), new(17, 1, 7), new(0.5f, 0.58f, 0.45f));
        Block("Wall", new(PlaceOf(5), 1.05f, 1.25f), new(1.5f, 2.1f, 1.4f), new(0.5f, 0.6f, 0.72f));
        Block("Post", new(PlaceOf(3) + 0.75f, 0.6f, 0), new(0.3f, 1.2f, 0.3f), new(0.72f, 0.5f, 0.38f));
        // A runner stays in the picture on a belt.
        var belt = Block("Belt", new(PlaceOf(1), 0, 0), new(1.3f, 0.06f, 3), new(0.35f, 0.38f, 0.42f));
        belt.Add<Body>(body => body.Kinematic = true).SurfaceVelocity = new Vector3(0, 0, 3.9f);

        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Troupe").Add<PosesTroupe>();
    }

    /// <summary>The x at which a bruiser of the row stands.</summary>
    public static float PlaceOf(int number) => (number - 3) * Gap;

    static GameObject Block(string name, Vector3 centre, Vector3 size, Colour colour)
    {
        var block = new GameObject(name);
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<InteractableObject>(record => record.interactableObjectData.targetForActors = centre.Y > 0.5f);
        var renderer = block.Add<MeshRenderer>();
        renderer.Mesh = MeshKit.Box(size, Math.Min(0.06f, size.Y / 3), 2);
        renderer.SharedMaterial = Material.Lit(colour, name);
        return block;
    }
}
