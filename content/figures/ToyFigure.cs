namespace KZ.Content;

/// <summary>Dresses a bruiser's rig in its skin: a soft vinyl toy whose head and body are one smooth surface in two meshes.</summary>
public static class ToyFigure
{
    /// <summary>How fine the skin is grown, and the coarse one that casts its shadow.</summary>
    const float Cell = 0.022f, ShadowCell = 0.05f;

    [KeptOnReset("the same rig grows the same skin")]
    static (Vector3[] Sizes, Mesh Head, Mesh Body, Mesh HeadShadow, Mesh BodyShadow, Dictionary<string, Mesh> Parts)? grown;

    /// <summary>Adds the two skinned meshes below the root of a rig that stands at rest. Its parts are found by their names.</summary>
    public static void Dress(GameObject root)
    {
        var bones = new FigureBones(root.Transform);
        if (grown is not { } skin || !skin.Sizes.AsSpan().SequenceEqual(bones.Sizes)) grown = skin = Grow(bones);
        var transforms = bones.Transforms;
        root.Add<SoftJoints>(joints => transforms = [.. transforms, .. joints.Add(bones)]);
        Add("actor_head_skinnedMesh", skin.Head, skin.HeadShadow, "Figures/Toy Head Primary", "Figures/Toy Eyes");
        Add("actor_body_skinnedMesh", skin.Body, skin.BodyShadow, "Figures/Toy Body Primary");
        foreach (var collider in root.GetAllInChildren<Collider>(inactive: true)) AddPart(collider, skin.Parts);

        void Add(string name, Mesh mesh, Mesh shadow, params ReadOnlySpan<string> materials)
        {
            var renderer = new GameObject(name, root.Transform).Add<SkinnedRenderer>();
            renderer.Mesh = mesh;
            renderer.ShadowMesh = shadow;
            renderer.Bones = transforms;
            renderer.SharedMaterials = new Material[materials.Length];
            for (var i = 0; i < materials.Length; i++) renderer.SharedMaterials[i] = BuiltIn.Get<Material>(materials[i])!;
        }
    }

    /// <summary>Gives a part its plain shape, hidden until somebody wants to see what collides.</summary>
    static void AddPart(Collider collider, Dictionary<string, Mesh> known)
    {
        var part = collider.GameObject;
        if (!known.TryGetValue(part.Name, out var mesh))
        {
            var size = FigureBones.Size(collider);
            known[part.Name] = mesh = collider switch
            {
                CapsuleCollider => MeshKit.Capsule(size.X / 2, size.Y, 12),
                SphereCollider => MeshKit.Sphere(size.X / 2, 16),
                _ => MeshKit.Box(size),
            };
        }
        part.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.SharedMaterial = BuiltIn.Get<Material>("Figures/Toy Part");
            renderer.Enabled = false;
        });
    }

    /// <summary>Enters the materials that all toys share until they are coloured.</summary>
    internal static void Register()
    {
        foreach (var name in (ReadOnlySpan<string>)["Toy Head Primary", "Toy Body Primary", "Toy Eyes", "Toy Part"])
            BuiltIn.Register($"Figures/{name}", () => new Material(Shader.Find("KerfuffleZoo/Surface/VinylOrMetal")!) { Name = name });
    }

    static (Vector3[], Mesh, Mesh, Mesh, Mesh, Dictionary<string, Mesh>) Grow(FigureBones bones)
    {
        var (head, body) = MeltedSkin.Part(FigureShape.Grow(bones, Cell), FigureBones.Head);
        var centre = Vector3.Transform(FigureShape.HeadCentre, bones.Poses[FigureBones.Head]);
        head = FigureFace.Add(head, centre, FigureShape.HeadRadii, FigureBones.Head);
        (head.Name, body.Name) = ("Toy head", "Toy body");
        var (headShadow, bodyShadow) = MeltedSkin.Part(FigureShape.Grow(bones, ShadowCell), FigureBones.Head);
        foreach (var mesh in (ReadOnlySpan<Mesh>)[head, body, headShadow, bodyShadow])
            for (var i = 0; i < mesh.Weights.Length; i++) mesh.Weights[i] = FigureBones.Share(mesh.Weights[i]);
        return (bones.Sizes, head, body, headShadow, bodyShadow, []);
    }
}
