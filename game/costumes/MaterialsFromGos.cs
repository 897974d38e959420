namespace Costumes;

/// <summary>Finds the materials that a colour is meant for.</summary>
public static class MaterialsFromGos
{
    /// <summary>The materials of the objects' renderers whose name contains a word: each renderer's own copies, safe to tint.</summary>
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
