/*
 * Measures a guest's round trip in each frame and shows it as a number and an icon colour. OnFrame
 * feeds Measure, which keeps two values: a smoothed mean for the display and a slowly cooling peak
 * that decides on visibility in the mode WhenPoor. Hosts and unconnected players see nothing.
 */
using KZ.Core;
using KZ.Core.UI;
using Wire;

namespace KZ.UI.Online;

/// <summary>Shows guests the ping to their host: always, never, or only while it is high.</summary>
public sealed class ConnectionStateUI : Component
{
    /// <summary>The icon's colour for pings above a number of milliseconds.</summary>
    public readonly record struct PingLevels(float over, Colour colour);

    const int WhenPoor = 1, Always = 2;
    const float Longest = 999, CoolingPerSecond = 6;

    public float _highHeatMarker = 100;
    public GameObject? _uiHolder;
    public Label? pingValue, warningIcon;

    /// <summary>The colours from the highest ping down. The first level that is reached applies.</summary>
    public PingLevels[] _pingLevels = [];

    /// <summary>
    /// The mean is never negative, so -1 forces the first value to be written.
    /// </summary>
    int _showLogic, shown = -1;
    float connectionMean, _heat;

    public void SetShowLogic(int setting) => _showLogic = setting;
    public void OpenUI() => _uiHolder.Live()?.SetActive(true);
    public void CloseUI() => _uiHolder.Live()?.SetActive(false);

    protected override void OnEnabled()
    {
        UIManager.OnPingUISettingChanged += SetShowLogic;
        SetShowLogic(Global.HasInstance && Global.Instance.UIManager.Live() is { } settings ? settings.PingUISetting : WhenPoor);
    }

    protected override void OnDisabled() => UIManager.OnPingUISettingChanged -= SetShowLogic;

    protected override void OnFrame()
    {
        if (NetworkClient.active && !NetworkServer.active && NetworkClient.allClients is [var client, ..])
        {
            Measure(client.GetRTT());
            return;
        }
        connectionMean = _heat = 0;
        CloseUI();
    }

    internal void Measure(float roundTrip)
    {
        // Each frame moves the mean halfway to the new ping: from 0, a steady 80 gives 40, 60, 70.
        // The upper limit keeps the text at three digits.
        connectionMean = Math.Clamp((connectionMean + roundTrip) / 2, 0, Longest);
        // A peak counts at once and then fades by 6 per second, so a single 160 stays above a
        // marker of 100 for ten seconds and the display doesn't flicker.
        _heat = Math.Max(_heat - CoolingPerSecond * Clock.RealDelta, roundTrip);
        if (_showLogic != Always && !(_showLogic == WhenPoor && _heat > _highHeatMarker))
        {
            CloseUI();
            return;
        }
        OpenUI();
        if (shown == (int)connectionMean) return;
        shown = (int)connectionMean;
        pingValue.Live()?.Text = $"{shown:d3}";
        warningIcon.Live()?.Colour = LevelColour();
    }

    Colour LevelColour()
    {
        foreach (var level in _pingLevels)
            if (level.over <= connectionMean) return level.colour;
        return Colour.White;
    }
}
