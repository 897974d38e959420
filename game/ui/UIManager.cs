/*
 * Holds three display settings, raises a static event when one changes, and keeps them in
 * PrefManager. They are loaded on creation if the preferences are ready, and again whenever a load
 * completes. Setting a property does not store it; SaveUISettings and ResetSettings do.
 */
using KZ.Data;

namespace KZ.Core.UI;

/// <summary>The settings for what a match displays: spectators, voice chat and ping.</summary>
public sealed class UIManager : Component
{
    const string SpectatingKey = @"UI\UI_SPECTATING", VoipKey = @"UI\UI_VOIP", PingKey = @"UI\UI_PING";
    const int PingChoices = 3;

    public static event Action<bool>? OnSpectatingUIChanged, OnVoipUIChanged;
    public static event Action<int>? OnPingUISettingChanged;

    public bool SpectatingUI { get; set => Change(ref field, value, OnSpectatingUIChanged); } = true;
    public bool VoipUI { get; set => Change(ref field, value, OnVoipUIChanged); } = true;
    /// <summary>
    /// The remainder makes stepping up go around: from 2, adding 1 gives 3 % 3 = 0.
    /// </summary>
    public int PingUISetting { get; set => Change(ref field, value % PingChoices, OnPingUISettingChanged); } = 1;

    public void LoadUISettings()
    {
        SpectatingUI = PrefManager.Read(SpectatingKey, 1) > 0;
        VoipUI = PrefManager.Read(VoipKey, 1) > 0;
        PingUISetting = PrefManager.Read(PingKey, 1);
    }

    public void SaveUISettings()
    {
        PrefManager.Write(SpectatingKey, SpectatingUI ? 1 : 0);
        PrefManager.Write(VoipKey, VoipUI ? 1 : 0);
        PrefManager.Write(PingKey, PingUISetting);
    }

    public void ResetSettings()
    {
        SpectatingUI = true;
        VoipUI = true;
        PingUISetting = 1;
        SaveUISettings();
    }

    protected override void OnCreated()
    {
        PrefManager.OnLoadComplete += LoadUISettings;
        // A load that finished before this component existed raises no event for it, so the values
        // are fetched here.
        if (PrefManager.Initialised) LoadUISettings();
    }

    protected override void OnDestroyed() => PrefManager.OnLoadComplete -= LoadUISettings;

    /// <summary>
    /// Stores the value before raising the event, so listeners that read the property see the new
    /// one. An equal value raises nothing, also while loading.
    /// </summary>
    static void Change<T>(ref T setting, T value, Action<T>? changed) where T : IEquatable<T>
    {
        if (setting.Equals(value)) return;
        setting = value;
        SafeCall.Raise(changed, value);
    }

    internal static void ResetStatics()
    {
        OnSpectatingUIChanged = null;
        OnVoipUIChanged = null;
        OnPingUISettingChanged = null;
    }
}
