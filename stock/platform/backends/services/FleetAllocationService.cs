namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>A shell for a hosted server that waits for its match: none comes.</summary>
public sealed class FleetAllocationService : IDisposable
{
    public enum AllocationState { None, Starting, Started }

    public string? allocationId;

    public event Action<MatchmakingResults>? OnMatchmakingResultsReceived { add { } remove { } }
    public event Action? OnMatchmakingResultsError { add { } remove { } }

    public AllocationState State { get; set; }

    public Task<string>? AwaitAllocationID() => null;
    public Task<MatchmakingResults>? GetMatchmakerAllocationPayloadAsync() => null;
    public void StartMatchmakerPayloadQuery() { }
    public void SubscribeAndAwaitMatchmakerAllocation() { }
    public void Dispose() { }
}

/// <summary>A shell: a match has no text.</summary>
public static class AllocationPayloadExtensions
{
    public static string? ToString(MatchmakingResults? payload) => null;
}
