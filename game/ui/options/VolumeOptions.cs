/*
 * Edits the sound settings in place. Each button method copies the live settings with one field
 * altered and passes the copy to Change, which makes it live at once and redraws the page from it.
 * OnEnabled takes the snapshot that Cancel puts back, so Save has nothing left to apply and only
 * announces and stores.
 */
using Audio;
using KZ.Data;
using LV.CorePlatform;
using static Audio.SoundSettings;

namespace KZ.Core.UI.Options;

/// <summary>A page of volumes with buttons that change each level by a step. Labels show the levels in per cent.</summary>
public sealed class VolumeOptions : Component
{
    /// <summary>
    /// Indexes into the texts, so the first two entries of TextKeys must keep this order.
    /// </summary>
    const int On = 0, Off = 1;

    [KeptOnReset("never changes")]
    static readonly string[] TextKeys =
    [
        "SETTINGS_ON", "SETTINGS_OFF", "SETTINGS_AUDIO_VOIP_PUSHTOTALK", "SETTINGS_AUDIO_VOIP_TOGGLE", "SETIINGS_AUDIO_VOIP_ALWAYS",
        "SETIINGS_AUDIO_VOIP_MIC_FOUND", "SETIINGS_AUDIO_VOIP_MIC_NONE",
    ];

    /// <summary>Controls that are enabled only while voice chat is on.</summary>
    public Control[]? _voipSelectableSettings;

    public Label? textMaster, textMusic, textInterface, textVocal, textSFX, textAmbiance, textVoipEnabled, textVoipGlobalMute, textVoipLevels;

    /// <summary>Labels of the page that this component doesn't set.</summary>
    public Label? textVoipStyle, textVoipMic;

    SoundSettings old;
    GlobalManager? globalManager;
    /// <summary>
    /// Holds the bare keys until OnCreated puts the loaded texts in a new array, which leaves
    /// TextKeys unchanged.
    /// </summary>
    string[] _cachedTextSetting = TextKeys;

    /// <summary>Raised when a page has saved the volumes.</summary>
    public static event Action? OnVolumeSettingsChanged;

    public static void AnnounceChange() => SafeCall.Raise(OnVolumeSettingsChanged);

    public void ChangeMaster(float amount) => Change(Live with { Master = Stepped(Live.Master, amount) });
    public void ChangeMusic(float amount) => Change(Live with { Music = Stepped(Live.Music, amount) });
    public void ChangeInterface(float amount) => Change(Live with { Interface = Stepped(Live.Interface, amount) });
    public void ChangeVocal(float amount) => Change(Live with { Vocal = Stepped(Live.Vocal, amount) });
    public void ChangeSFX(float amount) => Change(Live with { Effects = Stepped(Live.Effects, amount) });
    public void ChangeAmbiance(float amount) => Change(Live with { Ambience = Stepped(Live.Ambience, amount) });
    public void ChangeVoipVolume(float amount) => Change(Live with { VoiceVolume = Stepped(Live.VoiceVolume, amount) });
    public void ChangeVoipToggle() => Change(Live with { Voice = !Live.Voice });
    public void ChangeVoipMuteToggle() => Change(Live with { VoiceMuted = !Live.VoiceMuted });

    public void RefreshButtons()
    {
        var now = Live;
        (Label? Label, string Text)[] shown =
        [
            (textMaster, Percent(now.Master)), (textMusic, Percent(now.Music)), (textInterface, Percent(now.Interface)),
            (textVocal, Percent(now.Vocal)), (textSFX, Percent(now.Effects)), (textAmbiance, Percent(now.Ambience)),
            (textVoipEnabled, _cachedTextSetting[now.Voice ? On : Off]), (textVoipLevels, Percent(now.VoiceVolume)),
            (textVoipGlobalMute, _cachedTextSetting[now.VoiceMuted ? On : Off]),
        ];
        foreach (var (label, text) in shown)
            if (label != null) label.Text = text;
        SetVoipButtons(now.Voice);

        // The cast cuts off the fraction instead of rounding: 0.758 gives 75%.
        static string Percent(float level) => $"{(int)(level * 100)}%";
    }

    /// <summary>
    /// Runs on every refresh, so switching voice chat enables or disables these controls at once. A
    /// null array counts as empty.
    /// </summary>
    public void SetVoipButtons(bool interactable)
    {
        foreach (var control in _voipSelectableSettings ?? []) control.Interactable = interactable;
    }

    /// <summary>Remembers the current settings, which <see cref="Cancel"/> restores.</summary>
    public void StoreOld() => old = Live;

    /// <summary>
    /// Goes through Change so that the labels and voice controls follow the restored settings. It
    /// doesn't raise the event.
    /// </summary>
    public void Cancel() => Change(old);

    public void Save()
    {
        // Listeners run before the settings are stored. A missing manager or platform skips only
        // its own call.
        AnnounceChange();
        globalManager.Live()?.SavePrefs();
        PrefManager.SaveData();
        BasePlatformManager.Instance.Live()?.SendSavedData();
    }

    protected override void OnCreated() => _cachedTextSetting = Array.ConvertAll(TextKeys, static key => StringLoader.LoadString(key) ?? key);

    protected override void OnEnabled()
    {
        globalManager = GlobalManager.I;
        // Comes before the refresh and the snapshot, as both read the live settings.
        globalManager.Live()?.FinishVolumeFade();
        RefreshButtons();
        StoreOld();
    }

    /// <summary>
    /// A negative amount lowers the level. A step past an end stops there: 0.95 plus 0.1 gives 1.
    /// </summary>
    static float Stepped(float level, float amount) => Math.Clamp(level + amount, 0, 1);

    void Change(SoundSettings to)
    {
        // Must precede the refresh, which reads the settings back from here.
        Live = to;
        RefreshButtons();
    }

    /// <summary>
    /// The event is static, so its listeners would otherwise outlast the page.
    /// </summary>
    internal static void ResetStatics() => OnVolumeSettingsChanged = null;
}
