using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Passes the round's events on to listeners that outlive the session and its organiser.</summary>
public sealed class KZClientGameRoundEventHandler : NetComponent
{
    public delegate void RoundEventDel();

    /// <summary>Raised when the round starts, when it has been decided, before its scores, and before its stage goes.</summary>
    public static event RoundEventDel? RoundStartEvent, PreRoundEndEvent, PreGameEndEvent, GameEndEvent;

    protected override void OnStarted()
    {
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameStart += RaiseRoundStart;
        organiser.OnGameEnded += RaisePreRoundEnd;
        organiser.OnPostGameEnded += RaisePreGameEnd;
        organiser.OnPreLevelLoad += RaiseGameEnd;
    }

    protected override void OnDestroyed()
    {
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameStart -= RaiseRoundStart;
        organiser.OnGameEnded -= RaisePreRoundEnd;
        organiser.OnPostGameEnded -= RaisePreGameEnd;
        organiser.OnPreLevelLoad -= RaiseGameEnd;
    }

    static void RaiseRoundStart() => RoundStartEvent?.Invoke();
    static void RaisePreRoundEnd() => PreRoundEndEvent?.Invoke();
    static void RaisePreGameEnd() => PreGameEndEvent?.Invoke();
    static void RaiseGameEnd() => GameEndEvent?.Invoke();

    internal static void ResetStatics() => RoundStartEvent = PreRoundEndEvent = PreGameEndEvent = GameEndEvent = null;
}
