using Audio;

namespace KZ.UI.Utils.Settings;

/// <summary>Applies or rejects the changes on all open pages of the settings. Closing it without an answer rejects them.</summary>
public sealed class ApplyInfo : Component
{
    /// <summary>Clears the list of pages when this component is disabled.</summary>
    public bool _clearOnDisabled = true;

    readonly List<OptionsMenu> _currentOptions = [];
    bool _needsOption;

    public void AddOptions(OptionsMenu page) => _currentOptions.Add(page);
    public void RemoveOptions(OptionsMenu page) => _currentOptions.Remove(page);

    public void Apply() => Answer(static page => page.ApplySettings());
    public void Reject() => Answer(static page => page.RejectSettings());

    protected override void OnEnabled() => _needsOption = true;

    protected override void OnDisabled()
    {
        if (_needsOption) Reject();
        if (_clearOnDisabled) _currentOptions.Clear();
    }

    void Answer(Action<OptionsMenu> answer)
    {
        _needsOption = false;
        if (AudioResourceLoader.UISoundData is { } sounds)
            InterfaceSounds.Play(sounds.clickSFX, sounds.clickSFXVolume, AudioMixerController.MixerGroup.SFX);
        _currentOptions.FindAll(static page => page != null).ForEach(answer);
    }
}
