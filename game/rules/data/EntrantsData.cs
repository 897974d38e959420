using Costumes;
using KZ.Data.Loading;
using KZ.Networking.Utils;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game.Data;

/// <summary>
/// Data of a mode that spawns computer bruisers: their templates, and fallbacks for entrants that name no colour, costume or spawn point.
/// </summary>
public abstract class EntrantsData : Asset, IDataRegister
{
    /// <summary>One template for each type of bruiser.</summary>
    public List<Template?> bruiserTypePref = [];

    public List<int> fallbackColourIndex = [];
    public List<SpawnPointTypes> fallbackSpawnLocations = [];
    public List<string> fallbackCostumes = [];

    /// <summary>The text key of the banner at the end.</summary>
    public string overCode = "";

    public Colour overColour = Colour.White;

    public int GetRandomColour() => AnyOf(fallbackColourIndex);
    public SpawnPointTypes GetRandomSpawn() => AnyOf(fallbackSpawnLocations);
    public string? GetRandomCostume() => AnyOf(fallbackCostumes);

    /// <summary>The template of a type; the players' own for a type that has none.</summary>
    public Template? GetSpawnObject(int type) =>
        bruiserTypePref.ElementAtOrDefault(type).Live() ?? CostumePool.I.Live()?.BruiserResources.Live()?.GetData<Template>(KZNetUtils.PLAYER_PREFAB);

    public void Register() => bruiserTypePref.ForEach(NetObjectRegistery.Register);
    public void Unregister() => bruiserTypePref.ForEach(NetObjectRegistery.Unregister);

    static T? AnyOf<T>(List<T> choices) => choices.Count > 0 ? Dice.Shared.Pick(choices) : default;
}
