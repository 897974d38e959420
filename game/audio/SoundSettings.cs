/*
 * Reading Live gathers the static levels of VolumeLevels and the platform manager's voice settings
 * into one value, and assigning it writes them back at once. The levels reach the preferences only
 * through VolumeLevels.Store, which the setter does not call.
 */
using LV.CorePlatform;
using static Audio.VolumeLevels;

namespace Audio;

/// <summary>
/// A snapshot of the six volume levels and the three settings of voice chat, with which a settings page compares and restores them.
/// </summary>
public readonly record struct SoundSettings(
    float Master, float Music, float Interface, float Vocal, float Effects, float Ambience, bool Voice, float VoiceVolume, bool VoiceMuted)
{
    public static SoundSettings Live
    {
        get
        {
            var platform = BasePlatformManager.Instance.Live();
            // Without a platform manager the voice part becomes false, 0 and false, so snapshots
            // taken in that state still compare equal there.
            var (voice, volume, muted) =
                platform != null ? (platform.VoiceEnabled, platform.DefaultVoiceVolume, platform.DefaultVoiceMute) : default;
            return new(kMasterVolume, kMusicVolume, kInterfaceVolume, kVocalVolume, kSFXVolume, kAmbienceVolume, voice, volume, muted);
        }
        set
        {
            kMasterVolume = value.Master;
            kMusicVolume = value.Music;
            kInterfaceVolume = value.Interface;
            kVocalVolume = value.Vocal;
            kSFXVolume = value.Effects;
            kAmbienceVolume = value.Ambience;
            // The six levels are already applied here, so a missing platform manager drops only
            // the voice part.
            if (BasePlatformManager.Instance.Live() is not { } platform) return;
            platform.VoiceEnabled = value.Voice;
            platform.DefaultVoiceVolume = value.VoiceVolume;
            platform.DefaultVoiceMute = value.VoiceMuted;
        }
    }
}
