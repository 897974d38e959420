namespace KZ.EngineServices.Matchmaking;

/// <summary>The settings of a matchmade game.</summary>
public sealed class KZGameData
{
    public MatchmakingPlatformBucket MatchmakingPlatformBucket;
    public double Version;
    public bool PrivateGame;
    public string? MapName, Gamemode;
    public int NumberOfWins, StageTimeLimit;
    public uint TotalPlayerCountInclLocal, TotalPlayerCountExclLocal;
    public string? SessionPassword;
}
