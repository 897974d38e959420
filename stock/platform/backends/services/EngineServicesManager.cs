using Lumbervane.EngineServices.Matchmaking;
using Lumbervane.EngineServices.QoS;
using Lumbervane.Platform.Systems.User;

namespace Lumbervane.EngineServices;

/// <summary>A shell for online services: it keeps its settings, starts nothing and calls nobody back.</summary>
public sealed class EngineServicesManager : Component
{
    [Flags]
    public enum InitialiseFlags { None = 1, GameClient = 2, DedicatedServer = 4 }

    public const string SERVICE_ENVIRONMENT = "production", ENVIRONMENT_KEY = "environment-name";

    public Template? lobbyDebugMenu;
    public EngineServicesEnvironmentSettings? environmentSettings;
    public bool CrossplayEnabledByDefault, crossplayPlayerEnabled, crossplayRemoteEnabled, initialConfigFetch;
    public string? CrossplayEnabledKey;

    public static EngineServicesManager? Instance => null;

    public bool IsCrossplayEnabled { get; set; }
    public bool ServicesInitialised { get; set; }
    public bool MatchmakingInitialised { get; set; }
    public string? ProfileName { get; set; }
    public string? PlayerId { get; set; }
    public MatchmakingManager? MatchmakingManager => null;
    public FleetQoSWrapper? QosWrapper => null;
    public FleetServerQueryService? ServerQueryService => null;
    public FleetAllocationService? AllocationManager => null;

    public void InitialiseMatchmakerClient(InitialiseFlags flags, Action? initialised, string? fleetId, string? profileName) { }
    public void InitialiseMatchmakerClientAsync(InitialiseFlags flags, Action? initialised, string? fleetId, string? profileName) { }
    public void InitialiseFleetServer(InitialiseFlags flags, Action? initialised, string? profileName) { }
    public void InitialiseFleetServerAsync(InitialiseFlags flags, Action? initialised, string? profileName) { }
    public Task? InitialiseEngineServicesAsync(string? profileName) => null;
    public bool GetPlayerCrossplaySetting() => false;
    public void SetPlayerCrossplaySetting(bool enabled) { }
    public void SavePlayerCrossplaySetting() { }
    public void LoadPlayerCrossplaySetting() { }
    public void ResetCrossplaySetting() { }
    public void OnPrimaryUserSignedIn(LocalID user) { }
}
