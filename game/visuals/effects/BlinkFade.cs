namespace KZ.View.Effects;

/// <summary>The short fade that hides a headset's teleport from one anchor to the next.</summary>
public sealed class BlinkFade : Fade
{
    public override string GetEffectKey() => EffectKeys.EFFECT_BLINK;
}
