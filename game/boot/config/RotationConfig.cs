using System.Text.Json;
using System.Text.Json.Serialization;

namespace KZ.Config;

/// <summary>A rotation: the stages and modes of a match, its length and its limits. The fields are also its JSON form.</summary>
public sealed class RotationConfig
{
    /// <summary>Whether the entries were shuffled when the rotation was created.</summary>
    public bool Random;

    /// <summary>Whether the scores are reset and the session goes on when a crew has won.</summary>
    public bool RestartOnCompletion;

    public int MaxPlayers = 8;

    /// <summary>The score with which a crew wins the match.</summary>
    public int Wins = 10;

    /// <summary>Seconds of a round.</summary>
    public int StageTimeLimit = 300;

    /// <summary>The entries in the order of play; null if the file has none.</summary>
    public List<GameConfig>? GameConfigs;

    /// <summary>What the file has under other names, which counts for nothing.</summary>
    [JsonExtensionData] public Dictionary<string, JsonElement> Unknown = [];
}
