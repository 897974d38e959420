/// <summary>A kinematic body that stays in its place and carries what lies on it.</summary>
[Needs(typeof(Body))]
public sealed class ConvayorBelt : Component
{
    /// <summary>Metres a second; the load travels the opposite way.</summary>
    public Vector3 direction;

    Body thisRigidbody = null!;

    protected override void OnCreated() => thisRigidbody = Get<Body>()!;

    protected override void OnStep() => thisRigidbody.SurfaceVelocity = -direction;

    protected override void OnDisabled() => thisRigidbody.SurfaceVelocity = Vector3.Zero;
}
