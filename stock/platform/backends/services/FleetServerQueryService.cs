namespace Lumbervane.EngineServices.Matchmaking;

/// <summary>A shell for answering a hosting service's questions: it keeps and says nothing.</summary>
public sealed class FleetServerQueryService : IDisposable
{
    public CancellationTokenSource? serverCheckCancel;

    public Task? BeginServerQueryHandler() => null;
    public Task? ServerQueryLoop(CancellationToken cancellation) => null;
    public ushort GetMaxPlayers() => 0;
    public void SetServerName(string name) { }
    public void SetBuildId(string id) { }
    public void SetMap(string map) { }
    public void SetMode(string mode) { }
    public void SetPort(ushort port) { }
    public void SetMaxPlayers(ushort players) { }
    public void SetPlayerCount(ushort count) { }
    public void AddPlayer() { }
    public void RemovePlayer() { }
    public void Dispose() { }
}
