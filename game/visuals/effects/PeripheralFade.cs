namespace KZ.View.Effects;

/// <summary>The fade that darkens the view before a warning about a device appears.</summary>
public sealed class PeripheralFade : Fade
{
    public override string GetEffectKey() => EffectKeys.EFFECT_PERIPHERAL_WARNING;
}
