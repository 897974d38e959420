namespace KZ.Core.Loading;

/// <summary>The table of the extra maps; there is none yet.</summary>
public sealed class KZCustomMaps : Asset
{
    public sealed class Map
    {
        public string key = "Summit";
    }

    public List<Map> maps = [];

    public static KZCustomMaps? Instance => null;

    public static string? GetDisplayName(string? key, string? localeCode) => null;
}
