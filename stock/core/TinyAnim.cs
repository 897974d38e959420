/// <summary>Moves one number by itself, in a straight line over scaled time.</summary>
public sealed class TinyAnim : Component
{
    public Action? AnimUpdated, AnimCompleted;

    float time, duration, start, target;
    bool active;

    public float Value { get; private set; }

    /// <summary>
    /// A call during a run starts over from the new values and keeps the listeners.
    /// </summary>
    public void StartAnim(float startVal, float target, float duration)
    {
        Value = start = startVal;
        this.target = target;
        this.duration = duration;
        time = 0;
        active = true;
    }

    /// <summary>Stops, and forgets who listens.</summary>
    public void Reset()
    {
        AnimUpdated = AnimCompleted = null;
        active = false;
    }

    protected override void OnFrame()
    {
        if (!active) return;
        time += Clock.Delta;
        // Starting at 10 towards 20 over 2 seconds, the value is 12.5 after half a second. Without
        // a duration it goes to the target at once, with no division by zero.
        Value = duration > 0 ? start + time / duration * (target - start) : target;
        // Set before the callbacks, so that a listener to AnimCompleted can start the next run.
        active = time < duration;
        if (active) AnimUpdated?.Invoke();
        else AnimCompleted?.Invoke();
    }
}
