using Audio;

/// <summary>
/// Buoyancy: pushes with a force in newtons that grows towards the bottom of the volume, as in water. Bodies that enter it fast make a
/// splash on every machine.
/// </summary>
public sealed class GradientPushVolume : PushVolume
{
    /// <summary>Makes the force grow towards the top instead.</summary>
    public bool InvertForce;

    /// <summary>Pushes props at their <see cref="PushVolumeClient.floatPoints"/>.</summary>
    public bool ApplyToSpecifiedPoints;

    public float MinimumForceMultiplier = 0.25f;
    public bool shouldEnableSpashSystem, useForceFluctuation;

    /// <summary>Share by which the force fluctuates, and the real seconds between two changes.</summary>
    public float fluctuationPercentage = 0.1f, fluctuationPeriod = 0.2f;

    public float minimumVelocitySplash = 1;
    public AudioBlast? onEnterSplashSound;

    /// <summary>Pool of inactive splash effects. Each deactivates itself when it has played.</summary>
    public GameObject?[]? splashParticlesInPool;

    double lastFluxTime;
    float thisFrameForceFlux = 1;

    protected override void OnStep()
    {
        if (useForceFluctuation && Clock.StepRealNow - lastFluxTime >= fluctuationPeriod)
            (thisFrameForceFlux, lastFluxTime) = (1 + Dice.Shared.Range(-fluctuationPercentage, fluctuationPercentage), Clock.StepRealNow);
        base.OnStep();
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (!shouldEnableSpashSystem || other.Body.Live() is not { Velocity: var velocity }) return;
        if (velocity.LengthSquared() <= minimumVelocitySplash * minimumVelocitySplash) return;
        if (onEnterSplashSound is { clips.Length: > 0 } sound && AudioController.HasInstance)
        {
            AudioController.Instance.Play3DAt(StageSound.Dice.Pick(sound.clips), other.Transform, volume: sound.volume, pitch: sound.pitch,
                minDistance: sound.minDistance, maxDistance: sound.maxDistance);
        }
        if (SelectAvailableParticleSystem().Live() is not { } splash) return;
        splash.Transform.SetPose(other.Transform.Position, Maths.LookRotation(-Maths.Direction(velocity), Vector3.UnitY));
        splash.SetActive(true);
    }

    protected override void ApplyForce(Body body, Transform t, PushVolumeClient? client)
    {
        if (Box.Max.Y <= t.Position.Y || client != null && !client.Enabled) return;
        var height = (t.Position.Y - Box.Min.Y) / Box.Size.Y;
        var share = client != null && client.HasStartedDecaying()
            ? MinimumForceMultiplier
            : Math.Max(InvertForce ? height : 1 - height, MinimumForceMultiplier);
        var force = WorldPush * (share * thisFrameForceFlux * (client != null ? client.forceOverrideMultiplier : 1));

        if (ApplyToSpecifiedPoints && client != null && client.floatPoints is { } points)
            foreach (var point in points) PushInside(body, force / points.Length, point.Position);
        else if (ApplyAtBounds)
            foreach (var corner in CollectBounds(body)) PushInside(body, force / 8, corner);
        else
            body.Push(force);
        if (client != null) client.NotifyForceActive();
    }

    void PushInside(Body body, Vector3 force, Vector3 point)
    {
        if (point.Y > Box.Min.Y && point.Y < Box.Max.Y) body.PushAt(force, point);
    }

    GameObject? SelectAvailableParticleSystem() =>
        Array.Find(splashParticlesInPool ?? [], static splash => splash != null && !splash.ActiveSelf);
}
