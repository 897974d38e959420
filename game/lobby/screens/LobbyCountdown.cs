using KZ.Platform.Lobby;
using LV.CorePlatform;

namespace KZ.UI.Lobby;

/// <summary>Counts down to a lobby's match on the ticker of every member. Only the host can start it.</summary>
public sealed class LobbyCountdown : Component
{
    public bool playCountdownAudio;

    Routine? _countdown;

    public bool CountdownActive => _countdown is { Finished: false };

    /// <summary>Removes the members that could not follow, and starts counting in real time. Does nothing while a countdown runs.</summary>
    public void StartCountdown(float seconds, Action? completed)
    {
        if (CountdownActive || BasePlatformManager.Instance.Live() is not { IsLobbyHost: true }) return;
        LobbyParts.State.Live()?.TriggerReadyPerge();
        _countdown = Run(Count(seconds, completed));
    }

    public void StopCountdown()
    {
        if (CountdownActive)
        {
            Stop(_countdown);
            HideTimer();
        }
        _countdown = null;
    }

    public void HideTimer() => ShowOnTickers("", hideAfter: 1);

    public void SendTimer(int value)
    {
        if (value < 1) return;
        ShowOnTickers($"NUMBER_{value}", hideAfter: 1);
        if (playCountdownAudio) LobbyAudio.Instance.Live()?.PlayAudioClip($"COUNTDOWN_{value}", broadcastToLobby: true);
    }

    static void ShowOnTickers(string key, float hideAfter) =>
        NotificationTicker.Instance.Live()?.ShowMessage(key, isError: false, hideAfter, broadcastToLobby: true);

    IEnumerator<Wait> Count(float seconds, Action? completed)
    {
        var shown = int.MaxValue;
        for (var left = seconds; left > 0; left -= Clock.RealDelta)
        {
            var second = (int)MathF.Ceiling(left);
            if (second != shown) SendTimer(shown = second);
            yield return Wait.NextFrame;
        }
        if (LobbyParts.State.Live()?.SelfState == LobbyState.Game.Online) ShowOnTickers("PARTY_START_COUNT_0", hideAfter: -1);
        completed?.Invoke();
    }
}
