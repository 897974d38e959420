using KZ.View.Effects;

namespace KZ.Environment.PostProcessing;

/// <summary>Switches a volume's effects as the graphics settings say, and pushes its far blur away while the menus' blur shows.</summary>
public sealed class GlobalPostProcessController : Component
{
    const float dofChangeDelay = 0.3f, ReturnPerFrame = 0.05f;

    /// <summary>The one on its own object unless set.</summary>
    public Volume? connectedVolume;

    /// <summary>Where the far blur starts and is full, in metres: in play, and both under the menus' blur.</summary>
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

    /// <summary>From 0, as in play, to 1, out of the way.</summary>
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
