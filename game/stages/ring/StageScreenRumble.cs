using KZ.Data;
using KZ.Game;
using KZ.Networking.Components.Client;
using KZ.Networking.Objects;
using Skein.Objects;
using Wire;

namespace KZ.Stages.Ring;

/// <summary>
/// Default screen part: cuts between viewpoints, and shows the time until a rumble's next entrant, and the number of entrants.
/// </summary>
public sealed class StageScreenRumble : StageScreenPart
{
    public GameObject _rootObject = null!;

    /// <summary>Largest number of seconds to show.</summary>
    public float _showTime = 25;

    public Label _timer = null!, _players = null!;
    public Transform[]? _cameraPoints;

    /// <summary>Range of the seconds between two cuts.</summary>
    public float _cameraChangePointMin = 5, _cameraChangePointMax = 8;

    float _cameraTime;

    /// <summary>Whether everybody has entered.</summary>
    public bool IsFinal { get; private set; }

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

    /// <param name="message">Whole seconds that are left.</param>
    public void SpawnTimeLeft(NetInt message, NetworkConnection? connection) =>
        _timer.Text = StringLoader.LoadString("RING_NEXT:" + (message.Value + 1 is var number && number <= _showTime ? number : "")) ?? "";

    /// <param name="message">Number of bruisers that have entered, and their total.</param>
    public void TotalChanged(NetByteArray message, NetworkConnection? connection)
    {
        (IsFinal, var text) = message.Data switch
        {
            [var entered, var all, ..] when entered == all => (true, "RING_FINAL"),
            [var entered, var all, ..] => (false, $"RING_OF:{entered}:{all}"),
            _ => (false, ""),
        };
        _players.Text = StringLoader.LoadString(text) ?? "";
    }

    /// <summary>Cuts to a random viewpoint.</summary>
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
