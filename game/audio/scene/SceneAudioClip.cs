namespace Audio;

/// <summary>A sound at a place in a stage. A loop ends when its object is destroyed.</summary>
public sealed class SceneAudioClip : Component
{
    public AudioClip? clip;
    public bool loop, play2D, playOnAwake;
    public float volume = 1, pitch = 1, minDistance = 1, maxDistance = 500, dopplerLevel;
    public VolumeLevels.SoundType soundType = VolumeLevels.SoundType.SFX;
    public AudioMixerController.MixerGroup mixerGroup = AudioMixerController.MixerGroup.SFX;

    readonly Action onLoopEnded;
    PooledAudioSource? pooledSource;

    public SceneAudioClip() => onLoopEnded = () => pooledSource = null;

    /// <summary>The source that plays the loop; null when the loop has ended and the pool has lent its source to another sound.</summary>
    PooledAudioSource? LoopSource => pooledSource is { } slot && slot.onComplete == onLoopEnded ? slot : null;

    /// <summary>Plays the clip. A loop that is already playing restarts.</summary>
    public void Play()
    {
        Stop();
        if (clip == null || !AudioController.HasInstance) return;
        var audio = AudioController.Instance;
        if (loop && (pooledSource = audio.GetSource()) is null) return;
        var group = StageSound.GroupOf(mixerGroup);
        var ended = loop ? onLoopEnded : null;
        if (play2D) audio.Play2D(clip, soundType, ended, loop, volume, pitch, 0, group, pooledSource);
        else audio.Play3DAt(clip, Transform, soundType, ended, loop, volume, pitch, 0, minDistance, maxDistance, dopplerLevel, group, pooledSource);
    }

    /// <summary>Changes the pitch, also while a loop is playing.</summary>
    public void SetPitch(float to)
    {
        pitch = to;
        LoopSource?.audioSource.Pitch = to;
    }

    public void Stop()
    {
        if (LoopSource is { } slot)
        {
            slot.onComplete = null;
            slot.audioSource.Stop();
        }
        pooledSource = null;
    }

    protected override void OnStarted()
    {
        if (clip == null || !playOnAwake) return;
        minDistance = Math.Max(minDistance, 0);
        if (maxDistance <= 0 || minDistance > maxDistance)
        {
            maxDistance = minDistance + 1;
            Log.Info("SceneAudioClip maxDistance cannot be less than minDistance or equal to 0.");
        }
        Play();
    }

    protected override void OnDestroyed() => Stop();
}
