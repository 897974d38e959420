namespace KZ.Content;

/// <summary>Collects meshes of any stuffs for scenery, to draw them with one call for each material.</summary>
public sealed class StuffSet
{
    readonly List<(Stuff Stuff, MeshPart Part)> parts = [];

    /// <summary>The meshes, dressed and placed.</summary>
    internal IEnumerable<(Stuff Stuff, MeshPart Part)> Parts => parts;

    /// <summary>Adds a mesh at its true size.</summary>
    public StuffSet Add(Stuff stuff, Mesh shape, Vector3 at = default, Vector3 angles = default)
    {
        parts.Add((stuff, new MeshPart(stuff.Dress(shape, parts.Count), at) { Angles = angles }));
        return this;
    }

    /// <summary>Adds all of another set. Its patterns are scaled too.</summary>
    public StuffSet Add(StuffSet other, Vector3 at = default, Vector3 angles = default, float scale = 1)
    {
        var turn = Maths.FromEuler(angles);
        foreach (var (stuff, part) in other.parts)
        {
            var turned = Maths.ToEuler(turn * Maths.FromEuler(part.Angles));
            parts.Add((stuff, part with
            {
                At = at + Vector3.Transform(part.At * scale, turn),
                Angles = turned,
                Scale = part.Scale * scale
            }));
        }
        return this;
    }

    /// <summary>Adds a block with the stuff's own bevel.</summary>
    public StuffSet Box(Stuff stuff, Vector3 centre, Vector3 size, Vector3 angles = default) =>
        Add(stuff, MeshKit.Box(size, stuff.Bevel * stuff.Scale, stuff.Bevel > 0.2f ? 2 : 1), centre, angles);

    /// <summary>Adds an upright cylinder.</summary>
    public StuffSet Drum(Stuff stuff, Vector3 centre, float radius, float height, Vector3 angles = default, int sides = 20) =>
        Add(stuff, MeshKit.Cylinder(radius, height, Math.Min(stuff.Bevel * stuff.Scale, Math.Min(radius, height) / 3), sides), centre,
            angles);

    public StuffSet Ball(Stuff stuff, Vector3 centre, float radius, int sides = 20) => Add(stuff, MeshKit.Sphere(radius, sides), centre);

    /// <summary>Adds an ellipsoid.</summary>
    public StuffSet Egg(Stuff stuff, Vector3 centre, Vector3 radii, Vector3 angles = default, int sides = 16)
    {
        var egg = MeshKit.Sphere(1, sides);
        for (var i = 0; i < egg.Positions.Length; i++)
            (egg.Positions[i], egg.Normals[i]) = (egg.Positions[i] * radii, Vector3.Normalize(egg.Normals[i] / radii));
        egg.RecalculateBounds();
        return Add(stuff, egg, centre, angles);
    }

    /// <summary>Adds a tube with round ends through some points.</summary>
    public StuffSet Rod(Stuff stuff, float radius, params ReadOnlySpan<Vector3> path) =>
        Add(stuff, MeshKit.Tube(path, radius, radius < 0.06f ? 6 : 10));

    /// <summary>Merges everything into one mesh, with a slot for each of the materials.</summary>
    public (Mesh Mesh, Material[] Materials) Join(string name)
    {
        var slots = new Dictionary<Stuff, int>();
        var materials = new List<Material>();
        foreach (var (stuff, _) in parts)
        {
            if (slots.ContainsKey(stuff)) continue;
            var material = stuff.Material;
            if (!materials.Contains(material)) materials.Add(material);
            slots[stuff] = materials.IndexOf(material);
        }
        return (MeshKit.Merge(name, [.. parts.Select(part => part.Part with { Slot = slots[part.Stuff] })]), [.. materials]);
    }

    /// <summary>Makes a new object that shows everything.</summary>
    public MeshRenderer Show(string name, Transform? parent = null, bool castsShadows = true)
    {
        var (mesh, materials) = Join(name);
        return new GameObject(name, parent).Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = mesh;
            renderer.SharedMaterials = materials;
            renderer.CastsShadows = castsShadows;
        });
    }
}
