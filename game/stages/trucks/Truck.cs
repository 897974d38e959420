using Wire;

/// <summary>A truck that wanders on the server only. Other machines need a sync of its body.</summary>
[Needs(typeof(Body))]
public sealed class Truck : NetworkBehaviour
{
    /// <summary>Greatest change of velocity in a physics step, along each axis.</summary>
    public float force = 1;

    /// <summary>Corners of the truck's area, in the parent's space. Their height is not used.</summary>
    public Vector3 min, max;

    public Vector3 direction;
    public bool outOfBounds;

    Transform thisTransform = null!;
    Body thisRigidbody = null!;
    Action? newDirection;

    public static void AlignToVector(Body body, Vector3 alignment, Vector3 target, float stability, float speed) =>
        Wandering.Align(body, alignment, target, stability, speed);

    public void NewDirection()
    {
        (direction, var seconds) = Wandering.Heading(force);
        Later(newDirection ??= NewDirection, seconds);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;
    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    protected override void OnStarted()
    {
        (thisTransform, thisRigidbody) = (Transform, Get<Body>()!);
        NewDirection();
    }

    protected override void OnStep()
    {
        if (NetworkServer.active) Wandering.Push(thisRigidbody, thisTransform.LocalPosition, min, max, force, direction, ref outOfBounds);
    }
}
