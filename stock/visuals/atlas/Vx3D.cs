using Lumbervane.Common;

/// <summary>The materials of one atlas, for fixed and for moving things.</summary>
public sealed class Vx3DAtlasMaterial
{
    public string atlasName = "", atlasPath = "";
    public Material? staticMat, dynamicMat;
    public bool isLightmapped;
}

public sealed class Vx3DAtlasMaterials(int capacity = 0) : ConstArray<Vx3DAtlasMaterial>(capacity);

/// <summary>The atlas materials that a mesh-atlas tool has left on an object.</summary>
public sealed class Vx3D : Component
{
    public const int kMaxMaterials = 8;

    public Vx3DAtlasMaterials atlasMaterials = new(kMaxMaterials);

    public Vx3DAtlasMaterials GetAtlasMaterialsRaw() => atlasMaterials;
    public Vx3DAtlasMaterial[] GetAllAtlasMaterials() => atlasMaterials.ToArray();

    public List<Vx3DAtlasMaterial> GetMaterialsForAtlasContaining(string text) =>
        [.. GetAllAtlasMaterials().Where(entry => entry.atlasPath.Contains(text))];

    /// <summary>The first entry whose path contains a text, or null.</summary>
    public Vx3DAtlasMaterial? GetMaterialsWithName(string text)
    {
        if (GetMaterialsForAtlasContaining(text) is [var first, ..]) return first;
        Log.Info($"Vx3D: Failed to find atlas with name '{text}'", this);
        return null;
    }

    public void AddMaterials(List<Material> materials)
    {
        foreach (var material in materials)
            atlasMaterials.Add(new() { atlasName = material.Name, atlasPath = material.Name, staticMat = material, dynamicMat = material });
    }

    /// <summary>Takes over the entries whose path it lacks, and destroys the other.</summary>
    public void Merge(Vx3D other)
    {
        foreach (var entry in other.GetAllAtlasMaterials())
            if (GetAllAtlasMaterials().All(own => own.atlasPath != entry.atlasPath)) atlasMaterials.Add(entry);
        other.Destroy();
    }
}
