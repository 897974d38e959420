namespace Costumes;

/// <summary>A costume that comes with the game. Code finds it by its name; players read the text of the key.</summary>
public sealed class CostumePreset(CostumeSaveEntry entry, string textKey)
{
    /// <summary>A copy of the costume.</summary>
    public CostumeSaveEntry CostumeSaveEntry => new(entry);

    public string Name => entry.Name;
    public string TextKey => textKey;
}

/// <summary>The costumes that come with the game, in the order in which players step through them.</summary>
public sealed class CostumePresetDatabase(params CostumePreset[] presets) : Asset
{
    public IReadOnlyList<CostumePreset> CostumePresets => presets;

    /// <summary>A copy of the first preset with exactly this name, or null.</summary>
    public CostumeSaveEntry? GetCostumeByPresetName(string name) => Array.Find(presets, preset => preset.Name == name)?.CostumeSaveEntry;
}
