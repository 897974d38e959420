using KZ.Core;

namespace Skein.Components;

/// <summary>Where everybody hears how the round goes, on the host and on remote clients.</summary>
public abstract class NetRoundOrganiser : NetComponent
{
    static NetRoundOrganiser? _instance;

    /// <summary>Every member has the stage.</summary>
    public Action? OnServerClientsLoaded;

    /// <summary>The bruisers stand at their places; the countdown is over.</summary>
    public Action? OnGameSetup, OnGameStart;

    /// <summary>The round is decided; the winners have been seen, and the scores come.</summary>
    public Action? OnGameEnded, OnPostGameEnded;

    /// <summary>The stage is about to change.</summary>
    public Action? OnPreLevelLoad;

    /// <summary>On a remote client: the server has heard that it has the stage.</summary>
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

    /// <summary>The round has ended only to begin again; true until the stage changes, and never on a remote client.</summary>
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

    /// <summary>Ends the round for everybody without a result.</summary>
    public void RestartRound()
    {
        IsRestartingRound = true;
        InvokeOnGameEnded();
        InvokeOnPostGameEnded();
    }

    /// <summary>Drops all subscribers.</summary>
    public void FlushAllEvents()
    {
        OnServerClientsLoaded = OnGameSetup = OnGameStart = OnGameEnded = OnPostGameEnded = OnPreLevelLoad = OnClientJoined = null;
        IsRestartingRound = false;
    }

    /// <summary>A place to trace the round's events; it writes nothing.</summary>
    public void NetLog(string text) { }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    internal static void ResetStatics() => _instance = null;
}
