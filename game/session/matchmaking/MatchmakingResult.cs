using KZ.EngineServices.Matchmaking;

namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>How far a request for a match has come.</summary>
public enum MatchmakingState
{
    None, RequestError, Started, QosFailed, NoPlayersInTicket, AlreadyRunning, TicketCreationError, TicketCancellationError,
    TicketRetrievalError, MatchAssignmentError, Success,
}

/// <summary>A matchmaking service's answer to a ticket: where the match is played.</summary>
public record struct MatchmakingResult
{
    public MatchmakingState State;
    public string? Message, IpAddress;
    public int Port;
    public MatchmakingTicketModel? originalTicket;

    /// <summary>Keeps neither value.</summary>
    public MatchmakingResult(MatchmakingState state, string? message) { }

    /// <summary>No service is connected that could succeed.</summary>
    public readonly bool IsSuccess => false;
}
