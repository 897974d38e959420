using Audio;
using KZ.Networking.Router;
using Skein.Components;
using Wire;

/// <summary>A car whose coupling gives way some time into the round. Once it is loose it falls behind ever faster.</summary>
public sealed class TrainCar : Component
{
    /// <summary>Seconds from the first sparks until the coupling goes.</summary>
    public const float BreakDelay = 5;

    const float HeardWithin = 1000;

    public GameObject?[] sparks = [];

    /// <summary>Whole seconds from the round's set-up to the sparks; the upper end is left out.</summary>
    public int minDelay, maxDelay;

    public AudioClip? jointBreakSound;

    /// <summary>The speed that a loose car loses in each step; it grows by itself.</summary>
    public float breakForce;

    public EventRouter? _eventRouter;
    public int _triggerKey;

    Body thisRigidbody = null!;
    ConfigurableJoint? thisJoint;
    NetRoundOrganiser? organiser;
    bool _gameStarted;

    /// <summary>On the server: the sparks begin on every machine, and the coupling goes a little later.</summary>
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
