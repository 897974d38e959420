namespace KZ.Game;

/// <summary>Deals names of costume presets in a random order, each once before any comes again.</summary>
public sealed class PresetDeck(params string[] names)
{
    readonly List<string> left = [];

    /// <summary>Draws a name; empty for an empty deck.</summary>
    public string Draw()
    {
        if (names.Length == 0) return "";
        if (left.Count == 0)
        {
            left.AddRange(names);
            Dice.Shared.Shuffle(left);
        }
        var name = left[^1];
        left.RemoveAt(left.Count - 1);
        return name;
    }
}
