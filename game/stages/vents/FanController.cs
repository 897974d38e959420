using Wire;

namespace KZ.Stages.Vents;

/// <summary>
/// A large fan that rests, blows up, rests and sucks down. The server keeps the timing; every machine plays flips and sounds.
/// </summary>
/// <remarks>Belongs on the rotor, which turns about its own z axis.</remarks>
public sealed partial class FanController : NetworkBehaviour
{
    /// <summary>Spin of the fan. A clockwise spin blows up.</summary>
    public enum FanState { NotSpinning, Clockwise, Anticlockwise }

    public const string FAN_START_TRIGGER = "StartSpinning", FAN_STOP_TRIGGER = "StopSpinning";

    public PushVolume? _bruiserEffectorVolume, _nonBruiserEffectorVolume;
    public float _bruiserVolumeThrustMagnitude = 0.55f, _nonBruiserVolumeThrustMagnitude = 0.2f;

    /// <summary>Seconds of a spin, of its ramps at both ends, and of a rest.</summary>
    public float FanSpinTime = 10, FanWindupTime = 2, FanDisabledTime = 10;

    /// <summary>Full speed in degrees a second.</summary>
    public float FanSpinSpeed = 5;

    /// <summary>Shares of the full speed: the idle speed, and the speed below which a slowing fan stops pushing.</summary>
    public float FanOffLazySpinPercent = 0.05f, FanSpeedPercentCutoff = 0.1f;

    /// <summary>Whether the next spin is clockwise.</summary>
    public bool _nextSpinCW = true;

    FanAnimator? _animatorRef;
    float _animationActiveTimer;
    bool _needsInitialFlip = true, _stoppedForces;

    /// <summary>Current state, known on the server only.</summary>
    public FanState _currentFanState { get; private set; }

    protected override void OnStarted()
    {
        if (audioSourcePlayTransform == null) audioSourcePlayTransform = Transform;
        _animatorRef = Get<FanAnimator>();
        // A client that joins during a spin has missed its start.
        if (!NetworkServer.active && FanSpeedTValue >= FanSpeedPercentCutoff) StartLoop(FanSpeedTValue);
    }

    protected override void OnStep()
    {
        if (_flipSoundDelayCounter > 0) _flipSoundDelayCounter -= Clock.Step;
        if (!isServer) return;
        if (_needsInitialFlip) SendFlip(_nextSpinCW);
        _needsInitialFlip = false;
        _animationActiveTimer += Clock.Step;
        if (_currentFanState == FanState.NotSpinning) Rest();
        else if (_animationActiveTimer < FanSpinTime) Spin();
        else EndSpin();
    }

    protected override void OnDestroyed() => StopLoop();

    void Rest()
    {
        if (_animationActiveTimer < FanDisabledTime)
        {
            Turn(_nextSpinCW ? FanOffLazySpinPercent : -FanOffLazySpinPercent);
            return;
        }
        _animationActiveTimer = 0;
        _stoppedForces = false;
        _currentFanState = _nextSpinCW ? FanState.Clockwise : FanState.Anticlockwise;
        StartPush(up: _nextSpinCW);
        _nextSpinCW = !_nextSpinCW;
        CallRpc_NotifyFanStarted();
    }

    void Spin()
    {
        var late = _animationActiveTimer > FanSpinTime / 2;
        var share = Math.Clamp((late ? FanSpinTime - _animationActiveTimer : _animationActiveTimer) / FanWindupTime, 0, 1);
        NetworkFanSpeedTValue = share;
        Turn(_currentFanState == FanState.Anticlockwise ? share : -share);
        if (!late || share >= FanSpeedPercentCutoff || _stoppedForces) return;
        _stoppedForces = true;
        StopPush();
        CallRpc_NotifyFanStopped();
    }

    void EndSpin()
    {
        var isNextClockwise = _currentFanState == FanState.Anticlockwise;
        // A host receives its own RPC.
        if (!NetworkClient.active) Flip(isNextClockwise);
        SendFlip(isNextClockwise);
        _animationActiveTimer = 0;
        _currentFanState = FanState.NotSpinning;
    }

    void Turn(float share) =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(0, 0, share * FanSpinSpeed * Clock.Step));

    void StartPush(bool up)
    {
        var way = up ? Vector3.UnitY : -Vector3.UnitY;
        _bruiserEffectorVolume.Live()?.Activate(way * _bruiserVolumeThrustMagnitude);
        _nonBruiserEffectorVolume.Live()?.Activate(way * _nonBruiserVolumeThrustMagnitude);
    }

    void StopPush()
    {
        _bruiserEffectorVolume.Live()?.Deactivate();
        _nonBruiserEffectorVolume.Live()?.Deactivate();
    }
}
