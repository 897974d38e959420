namespace KZ.Content;

/// <summary>
/// Adds the skin to a bruiser's rig: a zoo cub of flocked vinyl whose head, body, ears and tail are skinned meshes below the root.
/// </summary>
public static class ToyFigure
{
    /// <summary>The names of the objects with the four meshes.</summary>
    public const string Head = "actor_head_skinnedMesh", Body = "actor_body_skinnedMesh";
    public const string Ears = "actor_ears_skinnedMesh", Tail = "actor_tail_skinnedMesh";

    /// <summary>The shader of the skin, and its transparent variant.</summary>
    public const string Flock = "KerfuffleZoo/Surface/Flock", FlockFade = "KerfuffleZoo/Surface/FlockFade";

    /// <summary>The error in metres that the distant level of detail may have, for skin and cloth.</summary>
    public const float FarError = 0.005f;

    const string HeadMaterial = "Toy Head Primary", BodyMaterial = "Toy Body Primary", FaceMaterial = "Toy Eyes", PartMaterial = "Toy Part";

    [KeptOnReset("every cub has the same skin")] static readonly Dictionary<SkinRegion, Mesh> Skins = [];

    /// <summary>Adds the skin below the root of a rig that stands like <see cref="CubSkeleton"/>.</summary>
    public static void Dress(GameObject root)
    {
        AddLooseBones(root.Transform);
        var bones = CubSkeleton.Find(root.Transform);
        root.Add<SoftJoints>(joints => joints.Bones = bones);
        root.Add<Wobble>(wobble => wobble.Bones = bones);
        var costume = root.Add<Costumes.ActorCostume>();
        costume.Head = Add(Head, SkinRegion.Head, HeadMaterial, FaceMaterial);
        costume.Body = Add(Body, SkinRegion.Body, BodyMaterial);
        costume.Ears = Add(Ears, SkinRegion.Ears, HeadMaterial).GameObject;
        costume.Tail = Add(Tail, SkinRegion.Tail, BodyMaterial).GameObject;
        foreach (var collider in root.GetAllInChildren<Collider>(inactive: true)) AddPlainShape(collider);

        SkinnedRenderer Add(string name, SkinRegion region, params string[] materials) =>
            new GameObject(name, root.Transform).Add<SkinnedRenderer>(renderer =>
            {
                if (!Skins.TryGetValue(region, out var skin)) Skins[region] = skin = Seen(region);
                renderer.Mesh = skin;
                renderer.Bones = bones;
                renderer.SharedMaterials = Array.ConvertAll(materials, Shared);
            });
    }

    /// <summary>Registers the materials that all toys share until they are coloured.</summary>
    internal static void Register()
    {
        foreach (var name in (ReadOnlySpan<string>)[HeadMaterial, BodyMaterial, FaceMaterial])
            BuiltIn.Register($"Figures/{name}", () => new Material(Shader.Find(Flock)!) { Name = name });
        BuiltIn.Register($"Figures/{PartMaterial}", static () => Material.Lit(Colour.White, PartMaterial));
    }

    static Material Shared(string name) => BuiltIn.Get<Material>($"Figures/{name}")!;

    static Mesh Seen(SkinRegion region)
    {
        var skin = region == SkinRegion.Head ? CubFace.SewOn(CubSkin.Marked(region)) : CubSkin.Marked(region);
        // The face lies in the second slot and is left out of the distant level of detail, since its parts hide in the skin.
        skin.Far = FarTriangles.Of(skin, FarError, slots: 1);
        return skin;
    }

    static void AddLooseBones(Transform root)
    {
        foreach (var bone in Enum.GetValues<CubBone>().Except(CubSkeleton.Parts).Select(CubSkeleton.Of))
            new GameObject(bone.Name, CubSkeleton.Find(root, CubSkeleton.Of(bone.Parent))).Transform.LocalPosition = bone.Offset;
    }

    /// <summary>Shows a part in the shape of its collider. The renderer is off until a debug view asks for it.</summary>
    static void AddPlainShape(Collider collider) => collider.GameObject.Add<MeshRenderer>(renderer =>
    {
        renderer.Mesh = SharedAssets.GetOrAdd(collider.GameObject.Name, () => collider switch
        {
            CapsuleCollider capsule => MeshKit.Capsule(capsule.Radius, capsule.Height, 12)
                .Move(Matrix4x4.CreateRotationZ(capsule.Axis == 0 ? MathF.PI / 2 : 0)),
            SphereCollider ball => MeshKit.Sphere(ball.Radius, 16),
            BoxCollider box => MeshKit.Box(box.Size),
            _ => throw new ArgumentException("A part of the rig is no capsule, sphere or box."),
        });
        renderer.SharedMaterial = Shared(PartMaterial);
        renderer.Enabled = false;
    });
}
