namespace Audio;

/// <summary>One track for music or ambience, with a volume that glides.</summary>
public sealed class PooledAudioTrack(AudioSource audioSource)
{
    public readonly AudioSource audioSource = audioSource;
    public readonly Transform transform = audioSource.Transform;

    /// <summary>Where a fade-in leads to.</summary>
    public float maxVolume = 1;

    /// <summary>Its completion carries what is to happen when the track is silent: stop or pause.</summary>
    public readonly AnimFloat animVolume = new(0);

    /// <summary>The clip that comes on as soon as the old one has faded out.</summary>
    public WaitingClip? Next;

    /// <summary>The track was paused while a clip waited; it comes on when the track is resumed.</summary>
    public bool Held;

    /// <summary>It still plays, but fades out to pause.</summary>
    public bool Pausing => animVolume.OnComplete == Pause;

    /// <summary>Ends the fade of a pause.</summary>
    public void Pause()
    {
        audioSource.Pause();
        animVolume.OnComplete = null;
    }
}

/// <summary>A clip that waits for its track, with all it was called with.</summary>
public sealed class WaitingClip
{
    public required AudioClip? Clip { get; init; }
    public required float FadeInTime { get; init; }
    public required bool Loop { get; init; }
    public required float Volume { get; set; }
    public required float MinDistance { get; init; }
    public required float MaxDistance { get; init; }
    public required AudioGroup? MixerGroup { get; init; }
    public required Action? OnTrackSwitch { get; init; }

    /// <summary>It also waits for the tracks of the other clips that have this mark.</summary>
    public bool InStep { get; set; }
}
