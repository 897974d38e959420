using KZ.View.Effects;

namespace KZ.Core.UI;

/// <summary>Asks the player to face forward in a headset. The first input fades the view out and confirms.</summary>
public sealed class ModalVRStartupOrientation : ModalHandler
{
    bool _triggered;

    protected override void Cancel() { }

    protected override void OnFrame()
    {
        if (_triggered || !AnyInput) return;
        _triggered = true;
        if (EffectsRegistry.IsRegistered(EffectKeys.EFFECT_FADE)) EffectsRegistry.Play(EffectKeys.EFFECT_FADE, Confirm, 1f, 0f, 1f);
        else Confirm();
    }
}
