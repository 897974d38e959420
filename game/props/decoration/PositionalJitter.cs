/// <summary>Moves its object between random points around its start position, as an insect flits about.</summary>
public sealed class PositionalJitter : Decoration
{
    /// <summary>Greatest distance from the start position along each axis.</summary>
    public Vector3 Range = Vector3.One;

    /// <summary>Range of the random seconds from one point to the next.</summary>
    public float MinimumInterval = 0.2f, MaximumInterval = 0.7f;

    /// <summary>Easing of the movement: the remaining share of the way over the remaining share of the time.</summary>
    public Curve JitterCurve = new(new(0, 0), new(1, 1));

    Vector3 anchorPosition, currentJitterTarget, lastJitterTarget;
    float nextJitterTime, currentJitterInterval;

    protected override void OnStarted() => anchorPosition = Transform.LocalPosition;

    protected override void OnFrame()
    {
        var now = (float)Clock.SinceSceneLoaded;
        if (now >= nextJitterTime)
        {
            currentJitterInterval = Dice.Range(MinimumInterval, MaximumInterval);
            nextJitterTime = now + currentJitterInterval;
            lastJitterTarget = Transform.LocalPosition;
            currentJitterTarget = anchorPosition + Dice.Direction() * MathF.Cbrt(Dice.Unit()) * Range;
        }
        var left = currentJitterInterval > 0 ? JitterCurve.At((nextJitterTime - now) / currentJitterInterval) : 0;
        Transform.LocalPosition = Vector3.Lerp(currentJitterTarget, lastJitterTarget, Math.Clamp(left, 0, 1));
    }
}
