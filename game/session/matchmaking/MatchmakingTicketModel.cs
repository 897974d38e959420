namespace KZ.EngineServices.Matchmaking;

/// <summary>A request for a match: the users, and the match that they want.</summary>
public sealed class MatchmakingTicketModel
{
    public MatchmakingFilters? matchmakingFilters { get; set; }
    public List<MatchmakingPlayerModel>? Players { get; set; }
}

/// <summary>The values that two tickets must share to be matched.</summary>
public sealed class MatchmakingFilters
{
    public MatchmakingPlatformBucket MatchmakingPlatformBucket { get; set; }
    public int MatchmakingMode { get; set; }
    public double Version { get; set; }
    public bool PrivateGame { get; set; }
    public uint HostDefinedBruiserCount { get; set; }
    public uint LobbyTotalBruiserCount { get; set; }
}

/// <summary>One user on a ticket.</summary>
public sealed class MatchmakingPlayerModel
{
    public string? Id { get; set; }
    public KZGameData? Data { get; set; }
}

public enum MatchmakingMode { None, Melee, Waves, CrewMelee, Football }

/// <summary>The groups of platforms whose players are matched with each other.</summary>
public enum MatchmakingPlatformBucket { None, SteamOculus, Xbox, Playstation, Switch, Crossplay }
