using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skein.Config;

/// <summary>A server's address, password and name; also the form of its JSON file.</summary>
public sealed record ServerConfig
{
    public string Ip { get; set; } = "127.0.0.1";
    public int ServerPort { get; set; } = 5999;
    public string Password { get; set; } = "";
    public string ServerName { get; set; } = "Kerfuffle Zoo Unofficial Server";
    public bool Public { get; set; } = true;

    /// <summary>What the file has under other names, which counts for nothing.</summary>
    [JsonExtensionData] public Dictionary<string, JsonElement> Unknown { get; set; } = [];
}
