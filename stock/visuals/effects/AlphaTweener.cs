namespace KZ.View.Utils;

/// <summary>Moves an alpha to 0 or 1 at a constant speed in game time; queued directions follow one another.</summary>
public abstract class AlphaTweener : Component
{
    public enum TweenDirection { NONE, IN, OUT }

    const float FULL_ALPHA = 1, ZERO_ALPHA = 0;

    /// <summary>Alpha a second.</summary>
    public float TweenSpeed;

    readonly Queue<TweenDirection> _DirectionQueue = new();
    TweenDirection _Direction;

    /// <summary>The colour of what is faded.</summary>
    protected abstract Colour Colour { get; set; }

    public void TweenIn() => _Direction = TweenDirection.IN;
    public void TweenOut() => _Direction = TweenDirection.OUT;
    public void EnqueueTweenIn() => _DirectionQueue.Enqueue(TweenDirection.IN);
    public void EnqueueTweenOut() => _DirectionQueue.Enqueue(TweenDirection.OUT);
    public void SetAlpha(float alpha) => Colour = Colour.WithAlpha(alpha);

    /// <summary>Brings a value into 0 to 1; true when that changed it.</summary>
    public static bool ClampAlpha(ref float alpha)
    {
        var outside = alpha is < ZERO_ALPHA or > FULL_ALPHA;
        alpha = Math.Clamp(alpha, ZERO_ALPHA, FULL_ALPHA);
        return outside;
    }

    protected override void OnFrame()
    {
        if (_Direction == TweenDirection.NONE && !CheckQueue()) return;
        if (!Tween()) return;
        _Direction = TweenDirection.NONE;
        CheckQueue();
    }

    bool CheckQueue() => _DirectionQueue.TryDequeue(out _Direction);

    bool Tween()
    {
        var alpha = Colour.A + (_Direction == TweenDirection.IN ? TweenSpeed : -TweenSpeed) * Clock.Delta;
        var ended = ClampAlpha(ref alpha);
        SetAlpha(alpha);
        return ended;
    }
}
