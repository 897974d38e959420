/*
 * Starts a fade or a timewarp by its key in EffectsRegistry and keeps no hold on it. Within each
 * pair only the last two numbers swap.
 */
namespace KZ.View.Effects;

/// <summary>Effects of one second that nobody waits for.</summary>
public static class EffectsUtils
{
    public static void FadeIn() => EffectsRegistry.Play(EffectKeys.EFFECT_FADE, null, 1f, 1f, 0f);
    public static void FadeOut() => EffectsRegistry.Play(EffectKeys.EFFECT_FADE, null, 1f, 0f, 1f);
    public static void TimeUp() => EffectsRegistry.Play(EffectKeys.EFFECT_TIMEWARP, null, 1f, 0f, 1f);
    public static void TimeStop() => EffectsRegistry.Play(EffectKeys.EFFECT_TIMEWARP, null, 1f, 1f, 0f);
}
