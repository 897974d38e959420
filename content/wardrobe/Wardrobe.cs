using Costumes;

namespace KZ.Content;

/// <summary>What can be worn, and the costumes that ship with the game.</summary>
public static class Wardrobe
{
    /// <summary>One row for each item. Its id is saved and sent to peers: never renumber.</summary>
    public static CostumeDatabase Items() => new();

    /// <summary>One row for each preset. Players' saved choices are places in this list: a new one goes to the end.</summary>
    public static CostumePresetDatabase Presets() => new(
        Preset("PLAIN", "COSTUME_PLAIN"));

    static CostumePreset Preset(string name, string textKey, params ushort[] items) =>
        new(new CostumeSaveEntry(items, includesColorIds: false) { Name = name }, textKey);
}
