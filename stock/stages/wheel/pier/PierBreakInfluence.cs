namespace KZ.Stages.Wheel;

/// <summary>The settings of something that weakens a pier near it. It has no effect anywhere.</summary>
public sealed class PierBreakInfluence : Component
{
    public float _effect, _minimumRange, _maximumRange;
    public Curve? _effectCurve;

    public float GetEffectAtPosition(Vector3 position) => 0;
}
