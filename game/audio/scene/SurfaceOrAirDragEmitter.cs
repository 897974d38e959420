using Audio;

/// <summary>Lets a body scrape while it slides and whoosh while it flies; both clips are loops.</summary>
public sealed class SurfaceOrAirDragEmitter : Component
{
    /// <summary>A sound starts above this speed.</summary>
    const float Audible = 1;

    public AudioClip? airDragSound, surfaceDragSound;

    /// <summary>That of its own object unless set.</summary>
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
        surfaceDragAudioSource = Sound(surfaceDragAudioSource, surfaceDragSound, onSurface, speed, loudness: speed * 1000);
        airDragAudioSource = Sound(airDragAudioSource, airDragSound, !onSurface, speed, loudness: speed);
    }

    protected override void OnContactBegan(Contact contact) => onSurface = true;
    protected override void OnContactEnded(Contact contact) => onSurface = false;

    protected override void OnDisabled()
    {
        if (Plays(surfaceDragAudioSource, surfaceDragSound)) surfaceDragAudioSource!.audioSource.Stop();
        if (Plays(airDragAudioSource, airDragSound)) airDragAudioSource!.audioSource.Stop();
        surfaceDragAudioSource = airDragAudioSource = null;
    }

    /// <summary>Starts, follows or fades one of the sounds, and gives the source that still plays it.</summary>
    PooledAudioSource? Sound(PooledAudioSource? source, AudioClip? clip, bool wanted, float speed, float loudness)
    {
        var volume = Math.Clamp(MathF.Log(loudness, 1000), 0, 1);
        var pitch = Math.Min(speed, 1000) * 0.1f + 0.2f;
        if (!Plays(source, clip))
        {
            if (!wanted || speed <= Audible || !AudioController.HasInstance) return null;
            return AudioController.Instance.Play3DAt(clip, Transform, loop: true, volume: volume, pitch: pitch);
        }

        if (wanted) (source!.volume, source.audioSource.Pitch) = (volume, pitch);
        else source!.volume = Math.Max(0, source.volume - Clock.Delta);
        if (source.volume > 0) return source;
        source.audioSource.Stop();
        return null;
    }

    // The pool may have taken the source back, and lent it to somebody else.
    bool Plays(PooledAudioSource? source, AudioClip? clip) =>
        source is not null && ReferenceEquals(source.target, Transform) && source.audioSource.Clip == clip && source.audioSource.Playing;
}
