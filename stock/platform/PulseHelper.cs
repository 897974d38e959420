namespace LV.CorePlatform.Utils;

/// <summary>Calls an operation as often as a platform's limits allow, and again in each frame until it succeeds.</summary>
public sealed class PulseHelper : Component
{
    /// <summary>The operation; it answers whether it succeeded.</summary>
    public Func<bool>? PulseLogic;

    float interval;
    Routine? _tracker;

    /// <summary>Starts with so many calls allowed in 15 and in 300 seconds.</summary>
    public void StartHelper(int burstLimit, int sustainLimit)
    {
        interval = Math.Max(15f / burstLimit, 300f / sustainLimit) + 0.05f;
        if (ActiveAndEnabled && _tracker is null) _tracker = Run(Pulse());
    }

    protected override void OnEnabled()
    {
        if (interval > 0) _tracker = Run(Pulse());
    }

    protected override void OnDisabled()
    {
        Stop(_tracker);
        _tracker = null;
    }

    IEnumerator<Wait> Pulse()
    {
        while (true)
        {
            yield return Wait.RealSeconds(interval);
            while (PulseLogic?.Invoke() != true) yield return Wait.NextFrame;
        }
    }
}
