namespace KZ.View.Effects;

/// <summary>The keys that screen effects are played by.</summary>
public static class EffectKeys
{
    public const string EFFECT_FADE = "fade";
    public const string EFFECT_BLINK = "blink";
    public const string EFFECT_PERIPHERAL_WARNING = "peripheralfade";

    /// <summary>No effect answers to this one.</summary>
    public const string EFFECT_TIMEWARP = "timewarp";
}
