using System.Globalization;
using KZ.Core.Bootstrappers;
using KZ.Data.Loading;
using KZ.Movil;
using KZ.Setup;
using KZ.View;
using KZ.View.Controllers;
using LV.CorePlatform;

/// <summary>Holds the player's graphics settings and applies them to the window, the picture and the camera.</summary>
public sealed partial class GraphicsManager : Component, IDeferredActivator
{
    public const int DefaultQuality = 3;

    const string _fpsCapKey = "-fpscap";

    static GraphicsManager? _instance;

    static PictureSettings.Field? MainLightCastShadows_FieldInfo, MainLightShadowmapResolution_FieldInfo,
        AdditionalLightCastsShadows_FieldInfo, AdditionalLightShadowmapResolution_FieldInfo;

    /// <summary>The assets with the presets and the effects' defaults.</summary>
    public ResourceCache? _resources;

    /// <summary>The stored settings. The settings page applies a copy of its own while the player tries out changes.</summary>
    public SavedSettings? settings;

    GraphicsTracker? _tracker;
    bool m_AppliedSettings;

    /// <summary>Raised when a profile has been applied.</summary>
    public event Action<GraphicsSettings>? GFXSettingsUpdate;

    public static GraphicsManager? Instance => _instance;

    public IDataCache? Resources => _resources;

    /// <summary>The profile of a preset, or null. It is shared, so copy it before changing it.</summary>
    public GraphicsSettings? GetSettingsDataForQuality(int index) => _tracker.Live()?.Settings.ElementAtOrDefault(index).Live()?.PC;

    /// <summary>The default settings for this display.</summary>
    public SavedSettings DefaultSettings()
    {
        var record = DefaultScreen();
        var preset = VRUtils.IsVR
            ? _resources?.GetData<GraphicsQualityProfile>(VRUtils.VRNameOculus).Live()?.PC
            : GetSettingsDataForQuality(DefaultQuality);
        record.Graphics = SavedSettings.CloneGraphics(preset);
        OverrideOnMobile(record);
        return record;
    }

    public void ApplySettings(SavedSettings? record)
    {
        if (record is null) return;
        if (KZCalidadMovil.Activo) record.Graphics = KZCalidadMovil.PerfilJuego();
        else ApplyScreen(record);
        if (record.Graphics is not { } profile)
        {
            LogLV.LogFormatW("[GRAPHICS] ApplySettings: Skipped, no graphics profile loaded");
            return;
        }

        if (Enum.IsDefined(profile.TextureQuality))
            PictureSettings.MipsSkipped = GraphicsSettings.TextureQualitySetting.High - profile.TextureQuality;
        PictureSettings.Anisotropic = profile.AnisotropicFiltering;
        Window.VerticalSync = profile.VSync;
        ApplyFrameCap(profile.FramerateCap);
        ApplyShadows(profile.Shadows);
        if (ViewController.Instance.Live()?.URPSettingsApplicator.Live() is { } applicator) applicator.ApplyCameraSettings(profile);
        else LogLV.LogFormatW("[GRAPHICS] ApplySettings: Try to apply ViewController settings but ViewController is null");
        SafeCall.Raise(GFXSettingsUpdate, profile);
        m_AppliedSettings = true;
        KZCalidadMovil.Reaplicar();
    }

    /// <summary>Applies the stored settings again, but not before the start-up has applied them first.</summary>
    public void ReapplySettings()
    {
        if (m_AppliedSettings) ApplySettings(settings);
    }

    /// <summary>Restores the defaults. On a phone its own options become automatic, and those are stored at once.</summary>
    public void ResetSettings(bool save)
    {
        if (KZCalidadMovil.Activo) KZCalidadMovil.Restablecer();
        settings = DefaultSettings();
        ApplySettings(settings);
        if (save) SaveSettings();
    }

    public void BeginDeferredActivation() => ApplySettings(settings);
    public bool HasFinishedDeferredActivation() => true;

    /// <summary>Sets a picture setting that is known only by its name. A missing one is skipped.</summary>
    public static void SetURPField(PictureSettings.Field? field, object value)
    {
        try
        {
            field?.Set(value);
        }
        catch (Exception error) when (error is InvalidCastException or FormatException or OverflowException)
        {
            LogLV.LogFormatW("[GRAPHICS] Could not set URP field {0}: {1}", field!.Name, error.Message);
        }
    }

    protected override void OnCreated()
    {
        _instance = this;
        _tracker = _resources?.GetData<GraphicsTracker>(GraphicsTracker.Key);
        SetupURPFields();
        LoadSettings();
        PlatformEvents.OnLoadLocalCompleteEvent += LoadSettings;
        GlobalSceneLoader.RegisterDeferredActivator(this);
    }

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterDeferredActivator(this);
        PlatformEvents.OnLoadLocalCompleteEvent -= LoadSettings;
    }

    /// <summary>Full screen, at no more than 1920 by 1080. A larger display that is not 16:9 gets a window.</summary>
    static SavedSettings DefaultScreen()
    {
        var (width, height, _) = Window.Desktop;
        return width > 1920 && height > 1080
            ? new SavedSettings { Fullscreen = (float)width / height == 16 / 9f, ScreenWidth = 1920, ScreenHeight = 1080 }
            : new SavedSettings { Fullscreen = true, ScreenWidth = width, ScreenHeight = height };
    }

    static void OverrideOnMobile(SavedSettings record)
    {
        if (!KZCalidadMovil.Activo) return;
        record.Graphics = KZCalidadMovil.PerfilJuego();
        record.Fullscreen = true;
        (record.ScreenWidth, record.ScreenHeight) = (Window.Width, Window.Height);
    }

    /// <summary>
    /// Applies the window's size. One that does not fit the display is replaced by the nearest that does, but not in the record.
    /// </summary>
    static void ApplyScreen(SavedSettings record)
    {
        if (!Window.FollowsSettings) return;
        var (width, height) = (record.ScreenWidth, record.ScreenHeight);
        var (least, most) = (Window.Modes[0], Window.Desktop);
        if (width < least.Width / 2 || height < least.Height / 2 || width > most.Width || height > most.Height)
            (width, height, _) = Window.Modes.MinBy(mode => Math.Abs((long)mode.Width - width) + Math.Abs((long)mode.Height - height));
        Window.Set(width, height, record.Fullscreen);
    }

    /// <summary>Reports an error when "-fpscap" has no number, and is therefore ignored.</summary>
    public static void CheckOptions()
    {
        var options = CommandLineParser.Instance;
        if (options.KeyExists(_fpsCapKey) && !int.TryParse(options.GetValueForKey(_fpsCapKey), CultureInfo.InvariantCulture, out _))
            Log.Error($"{_fpsCapKey} needs a number and is left out.");
    }

    /// <summary>Limits the frame rate, unless the command line sets the limit.</summary>
    static void ApplyFrameCap(int cap)
    {
        var options = CommandLineParser.Instance;
        if (options.KeyExists(_fpsCapKey))
            Application.FrameCap = int.TryParse(options.GetValueForKey(_fpsCapKey, true), CultureInfo.InvariantCulture, out var given)
                ? given
                : cap;
        else if (!NetworkBootstrapper.IsDedicatedServer) Application.FrameCap = cap;
    }

    static void ApplyShadows(GraphicsSettings.ShadowSetting shadows)
    {
        var on = shadows != GraphicsSettings.ShadowSetting.Off;
        SetURPField(MainLightCastShadows_FieldInfo, on);
        SetURPField(AdditionalLightCastsShadows_FieldInfo, on);
        if (!on || !Enum.IsDefined(shadows)) return;
        var size = 512 << (shadows - GraphicsSettings.ShadowSetting.Lowest);
        SetURPField(MainLightShadowmapResolution_FieldInfo, size);
        SetURPField(AdditionalLightShadowmapResolution_FieldInfo, size);
    }

    static void SetupURPFields()
    {
        MainLightCastShadows_FieldInfo = PictureSettings.Find("m_MainLightShadowsSupported");
        MainLightShadowmapResolution_FieldInfo = PictureSettings.Find("m_MainLightShadowmapResolution");
        AdditionalLightCastsShadows_FieldInfo = PictureSettings.Find("m_AdditionalLightShadowsSupported");
        AdditionalLightShadowmapResolution_FieldInfo = PictureSettings.Find("m_AdditionalLightsShadowmapResolution");
    }

    internal static void ResetStatics()
    {
        _instance = null;
        MainLightCastShadows_FieldInfo = MainLightShadowmapResolution_FieldInfo = null;
        AdditionalLightCastsShadows_FieldInfo = AdditionalLightShadowmapResolution_FieldInfo = null;
    }
}
