namespace KZ.Core.Loading;

/// <summary>The backgrounds and hints of the loading screen.</summary>
public sealed partial class LoadingScreenArchive : Asset
{
    /// <summary>The pictures of one stage.</summary>
    public sealed class MapImageLinker
    {
        public List<Texture> basicImage = [];

        /// <summary>Further pictures, by the mode's id in upper case.</summary>
        public SortedDictionary<string, List<Texture>> modeSpecial = [];

        /// <summary>Any of the basic pictures and those of the mode; null when there are none.</summary>
        public Texture? GetRandomImage(string? mode) =>
            Draw([.. basicImage, .. (mode is null ? null : modeSpecial.GetValueOrDefault(mode)) ?? []], null);
    }

    /// <summary>By the stage's key in upper case.</summary>
    public SortedDictionary<string, MapImageLinker> mapUniqueBackgrounds = [];

    /// <summary>For a stage without pictures: one of these, in one of the tints.</summary>
    public List<Texture> fallbackBackgrounds = [];
    public List<Colour> fallbackBackgroundColours = [];

    public HintArchive hintArchive = new();

    /// <summary>A background for a stage and mode, with its tint.</summary>
    public (Texture? Picture, Colour Tint) Choose(string? level, string? mode)
    {
        var own = level is null ? null : mapUniqueBackgrounds.GetValueOrDefault(level)?.GetRandomImage(mode);
        if (own != null || fallbackBackgrounds.Count == 0) return (own, Colour.White);
        return (Draw(fallbackBackgrounds, null!), Draw(fallbackBackgroundColours, Colour.White));
    }

    static T Draw<T>(List<T> from, T otherwise) => from.Count > 0 ? from[Dice.Shared.Range(0, from.Count)] : otherwise;
}
