using Lumbervane.EngineServices.Matchmaking;

namespace KZ.EngineServices.Matchmaking;

/// <summary>A server's view of the matchmaking service; none is connected, so there are no tickets.</summary>
public static class MatchmakingServerUtils
{
    public const string LogPrefix = "[MatchmakingServerUtils]";

    public static List<MatchmakingTicketModel>? GetMatchmakingTicketsForResult(IReadOnlyList<MatchmakingResult>? results) => null;
    public static void PrintMMTicket(MatchmakingTicketModel? ticket) { }
}
