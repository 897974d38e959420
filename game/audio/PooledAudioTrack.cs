namespace Audio;

/// <summary>A track for music or ambience, with an animated volume.</summary>
public sealed class PooledAudioTrack(AudioSource audioSource)
{
    public readonly AudioSource audioSource = audioSource;
    public readonly Transform transform = audioSource.Transform;

    /// <summary>The volume after a fade-in.</summary>
    public float maxVolume = 1;

    /// <summary>The current volume. Its completion callback stops or pauses the track after a fade-out.</summary>
    public readonly AnimFloat animVolume = new(0);

    /// <summary>The clip that starts as soon as the current one has faded out.</summary>
    public WaitingClip? Next;

    /// <summary>Whether the track was paused while a clip waited. That clip then starts when the track is resumed.</summary>
    public bool NextPaused;

    /// <summary>Whether the track is fading out in order to pause.</summary>
    public bool Pausing => animVolume.OnComplete == Pause;

    /// <summary>Pauses the source after the fade-out.</summary>
    public void Pause()
    {
        audioSource.Pause();
        animVolume.OnComplete = null;
    }
}

/// <summary>A clip that waits for its track, with the arguments of the call that plays it.</summary>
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

    /// <summary>Whether the clip must start together with the other clips that have this flag.</summary>
    public bool Synchronised { get; set; }
}
