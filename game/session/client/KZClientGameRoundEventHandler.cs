using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Tells the round's events to those who outlive the session and its organiser.</summary>
public sealed class KZClientGameRoundEventHandler : NetComponent
{
    public delegate void RoundEventDel();

    /// <summary>The round begins; it is decided; its scores come; its stage goes.</summary>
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
