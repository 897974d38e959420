using System.Text.Json;
using System.Text.Json.Serialization;

namespace KZ.Config;

/// <summary>An entry of a rotation: a stage and the mode that is played on it.</summary>
public sealed class GameConfig
{
    /// <summary>The stage's key.</summary>
    public string Map = "";

    /// <summary>The mode's id, such as "melee".</summary>
    public string Mode = "";

    public int Score;

    /// <summary>What the file has under other names, which counts for nothing.</summary>
    [JsonExtensionData] public Dictionary<string, JsonElement> Unknown = [];
}
