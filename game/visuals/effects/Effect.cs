namespace KZ.View.Effects;

/// <summary>
/// Base class of full-screen effects. An effect is registered under its key in the <see cref="EffectsRegistry"/> while it exists.
/// </summary>
public abstract class Effect : Component
{
    public abstract void Play(Action? onComplete, params object?[]? args);

    public abstract string GetEffectKey();

    protected override void OnCreated() => EffectsRegistry.Register(GetEffectKey(), this);
    protected override void OnDestroyed() => EffectsRegistry.Deregister(GetEffectKey(), this);
}
