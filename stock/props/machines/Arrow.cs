using KZ.Utils;

/// <summary>
/// An arrow that flies nose first along its up axis, and sticks to whatever it hits. Its capsule is a trigger until then.
/// </summary>
[Needs(typeof(Body), typeof(CapsuleCollider))]
public sealed class Arrow : Component
{
    public float velocity = 2;

    /// <summary>Force in newtons that pulls the arrow out again. With 0 the arrow stays.</summary>
    public float breakForce;

    Body thisRigidbody = null!;
    CapsuleCollider thisCollider = null!;

    protected override void OnStarted()
    {
        (thisRigidbody, thisCollider) = (Get<Body>()!, Get<CapsuleCollider>()!);
        thisRigidbody.Velocity = Transform.Up * velocity;
    }

    protected override void OnStep() => thisRigidbody.Align(Transform.Up, thisRigidbody.Velocity, stability: 0.1f, speed: 10);

    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Name == "Arrow") return;
        var joint = GameObject.Add<FixedJoint>(joint => joint.Connected = other.Body);
        if (breakForce > 0) joint.BreakForce = breakForce;
        thisCollider.Trigger = false;
        Destroy();
    }
}
