using Audio;
using Skein.Components;
using Wire;

/// <summary>Keeps a hinged body spinning once the game has started. The pitch of its sound loop follows the spin.</summary>
public sealed class wheelAxle : Component
{
    /// <summary>Axis in the body's local space.</summary>
    public Vector3 axis;

    /// <summary>Gain of spin in each physics step, in radians a second.</summary>
    public float force;

    /// <summary>Square of the spin up to which the drive works.</summary>
    public float targetVelocity;

    /// <summary>When set, removes the hinge and the drive for good.</summary>
    public bool breakOff;

    public HingeJoint? joint;
    public AudioClip? wheelLoopClip;

    PooledAudioSource? pooledSource;
    Transform thisTransform = null!;
    Body? thisRigidbody;
    float cachedStartingTargetVelocity;
    bool gameStarted;

    /// <summary>Square of the spin in the last physics step.</summary>
    public float velocity { get; private set; }

    public void OnGameStarted()
    {
        StopListening();
        gameStarted = true;
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            joint.Live()?.UseMotor = false;
            Enabled = false;
        }
        else
        {
            NetRoundOrganiser.Instance.Live()?.OnGameStart += OnGameStarted;
        }
        thisTransform = Transform;
        thisRigidbody = Get<Body>();
        cachedStartingTargetVelocity = targetVelocity;
        if (!AudioController.HasInstance) return;
        pooledSource = AudioController.Instance.Play3DAt(wheelLoopClip, thisTransform, loop: true, minDistance: 10, maxDistance: 1500,
            mixerGroup: StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
    }

    protected override void OnStep()
    {
        if (!gameStarted || thisRigidbody == null) return;
        velocity = thisRigidbody.Spin.LengthSquared();
        if (breakOff)
        {
            joint.Live()?.Destroy();
            Destroy();
            return;
        }
        if (targetVelocity > velocity) thisRigidbody.TwistLocal(axis * force, PushKind.Velocity);
        if (cachedStartingTargetVelocity > 0)
            pooledSource?.audioSource.Pitch = Math.Clamp(velocity / cachedStartingTargetVelocity, 0.95f, 3);
    }

    protected override void OnDestroyed()
    {
        StageSound.Release(ref pooledSource, thisTransform);
        if (!gameStarted) StopListening();
    }

    void StopListening() => NetRoundOrganiser.Instance.Live()?.OnGameStart -= OnGameStarted;
}
