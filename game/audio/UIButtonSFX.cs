namespace Audio;

/// <summary>
/// Plays sounds when a control is selected or clicked. It is silent at first after it is enabled, so that pages open quietly.
/// </summary>
public sealed class UIButtonSFX : Component, ITakesSelect
{
    const float kEnableTimeout = 0.5f;

    public bool PlayOnHighlight = true, PlayOnClick = true;
    public AudioMixerController.MixerGroup mixerGroup = AudioMixerController.MixerGroup.Interface;

    /// <summary>Clips to play in place of the configured ones, bypassing the mixer.</summary>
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
