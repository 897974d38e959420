using Skein.StateSync;

/// <summary>A jointed pad that shoots up along its own up axis while anything touches it, and sinks back otherwise.</summary>
/// <remarks>Contacts at the rim count too, so build the pad flush with the floor, and resting on its joint alone.</remarks>
[Needs(typeof(Body))]
public sealed class Launchpad : Component
{
    /// <summary>Forces in newtons.</summary>
    public float activeForce, idleForce;

    Body thisRigidbody = null!;
    bool touched;

    public bool live { get; private set; }

    /// <summary>Arms the pad.</summary>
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
