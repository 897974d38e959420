/*
 * Handles settings that take effect at different times: the language changes as soon as its row
 * does, while the ping and spectating displays wait in their widgets until the page is applied.
 * SetupSettings remembers the old values of all three, and rejecting restores them. Applying and
 * resetting both end in Save, which writes everything out and then takes a new snapshot.
 */
using Audio;
using KZ.Core;
using KZ.Core.UI;
using KZ.Core.UI.Options;
using KZ.Data;
using KZ.Input;
using LV.CorePlatform;

namespace KZ.UI.Utils.Settings;

/// <summary>The first settings page: language and match displays, and the reset of all settings.</summary>
public sealed class RootSettingsMenu : OptionsMenu
{
    public IntOptionHandler? _pingOptRef;
    public BoolOptionHandler? _spectatingOptRef;
    public MenuHandlerLanguage? _langOptRef;
    public bool _tempCrossPlay;

    int _tempLang, _tempPing;
    bool _tempSpectating;

    /// <summary>
    /// Null while there is no Global or no live UIManager, so callers check it before use.
    /// </summary>
    static UIManager? Interface => Global.HasInstance ? Global.Instance.UIManager.Live() : null;

    // While the player is asked about unsaved changes, the old settings stay remembered.
    public override void SetupSettings()
    {
        if (_preventReset) return;
        _tempLang = MenuHandlerLanguage.GetSelectedLocaleIndex();
        if (Interface == null) return;
        (_tempPing, _tempSpectating) = (Interface.PingUISetting, Interface.SpectatingUI);
        // This language is already selected, so the row takes over the index without playing its
        // sound.
        _langOptRef.Live()?.UpdateValue(_tempLang);
        _pingOptRef.Live()?.SetValue(_tempPing);
        _spectatingOptRef.Live()?.SetValue(_tempSpectating);
    }

    public override void ApplySettings()
    {
        if (Interface != null && _pingOptRef != null) Interface.PingUISetting = _pingOptRef.GetValue();
        if (Interface != null && _spectatingOptRef != null) Interface.SpectatingUI = _spectatingOptRef.GetValue();
        Save();
    }

    public override void RejectSettings()
    {
        Languages.Selected = Languages.Available.ElementAtOrDefault(_tempLang);
        if (Interface != null) (Interface.PingUISetting, Interface.SpectatingUI) = (_tempPing, _tempSpectating);
        // Must be cleared first, or SetupSettings would return at once and leave the rejected
        // values in the widgets.
        _preventReset = false;
        SetupSettings();
    }

    /// <summary>
    /// The displays are compared through their widgets, which hold the unsaved choice; the language
    /// is compared through the selection, which has already changed.
    /// </summary>
    public override bool HaveSettingsChanged() =>
        _pingOptRef != null && (_tempPing != _pingOptRef.GetValue() || _tempLang != MenuHandlerLanguage.GetSelectedLocaleIndex()
            || _spectatingOptRef != null && _tempSpectating != _spectatingOptRef.GetValue());

    /// <summary>Resets sound, graphics, displays, language and everybody's controls to their defaults, and saves them.</summary>
    public void ResetSettings()
    {
        if (GlobalManager.HasInstance) GlobalManager.I!.FinishVolumeFade();
        VolumeLevels.Reset();
        if (Interface == null || Global.Instance.Graphics.Live() is not { } graphics) return;
        // Nothing is saved here or in ResetAllInputs below; saving follows once all parts have
        // been reset.
        graphics.ResetSettings(save: false);
        Interface.ResetSettings();
        // If the system's language isn't in the list, the index is -1 and the selected language
        // stays.
        _langOptRef.Live()?.UpdateValue(MenuHandlerLanguage.GetLocaleIndex(Languages.ForSystem(Application.SystemLanguage)));
        if (InputUserDataStorage.Current.Live() is { } input)
        {
            input.Store(InputUserDataStorage.VibrationKey, 1);
            input.Store(InputUserDataStorage.MapLayoutKey, 0);
            input.UpdateVibration(feedback: true);
            input.UpdateMapLayout();
            input.ResetAllInputs(save: false);
            input.ReadInputPlayerPrefs();
            input.PrepSaveInputData();
        }
        graphics.PrepSaveSettings();
        VolumeOptions.AnnounceChange();
        Save();
    }

    void Save()
    {
        Interface.Live()?.SaveUISettings();
        PrefManager.SaveData();
        // The language is stored in the preferences.
        Preferences.Flush();
        BasePlatformManager.Instance.Live()?.SendSavedData();
        // Cleared before SetupSettings, which would otherwise keep the old snapshot and report the
        // saved values as changes.
        _preventReset = false;
        SetupSettings();
    }
}
