namespace KZ.Stages.Vents;

// Blade flips, and the alternative of driving the fan by its animation instead of its timer.
partial class FanController
{
    const float FlipSoundDelay = 0.7f, FlipSoundsApart = 4, SettleTime = 1;

    bool _nextSpinClockwise, _localTriggeredFanMove = true, _localTriggeredFanStop = true;

    public void CWFlip() => Flip(clockwise: true);
    public void ACFlip() => Flip(clockwise: false);

    /// <summary>Called when the animation has entered a flip.</summary>
    public void ReceiveRotationStopped() => Later(Settle, SettleTime);

    /// <summary>Called when the animation has entered a spin. The fan pushes then, whatever its timer says.</summary>
    public void ReceiveRotationStarted()
    {
        StartPush(up: !_nextSpinClockwise);
        Play(_fanOnOneShot, _fanOnOneShotVolume);
        StartLoop(pitch: 1);
    }

    /// <summary>Starts the next spin. The directions alternate, whichever is asked for.</summary>
    public void StartClockwiseAnimation()
    {
        (Network_shouldTriggerFanMove, Network_shouldTriggerFanStop) = (true, false);
        TriggerStart();
    }

    public void StartAnticlockwiseAnimation() => StartClockwiseAnimation();

    public void StopAnimation()
    {
        Rpc_NotifyFanStopped();
        StopPush();
        (Network_shouldTriggerFanStop, Network_shouldTriggerFanMove) = (true, false);
        SetTriggers(FAN_STOP_TRIGGER, reset: FAN_START_TRIGGER);
    }

    /// <summary>Applies the starts and stops that the server has sent.</summary>
    public void CheckAnimTriggers()
    {
        if (!_localTriggeredFanMove) TriggerStart();
        if (!_localTriggeredFanStop)
        {
            SetTriggers(FAN_STOP_TRIGGER, reset: FAN_START_TRIGGER);
            Rpc_NotifyFanStopped();
        }
        _localTriggeredFanMove = _localTriggeredFanStop = true;
    }

    void Flip(bool clockwise)
    {
        _animatorRef.Live()?.Play(clockwise ? FanAnimator.ToClockwise : FanAnimator.ToAnticlockwise);
        if (_flipSoundDelayCounter > 0) return;
        _flipSoundDelayCounter = FlipSoundsApart;
        Later(PlayChangeSound, FlipSoundDelay);
    }

    void Settle()
    {
        Network_animationSpeed = 1;
        PlayChangeSound();
    }

    void TriggerStart()
    {
        SetTriggers(FAN_START_TRIGGER, reset: FAN_STOP_TRIGGER);
        _nextSpinClockwise = !_nextSpinClockwise;
    }

    void SetTriggers(string set, string reset)
    {
        _animatorRef.Live()?.SetTrigger(set);
        _animatorRef.Live()?.ResetTrigger(reset);
    }
}
