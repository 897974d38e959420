using Audio;
using KZ.Data.Audio;

namespace KZ.Content.Sounds;

/// <summary>The sounds that are played by name, which a server can do too.</summary>
static class AudioEvents
{
    public static AudioDatabase Build()
    {
        var database = new AudioDatabase();
        for (var second = 0; second <= 4; second++) Add($"COUNTDOWN_{second}", 0.35f);
        foreach (var name in (string[])["join", "leave", "ready", "costume", "colour"]) Add(name, 0.35f);
        return database;

        void Add(string name, float volume) => database.Default[name] =
            new AudioDatabaseItem { clip = SoundContent.Clip(name), mixerGroup = AudioMixerController.MixerGroup.Interface, volume = volume };
    }
}
