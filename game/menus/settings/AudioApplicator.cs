/*
 * Edits the live sound settings directly: each widget handler replaces Live with a changed copy,
 * so there is no separate draft. SetupSettings fills the widgets from Live and then takes the
 * snapshot "remembered", against which HaveSettingsChanged compares. Applying moves the snapshot
 * forward and stores the levels; rejecting writes the snapshot back to Live and fills the page
 * again.
 */
using Audio;
using KZ.Core.UI.Options;
using KZ.Data;
using LV.CorePlatform;
using static Audio.SoundSettings;

namespace KZ.UI.Utils.Settings;

/// <summary>The settings page for volumes and voice chat. Its sliders are in per cent, and each widget is optional.</summary>
public sealed class AudioApplicator : OptionsMenu
{
    public IntSliderOptionHandler? masterVolumeRef, musicVolumeRef, interfaceVolumeRef, charactersVolumeRef, physicsVolumeRef,
        ambienceVolumeRef, incomingVoipVolumeRef;

    public BoolOptionHandler? voipEnabledRef, voipMuteRef;
    public IntOptionHandler? broadcastStyleRef;

    SoundSettings remembered;
    bool _setup;

    public void UpdateMasterVolume(int percent) => Live = Live with { Master = Preview(percent) };
    public void UpdateMusicVolume(int percent) => Live = Live with { Music = Preview(percent) };
    public void UpdateInterfaceVolume(int percent) => Live = Live with { Interface = Preview(percent) };
    public void UpdateCharactersVolume(int percent) => Live = Live with { Vocal = Preview(percent) };
    public void UpdatePhysicsVolume(int percent) => Live = Live with { Effects = Preview(percent) };
    public void UpdateAmbienceVolume(int percent) => Live = Live with { Ambience = Preview(percent) };
    public void UpdateUpdateVoipVolume(int percent) => Live = Live with { VoiceVolume = Preview(percent) };
    public void UpdateVoipEnabled(bool enabled) => Live = Live with { Voice = enabled };
    public void UpdateConnectionMute(bool mute) => Live = Live with { VoiceMuted = mute };

    public override void SetupSettings()
    {
        if (GlobalManager.HasInstance) GlobalManager.I!.FinishVolumeFade();
        // Filling the widgets raises their events, and the handlers run Preview. This flag keeps
        // the samples silent meanwhile, though the handlers still write to Live.
        _setup = true;
        var now = Live;
        Show(masterVolumeRef, now.Master);
        Show(musicVolumeRef, now.Music);
        Show(interfaceVolumeRef, now.Interface);
        Show(charactersVolumeRef, now.Vocal);
        Show(physicsVolumeRef, now.Effects);
        Show(ambienceVolumeRef, now.Ambience);
        voipEnabledRef.Live()?.Initialise(now.Voice);
        Show(incomingVoipVolumeRef, now.VoiceVolume);
        voipMuteRef.Live()?.Initialise(now.VoiceMuted);
        // Live is read again instead of reusing "now", because the events may have written rounded
        // levels back: 0.456 is shown as 46 and returns as 0.46. A snapshot of the unrounded value
        // would make an untouched page look changed.
        remembered = Live;
        _setup = false;

        // Rounds to whole per cent, with halves going to the even number, so 0.125 shows as 12.
        // Levels outside 0 to 1 are shown as 0 or 100.
        static void Show(IntSliderOptionHandler? slider, float level) =>
            slider.Live()?.Initialise(Math.Clamp((int)MathF.Round(level * 100), 0, 100));
    }

    public override void ApplySettings()
    {
        remembered = Live;
        VolumeLevels.Store();
        PrefManager.SaveData();
        BasePlatformManager.Instance.Live()?.SendSavedData();
        VolumeOptions.AnnounceChange();
    }

    public override void RejectSettings()
    {
        // Live must be restored before the page is filled, or the rejected values would be shown
        // and remembered.
        Live = remembered;
        SetupSettings();
    }

    public override bool HaveSettingsChanged() => Live != remembered;

    /// <summary>Plays a sample at a new volume, and converts the volume to a level from 0 to 1.</summary>
    float Preview(int percent)
    {
        var level = percent / 100f;
        // The level is returned even when no sample can be played, since the callers store it.
        if (_setup || !AudioController.HasInstance || AudioResourceLoader.GlobalMusicData is not { } sounds) return level;
        var volume = level * VolumeLevels.kMasterVolume * sounds.audioSettingsModifiedVolume;
        AudioController.Instance.Play2D(sounds.audioSettingsModified, VolumeLevels.SoundType.Override, volume: volume);
        return level;
    }
}
