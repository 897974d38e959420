/*
 * Moves a graphic's colour towards its original colour with an alpha of 1 or 0. Fade sets the
 * target and the change per second, OnFrame waits out the delay and then adds a step each frame,
 * and CompleteFade sets the exact target and calls back.
 */
namespace KZ.UI.Widgets;

/// <summary>Fades a graphic in or out.</summary>
public sealed class FadeGraphic : Component
{
    public Graphic Graphic = null!;

    Colour _originalColor, _currentColor, _targetColor, _deltaColor;
    float _startDelay;
    bool run, _ignorTimeScale, _instant;
    Action? _callback;

    /// <summary>Starts a fade from the current colour, even during another fade.</summary>
    public void Fade(bool fadeIn, float fadeDuration, float startDelay = 0, bool ignorTimeScale = false, Action? callBack = null)
    {
        // A fade that interrupts another replaces its callback, which is then not called.
        _callback = callBack;
        _startDelay = startDelay;
        _ignorTimeScale = ignorTimeScale;
        run = true;
        _targetColor = _originalColor.WithAlpha(fadeIn ? 1 : 0);
        _instant = !(fadeDuration > 0);
        // From alpha 1 to 0 in 2 s, the change is -0.5 per second. Without duration or delay, the
        // callback runs before Fade returns.
        if (!_instant) _deltaColor = (_targetColor - _currentColor) * (1 / fadeDuration);
        else if (startDelay <= 0) CompleteFade();
    }

    protected override void OnCreated() => _currentColor = _originalColor = Graphic.Colour;

    protected override void OnFrame()
    {
        if (!run) return;
        var time = _ignorTimeScale ? Clock.RealDelta : Clock.Delta;
        // Only alpha decides the end: at 0.5 per second and a frame of 0.02 s, the fade completes
        // once 0.01 or less is left.
        if (_startDelay > 0) _startDelay -= time;
        else if (_instant || Math.Abs(_targetColor.A - _currentColor.A) <= Math.Abs(_deltaColor.A) * time) CompleteFade();
        else Graphic.Colour = _currentColor += _deltaColor * time;
    }

    // The callback comes last, since it may start another fade.
    void CompleteFade()
    {
        Graphic.Colour = _currentColor = _targetColor;
        run = false;
        _callback?.Invoke();
    }
}
