namespace KZ.View.Effects;

/// <summary>A screen effect. It answers to its key in the <see cref="EffectsRegistry"/> for as long as it lives.</summary>
public abstract class Effect : Component
{
    public abstract void Play(Action? onComplete, params object?[]? args);

    public abstract string GetEffectKey();

    protected override void OnCreated() => EffectsRegistry.Register(GetEffectKey(), this);
    protected override void OnDestroyed() => EffectsRegistry.Deregister(GetEffectKey(), this);
}
