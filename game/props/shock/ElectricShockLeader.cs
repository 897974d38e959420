/// <summary>A harmless body that moves towards one random point after another.</summary>
[Needs(typeof(Body))]
public sealed class ElectricShockLeader : Component
{
    const float ArrivalDistance = 0.25f, Stride = 2;

    public Vector3 targetPosition;

    readonly Dice dice = Dice.Own(nameof(ElectricShockLeader));
    Body thisRigidbody = null!;

    protected override void OnAttached() => thisRigidbody = Get<Body>()!;

    /// <summary>
    /// Adds the whole remaining offset to the velocity in each step, so the pull weakens as the
    /// body gets near.
    /// </summary>
    protected override void OnStep() => thisRigidbody.Push(targetPosition - thisRigidbody.Position, PushKind.Velocity);

    protected override void OnFrame()
    {
        // The next point is counted from the old target, not from the body, so the path can wander
        // ever further away.
        if (Vector3.Distance(thisRigidbody.Position, targetPosition) < ArrivalDistance) targetPosition += dice.InSphere() * Stride;
    }
}
