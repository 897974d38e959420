using Audio;
using KZ.Networking.Router;
using Skein.Components;
using Wire;

/// <summary>A train car whose coupling breaks some time into the round. The loose car then falls behind, faster and faster.</summary>
public sealed class TrainCar : Component
{
    /// <summary>Seconds from the first sparks to the break of the coupling.</summary>
    public const float BreakDelay = 5;

    const float HeardWithin = 1000;

    public GameObject?[] sparks = [];

    /// <summary>Range of the whole seconds from the round's set-up to the sparks. The upper end is exclusive.</summary>
    public int minDelay, maxDelay;

    public AudioClip? jointBreakSound;

    /// <summary>Speed that a loose car loses in each physics step. Grows by itself.</summary>
    public float breakForce;

    public EventRouter? _eventRouter;
    public int _triggerKey;

    Body thisRigidbody = null!;
    ConfigurableJoint? thisJoint;
    NetRoundOrganiser? organiser;
    bool _gameStarted;

    /// <summary>On the server: starts the sparks on every machine, and breaks the coupling a little later.</summary>
    public void TriggerBreak()
    {
        thisJoint.Live()?.Destroy(BreakDelay);
        _eventRouter.Live()?.Trigger(_triggerKey);
    }

    protected override void OnCreated()
    {
        _eventRouter.Live()?.AddServerTrigger(_triggerKey, BreakEffects);
        _eventRouter.Live()?.AddClientTrigger(_triggerKey, BreakEffects);
    }

    protected override void OnStarted()
    {
        (thisRigidbody, thisJoint) = (Get<Body>()!, Get<ConfigurableJoint>());
        if (!NetworkServer.active)
        {
            thisJoint.Live()?.Destroy();
            Enabled = false;
            return;
        }
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameSetup += GameStarted;
    }

    protected override void OnStep()
    {
        if (thisJoint != null || thisRigidbody.Kinematic) return;
        thisRigidbody.Push(-Vector3.UnitZ * breakForce, PushKind.Velocity);
        breakForce = Math.Clamp(breakForce + Clock.Step * 0.5f, 0, 2);
    }

    protected override void OnDestroyed()
    {
        _eventRouter.Live()?.RemoveServerTrigger(_triggerKey, BreakEffects);
        _eventRouter.Live()?.RemoveClientTrigger(_triggerKey, BreakEffects);
        if (!_gameStarted && organiser != null) organiser.OnGameSetup -= GameStarted;
    }

    void GameStarted()
    {
        organiser!.OnGameSetup -= GameStarted;
        Later(TriggerBreak, Dice.Shared.Range(minDelay, maxDelay));
        _gameStarted = true;
    }

    void BreakEffects()
    {
        if (AudioController.HasInstance)
            AudioController.Instance.Play3DAt(jointBreakSound, Transform, delay: BreakDelay, minDistance: HeardWithin,
                maxDistance: HeardWithin);
        foreach (var spark in sparks) spark.Live()?.SetActive(true);
    }
}
