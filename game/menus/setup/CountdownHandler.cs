using Audio;
using KZ.Data.Audio;

namespace KZ.UI;

/// <summary>Displays the seconds of a countdown and plays a sound for each.</summary>
public sealed class CountdownHandler : Component
{
    public StartGameCountdown _countdownManager = null!;

    /// <summary>The countdown's display, which is visible while the countdown runs.</summary>
    public GameObject _countdownObject = null!;

    public LocalisedText _countdownText = null!;

    int lastVal;

    public void TimerActive(bool on)
    {
        _countdownObject.Live()?.SetActive(on);
        if (!on) lastVal = 0;
    }

    public void TimerChanged(float time)
    {
        // Rounded up, so that each number is shown for a second, and the last one until the launch.
        var second = float.IsFinite(time) ? (int)MathF.Ceiling(time) : int.MinValue;
        if (second == lastVal) return;
        lastVal = second;
        _countdownText.Code = second > 0 ? $"NUMBER_{second}" : "";
        if (second > 0 && AudioLoader.LoadAudio($"COUNTDOWN_{second}") is { } sound) InterfaceSounds.Play(sound.clip, sound.volume, sound.mixerGroup);
    }

    protected override void OnCreated()
    {
        _countdownManager.OnTimerActive += TimerActive;
        _countdownManager.OnTimerChanged += TimerChanged;
        TimerActive(_countdownManager.CountdownActive);
    }

    protected override void OnDestroyed()
    {
        _countdownManager.OnTimerActive -= TimerActive;
        _countdownManager.OnTimerChanged -= TimerChanged;
    }
}
