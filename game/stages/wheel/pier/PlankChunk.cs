using Audio;
using KZ.Utils;
using Voriz;

namespace KZ.Stages;

/// <summary>A piece of a pier that may give way whenever a bruiser steps on it. It cracks, and falls when the sound has ended.</summary>
public sealed class PlankChunk : Component
{
    const float SilentDelay = 0.5f, FallingDrag = 0.75f;

    public Collider[] triggerCollRefs = [];
    public Joint? jointRef;

    /// <summary>Whether the piece can still give way.</summary>
    public bool FallActive = true;

    public AudioClip[] onPlankFallClip = [];
    public float volume, spatialBlend = 1;

    /// <summary>Chance of giving way, each time a bruiser steps on the piece.</summary>
    public float breakChance = 0.4f;

    PierManager? managerRef;
    Body? cachedRB;
    PooledAudioSource? _usingSource;

    /// <summary>Whether the piece has given way. It may still be cracking.</summary>
    public bool fallen { get; private set; }

    public void Initialise(PierManager manager)
    {
        managerRef = manager;
        GameObject.Add<TriggerDetection>().Setup(OnBruiserTrigger, null, alwaysTrigger: false, BodyEnum.Any);
    }

    public void BlockFalling()
    {
        FallActive = false;
        foreach (var trigger in triggerCollRefs) trigger.Live()?.Enabled = false;
    }

    public void OnBruiserTrigger(Actor bruiser)
    {
        if (!FallActive || fallen || Dice.Shared.Unit() > breakChance) return;
        managerRef.Live()?.AlertChunkFell(this);
        fallen = true;
        if (jointRef != null) jointRef.BreakForce = jointRef.BreakTorque = -1;

        var crack = StageSound.AnyOf(onPlankFallClip);
        if (crack != null && AudioController.HasInstance)
        {
            _usingSource = AudioController.Instance.Play3DAt(crack, Transform, onComplete: Fall, volume: volume,
                spatialBlendOverride: spatialBlend);
        }
        // Without a sound the fall is delayed by the same time.
        if (_usingSource is null) Later(Fall, crack != null ? crack.Length : SilentDelay);
    }

    protected override void OnStarted() => cachedRB = Get<Body>();

    protected override void OnDestroyed() => StageSound.Release(ref _usingSource, Transform);

    void Fall()
    {
        _usingSource = null;
        cachedRB.Live()?.Drag = FallingDrag;
        jointRef.Live()?.Destroy();
    }
}
