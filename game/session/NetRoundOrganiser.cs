using KZ.Core;

namespace Skein.Components;

/// <summary>The events of a round, raised on the host and on remote clients alike.</summary>
public abstract class NetRoundOrganiser : NetComponent
{
    static NetRoundOrganiser? _instance;

    /// <summary>Raised when every member has loaded the stage.</summary>
    public Action? OnServerClientsLoaded;

    /// <summary>Raised when the bruisers stand at their places, and when the countdown is over.</summary>
    public Action? OnGameSetup, OnGameStart;

    /// <summary>Raised when the round has been decided, and after the winners' celebration, before the scores.</summary>
    public Action? OnGameEnded, OnPostGameEnded;

    /// <summary>Raised before the stage changes.</summary>
    public Action? OnPreLevelLoad;

    /// <summary>Raised on a remote client when the server has heard that it has loaded the stage.</summary>
    public Action? OnClientJoined;

    /// <summary>The organiser of the running session, or null.</summary>
    public static NetRoundOrganiser? Instance
    {
        get
        {
            if (_instance == null) _instance = Global.HasInstance ? Global.Instance.WireManager.Live()?.Get<NetRoundOrganiser>() : null;
            return _instance;
        }
    }

    /// <summary>Set when the round has only ended to start again; reset when the stage changes. Always false on a remote client.</summary>
    public bool IsRestartingRound { get; private set; }

    public void InvokeOnServerClientsLoaded() => SafeCall.Raise(OnServerClientsLoaded);
    public void InvokeOnGameSetup() => SafeCall.Raise(OnGameSetup);
    public void InvokeOnGameStart() => SafeCall.Raise(OnGameStart);
    public void InvokeOnGameEnded() => SafeCall.Raise(OnGameEnded);
    public void InvokeOnPostGameEnded() => SafeCall.Raise(OnPostGameEnded);
    public void InvokeOnClientJoined() => SafeCall.Raise(OnClientJoined);

    public void InvokeOnPreLevelLoad()
    {
        SafeCall.Raise(OnPreLevelLoad);
        IsRestartingRound = false;
    }

    /// <summary>Ends the round for everybody, without a result.</summary>
    public void RestartRound()
    {
        IsRestartingRound = true;
        InvokeOnGameEnded();
        InvokeOnPostGameEnded();
    }

    /// <summary>Removes all subscribers.</summary>
    public void FlushAllEvents()
    {
        OnServerClientsLoaded = OnGameSetup = OnGameStart = OnGameEnded = OnPostGameEnded = OnPreLevelLoad = OnClientJoined = null;
        IsRestartingRound = false;
    }

    /// <summary>Without effect: a place to trace the round's events.</summary>
    public void NetLog(string text) { }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    internal static void ResetStatics() => _instance = null;
}
