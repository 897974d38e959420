namespace KZ.Core.Loading;

/// <summary>The configuration of the loading screen: backgrounds and hints.</summary>
public sealed partial class LoadingScreenArchive : Asset
{
    /// <summary>The background pictures of a stage.</summary>
    public sealed class MapImageLinker
    {
        public List<Texture> basicImage = [];

        /// <summary>Additional pictures for single modes, by the mode's id in upper case.</summary>
        public SortedDictionary<string, List<Texture>> modeSpecial = [];

        /// <summary>A random picture out of the basic ones and those of the mode; null if there are none.</summary>
        public Texture? GetRandomImage(string? mode) =>
            Draw([.. basicImage, .. (mode is null ? null : modeSpecial.GetValueOrDefault(mode)) ?? []], null);
    }

    /// <summary>The stages' pictures, by the stage's key in upper case.</summary>
    public SortedDictionary<string, MapImageLinker> mapUniqueBackgrounds = [];

    /// <summary>Backgrounds for stages without pictures, and the tints for them. Both are chosen at random.</summary>
    public List<Texture> fallbackBackgrounds = [];
    public List<Colour> fallbackBackgroundColours = [];

    public HintArchive hintArchive = new();

    /// <summary>Chooses a background and its tint for a stage and mode.</summary>
    public (Texture? Picture, Colour Tint) Choose(string? level, string? mode)
    {
        var own = level is null ? null : mapUniqueBackgrounds.GetValueOrDefault(level)?.GetRandomImage(mode);
        if (own != null || fallbackBackgrounds.Count == 0) return (own, Colour.White);
        return (Draw(fallbackBackgrounds, null!), Draw(fallbackBackgroundColours, Colour.White));
    }

    static T Draw<T>(List<T> from, T otherwise) => from.Count > 0 ? from[Dice.Shared.Range(0, from.Count)] : otherwise;
}
