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
        Store();
    }

    /// <summary>Writes the levels into the settings; saving those is left to the caller.</summary>
    public static void Store()
    {
        PrefManager.Write(@"Audio\masterVolume", kMasterVolume);
        PrefManager.Write(@"Audio\musicVolume", kMusicVolume);
        PrefManager.Write(@"Audio\interfaceVolume", kInterfaceVolume);
        PrefManager.Write(@"Audio\vocalsVolume", kVocalVolume);
        PrefManager.Write(@"Audio\sfxVolume", kSFXVolume);
        PrefManager.Write(@"Audio\ambianceVolume", kAmbienceVolume);
    }

    internal static void ResetStatics()
    {
        kMusicEnabled = true;
        kMasterVolume = kMusicVolume = kAmbienceVolume = kSFXVolume = kVocalVolume = kInterfaceVolume = 1;
    }
}
