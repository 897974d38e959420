namespace KZ.View.Effects;

/// <summary>The keys of full-screen effects.</summary>
public static class EffectKeys
{
    public const string EFFECT_FADE = "fade";
    public const string EFFECT_BLINK = "blink";
    public const string EFFECT_PERIPHERAL_WARNING = "peripheralfade";

    /// <summary>No effect has this key.</summary>
    public const string EFFECT_TIMEWARP = "timewarp";
}
