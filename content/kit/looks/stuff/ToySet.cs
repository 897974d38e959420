namespace KZ.Content;

/// <summary>
/// Collects shapes with vertex colours into one mesh. Draw it with <see cref="Paint"/>, or dress it in a stuff as a whole.
/// </summary>
public sealed class ToySet
{
    const float CellSize = 8;

    readonly List<MeshPart> parts = [];

    /// <summary>A smooth material that takes its colours from the vertices.</summary>
    public static Material Paint(string name, float smoothness = 0.25f)
    {
        var material = Material.Lit(Colour.White, name);
        material.SetFloat("_Smoothness", smoothness);
        return material;
    }

    /// <summary>Adds a block with round edges that are paler, as if worn by many hands.</summary>
    /// <param name="foot">How much darker the bottom is than the top.</param>
    public ToySet Box(Vector3 centre, Vector3 size, Colour colour, float bevel = 0.06f, Vector3 angles = default, float foot = 0)
    {
        var box = MeshKit.Box(size, bevel).Paint(colour);
        var worn = Colour.Lerp(colour, Colour.White, 0.14f);
        for (var i = 0; i < box.Colours.Length; i++)
        {
            var normal = Vector3.Abs(box.Normals[i]);
            var below = 0.5f - box.Positions[i].Y / size.Y;
            var edge = Math.Max(normal.X, Math.Max(normal.Y, normal.Z)) < 0.9f;
            box.Colours[i] = ((edge ? worn : colour) * (1 - foot * below * below)).WithAlpha(1);
        }
        return Add(box, centre, angles: angles);
    }

    /// <summary>Adds an ellipsoid.</summary>
    public ToySet Egg(Vector3 centre, Vector3 radii, Colour colour, Vector3 angles = default, int sides = 16)
    {
        parts.Add(new MeshPart(MeshKit.Sphere(1, sides), centre, colour) { Angles = angles, Scale = radii });
        return this;
    }

    /// <summary>Adds a mesh, painted or with its own colours.</summary>
    public ToySet Add(Mesh mesh, Vector3 at, Colour? colour = null, Vector3 angles = default, float scale = 1)
    {
        parts.Add(new MeshPart(mesh, at, colour) { Angles = angles, Scale = new Vector3(scale) });
        return this;
    }

    /// <summary>Merges all pieces into one mesh.</summary>
    public Mesh Join(string name) => MeshKit.Merge(name, [.. parts]);

    /// <summary>
    /// Makes an object that shows all pieces, with a renderer below it for each cell: at most eight lamps light a renderer.
    /// </summary>
    /// <param name="fill">Sets up each of the renderers.</param>
    public GameObject Show(string name, Material material, Transform? parent = null, Action<MeshRenderer>? fill = null)
    {
        var set = new GameObject(name, parent);
        foreach (var mesh in MeshCells.Cut(Join(name), CellSize))
        {
            var renderer = new GameObject("Cell", set.Transform).Add<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.SharedMaterial = material;
            fill?.Invoke(renderer);
        }
        return set;
    }
}
