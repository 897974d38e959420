using Audio;

namespace KZ.Data.Audio;

/// <summary>A sound of the <see cref="AudioDatabase"/>, with its volume and mixer group.</summary>
public sealed class AudioDatabaseItem
{
    public AudioClip? clip;
    public AudioMixerController.MixerGroup mixerGroup;
    public float volume = 1;
}

/// <summary>The short sounds of the interface and the announcer, by key. Keys are case-sensitive.</summary>
public sealed class AudioDatabase : Asset
{
    public Dictionary<string, AudioDatabaseItem> Default { get; } = [];
}
