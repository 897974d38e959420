using Audio;
using KZ.Environment.Breakable;
using Skein.StateSync.Syncs;
using Wire;

/// <summary>An ice floe that drifts towards the middle. When it cracks, a twin takes its place and melts away.</summary>
/// <remarks>A remote client never cracks a floe by itself: the stage sends <see cref="Cracked"/> on.</remarks>
public sealed class BuoyStageMechanics : Component, IBreakable
{
    /// <summary>
    /// In metres: distance from the middle within which a floe may crack at random, and from the shark within which it cracks at once.
    /// </summary>
    const float RandomCrackRadius = 4, SharkCrackRadius = 1.5f;

    /// <summary>The twin that replaces this floe; null on a twin.</summary>
    public BuoyStageMechanics? physicsIce;

    public float centripicalForce;

    /// <summary>Goal of the drift. With null the floe drifts to the world's origin, and never cracks at random.</summary>
    public Transform? centerTarget;

    public Transform? shark;
    public bool canBreak;
    public GeneralAudioData? breakAudioData;
    public ParticleSystem? bubbles;

    /// <summary>Free for stages and tools; the floe does not read them.</summary>
    public float maxCentripicalSpeed, health = 1;

    Transform thisTransform = null!;
    Body? thisRigidbody;
    RigidbodySync? sync;
    bool sink, hasBroken;
    readonly bool _hasBroken = false;
    Action? m_OnBroken;

    /// <summary>Raised when the floe has cracked, and the twin has taken its place.</summary>
    public event Action? Cracked;

    /// <summary>Never raised, since a floe cracks instead of breaking.</summary>
    public event Action? OnBroken { add => m_OnBroken += value; remove => m_OnBroken -= value; }

    public bool IsBroken => _hasBroken;

    static bool HasAuthority => NetworkServer.active || !NetworkClient.active;

    public void Break() { }

    public bool CanBreak() => canBreak;

    public bool HasBroken() => hasBroken;

    public void SetHasBroken(bool broken) => hasBroken = broken;

    public void SetSink(bool sinks) => sink = sinks;

    public void Init()
    {
        thisTransform = Transform;
        thisRigidbody = Get<Body>();
        sync = Get<RigidbodySync>();
        sync.Live()?.SetSyncing(true, HasAuthority);
    }

    public void BreakIce()
    {
        if (physicsIce == null || hasBroken) return;
        var (velocity, spin) = Get<Body>() is { } body ? (body.Velocity, body.Spin) : default;
        GameObject.SetActive(false);
        physicsIce.Transform.SetPose(Transform.Position, Transform.Rotation);
        physicsIce.GameObject.SetActive(true);
        physicsIce.Init();
        physicsIce.sink = true;
        physicsIce.hasBroken = true;
        if (physicsIce.thisRigidbody.Live() is { Kinematic: false } twin) (twin.Velocity, twin.Spin) = (velocity, spin);
        PlayBreakIceAudio();
        SafeCall.Raise(Cracked);
    }

    public void PlayBreakIceAudio()
    {
        breakAudioData.PlayAt(Transform, minDistance: 1);
        hasBroken = true;
        VoiceTag.SetVoiceTag(GameObject, VoiceTag.VoiceType.VoiceBreak);
        // The floe itself may be inactive by now.
        (physicsIce.Live() ?? this).Later(ResetTag, 0.1f);
    }

    public void ResetTag() => VoiceTag.RemoveVoiceObject(GameObject);

    protected override void OnStarted() => Init();

    protected override void OnStep()
    {
        if (sink && hasBroken && !Melt() || !HasAuthority) return;
        var place = thisTransform.Position;
        var middle = centerTarget != null ? centerTarget.Position : Vector3.Zero;
        var distance = Vector3.Distance(place, middle);
        if (thisRigidbody != null && thisRigidbody.Position.Y < 0.2f)
            thisRigidbody.Push((middle - place) with { Y = 0 } * (centripicalForce * (distance + 1)), PushKind.Velocity);
        if (centerTarget != null && distance < RandomCrackRadius && Dice.Shared.Range(0, 1000) == 0) BreakIce();
        if (shark != null && Vector3.Distance(place, shark.Position) < SharkCrackRadius) BreakIce();
    }

    protected override void OnDisabled() => ResetTag();

    /// <summary>Shrinks the floe, faster as it gets smaller. Returns false when nothing is left.</summary>
    bool Melt()
    {
        var scale = thisTransform.LocalScale;
        thisTransform.LocalScale = scale -= (Vector3.One - scale) * 0.001f + new Vector3(0.0001f);
        if (scale.X <= 0.01f)
        {
            GameObject.SetActive(false);
            return false;
        }
        if (bubbles != null && thisRigidbody.Live()?.WorldCentreOfMass is { Y: < 0 } centre && StageSound.Dice.Chance(0.1f))
            bubbles.Emit(centre, 1);
        return true;
    }
}
