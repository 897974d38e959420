using Audio;

namespace KZ.UI.CoinScreen;

public enum BalloonState { Empty, Static, Inflating, Popping, Bruiser }

/// <summary>A balloon of the score screen between rounds: a swinging face, or a star that inflates once.</summary>
public sealed class CoinScreenBalloon : Component
{
    const float InflateTime = 0.4f, Volume = 0.25f;

    /// <summary>The scale over the course of the inflation.</summary>
    public Curve? inflateAnimCurve;

    public AudioClip? InflateAudioClip, PopAudioClip;

    /// <summary>Makes the balloon pulse continuously instead of following the curve.</summary>
    public bool _shouldPingPong;
    public float _minScale = 1, _scaleDiff = 1, _pingPongSpeed = 1;

    /// <summary>Seconds before the curve begins; reset by inflating.</summary>
    public float _scaleDelay;

    BalloonState _CachedState;
    Curve? activeAnimationCurve;
    float _setBaseScale = 1, _scaleDuration = 1, _animTimer, _scaleCounter, _yRotateSpeed = 2, _yRotateLength;
    bool sfxFired, _shouldLinearAnimate, _shouldRotateAroundY;

    /// <summary>The scale at rest.</summary>
    public float BaseScale => _setBaseScale;

    float Scale { set => Transform.LocalScale = new Vector3(value); }
    float Turn { set => Transform.LocalRotation = Maths.FromEuler(0, value, 0); }

    public BalloonState GetState() => _CachedState;

    public void SetupState(BalloonState state)
    {
        _CachedState = state;
        StartAnimating();
    }

    public void StartAnimating()
    {
        switch (_CachedState)
        {
            case BalloonState.Bruiser:
                _shouldRotateAroundY = true;
                _yRotateSpeed = 5;
                _yRotateLength = 5;
                // Not the shared dice: a visual effect must not change the course of a seeded match.
                Turn = Dice.Own("balloons").Range(-_yRotateLength, _yRotateLength);
                break;
            case BalloonState.Inflating:
                activeAnimationCurve = inflateAnimCurve;
                _shouldLinearAnimate = true;
                _scaleDuration = InflateTime;
                _scaleDelay = 0;
                sfxFired = false;
                break;
            case BalloonState.Static:
                activeAnimationCurve = null;
                _shouldLinearAnimate = false;
                break;
        }
        Scale = _setBaseScale + (_shouldPingPong ? _minScale - 1 : _shouldLinearAnimate ? -1 : 0);
    }

    /// <summary>Sets the scale by the number of rows: 1 for eight rows, up to 2 for a single one.</summary>
    public void SetupScale(int numEntries)
    {
        // With more than eight crews, the scale would shrink to 0 and become negative.
        Scale = _setBaseScale = 1 + Math.Max(8 - numEntries, 0) * 0.142857f;
        if (Transform.ChildCount == 0) return;
        var first = Transform.GetChild(0);
        first.LocalPosition = first.LocalPosition with { Y = _setBaseScale * -5 };
    }

    protected override void OnFrame()
    {
        if (_shouldPingPong)
        {
            Scale = _setBaseScale + _minScale + PingPong(_pingPongSpeed, _scaleDiff) - 1;
        }
        else if (_shouldLinearAnimate)
        {
            if (_scaleCounter < _scaleDelay)
            {
                _scaleCounter += Clock.Delta;
                return;
            }
            FollowCurve();
        }
        if (_shouldRotateAroundY) Turn = PingPong(_yRotateSpeed, 2 * _yRotateLength) - _yRotateLength;
    }

    void FollowCurve()
    {
        if (!sfxFired && _CachedState is BalloonState.Inflating or BalloonState.Popping)
        {
            sfxFired = true;
            InterfaceSounds.Play(_CachedState == BalloonState.Inflating ? InflateAudioClip : PopAudioClip, Volume, group: null);
        }
        Scale = activeAnimationCurve?.At(_animTimer / _scaleDuration) ?? 1;
        if (activeAnimationCurve is not null) _animTimer += Clock.Delta;
    }

    static float PingPong(float speed, float length) => length <= 0 ? 0 : length - MathF.Abs((float)(Clock.Now * speed % (2 * length)) - length);
}
