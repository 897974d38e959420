using Costumes;
using KZ.Game.Data;

namespace KZ.Game;

/// <summary>Draws costumes for a stage's enemies, wave after wave. None repeats before all have been worn.</summary>
public sealed class CostumeDeck
{
    PresetDeck? presets;

    /// <summary>Draws the name of a costume preset; null when there are none.</summary>
    public string? Draw()
    {
        if (presets is null)
        {
            var stored = CostumePool.I.Live()?.m_CostumePresetDatabase.Live()?.CostumePresets ?? [];
            string[] names = [.. stored.Select(static preset => preset.Name).Where(static name => !string.IsNullOrEmpty(name)).Distinct()];
            if (names.Length == 0) return null;
            presets = new PresetDeck(names);
        }
        return presets.Draw();
    }

    /// <summary>A copy of a wave in costumes from the deck.</summary>
    public Wave Dress(Wave wave) => new()
    {
        beginCode = wave.beginCode,
        beginColour = wave.beginColour,
        endCode = wave.endCode,
        endColour = wave.endColour,
        bruisers = wave.bruisers.ConvertAll(entrant =>
            Draw() is { } name ? new BruiserSetup(entrant) { costume = name, costumeFallback = false } : new(entrant)),
    };
}
