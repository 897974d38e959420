using KZ.Data.Loading;
using KZ.Gamemodes;

namespace KZ.Core.Loading;

/// <summary>
/// The table of extra maps, which are offered beside the built-in stages. Their scenes come with the program or in a content catalogue.
/// </summary>
public sealed class KZCustomMaps : Asset
{
    public const string ResourcePath = "KZCustomMaps";

    /// <summary>The map of the free mode.</summary>
    public const string MapaLibre = "StreetsRemake";

    const string StagePrefix = "STAGE_";

    public sealed class Map
    {
        public string key = "Summit";
        public bool enabled = true;
        public string displayName = "Summit";
        public string displayNameSpanish = "";
        public SceneData? sceneData;

        /// <summary>The scene's path, if the program includes it.</summary>
        public string editorScenePath = "Assets/Stages/Summit/Summit";

        /// <summary>The catalogue of a scene that the program doesn't include, relative to the content folder, and the scene's key there.</summary>
        public string modCatalog = "Mods/Summit/aa/catalog_1.0.json", modSceneKey = "Summit";

        public GameModeEnum allowedModesLocal = GameModeEnum.Melee | GameModeEnum.Waves | GameModeEnum.CrewMelee;
        public GameModeEnum allowedModesOnline = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    }

    public List<Map> maps = [];

    /// <summary>The table, or null.</summary>
    public static KZCustomMaps? Instance => BuiltIn.Get<KZCustomMaps>(ResourcePath);

    /// <summary>Whether the free mode is offered.</summary>
    public static bool LibreActivo => KZContenidoBuild.ModoLibre && KZContenidoBuild.StreetsRemake;

    /// <summary>The available map with a key, or null. The case of the key is ignored.</summary>
    public static Map? Find(string? key) =>
        Instance == null || string.IsNullOrEmpty(key) ? null : Instance.maps.Find(map => Disponible(map) && Same(map.key, key));

    public static bool EsMapaLibre(Map? map) => Same(map?.key, MapaLibre);

    public static bool Disponible(Map? map) =>
        map is not null && (EsMapaLibre(map) ? KZContenidoBuild.StreetsRemake && (map.enabled || LibreActivo) : map.enabled);

    /// <summary>The name of the map that a text key such as "STAGE_SUMMIT" refers to, or null.</summary>
    public static string? GetDisplayName(string? textKey, string? localeCode)
    {
        if (textKey?.StartsWith(StagePrefix, StringComparison.Ordinal) != true || Find(textKey[StagePrefix.Length..]) is not { } map)
            return null;
        if (localeCode?.StartsWith("es", StringComparison.Ordinal) == true && map.displayNameSpanish != "") return map.displayNameSpanish;
        return map.displayName != "" ? map.displayName : map.key;
    }

    /// <summary>Adds the available maps and their modes to the menus' list of stages, and removes the others.</summary>
    public static void RegisterInConfig(GameModeSetupConfiguration? config)
    {
        if (Instance == null || config == null) return;
        var listed = config.Maps.AvailableMaps;
        foreach (var map in Instance.maps.Where(static map => !string.IsNullOrEmpty(map.key)))
        {
            if (!Disponible(map))
            {
                listed.RemoveAll(entry => Same(entry.MapName, map.key));
                continue;
            }
            var entry = listed.Find(entry => Same(entry.MapName, map.key));
            if (entry is null) listed.Add(entry = new ModeMapStatus(map.key, true));
            entry.Enabled = true;
            entry.AllowedModesLocal = Allowed(map, map.allowedModesLocal);
            entry.AllowedModesOnline = Allowed(map, map.allowedModesOnline);
        }
    }

    static GameModeEnum Allowed(Map map, GameModeEnum own) =>
        !EsMapaLibre(map) || !LibreActivo ? own : map.enabled ? own | GameModeEnum.Libre : GameModeEnum.Libre;

    static bool Same(string? one, string? other) => string.Equals(one, other, StringComparison.OrdinalIgnoreCase);
}
