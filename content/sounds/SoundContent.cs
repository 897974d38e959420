using Audio;

namespace KZ.Content.Sounds;

/// <summary>The sounds that ship with the game. The tool in tools/sounds makes the files.</summary>
public static class SoundContent
{
    const string Label = AudioResourceLoader.AUDIO_ADDRESSABLE_LABEL;

    static string Folder => Path.Combine(Application.ContentFolder, "sounds");

    public static void Register()
    {
        foreach (var file in Directory.EnumerateFiles(Folder, "*.wav", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var key = "sounds/" + Path.ChangeExtension(Path.GetRelativePath(Folder, file), null).Replace('\\', '/');
            BuiltIn.Register(key, () => AudioClip.Load(file));
            Assets.Register(key, () => AudioClip.Load(file), Label);
        }
        BuiltIn.Register("audio/StageMixer", StageMixer);
        Assets.Register(AudioResourceLoader.AUDIO_CONFIG_ADDRESS, Config, Label);
        Assets.Register(AudioResourceLoader.AUDIO_JUKEBOX_ADDRESS, static () => new JukeboxConfig(), Label);
    }

    /// <summary>One sound, shared by all who play it.</summary>
    public static AudioClip? Clip(string name) => BuiltIn.Get<AudioClip>("sounds/" + name);

    /// <summary>All variants of a sound.</summary>
    public static List<AudioClip> Clips(string name)
    {
        var clips = new List<AudioClip>();
        while (Clip($"{name}-{clips.Count + 1}") is { } clip) clips.Add(clip);
        return clips;
    }

    /// <summary>What a stage sounds like until it brings its own.</summary>
    public static SceneAudioConfig Stage(string name) => new(name)
    {
        audioMixer = BuiltIn.Get<AudioMixer>("audio/StageMixer"),
        musicData = new MusicAudioConfig { maxVolume = 0.15f, aSide = Clip("tune-a"), bSide = Clip("tune-b"), drums = Clip("tune-drums") },
    };

    // Each snapshot opens one layer of the tune and closes the other two.
    static AudioMixer StageMixer()
    {
        var mixer = new AudioMixer("Stage", "ASide", "BSide", "Drums", "Warp", "Pause", "Ambience", "Voices", "Interface", "SFX");
        mixer.AddSnapshot("ASide", 1, 0, 0, 1, 1, 1, 1, 1, 1);
        mixer.AddSnapshot("BSide", 0, 1, 0, 1, 1, 1, 1, 1, 1);
        mixer.AddSnapshot("Drums", 0, 0, 1, 1, 1, 1, 1, 1, 1);
        return mixer;
    }

    static AudioConfig Config() => new()
    {
        uiDefaultConfig = new UISoundConfig
        {
            hightlightSFX = Clip("highlight"), highlightSFXVolume = 0.3f,
            clickSFX = Clip("click"), clickSFXVolume = 0.3f,
            changeValSFX = Clip("value"), changeValSFXVolume = 0.3f,
        },
        globalMusicConfig = new GlobalMusicConfig { audioSettingsModified = Clip("level-test") },
        koSoundConfig = new KOSoundConfig { finalKOSound = Clip("sting-final"), KOSounds = Clips("sting") },
    };
}
