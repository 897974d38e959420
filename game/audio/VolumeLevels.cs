using KZ.Data;

namespace Audio;

/// <summary>
/// The player's volume levels. The settings pages change them, and the <see cref="AudioController"/> applies them in each frame.
/// </summary>
public static class VolumeLevels
{
    /// <summary>The volume level that applies to a sound. None applies to <see cref="Override"/>.</summary>
    public enum SoundType { Override, SFX, Interface, Vocal, Ambience }

    public static bool kMusicEnabled = true;
    public static float kMasterVolume = 1;
    public static float kMusicVolume = 1;
    public static float kAmbienceVolume = 1;
    public static float kSFXVolume = 1;
    public static float kVocalVolume = 1;
    public static float kInterfaceVolume = 1;

    /// <summary>Resets all levels to full and stores them.</summary>
    public static void Reset()
    {
        kMasterVolume = kMusicVolume = kAmbienceVolume = kSFXVolume = kVocalVolume = kInterfaceVolume = 1;
        Store();
    }

    /// <summary>Writes the levels into the settings. The caller must save those.</summary>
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
