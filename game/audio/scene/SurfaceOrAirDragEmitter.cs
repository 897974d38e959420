using Audio;

/// <summary>Plays a scraping loop while a body slides, and a whooshing one while it flies.</summary>
public sealed class SurfaceOrAirDragEmitter : Component
{
    /// <summary>The speed above which a sound starts.</summary>
    const float LeastSpeed = 1;

    public AudioClip? airDragSound, surfaceDragSound;

    /// <summary>The body to observe; by default that of the same object.</summary>
    public Body? _rigidbody;

    bool onSurface;

    public PooledAudioSource? surfaceDragAudioSource { get; private set; }
    public PooledAudioSource? airDragAudioSource { get; private set; }

    protected override void OnCreated()
    {
        if (_rigidbody == null) _rigidbody = Get<Body>();
    }

    protected override void OnFrame()
    {
        var speed = _rigidbody != null ? _rigidbody.Velocity.Length() : 0;
        surfaceDragAudioSource = UpdateSound(surfaceDragAudioSource, surfaceDragSound, onSurface, speed, loudness: speed * 1000);
        airDragAudioSource = UpdateSound(airDragAudioSource, airDragSound, !onSurface, speed, loudness: speed);
    }

    protected override void OnContactBegan(Contact contact) => onSurface = true;
    protected override void OnContactEnded(Contact contact) => onSurface = false;

    protected override void OnDisabled()
    {
        if (IsPlaying(surfaceDragAudioSource, surfaceDragSound)) surfaceDragAudioSource!.audioSource.Stop();
        if (IsPlaying(airDragAudioSource, airDragSound)) airDragAudioSource!.audioSource.Stop();
        surfaceDragAudioSource = airDragAudioSource = null;
    }

    /// <summary>Starts, updates or fades out one of the sounds. Returns the source that still plays it.</summary>
    PooledAudioSource? UpdateSound(PooledAudioSource? source, AudioClip? clip, bool wanted, float speed, float loudness)
    {
        var volume = Math.Clamp(MathF.Log(loudness, 1000), 0, 1);
        var pitch = Math.Min(speed, 1000) * 0.1f + 0.2f;
        if (!IsPlaying(source, clip))
        {
            if (!wanted || speed <= LeastSpeed || !AudioController.HasInstance) return null;
            return AudioController.Instance.Play3DAt(clip, Transform, loop: true, volume: volume, pitch: pitch);
        }

        if (wanted) (source!.volume, source.audioSource.Pitch) = (volume, pitch);
        else source!.volume = Math.Max(0, source.volume - Clock.Delta);
        if (source.volume > 0) return source;
        source.audioSource.Stop();
        return null;
    }

    // The pool may have lent the source to another sound since.
    bool IsPlaying(PooledAudioSource? source, AudioClip? clip) =>
        source is not null && ReferenceEquals(source.target, Transform) && source.audioSource.Clip == clip && source.audioSource.Playing;
}
