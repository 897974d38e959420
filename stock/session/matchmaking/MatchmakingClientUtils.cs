using KZ.EngineServices.Matchmaking;

namespace KZ.Matchmaker.Client.Utils;

/// <summary>Fills requests for the matchmaking service; none is connected, so nothing can be filled.</summary>
public static class MatchmakingClientUtils
{
    public const string LogPrefix = "[MatchmakingClientUtils]";

    public static bool SetTicketRequestProperties(
        out List<MatchmakingPlayerModel>? players, out Dictionary<string, object>? options, MatchmakingTicketModel? ticket,
        out string? error)
    {
        players = null;
        options = null;
        error = null;
        return false;
    }

    public static bool SetTicketData(Dictionary<string, object>? attributes, string key, object? value, bool convertToJson) => false;
}
