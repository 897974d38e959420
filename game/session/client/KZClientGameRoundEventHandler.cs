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
        organiser.OnGameStart += TellRoundStart;
        organiser.OnGameEnded += TellPreRoundEnd;
        organiser.OnPostGameEnded += TellPreGameEnd;
        organiser.OnPreLevelLoad += TellGameEnd;
    }

    protected override void OnDestroyed()
    {
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameStart -= TellRoundStart;
        organiser.OnGameEnded -= TellPreRoundEnd;
        organiser.OnPostGameEnded -= TellPreGameEnd;
        organiser.OnPreLevelLoad -= TellGameEnd;
    }

    static void TellRoundStart() => RoundStartEvent?.Invoke();
    static void TellPreRoundEnd() => PreRoundEndEvent?.Invoke();
    static void TellPreGameEnd() => PreGameEndEvent?.Invoke();
    static void TellGameEnd() => GameEndEvent?.Invoke();

    internal static void ResetStatics() => RoundStartEvent = PreRoundEndEvent = PreGameEndEvent = GameEndEvent = null;
}
