namespace Audio;

/// <summary>Everything that music, interface and knock-outs sound like.</summary>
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

/// <summary>Seconds.</summary>
public sealed class TransitionTimes
{
    public float musicFadeInTime = 0.25f;
    public float musicFadeOutTime = 0.25f;
    public float pauseFadeTime = 0.25f;
    public float warpDelayTime = 0.2f;
}

/// <summary>What the interface sounds like.</summary>
public sealed class UISoundConfig
{
    public AudioClip? hightlightSFX;
    public float highlightSFXVolume = 1;
    public AudioClip? clickSFX;
    public float clickSFXVolume = 1;
    public AudioClip? changeValSFX;
    public float changeValSFXVolume = 1;

    /// <summary>Pages, dialogs and the pause.</summary>
    public Dictionary<InterfaceSound, (AudioClip? Clip, float Volume)> screenSounds = [];
}

/// <summary>What a knock-out sounds like.</summary>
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

/// <summary>The layers of a stage's tune and its ambience.</summary>
public sealed class MusicAudioConfig
{
    public float maxVolume = 1;
    public AudioClip? aSide, bSide, drums, warpA, warpB, ambience;
}

/// <summary>Tunes to choose from.</summary>
public sealed class JukeboxConfig : Asset
{
    public AudioMixer? audioMixer;
    public List<JukeboxTrack> jukeboxTracks = [];
}

public sealed class JukeboxTrack
{
    public AudioClip? aSide, bSide;
}
