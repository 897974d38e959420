namespace LV.CorePlatform.Utils.Data;

/// <summary>An achievement, with its identifier on each platform.</summary>
public sealed record AchievementInfo(
    string key, string name, string description, int ps4Index = -1, string steamAPI = "", string oculusAPI = "", string xboxAPI = "", string gogAPI = "")
    : ITableRow;

/// <summary>The game's achievements.</summary>
public sealed class PlatformAchievementDatabase(params IEnumerable<AchievementInfo> achievements)
    : PlatformTable<AchievementInfo>("[PUAD] Deserialize: Found multiple of key '{0}' | Skipping new", achievements)
{
    public new string? Name(string key) => Row(key)?.name;
    public string? Description(string key) => Row(key)?.description;
    public int PS4Index(string key) => Row(key)?.ps4Index ?? -1;
    public string? SteamAPI(string key) => Row(key)?.steamAPI;
    public string? OculusAPI(string key) => Row(key)?.oculusAPI;
    public string? XboxAPI(string key) => Row(key)?.xboxAPI;
    public string? GOGAPI(string key) => Row(key)?.gogAPI;

    /// <summary>The largest index of an achievement on that console; -1 for an empty table.</summary>
    public int LargesPS4() => Rows.Values.Select(static row => row.ps4Index).DefaultIfEmpty(-1).Max();

    /// <summary>Identifiers by key, for the rows that have one.</summary>
    public Dictionary<string, string> DictionaryListXbox() => Identifiers(static row => row.xboxAPI);

    /// <inheritdoc cref="DictionaryListXbox"/>
    public Dictionary<string, string> DictionaryListSteam() => Identifiers(static row => row.steamAPI);

    Dictionary<string, string> Identifiers(Func<AchievementInfo, string> of) =>
        Rows.Values.Where(row => of(row) != "").ToDictionary(static row => row.key, of);
}
