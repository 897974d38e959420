using Audio;

namespace KZ.Data.Audio;

/// <summary>A sound that is asked for by name.</summary>
public sealed class AudioDatabaseItem
{
    public AudioClip? clip;
    public AudioMixerController.MixerGroup mixerGroup;
    public float volume = 1;
}

/// <summary>The short sounds of interface and announcer, by their exact keys.</summary>
public sealed class AudioDatabase : Asset
{
    public Dictionary<string, AudioDatabaseItem> Default { get; } = [];
}
