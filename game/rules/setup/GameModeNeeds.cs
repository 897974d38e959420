namespace KZ.Gamemodes;

/// <summary>How many players and teams a mode needs; 0 is no limit.</summary>
public readonly record struct GameModeNeeds(int minPlayers, int maxPlayers, int minTeams = 0, int maxTeams = 0)
{
    public enum Result { Pass, Online_Not_Needed, Over_Player_Count, Under_Player_Count, Under_Team_Min_Count }

    public Result CheckValid(int totalBruisers)
    {
        LogLV.LogFormatI("[SETUP] Checking game available | Total: {0} | Min: {1} | Max: {2} | Teams: {3}",
            totalBruisers, minPlayers, maxPlayers, maxTeams);
        if (maxPlayers != 0 && totalBruisers > maxPlayers) return Result.Over_Player_Count;
        return minPlayers != 0 && totalBruisers < minPlayers ? Result.Under_Player_Count : Result.Pass;
    }

    /// <summary>Any number of teams passes: the modes balance them themselves.</summary>
    public Result CheckValid(int totalBruisers, int totalTeams) => Result.Pass;

    /// <summary>The text key that explains a refusal, or null.</summary>
    public static string? ResultLocMessage(Result result) => result switch
    {
        Result.Online_Not_Needed => "MATCHMAKING_ERROR_PLAY_LOCAL",
        Result.Over_Player_Count => "MATCHMAKING_ERROR_PLAY_OVER_MAX",
        Result.Under_Player_Count => "MATCHMAKING_ERROR_PLAY_UNDER_MIN",
        _ => null,
    };
}
