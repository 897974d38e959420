/// <summary>
/// A value that is animated towards a target (a tween). The owner calls <see cref="Update()"/> once a frame. It runs in real time, also
/// while the game is paused.
/// </summary>
public abstract class AnimValue<T>
{
    /// <summary>Raised once when an animation has arrived.</summary>
    public Action? OnComplete;

    /// <summary>Raised when a running animation is replaced by a new one.</summary>
    public Action? OnInterrupted;

    /// <summary>The easing of the progress from 0 to 1.</summary>
    public Func<float, float> Interpolate = SmoothStep;

    T vStart = default!, vEnd = default!, vCurrent = default!;
    float animTime, animTimeMax = 1, delayTime;

    protected AnimValue() { }

    protected AnimValue(T value) => AnimateTo(value, 0);

    /// <summary>True from the start of an animation until its completion.</summary>
    public bool animating { get; private set; }

    /// <summary>The current value. Setting it ends an animation without raising an event.</summary>
    public T Value
    {
        get => vCurrent;
        set
        {
            vStart = vEnd = vCurrent = value;
            animating = false;
        }
    }

    /// <summary>The value at the end of the animation.</summary>
    public T Target => vEnd;

    public static float Linear(float x) => x;

    public static float SmoothStep(float x)
    {
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - 2 * x);
    }

    /// <summary>
    /// Starts an animation from the current value. Without a duration the value changes at once, and the completion comes with the next
    /// update.
    /// </summary>
    public void AnimateTo(T value, float duration, float delay = 0)
    {
        if (duration == 0) vCurrent = value;
        if (animating) OnInterrupted?.Invoke();
        animating = true;
        vStart = vCurrent;
        vEnd = value;
        animTime = animTimeMax = duration;
        delayTime = delay;
    }

    public T Update() => Update(Clock.RealDelta);

    /// <summary>Advances the animation by a number of seconds and returns the current value.</summary>
    public T Update(float step)
    {
        var progress = animTimeMax > 0 ? Math.Clamp(1 - animTime / animTimeMax, 0, 1) : 1;
        vCurrent = Blend(vStart, vEnd, Interpolate(progress));
        if (delayTime > 0)
        {
            delayTime -= step;
        }
        else if (animTime > 0)
        {
            animTime -= step;
        }
        else if (animating)
        {
            animating = false;
            OnComplete?.Invoke();
        }
        return vCurrent;
    }

    protected abstract T Blend(T from, T to, float amount);
}
