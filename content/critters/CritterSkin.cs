namespace KZ.Content;

/// <summary>Shows an object of several bodies or bones as one skinned mesh.</summary>
static class CritterSkin
{
    /// <summary>Makes a skin of stiff shells, one for each limb and in its frame.</summary>
    /// <param name="shells">Returns the shells at rest for -1, and for any other number those with that blend shape fully on.</param>
    public static void Stiff(GameObject on, Piece[] limbs, Func<int, StuffSet[]> shells, params string[] shapes)
    {
        var sets = shells(-1);
        var (mesh, materials) = Join(sets);
        mesh.Weights =
        [
            .. sets.SelectMany(static (set, bone) =>
                Enumerable.Repeat(new BoneWeight(bone, 1), set.Parts.Sum(static shape => shape.Part.Mesh.Positions.Length))),
        ];
        mesh.BindPoses = [.. limbs.Select(static _ => Matrix4x4.Identity)];
        mesh.BlendShapes = [.. shapes.Select((name, i) => Towards(mesh, Join(shells(i)).Mesh, name))];
        Show(on, mesh, materials, [.. limbs.Select(static limb => limb.Transform)]);

        (Mesh Mesh, Material[] Materials) Join(StuffSet[] all) =>
            all.Aggregate(new StuffSet(), static (whole, set) => whole.Add(set)).Join(on.Name);
    }

    /// <summary>Makes one soft skin over bones that stand above each other at even steps. The first is at the set's origin.</summary>
    public static void Soft(GameObject on, Transform[] bones, float step, StuffSet skin)
    {
        var (mesh, materials) = skin.Join(on.Name);
        mesh.Weights = Array.ConvertAll(mesh.Positions, point =>
        {
            var along = Math.Clamp(point.Y / step, 0, bones.Length - 1.001f);
            var lower = (int)along;
            var share = along % 1;
            return share < 0.5f ? new BoneWeight(lower, 1 - share, lower + 1, share) : new BoneWeight(lower + 1, share, lower, 1 - share);
        });
        mesh.BindPoses = [.. bones.Select((_, i) => Matrix4x4.CreateTranslation(0, -i * step, 0))];
        Show(on, mesh, materials, bones);
    }

    /// <summary>The blend shape that turns a mesh into another with the same vertices.</summary>
    public static BlendShape Towards(Mesh from, Mesh to, string name) =>
        new(name, [.. to.Positions.Zip(from.Positions, Vector3.Subtract)], [.. to.Normals.Zip(from.Normals, Vector3.Subtract)]);

    /// <summary>Adds an eyeball, and a lid that is either closed round it or shrunk away inside.</summary>
    public static StuffSet Eye(this StuffSet face, Vector3 at, float radius, Stuff ball, Stuff lid, bool shut) =>
        face.Ball(ball, at, radius, 12).Add(new StuffSet().Ball(lid, default, radius * 1.12f, 12), at, scale: shut ? 1 : 0.05f);

    static void Show(GameObject on, Mesh mesh, Material[] materials, Transform[] bones) =>
        on.Add<SkinnedRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.SharedMaterials = materials;
            renderer.Bones = bones;
        });
}
