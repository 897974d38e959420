namespace Audio;

/// <summary>A source in the pool of the <see cref="AudioController"/>. It is free while it has no clip.</summary>
public sealed class PooledAudioSource(AudioSource audioSource, MeshRenderer debugMeshRenderer)
{
    public readonly AudioSource audioSource = audioSource;
    public readonly Transform transform = audioSource.Transform;

    /// <summary>The object that the sound follows, or null.</summary>
    public Transform? target;

    /// <summary>Called once when the sound has ended by itself.</summary>
    public Action? onComplete;

    /// <summary>The caller's volume, before the player's volume levels are applied.</summary>
    public float volume = 1;

    public VolumeLevels.SoundType type;

    /// <summary>Seconds of game time since the sound was started.</summary>
    public float timePlayed;

    public readonly MeshRenderer debugMeshRenderer = debugMeshRenderer;
    public float delay;

    /// <summary>The name that debug displays show while <see cref="nameDisplayTimer"/> runs.</summary>
    public string clipName = "";
    public float nameDisplayTimer;

    /// <summary>Whether the sound was started with an object to follow. A loop ends when that object is destroyed.</summary>
    public bool HadTarget;
}
