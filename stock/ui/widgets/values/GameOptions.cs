/*
 * The flags live in the UIManager: a toggle flips one there and redraws both labels from it. Save
 * hands them to the manager to keep, while closing the page makes it load its settings again.
 */
using KZ.Core;
using KZ.Core.UI;

namespace KZ.UI.Widgets;

/// <summary>The two switches for the spectating and the voice display. What is not saved is dropped when the page closes.</summary>
public sealed class GameOptions : Component
{
    public Label SpectatingLabelEnabled = null!, voipUISettings = null!;

    (string On, string Off) _cachedTextSetting;
    UIManager? _uiManager;

    public void SpectatingUIToggle()
    {
        _uiManager!.SpectatingUI = !_uiManager.SpectatingUI;
        LoadUI();
    }

    public void VoipUIToggle()
    {
        _uiManager!.VoipUI = !_uiManager.VoipUI;
        LoadUI();
    }

    public void Cancel() => _uiManager.Live()?.LoadUISettings();
    public void Save() => _uiManager.Live()?.SaveUISettings();

    protected override void OnEnabled() => LoadUI();

    protected override void OnStarted()
    {
        _uiManager = Global.Instance.UIManager;
        _cachedTextSetting = OnOffTexts.Load();
        LoadUI();
    }

    protected override void OnDisabled() => Cancel();

    void LoadUI()
    {
        // An OnEnabled that comes before OnStarted finds no manager yet and leaves here; OnStarted
        // then draws the labels itself, once the manager and both texts are set.
        if (_uiManager == null) return;
        SpectatingLabelEnabled.Text = _uiManager.SpectatingUI ? _cachedTextSetting.On : _cachedTextSetting.Off;
        voipUISettings.Text = _uiManager.VoipUI ? _cachedTextSetting.On : _cachedTextSetting.Off;
    }
}
