using KZ.Config;
using KZ.Gamemodes;
using Lumbervane.EngineServices.Matchmaking;
using Skein.Components;

namespace KZ.Networking.Components.Server;

/// <summary>Receives the session of an official server from its hosting service. Nobody is admitted before that.</summary>
/// <remarks>No service is connected: nothing delivers a session, and the reports go nowhere.</remarks>
public sealed class KZFleetServerCommunicator : NetComponent
{
    public event Action<KZSessionData>? OnKZSessionDataReceived;

    public KZSessionData? ActiveSessionData { get; set; }

    /// <summary>Makes a session the active one, and tells the subscribers.</summary>
    public void Deliver(KZSessionData session)
    {
        ActiveSessionData = session;
        SafeCall.Raise(OnKZSessionDataReceived, session);
    }

    public void SetGameMode(string modeId) { }
    public void SetMaxPlayers(int count) { }
    public void OnRotationConfigUpdated(RotationConfig config) { }
    public void OnGameModeChanged(GameModeEnum mode) { }
    public void OnMatchmakingResultsReceived(IReadOnlyList<MatchmakingResult> results) { }
    public void OnMatchmakingResultsError() { }
    public void OnServicesInitialised() { }

    public IEnumerator<Wait> CloseGame()
    {
        yield break;
    }
}
