/*
 * Looks up the strings that describe a player's activity on several platforms. Three row sets, for
 * presences, statuses and images, each go into a keyed table when the object is constructed. Each
 * getter finds the row for a key in one of these tables and returns a single column of it
 * unchanged, so the caller has to join a presence and a status itself.
 */
namespace LV.CorePlatform.Utils.Data;

/// <summary>The presence texts that friends on each platform see. An unknown key gives null.</summary>
public sealed class PlatformPresenceDatabase(
    IEnumerable<PlatformPresenceDatabase.Presence> presenceRows,
    IEnumerable<PlatformPresenceDatabase.Status> statusRows,
    IEnumerable<PlatformPresenceDatabase.Images> imageRows) : Asset
{
    public sealed record Presence(string key, string steamLocCode, string discordLocCode, string ps4LocCode, string xboxKey) : ITableRow;
    /// <summary>
    /// Has no Xbox column, which is why the status getters cover Steam, PS4 and Discord while the
    /// presence getters also cover Xbox.
    /// </summary>
    public sealed record Status(string key, string steamLocCode, string discordLocCode, string ps4LocCode) : ITableRow;
    public sealed record Images(string key, string discordCode, string discordTextCode) : ITableRow;

    /// <summary>Stands between a presence and its status.</summary>
    public string StatusConnectionType = ": ";

    /// <summary>
    /// The tables are separate, so the same key can appear in a presence, a status and an image
    /// without a clash.
    /// </summary>
    readonly PlatformTable<Presence> presence = new("[PUPD] Deserialize Presence: Found multiple of key '{0}' | Skipping new", presenceRows);
    readonly PlatformTable<Status> status = new("[PUPD] Deserialize: Found multiple of key '{0}' | Skipping new", statusRows);
    readonly PlatformTable<Images> images = new("[PUPD] Deserialize Images: Found multiple of key '{0}' | Skipping new", imageRows);

    /// <summary>
    /// The ?. turns a missing row into null here and in the getters below, so callers must be ready
    /// for null.
    /// </summary>
    public string? GetSteamPresence(string key) => presence.Row(key)?.steamLocCode;
    public string? GetPS4Presence(string key) => presence.Row(key)?.ps4LocCode;
    public string? GetDiscordPresence(string key) => presence.Row(key)?.discordLocCode;
    public string? GetXboxPresence(string key) => presence.Row(key)?.xboxKey;
    public string? GetSteamStatus(string key) => status.Row(key)?.steamLocCode;
    public string? GetPS4Status(string key) => status.Row(key)?.ps4LocCode;
    public string? GetDiscordStatus(string key) => status.Row(key)?.discordLocCode;
    public string? GetDiscordImage(string key) => images.Row(key)?.discordCode;
    public string? GetDiscordImageText(string key) => images.Row(key)?.discordTextCode;
}
