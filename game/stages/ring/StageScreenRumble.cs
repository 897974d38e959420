using KZ.Game;
using KZ.Networking.Components.Client;
using KZ.Networking.Objects;
using Skein.Objects;
using Wire;

namespace KZ.Stages.Ring;

/// <summary>The default view: it cuts between viewpoints, and tells when a rumble's next entrant comes and how many have.</summary>
public sealed class StageScreenRumble : StageScreenPart
{
    public GameObject _rootObject = null!;

    /// <summary>The largest number of seconds that is shown.</summary>
    public float _showTime = 25;

    public Label _timer = null!, _players = null!;
    public Transform[]? _cameraPoints;

    /// <summary>Seconds between two cuts.</summary>
    public float _cameraChangePointMin = 5, _cameraChangePointMax = 8;

    float _cameraTime;

    public override void Setup()
    {
        KZClientGamemodeInfoListener.AddEvent<NetInt>(GameMode_Rumble.NETMESSAGE_NEXTSPAWN_TIME, SpawnTimeLeft);
        KZClientGamemodeInfoListener.AddEvent<NetByteArray>(GameMode_Rumble.NETMESSAGE_BRUISER_TOTALCHANGE, TotalChanged);
    }

    public override void Cleanup()
    {
        KZClientGamemodeInfoListener.RemoveEvent<NetInt>(GameMode_Rumble.NETMESSAGE_NEXTSPAWN_TIME, SpawnTimeLeft);
        KZClientGamemodeInfoListener.RemoveEvent<NetByteArray>(GameMode_Rumble.NETMESSAGE_BRUISER_TOTALCHANGE, TotalChanged);
    }

    /// <param name="message">The whole seconds that are left.</param>
    public void SpawnTimeLeft(NetInt message, NetworkConnection? connection) =>
        _timer.Text = message.Value + 1 is var number && number <= _showTime ? $"Next: {number}" : "Next: ";

    /// <param name="message">How many have entered, and how many there are.</param>
    public void TotalChanged(NetByteArray message, NetworkConnection? connection) => _players.Text = message.Data switch
    {
        [var entered, var all, ..] => entered == all ? "Final" : $"{entered} of {all}",
        _ => "",
    };

    /// <summary>Cuts to any of the viewpoints.</summary>
    public void ChangeCamera()
    {
        if (_cameraPoints is not { Length: > 0 }) return;
        CutTo(_manager.Dice.Pick(_cameraPoints));
        _cameraTime = _manager.Dice.Range(_cameraChangePointMin, _cameraChangePointMax);
    }

    public override void OnFocusGained()
    {
        _rootObject.SetActive(true);
        ChangeCamera();
    }

    public override void OnFocusLossed() => _rootObject.SetActive(false);

    public override void UpdateActive()
    {
        _cameraTime -= Clock.Delta;
        if (_cameraTime < 0) ChangeCamera();
    }
}
