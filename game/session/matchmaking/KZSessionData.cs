using KZ.EngineServices.Matchmaking;

namespace KZ.Networking;

/// <summary>The session for which a hosting service has started an official server: its players and its game.</summary>
public sealed class KZSessionData
{
    /// <summary>The players whom the service has matched into this session.</summary>
    public HashSet<string> MatchmakerPlayerIds = [];

    public MatchmakingTicketModel? MatchmakerTicket;
    public KZGameData? GameData;
}
