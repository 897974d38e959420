namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>A shell for a matchmaking service's tickets: it makes none.</summary>
public sealed class EngineMatchmakerWrapper
{
    public const int getTicketCooldown = 1000;

    public string? lastUsedTicket;
    public CancellationTokenSource? cancelToken;

    public bool IsMatchmaking => false;

    public Task<MatchmakingResult>? StartMatchmaking(List<MMPlayer> players, CreateTicketOptions options) => null;
    public Task? CancelMatchmaking() => null;
    public MatchmakingResult ReturnMatchResult(MatchmakingState state, string? message, FleetAssignment? assignment) => default;
}
