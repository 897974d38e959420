using KZ.Data;

namespace Audio;

/// <summary>The player's volume levels. The settings pages change them, the controller applies them each frame.</summary>
public static class VolumeLevels
{
    /// <summary>Which level a sound listens to; <see cref="Override"/> listens to none.</summary>
    public enum SoundType { Override, SFX, Interface, Vocal, Ambience }

    public static bool kMusicEnabled = true;
    public static float kMasterVolume = 1;
    public static float kMusicVolume = 1;
    public static float kAmbienceVolume = 1;
    public static float kSFXVolume = 1;
    public static float kVocalVolume = 1;
    public static float kInterfaceVolume = 1;

    /// <summary>Turns every level back up and stores that.</summary>
    public static void Reset()
    {
        kMasterVolume = kMusicVolume = kAmbienceVolume = kSFXVolume = kVocalVolume = kInterfaceVolume = 1;
        PrefManager.Write(@"Audio\masterVolume", 1f);
        PrefManager.Write(@"Audio\musicVolume", 1f);
        PrefManager.Write(@"Audio\interfaceVolume", 1f);
        PrefManager.Write(@"Audio\vocalsVolume", 1f);
        PrefManager.Write(@"Audio\sfxVolume", 1f);
        PrefManager.Write(@"Audio\ambianceVolume", 1f);
    }

    internal static void ResetStatics()
    {
        kMusicEnabled = true;
        kMasterVolume = kMusicVolume = kAmbienceVolume = kSFXVolume = kVocalVolume = kInterfaceVolume = 1;
    }
}
