namespace Audio;

/// <summary>One of the controller's slots for sounds. It is free while its source holds no clip.</summary>
public sealed class PooledAudioSource(AudioSource audioSource, MeshRenderer debugMeshRenderer)
{
    public readonly AudioSource audioSource = audioSource;
    public readonly Transform transform = audioSource.Transform;

    /// <summary>What the sound follows.</summary>
    public Transform? target;

    /// <summary>Runs once when the sound has ended by itself.</summary>
    public Action? onComplete;

    /// <summary>The caller's volume, before the levels.</summary>
    public float volume = 1;

    public VolumeLevels.SoundType type;

    /// <summary>Game time since the call.</summary>
    public float timePlayed;

    public readonly MeshRenderer debugMeshRenderer = debugMeshRenderer;
    public float delay;

    /// <summary>Shown by debug displays while the timer runs.</summary>
    public string clipName = "";
    public float nameDisplayTimer;

    /// <summary>The sound began with something to follow; when that is gone, a loop has lost its reason.</summary>
    public bool Following;
}
