/*
 * Accepts matchmaking calls and drops them: the methods have empty bodies, so a callback passed to
 * StartMatchmaking is neither stored nor invoked. The public fields are plain storage that nothing
 * in this class reads or writes.
 */
using Lumbervane.EngineServices.Matchmaking;
using LV.CorePlatform;

namespace KZ.EngineServices.Matchmaking;

/// <summary>The menus' access to matchmaking. No service is connected: it is never initialised and never answers.</summary>
public sealed class MatchmakingClientComponent : Component
{
    public const string logPrefix = "[MatchmakingClientComponent]";
    public const int MAX_PROFILE_LENTH = 30;

    public string? FleetId;
    public Action<MatchmakingResult>? matchmakingCompleteCallback;
    public MatchmakingTicketModel? currentTicket;

    /// <summary>
    /// The empty accessors let callers subscribe and unsubscribe, but keep no delegate.
    /// </summary>
    public event Action<MatchmakingState>? OnMatchmakingStateChanged { add { } remove { } }

    /// <summary>
    /// The setter discards its value: after an assignment of true, the next read still gives false.
    /// </summary>
    public bool Initialised { get => false; set { } }

    public void Initialise() { }
    public void Initialise(BaseUserInfo user) { }
    public void Initialise(string profileName) { }
    public void Terminate() { }
    public void OnInitialised() { }
    public void StartMatchmaking(MatchmakingTicketModel ticket, string queueName, Action<MatchmakingResult>? completed) { }

    public void RunStartMatchmakingLogic(
        MatchmakingTicketModel ticket, string queueName, Action<MatchmakingResult>? completed, bool allowPingUpdate)
    { }

    public void CancelMatchmaking() { }
    public void OnMatchmakingComplete(MatchmakingResult result) { }
}
