namespace KZ.Core.Loading;

/// <summary>
/// A hint for the loading screen, with its own layout. The configuration has hints, but the screen shows the tips instead.
/// </summary>
public sealed class Hint
{
    /// <summary>The weight in a random choice.</summary>
    public int probablility = 1;

    public string key = "";
    public Texture? mainImage;

    /// <summary>The template that places the hint's texts and pictures.</summary>
    public Template? layoutStyle;

    public List<string> textKeys = [];
    public List<Texture> images = [];
}

/// <summary>Hints for all screens, for headsets only, and for flat screens only.</summary>
public sealed class HintLinker
{
    /// <summary>Sums of the hints' weights; -1 until they have been computed.</summary>
    public int _probablility = -1, _totalProbablilities = -1;

    public List<Hint> hints = [], vrhints = [], nonevrhints = [];
}

/// <summary>Hints in general, and for single modes, stages and platforms.</summary>
public sealed class HintArchive
{
    public HintLinker hints = new();
    public SortedDictionary<string, HintLinker> gameModeHints = [], mapHints = [];
    public HintLinker[] platform = [new(), new(), new(), new()];
}
