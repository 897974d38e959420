namespace KZ.Core.Loading;

/// <summary>A hint with a layout of its own. The configuration carries hints, but the loading screen shows the tips in their place.</summary>
public sealed class Hint
{
    /// <summary>Its weight in a draw.</summary>
    public int probablility = 1;

    public string key = "";
    public Texture? mainImage;

    /// <summary>Makes the object that places its texts and pictures.</summary>
    public Template? layoutStyle;

    public List<string> textKeys = [];
    public List<Texture> images = [];
}

/// <summary>Hints for every screen, for headsets only, and for flat screens only.</summary>
public sealed class HintLinker
{
    /// <summary>Sums of weights; -1 until somebody has added them up.</summary>
    public int _probablility = -1, _totalProbablilities = -1;

    public List<Hint> hints = [], vrhints = [], nonevrhints = [];
}

/// <summary>General hints, and those of one mode, stage or platform.</summary>
public sealed class HintArchive
{
    public HintLinker hints = new();
    public SortedDictionary<string, HintLinker> gameModeHints = [], mapHints = [];
    public HintLinker[] platform = [new(), new(), new(), new()];
}
