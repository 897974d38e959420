namespace Audio;

/// <summary>
/// Gives a control the sounds of being selected and clicked. It is silent for its first moment, so that pages open quietly.
/// </summary>
public sealed class UIButtonSFX : Component, ITakesSelect
{
    const float kEnableTimeout = 0.5f;

    public bool PlayOnHighlight = true, PlayOnClick = true;
    public AudioMixerController.MixerGroup mixerGroup = AudioMixerController.MixerGroup.Interface;

    /// <summary>Played in place of the configured sounds, past the mixer.</summary>
    public AudioClip? OverrideHightlightSFX, OverrideClickSFX;

    float timer;
    bool audioEnabled;

    public void OnSelect(InterfaceEvent e)
    {
        if (PlayOnHighlight && AudioResourceLoader.UISoundData is { } sounds)
            Play(OverrideHightlightSFX, sounds.hightlightSFX, sounds.highlightSFXVolume);
    }

    public void OnButtonClick()
    {
        if (PlayOnClick && AudioResourceLoader.UISoundData is { } sounds) Play(OverrideClickSFX, sounds.clickSFX, sounds.clickSFXVolume);
    }

    protected override void OnStarted()
    {
        if (PlayOnClick) Get<Button>()?.Clicked.Add(OnButtonClick);
    }

    protected override void OnEnabled() => (timer, audioEnabled) = (kEnableTimeout, false);

    protected override void OnFrame()
    {
        if (!audioEnabled && (timer -= Clock.RealDelta) <= 0) audioEnabled = true;
    }

    void Play(AudioClip? own, AudioClip? configured, float volume)
    {
        if (!audioEnabled) return;
        if (own != null) InterfaceSounds.Play(own, volume, null);
        else InterfaceSounds.Play(configured, volume, mixerGroup);
    }
}
