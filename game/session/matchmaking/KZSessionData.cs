using KZ.EngineServices.Matchmaking;

namespace KZ.Networking;

/// <summary>What a hosting service has started an official server for.</summary>
public sealed class KZSessionData
{
    /// <summary>The players whom the service has matched into this session.</summary>
    public HashSet<string> MatchmakerPlayerIds = [];

    public MatchmakingTicketModel? MatchmakerTicket;
    public KZGameData? GameData;
}
