/// <summary>
/// Lets the stage's push volumes push a prop. In a gradient volume the prop can lose its buoyancy, sink, and finally turn kinematic.
/// </summary>
public sealed class PushVolumeClient : Component
{
    /// <summary>Scales the force of gradient volumes.</summary>
    public float forceOverrideMultiplier = 1;

    public bool degradeAfterFirstForce;

    /// <summary>Seconds from the first push until the buoyancy decays, their random variance, and the duration of the decay.</summary>
    public float degradationDelayTime = 60, degradationDelayVariance = 3, degradationTime = 30;

    /// <summary>
    /// Points at which a volume with <see cref="GradientPushVolume.ApplyToSpecifiedPoints"/> pushes. With null it pushes as it does other
    /// props.
    /// </summary>
    public Transform[]? floatPoints = [];

    List<PushVolume> volumes = [];
    float startingMultiplier = 1;
    bool hasStartedDecaying;

    public bool hasBeenForceAffected { get; private set; }

    internal Body rb { get; private set; } = null!;

    public bool HasStartedDecaying() => hasStartedDecaying;

    /// <summary>Called by a gradient volume that has pushed the prop.</summary>
    public void NotifyForceActive()
    {
        if (!hasBeenForceAffected && degradeAfterFirstForce) Run(DegradeForce());
        hasBeenForceAffected = true;
    }

    protected override void OnStarted()
    {
        startingMultiplier = forceOverrideMultiplier;
        rb = Get<Body>()!;
        if (rb == null)
        {
            Log.Warning("Trying to register with PushVolume but we're missing a rigidbody");
            return;
        }
        volumes = Find.All<PushVolume>().FindAll(static volume => !volume.ActorVolume);
        foreach (var volume in volumes) volume.props.Add(this);
    }

    protected override void OnDestroyed()
    {
        foreach (var volume in volumes) volume.props.Remove(this);
    }

    IEnumerator<Wait> DegradeForce()
    {
        yield return degradationDelayTime + Dice.Shared.Range(-degradationDelayVariance, degradationDelayVariance);
        hasStartedDecaying = true;
        for (var timer = 0f; timer < degradationTime;)
        {
            timer += Clock.Delta;
            forceOverrideMultiplier = Maths.Lerp(startingMultiplier, 0, timer / degradationTime);
            yield return Wait.NextFrame;
        }
        if (rb != null) rb.Kinematic = true;
    }
}
