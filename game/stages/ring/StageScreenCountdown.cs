using System.Globalization;
using KZ.Game;
using KZ.Networking.Components.Client;
using Skein.Objects;
using Wire;

namespace KZ.Stages.Ring;

/// <summary>Screen part with the last seconds before a rumble's next entrant, each as a number that shrinks away.</summary>
public sealed class StageScreenCountdown : StageScreenPart
{
    public GameObject _rootObject = null!;

    /// <summary>Largest number to show.</summary>
    public int _showTime = 5;

    public Label _text = null!;

    /// <summary>Object that shrinks with the number.</summary>
    public Transform _timeScaler = null!;

    public Transform? _cameraPoint;

    /// <summary>Free for a routine that is to stop when the part is hidden. The countdown itself needs none.</summary>
    public Routine? _countDown;

    Vector3 _startScale = Vector3.One;
    float _displayScale;

    public override void Setup()
    {
        (_startScale, _displayScale) = (_timeScaler.LocalScale, 0);
        KZClientGamemodeInfoListener.AddEvent<NetInt>(GameMode_Rumble.NETMESSAGE_NEXTSPAWN_TIME, SpawnTimeLeft);
    }

    public override void Cleanup() =>
        KZClientGamemodeInfoListener.RemoveEvent<NetInt>(GameMode_Rumble.NETMESSAGE_NEXTSPAWN_TIME, SpawnTimeLeft);

    /// <param name="message">Whole seconds that are left.</param>
    public void SpawnTimeLeft(NetInt message, NetworkConnection? connection)
    {
        var number = message.Value + 1;
        if (number > _showTime) return;
        DisplayTime(number);
        _show = true;
    }

    /// <summary>Shows a number for one second.</summary>
    public void DisplayTime(int number)
    {
        _timeScaler.LocalScale = _startScale;
        _text.Text = number.ToString(CultureInfo.InvariantCulture);
        _displayScale = 1;
        _text.GameObject.SetActive(true);
    }

    public override void OnFocusGained()
    {
        _rootObject.SetActive(true);
        if (_cameraPoint != null) CutTo(_cameraPoint);
    }

    public override void OnFocusLossed()
    {
        _rootObject.SetActive(false);
        Stop(_countDown);
        _show = false;
        _countDown = null;
        _displayScale = 0;
    }

    protected override void OnFrame()
    {
        if (_displayScale <= 0) return;
        _displayScale -= Clock.Delta;
        if (_displayScale < 0) _text.GameObject.SetActive(false);
        else _timeScaler.LocalScale = _startScale * _displayScale;
    }
}
