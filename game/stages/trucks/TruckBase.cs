using Skein.Components;

/// <summary>A lorry to fight on. It starts moving after the round has begun, and strong torques keep it level and in its lane.</summary>
/// <remarks>Its axes are those of a model that lies on its back: forward points up, and up points along -z.</remarks>
public sealed class TruckBase : WheeledTruck
{
    const float ParkedSeconds = 2, Lean = 0.05f, Stability = 1, Stiffness = 1000;

    NetRoundOrganiser? organiser;
    bool _Initialized;

    public void OnGameStart() => Run(BumpDelay());

    protected override void OnStarted()
    {
        base.OnStarted();
        _Initialized = false;
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameStart += OnGameStart;
    }

    protected override void OnStep()
    {
        if (!_Initialized) return;
        Wander();
        if (thisRigidbody.Velocity.X is var pace and not 0) Align(thisTransform.Up, new(0, MathF.CopySign(Lean, pace), -1));
        HandleFakeBump();
        Align(thisTransform.Forward, Vector3.UnitY);
        Align(thisTransform.Right, Vector3.UnitX);
    }

    protected override void OnDestroyed()
    {
        if (organiser != null) organiser.OnGameStart -= OnGameStart;
    }

    protected override void Bump(Body wheel, float strength) => wheel.Twist(Vector3.UnitX * strength, PushKind.Velocity);

    IEnumerator<Wait> BumpDelay()
    {
        yield return ParkedSeconds;
        startPos = thisTransform.Position;
        _Initialized = true;
    }

    void Align(Vector3 axis, Vector3 target) => AlignToVector(thisRigidbody, axis, target, Stability, Stiffness);
}
