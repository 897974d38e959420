using KZ.View.Effects;

namespace KZ.Core.Loading;

// The full-screen fades of a show and a hide. Only one fade plays at a time.
partial class LoadScreenSystem
{
    /// <summary>Runs at the end of the fade in progress; null when there is none.</summary>
    Action? afterFade;

    /// <summary>Fades the view to opaque, runs an action, fades back, and runs another.</summary>
    void FadeThrough(float fadeTimeOverride, Action atOpaque, Action atEnd)
    {
        var half = (fadeTimeOverride < 0 ? LoadScreenFadeTime : fadeTimeOverride) / 2;
        PlayFade(half, 0, 1, () =>
        {
            var hidingBefore = hiding;
            SafeCall.Run(this, atOpaque);
            // A listener may have forced a hide, which fades by itself.
            if (hiding == hidingBefore) PlayFade(half, 1, 0, atEnd);
        });
    }

    /// <summary>Plays a fade, or queues it behind the one in progress in place of what was to follow there.</summary>
    void PlayFade(float seconds, float from, float to, Action then)
    {
        // The effect answers a second call at once, and finishes the first one all the same.
        if (afterFade is not null)
        {
            afterFade = () => PlayFade(seconds, from, to, then);
            return;
        }
        afterFade = then;
        var answered = false;
        if (EffectsRegistry.IsRegistered(EffectKeys.EFFECT_FADE)) EffectsRegistry.Play(EffectKeys.EFFECT_FADE, Ended, seconds, from, to);
        else Ended();

        // Every camera with a fade calls this; only the first call counts.
        void Ended()
        {
            if (answered || Application.Quitting) return;
            answered = true;
            RunAndClear(ref afterFade);
        }
    }

    /// <summary>Lets the fade in progress end, but not what was to follow it.</summary>
    void ForgetAfterFade()
    {
        if (afterFade is not null) afterFade = static () => { };
    }

    static void RunAndClear(ref Action? actions)
    {
        var taken = actions;
        actions = null;
        SafeCall.Raise(taken);
    }
}
