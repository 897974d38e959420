namespace KZ.Stages.Wheel;

/// <summary>Settings of something that weakens a pier near it, without effect.</summary>
public sealed class PierBreakInfluence : Component
{
    public float _effect, _minimumRange, _maximumRange;
    public Curve? _effectCurve;

    public float GetEffectAtPosition(Vector3 position) => 0;
}
