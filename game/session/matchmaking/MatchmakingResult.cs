using KZ.EngineServices.Matchmaking;

namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>The states of a matchmaking request.</summary>
public enum MatchmakingState
{
    None, RequestError, Started, QosFailed, NoPlayersInTicket, AlreadyRunning, TicketCreationError, TicketCancellationError,
    TicketRetrievalError, MatchAssignmentError, Success,
}

/// <summary>The answer of a matchmaking service to a ticket: where the match is played.</summary>
public record struct MatchmakingResult
{
    public MatchmakingState State;
    public string? Message, IpAddress;
    public int Port;
    public MatchmakingTicketModel? originalTicket;

    /// <summary>Ignores both values.</summary>
    public MatchmakingResult(MatchmakingState state, string? message) { }

    /// <summary>Always false, because no service is connected.</summary>
    public readonly bool IsSuccess => false;
}
