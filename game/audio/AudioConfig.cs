namespace Audio;

/// <summary>The configuration of music, interface sounds and knock-out sounds.</summary>
public sealed class AudioConfig : Asset
{
    public GlobalMusicConfig globalMusicConfig = new();
    public TransitionTimes transitionTimeData = new();
    public UISoundConfig uiDefaultConfig = new();
    public KOSoundConfig koSoundConfig = new();
    public List<SceneAudioConfig> sceneAudioConfigs = [];
}

/// <summary>Music and sounds that belong to no stage.</summary>
public sealed class GlobalMusicConfig
{
    public AudioClip? pauseMusic;
    public AudioClip? loadingMusic;
    public AudioClip? audioSettingsModified;
    public float audioSettingsModifiedVolume = 0.5f;
    public float warpVolume = 1;
}

/// <summary>The durations of transitions, in seconds.</summary>
public sealed class TransitionTimes
{
    public float musicFadeInTime = 0.25f;
    public float musicFadeOutTime = 0.25f;
    public float pauseFadeTime = 0.25f;
    public float warpDelayTime = 0.2f;
}

/// <summary>The sounds of the interface.</summary>
public sealed class UISoundConfig
{
    public AudioClip? hightlightSFX;
    public float highlightSFXVolume = 1;
    public AudioClip? clickSFX;
    public float clickSFXVolume = 1;
    public AudioClip? changeValSFX;
    public float changeValSFXVolume = 1;

    /// <summary>The sounds of pages, dialogs and the pause.</summary>
    public Dictionary<InterfaceSound, (AudioClip? Clip, float Volume)> screenSounds = [];
}

/// <summary>The sounds of knock-outs.</summary>
public sealed class KOSoundConfig
{
    public float koSoundVolume = 1;
    public AudioClip? finalKOSound;
    public List<AudioClip> KOSounds = [];
}

/// <summary>A stage's mixer and music.</summary>
public sealed class SceneAudioConfig : Asset
{
    public AudioMixer? audioMixer;
    public MusicAudioConfig musicData = new() { maxVolume = 1 };
    public string sceneName = "";

    public SceneAudioConfig() { }
    public SceneAudioConfig(string mapName) => sceneName = mapName;
}

/// <summary>The layers of a stage's tune, and its ambience.</summary>
public sealed class MusicAudioConfig
{
    public float maxVolume = 1;
    public AudioClip? aSide, bSide, drums, warpA, warpB, ambience;
}

/// <summary>A selection of tunes.</summary>
public sealed class JukeboxConfig : Asset
{
    public AudioMixer? audioMixer;
    public List<JukeboxTrack> jukeboxTracks = [];
}

public sealed class JukeboxTrack
{
    public AudioClip? aSide, bSide;
}
