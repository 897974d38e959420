namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>A player on a ticket. The constructor keeps nothing.</summary>
public sealed class MMPlayer
{
    public string? Id;
    public object? CustomData;
    public List<QosResult>? QosResults;

    public MMPlayer(string? id, object? customData, List<QosResult>? qosResults) { }
}

/// <summary>A shell for matchmaking: it asks nobody and never completes.</summary>
public sealed class MatchmakingManager : IDisposable
{
    public EngineMatchmakerWrapper? matchmakingWrapper;
    public Action<MatchmakingResult>? onMatchmakingComplete;

    public void StartMatchmaking(List<MMPlayer> players, CreateTicketOptions options, Action<MatchmakingResult>? onComplete) { }
    public void StartMatchmakingQos(List<MMPlayer> players, CreateTicketOptions options, Action<MatchmakingResult>? onComplete) { }
    public void StartMatchmakingInternal(List<MMPlayer> players, CreateTicketOptions options) { }
    public void SendMatchRequest(List<MMPlayer> players, CreateTicketOptions options) { }
    public void TriggerMatchmakingComplete(MatchmakingResult result) { }
    public void CancelMatchmaking() { }
    public void Dispose() { }
}
