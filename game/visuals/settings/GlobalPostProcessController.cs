using KZ.View.Effects;

namespace KZ.Environment.PostProcessing;

/// <summary>
/// Switches a volume's post-processing effects by the graphics settings, and moves its depth of field out of the way while the menus' blur
/// shows.
/// </summary>
public sealed class GlobalPostProcessController : Component
{
    const float dofChangeDelay = 0.3f, ReturnPerFrame = 0.05f;

    /// <summary>The volume; by default that of the same object.</summary>
    public Volume? connectedVolume;

    /// <summary>
    /// The distances in metres at which depth of field starts and is full in play, and that of both under the menus' blur.
    /// </summary>
    public float defaultDOFStart = 50, defaultDOFEnd = 100, onPauseDOF = 50000;

    DepthOfField? storedDepthOfField;
    float dofTarget, dofCurrent;
    Routine? changeDOFRoutine;

    public void SettingsUpdate(GraphicsSettings? settings)
    {
        if (settings is null || connectedVolume.Live()?.Profile.Live() is not { } profile) return;
        storedDepthOfField = profile.Get<DepthOfField>();
        settings.SwitchEffects(profile, settings.Vignette);
    }

    public void FadeDOF(bool blurShown)
    {
        dofTarget = blurShown ? 1 : 0;
        Stop(changeDOFRoutine);
        changeDOFRoutine = Run(ChangeDOF());
    }

    /// <summary>Sets the depth of field between 0, as in play, and 1, out of the way.</summary>
    public void setDoFOverride(float amount)
    {
        if (connectedVolume == null || storedDepthOfField is null) return;
        amount = Math.Clamp(amount, 0, 1);
        storedDepthOfField.Start = float.Lerp(defaultDOFStart, onPauseDOF, amount);
        storedDepthOfField.End = float.Lerp(defaultDOFEnd, onPauseDOF, amount);
    }

    protected override void OnCreated()
    {
        if (connectedVolume == null) connectedVolume = Get<Volume>();
    }

    protected override void OnStarted()
    {
        if (GraphicsManager.Instance.Live() is not { } graphics) return;
        graphics.GFXSettingsUpdate += SettingsUpdate;
        SettingsUpdate(graphics.settings?.Graphics);
        KawaseBlur.OnBlurSet += FadeDOF;
    }

    protected override void OnDestroyed()
    {
        KawaseBlur.OnBlurSet -= FadeDOF;
        if (GraphicsManager.Instance.Live() is { } graphics) graphics.GFXSettingsUpdate -= SettingsUpdate;
    }

    IEnumerator<Wait> ChangeDOF()
    {
        while (dofCurrent != dofTarget)
        {
            if (dofTarget > dofCurrent) yield return dofChangeDelay;
            dofCurrent = dofTarget > dofCurrent ? 1 : Math.Max(dofCurrent - ReturnPerFrame, 0);
            setDoFOverride(dofCurrent);
            yield return Wait.NextFrame;
        }
    }
}
