namespace Costumes;

/// <summary>Finds materials by a part of their name, to tint them.</summary>
public static class MaterialsFromGos
{
    /// <summary>
    /// The materials of the objects' renderers whose name contains a text. They are each renderer's own copies, so tinting them is safe.
    /// </summary>
    public static List<Material> GetGosMaterialsByPartialName(string partialName, params IEnumerable<GameObject> objects)
    {
        var found = new List<Material>();
        foreach (var carrier in objects)
        {
            if (carrier == null) continue;
            foreach (var renderer in carrier.GetAll<Renderer>())
                for (var i = 0; i < renderer.SharedMaterials.Length; i++)
                    if (renderer.SharedMaterials[i].Name.Contains(partialName)) found.Add(renderer.Materials[i]);
        }
        return found;
    }
}
