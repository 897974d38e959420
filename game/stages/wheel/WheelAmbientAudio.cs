using Audio;
using KZ.UI.Menu;
using Wire;

/// <summary>Hum of a big wheel, whose pitch follows the speed. The server sends the speed once a second.</summary>
public sealed class WheelAmbientAudio : NetworkBehaviour
{
    const uint SpeedBit = 1;
    const int EsclationCall = unchecked((int)0xE4636210), Track = 1;

    /// <summary>Scene time from which the speed is interpolated for a second; later the received speed is used as it is.</summary>
    public float _lastUpdate;

    public AudioClip? _wheelAxelAmbientAudioClip;

    /// <summary>Speed that corresponds to the end of <see cref="_wheelPitchCurve"/>.</summary>
    public float _wheelAxelAmbientAudioMaxPitchMaxSpeed = 60;

    public Curve _wheelPitchCurve = Curve.Linear(0, 1, 1, 1);

    /// <summary>Free for a stage's own use; not read here.</summary>
    public ParticleSystem[] _particles = [];

    public WheelRotator? _wheelRotator;

    float _currentWheelSpeed, _targetWheelSpeed;
    AudioSource? _playingAudioSource;

    static WheelAmbientAudio()
    {
        RegisterRpcDelegate<WheelAmbientAudio>(EsclationCall, static (wheel, _) =>
        {
            if (wheel.CanRunRpc(nameof(RpcOnEsclation))) RpcOnEsclation();
        });
    }

    /// <summary>Speed of the wheel in degrees a second, on every machine.</summary>
    public float WheelSpeed
    {
        get => GetWheelSpeed();
        set => SetSyncVar(value, ref _targetWheelSpeed, SpeedBit);
    }

    public float GetWheelSpeed()
    {
        var age = (float)Clock.SinceSceneLoaded - _lastUpdate;
        if (age >= 1) return _targetWheelSpeed;
        if (age > 0) _currentWheelSpeed += age * (_targetWheelSpeed - _currentWheelSpeed);
        return _currentWheelSpeed;
    }

    public void OnEsclation() => CallRpcOnEsclation();

    public void CallRpcOnEsclation()
    {
        if (CanSendRpc(nameof(RpcOnEsclation)))
            SendRPCInternal(StartRpc(EsclationCall), Transport.ReliableChannel, nameof(RpcOnEsclation));
    }

    public override int GetNetworkChannel() => Transport.StateChannel;

    public override float GetNetworkSendInterval() => 1;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && (syncVarDirtyBits & SpeedBit) == 0) return false;
        writer.Write(_targetWheelSpeed);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState && (reader.ReadPackedUInt32() & SpeedBit) == 0) return;
        if (reader.ReadSingle() is var sent && float.IsFinite(sent)) _targetWheelSpeed = sent;
    }

    protected override void OnStarted()
    {
        if (AudioController.HasInstance && _wheelAxelAmbientAudioClip != null)
            _playingAudioSource = AudioController.Instance.PlayAmbience(_wheelAxelAmbientAudioClip, 1, Track, loop: true, volume: 0.8f);
        if (_playingAudioSource != null) (_playingAudioSource.MaxDistance, _playingAudioSource.MinDistance) = (10_000, 1_000);
        if (NetworkServer.active && _wheelRotator != null) _wheelRotator._OnEsclation += OnEsclation;
    }

    protected override void OnFrame()
    {
        if (NetworkServer.active && _wheelRotator != null) WheelSpeed = _wheelRotator.speed;
        if (_playingAudioSource == null) return;
        var share = Math.Min(MathF.Abs(GetWheelSpeed()) / _wheelAxelAmbientAudioMaxPitchMaxSpeed, 1);
        _playingAudioSource.Pitch = _wheelPitchCurve.At(share);
        _playingAudioSource.Mute = PauseManager.IsPaused;
    }

    protected override void OnDestroyed()
    {
        _wheelRotator.Live()?._OnEsclation -= OnEsclation;
        if (_playingAudioSource != null && AudioController.HasInstance) AudioController.Instance.StopAmbience(Track, 1);
    }

    /// <summary>Clients are notified of each new mode, but do not react to it.</summary>
    static void RpcOnEsclation() { }
}
