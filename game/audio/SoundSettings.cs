using LV.CorePlatform;
using static Audio.VolumeLevels;

namespace Audio;

/// <summary>The six levels and the three settings of voice chat at one moment, for a page to compare with and to go back to.</summary>
public readonly record struct SoundSettings(
    float Master, float Music, float Interface, float Vocal, float Effects, float Ambience, bool Voice, float VoiceVolume, bool VoiceMuted)
{
    public static SoundSettings Live
    {
        get
        {
            var platform = BasePlatformManager.Instance.Live();
            var (voice, volume, muted) =
                platform != null ? (platform.VoiceEnabled, platform.DefaultVoiceVolume, platform.DefaultVoiceMute) : default;
            return new(kMasterVolume, kMusicVolume, kInterfaceVolume, kVocalVolume, kSFXVolume, kAmbienceVolume, voice, volume, muted);
        }
        set
        {
            (kMasterVolume, kMusicVolume, kInterfaceVolume) = (value.Master, value.Music, value.Interface);
            (kVocalVolume, kSFXVolume, kAmbienceVolume) = (value.Vocal, value.Effects, value.Ambience);
            if (BasePlatformManager.Instance.Live() is not { } platform) return;
            (platform.VoiceEnabled, platform.DefaultVoiceVolume, platform.DefaultVoiceMute) = (value.Voice, value.VoiceVolume, value.VoiceMuted);
        }
    }
}
