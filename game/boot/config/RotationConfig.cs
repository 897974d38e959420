namespace KZ.Config;

/// <summary>What a match plays, and how long. Its fields are also its JSON form.</summary>
public sealed class RotationConfig
{
    /// <summary>The entries were shuffled when this was built.</summary>
    public bool Random;

    /// <summary>When a crew has won, the scores are reset and the session goes on.</summary>
    public bool RestartOnCompletion;

    public int MaxPlayers = 8;

    /// <summary>The score with which a crew wins the rotation.</summary>
    public int Wins = 10;

    /// <summary>The seconds of a round.</summary>
    public int StageTimeLimit = 300;

    /// <summary>In the order of play; null when a file has none.</summary>
    public List<GameConfig>? GameConfigs;
}
