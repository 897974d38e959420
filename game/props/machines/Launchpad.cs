using Skein.StateSync;

/// <summary>A pad on a joint that shoots along its up axis while anything touches it, and else sinks back.</summary>
/// <remarks>A touch at its rim counts too: sink it flush with the floor, and let it rest on its joint, touching nothing.</remarks>
[Needs(typeof(Body))]
public sealed class Launchpad : Component
{
    /// <summary>In newtons.</summary>
    public float activeForce, idleForce;

    Body thisRigidbody = null!;
    bool touched;

    public bool live { get; private set; }

    /// <summary>Arms it.</summary>
    public void Active() => live = true;

    protected override void OnStarted()
    {
        thisRigidbody = Get<Body>()!;
        Active();
    }

    protected override void OnStep()
    {
        if (!live || GameObject.FollowsServer()) return;
        thisRigidbody.PushLocal(Vector3.UnitY * (touched ? activeForce : -idleForce));
        touched = false;
    }

    protected override void OnContactStay(Contact contact) => touched = true;
}
