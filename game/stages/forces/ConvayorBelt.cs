/// <summary>A conveyor belt: a kinematic body that stays in place and carries what lies on it.</summary>
[Needs(typeof(Body))]
public sealed class ConvayorBelt : Component
{
    /// <summary>Velocity in metres a second. The load travels the opposite way.</summary>
    public Vector3 direction;

    Body thisRigidbody = null!;

    protected override void OnCreated() => thisRigidbody = Get<Body>()!;

    protected override void OnStep() => thisRigidbody.SurfaceVelocity = -direction;

    protected override void OnDisabled() => thisRigidbody.SurfaceVelocity = Vector3.Zero;
}
