using Audio;
using KZ.Content.Music;

namespace KZ.Content.Sounds;

/// <summary>The sounds that ship with the game. The program in tools/sounds makes the files.</summary>
public static class SoundContent
{
    /// <summary>The folder whose sounds are read at their first use, and not at the start.</summary>
    public const string VoiceFolder = "voices/";

    const string Label = AudioResourceLoader.AUDIO_ADDRESSABLE_LABEL;

    static string Folder => Path.Combine(Application.ContentFolder, "sounds");

    public static void Register()
    {
        // The gain sets the range: a crate close by is as loud as a sound card can play, and a footstep across the stage is still heard.
        Sound.Gain = 4.3f;
        string[] files = Directory.Exists(Folder) ? Directory.GetFiles(Folder, "*.wav", SearchOption.AllDirectories) : [];
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            var key = "sounds/" + Path.ChangeExtension(Path.GetRelativePath(Folder, file), null).Replace('\\', '/');
            BuiltIn.Register(key, () => Read(file));
            if (key.StartsWith("sounds/" + VoiceFolder, StringComparison.Ordinal)) continue;
            // The asset is a copy, because releasing it would silence all others that use the clip.
            Assets.Register(key, () => BuiltIn.Get<AudioClip>(key)!.Copy(), Label);
        }
        Assets.Register(AudioResourceLoader.AUDIO_CONFIG_ADDRESS, Config, Label);
        Assets.Register(Data.Audio.AudioLoader.AudioDatabaseKey, AudioEvents.Build, Label);
        Assets.Register(AudioResourceLoader.AUDIO_JUKEBOX_ADDRESS, static () => new JukeboxConfig(), Label);
        GlobalObject.AddChild("Audio", static node =>
        {
            node.Add<AudioController>(static audio => audio.debugMesh = MeshKit.Sphere(0.15f, 12));
            node.Add<AudioMixerController>();
            node.Add<AudioResourceLoader>();
            node.Add<MusicController>();
            node.Add<ActorDeathAudio>();
        });
    }

    /// <summary>The sound with a name, shared by all who play it.</summary>
    public static AudioClip? Clip(string name)
    {
        if (BuiltIn.Get<AudioClip>("sounds/" + name) is { } clip) return clip;
        Log.Warning($"There is no sound \"{name}\".");
        return null;
    }

    /// <summary>All takes of a sound. Many sounds have only one.</summary>
    public static List<AudioClip> Clips(string name)
    {
        var clips = BuiltIn.All<AudioClip>($"sounds/{name}-");
        if (clips.Count == 0 && Clip(name).Live() is { } only) clips.Add(only);
        return clips;
    }

    // A damaged file gives silence.
    static AudioClip Read(string file)
    {
        try
        {
            return AudioClip.Load(file);
        }
        catch (InvalidDataException error)
        {
            Log.Error(error.Message);
            return new AudioClip(Path.GetFileNameWithoutExtension(file), []);
        }
    }

    static AudioConfig Config() => new()
    {
        uiDefaultConfig = new UISoundConfig
        {
            hightlightSFX = Clip("highlight"),
            highlightSFXVolume = 0.2f,
            clickSFX = Clip("click"),
            clickSFXVolume = 0.3f,
            changeValSFX = Clip("value"),
            changeValSFXVolume = 0.25f,
            screenSounds =
            {
                [InterfaceSound.PageForward] = (Clip("page-forward"), 0.2f),
                [InterfaceSound.PageBack] = (Clip("page-back"), 0.2f),
                [InterfaceSound.Dialog] = (Clip("dialog"), 0.4f),
                [InterfaceSound.Pause] = (Clip("pause"), 0.4f),
                [InterfaceSound.Resume] = (Clip("resume"), 0.4f),
            },
        },
        globalMusicConfig = new GlobalMusicConfig
        {
            pauseMusic = Tunes.Waiting.Clip(Layer.ASide),
            warpVolume = Soundtrack.Volume,
            audioSettingsModified = Clip("level-test"),
            audioSettingsModifiedVolume = 0.5f,
        },
        koSoundConfig = new KOSoundConfig { koSoundVolume = 0.153f, finalKOSound = Clip("final-sting"), KOSounds = Clips("sting") },
    };
}
