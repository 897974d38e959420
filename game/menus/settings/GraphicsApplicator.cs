/*
 * Edits a working copy of the manager's settings, and writes it back when the page is applied.
 * Widget events lead to the Update methods, which change the copy; quality changes are mostly
 * applied at once as a preview, while screen mode and size wait. In the other direction,
 * Initialise clones the stored settings and sets the widgets with events blocked, so that showing
 * a value isn't taken for a choice. After each change the copy is compared with the presets to
 * decide which quality to show.
 */
using SavedSettings = GraphicsManager.SavedSettings;

namespace KZ.UI.Utils.Settings;

/// <summary>The settings page for graphics. It edits a copy of the stored settings, and each widget is optional.</summary>
public sealed class GraphicsApplicator : OptionsMenu
{
    /// <summary>The value of the quality option for settings that match no preset.</summary>
    public const int Custom = 5;

    /// <summary>
    /// UpdateSetting walks through all these values, so a new one also needs a case in Take;
    /// without it, the widget would be silently ignored.
    /// </summary>
    public enum QualitySetting
    {
        TextureQuality, AnisotropicFiltering, PostAntialiasing, VSync, FramerateCap, Shadows, AmbientOcclusion, ScreenSpaceReflection,
        Grain, DepthOfField, Bloom, ChromaticAberration, Vignette,
    }

    public IntOptionHandler? resolutionOptRef, screenModeOptRef, qualityOptRef, textureQualityOptRef, postAntialiasingOptRef,
        framerateCapOptRef, shadowOptRef, screenSpaceReflectionsOptRef;

    public BoolOptionHandler? anisotropicFilteringOptRef, vsyncOptRef, ambientOcclusionOptRef, grainOptRef, depthOfFieldOptRef,
        bloomOptRef, chromaticAbberationOptRef, vignetteOptRef;

    /// <summary>
    /// The value of the resolution widget is an index into this list, so its order must not change
    /// while the widget is in use.
    /// </summary>
    List<(int Width, int Height)>? screenResolutionLookup;
    /// <summary>
    /// The working copy. It is replaced by a fresh clone on setup, apply and reject, so don't hold
    /// on to it across those calls.
    /// </summary>
    SavedSettings? customisedSettings;
    /// <summary>
    /// The first flag is on while code sets widgets. The second is off while a preset is being
    /// copied in, which keeps the UpdateSetting methods from looking for a matching preset halfway
    /// through.
    /// </summary>
    bool _blockUpdateSettings, allowSettingToCustom = true;

    static GraphicsManager? Manager => GraphicsManager.Instance.Live();

    public override void SetupSettings() => RejectSettings();

    public override void ApplySettings()
    {
        if (Manager == null || customisedSettings is null) return;
        Manager.SaveSettings(customisedSettings);
        // Reloads the page from the manager after saving. This also applies the settings, which is
        // when a new screen mode or size takes effect.
        RejectSettings();
    }

    public override void RejectSettings()
    {
        // The order matters: the fresh clone discards the edits, then it is applied, and the
        // window is read last because its real size is known only afterwards.
        Initialise();
        Manager.Live()?.ApplySettings(customisedSettings);
        ShowWhatTheSystemGave();
    }

    /// <summary>
    /// This relies on comparison by value, since the working copy is a different object from the
    /// manager's settings.
    /// </summary>
    public override bool HaveSettingsChanged() => Manager != null && customisedSettings != Manager.settings;

    /// <summary>Screen mode and resolution take effect when the settings are applied.</summary>
    public void UpdateFullscreenSetting()
    {
        if (!_blockUpdateSettings && screenModeOptRef != null) customisedSettings?.Fullscreen = screenModeOptRef.GetValue() == 1;
    }

    public void UpdateResolutionSettings()
    {
        if (_blockUpdateSettings || customisedSettings is null || resolutionOptRef == null) return;
        // An index outside the list gives a default size of 0 by 0 rather than null, which the
        // test for a positive width rejects.
        if (screenResolutionLookup?.ElementAtOrDefault(resolutionOptRef.GetValue()) is { Width: > 0 } size)
            (customisedSettings.ScreenWidth, customisedSettings.ScreenHeight) = size;
    }

    /// <summary>Copies the settings of the chosen preset and applies them.</summary>
    public void UpdateQualitySetting()
    {
        // Custom stands for no preset, so there is nothing to copy and the current settings stay.
        if (_blockUpdateSettings || customisedSettings is null || qualityOptRef == null || qualityOptRef.GetValue() == Custom) return;
        if (Manager.Live()?.GetSettingsDataForQuality(qualityOptRef.GetValue()) is not { } preset) return;
        allowSettingToCustom = false;
        // The copy keeps the preset intact: Take later writes widget values straight into this
        // object.
        customisedSettings.Graphics = preset.Copy();
        Manager!.ApplySettings(customisedSettings);
        RedrawUI();
        allowSettingToCustom = true;
    }

    /// <summary>Reads all widgets and applies the result.</summary>
    public void UpdateSetting()
    {
        if (_blockUpdateSettings || customisedSettings?.Graphics is not { } profile) return;
        // Takes in all widgets, so the event needn't tell which of them changed. Values that
        // didn't change are written back as they were.
        foreach (var setting in Enum.GetValues<QualitySetting>()) Take(setting, profile);
        if (!allowSettingToCustom) return;
        CheckQualityPreset();
        Manager.Live()?.ApplySettings(customisedSettings);
    }

    /// <summary>Reads the widget of a single setting, without applying it.</summary>
    public void UpdateSetting(QualitySetting setting)
    {
        // Unlike the overload without a parameter, this one also runs while events are blocked.
        if (customisedSettings?.Graphics is not { } profile) return;
        Take(setting, profile);
        if (allowSettingToCustom) CheckQualityPreset();
    }

    void Initialise()
    {
        // Works on a clone, so that edits don't reach the manager's own settings before they are
        // saved.
        customisedSettings = SavedSettings.Clone(Manager.Live()?.settings);
        if (customisedSettings?.Graphics is null) return;
        // The list must exist before ShowScreen, which looks up the size in it.
        InitResolutionDictionaries();
        ShowScreen(customisedSettings.Fullscreen, customisedSettings.ScreenWidth, customisedSettings.ScreenHeight);
        RedrawUI();
    }

    /// <summary>
    /// Built once and then kept. Modes that share a width and height become one entry, so 1920x1080
    /// listed twice appears once.
    /// </summary>
    void InitResolutionDictionaries() =>
        screenResolutionLookup ??= [.. Window.Modes.Select(static mode => (mode.Width, mode.Height)).Distinct()];

    /// <summary>
    /// Gives -1 for a size that isn't in the list.
    /// </summary>
    int LookupResolutionCodes(int width, int height) => screenResolutionLookup!.IndexOf((width, height));

    void ShowScreen(bool fullscreen, int width, int height) => WithoutEvents(() =>
    {
        screenModeOptRef.Live()?.SetValue(fullscreen ? 1 : 0);
        UpdateResolutionUI(LookupResolutionCodes(width, height));
    });

    void UpdateResolutionUI(int code)
    {
        if (resolutionOptRef == null) return;
        var last = screenResolutionLookup!.Count - 1;
        resolutionOptRef.valueNameOverrides = [.. screenResolutionLookup.Select(static size => $"{size.Width}x{size.Height}")];
        // An unlisted size shows the last entry: with 12 sizes the range is 0 to 11, and -1
        // becomes 11. The working copy keeps its own size, because events are blocked here.
        resolutionOptRef.Initialise(code < 0 ? last : code, 0, last);
    }

    // The system may have refused the full screen or the size.
    void ShowWhatTheSystemGave()
    {
        if (!Window.FollowsSettings || customisedSettings is not { Graphics: not null } wanted) return;
        var listed = LookupResolutionCodes(Window.Width, Window.Height) >= 0;
        // Corrects the widgets, not the working copy. If the window has a size that isn't listed,
        // the wanted size is shown, as looking up the window's size would end at the last entry.
        ShowScreen(Window.Fullscreen, listed ? Window.Width : wanted.ScreenWidth, listed ? Window.Height : wanted.ScreenHeight);
    }

    void RedrawUI() => WithoutEvents(() =>
    {
        if (customisedSettings?.Graphics is not { } profile) return;
        textureQualityOptRef.Live()?.SetValue((int)profile.TextureQuality);
        anisotropicFilteringOptRef.Live()?.SetValue(profile.AnisotropicFiltering);
        postAntialiasingOptRef.Live()?.SetValue((int)profile.PostAntialiasing);
        vsyncOptRef.Live()?.SetValue(profile.VSync);
        framerateCapOptRef.Live()?.SetValue(profile.FramerateCap);
        shadowOptRef.Live()?.SetValue((int)profile.Shadows);
        ambientOcclusionOptRef.Live()?.SetValue(profile.AmbientOcclusion);
        screenSpaceReflectionsOptRef.Live()?.SetValue((int)profile.ScreenSpaceReflection);
        grainOptRef.Live()?.SetValue(profile.Grain);
        depthOfFieldOptRef.Live()?.SetValue(profile.DepthOfField);
        bloomOptRef.Live()?.SetValue(profile.Bloom);
        chromaticAbberationOptRef.Live()?.SetValue(profile.ChromaticAberration);
        vignetteOptRef.Live()?.SetValue(profile.Vignette);
        CheckQualityPreset();
    });

    // Only shows the matching preset. Choosing it would restore the preset's own frame rate cap.
    void CheckQualityPreset() => WithoutEvents(() =>
    {
        if (qualityOptRef == null || Manager == null || customisedSettings?.Graphics is not { } profile) return;
        // Compares by value with presets 0 to 4, and the first match wins. If none is equal, the
        // result is Custom, 5.
        var shown = Enumerable.Range(0, Custom).FirstOrDefault(at => Manager.GetSettingsDataForQuality(at) == profile, Custom);
        // "Custom" can't be chosen; it is in range only while it is shown.
        qualityOptRef.maximumValue = Math.Max(shown, Custom - 1);
        // Set after the maximum, so that the value is in range: Custom gives a maximum of 5, while
        // preset 2 gives 4.
        qualityOptRef.SetValue(shown);
    });

    /// <summary>
    /// Writes the value of one widget into the given settings by reference. A missing widget leaves
    /// its field as it was.
    /// </summary>
    void Take(QualitySetting setting, GraphicsSettings to)
    {
        switch (setting)
        {
            case QualitySetting.TextureQuality: Choice(textureQualityOptRef, ref to.TextureQuality); break;
            case QualitySetting.AnisotropicFiltering: Value(anisotropicFilteringOptRef, ref to.AnisotropicFiltering); break;
            case QualitySetting.PostAntialiasing: Choice(postAntialiasingOptRef, ref to.PostAntialiasing); break;
            case QualitySetting.VSync: Value(vsyncOptRef, ref to.VSync); break;
            case QualitySetting.FramerateCap: Value(framerateCapOptRef, ref to.FramerateCap); break;
            case QualitySetting.Shadows: Choice(shadowOptRef, ref to.Shadows); break;
            case QualitySetting.AmbientOcclusion: Value(ambientOcclusionOptRef, ref to.AmbientOcclusion); break;
            case QualitySetting.ScreenSpaceReflection: Choice(screenSpaceReflectionsOptRef, ref to.ScreenSpaceReflection); break;
            case QualitySetting.Grain: Value(grainOptRef, ref to.Grain); break;
            case QualitySetting.DepthOfField: Value(depthOfFieldOptRef, ref to.DepthOfField); break;
            case QualitySetting.Bloom: Value(bloomOptRef, ref to.Bloom); break;
            case QualitySetting.ChromaticAberration: Value(chromaticAbberationOptRef, ref to.ChromaticAberration); break;
            case QualitySetting.Vignette: Value(vignetteOptRef, ref to.Vignette); break;
        }

        static void Value<T>(ButtonOptionHandler<T>? option, ref T field) where T : struct => field = option.Live()?.GetValue() ?? field;

        static void Choice<T>(IntOptionHandler? option, ref T field) where T : Enum
        {
            // Enum.ToObject accepts numbers that have no named member, so the range of the widget
            // must fit the enum.
            if (option != null) field = (T)Enum.ToObject(typeof(T), option.GetValue());
        }
    }

    /// <summary>Sets widgets without their events changing the settings.</summary>
    void WithoutEvents(Action set)
    {
        // Puts back the earlier value instead of false, because calls nest: RedrawUI calls
        // CheckQualityPreset, whose end must not unblock events for the outer call.
        var before = _blockUpdateSettings;
        _blockUpdateSettings = true;
        set();
        _blockUpdateSettings = before;
    }
}
