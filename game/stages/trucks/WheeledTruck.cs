/// <summary>Base of trucks that wander round their start position, on every machine, and whose wheels are jolted now and then.</summary>
[Needs(typeof(Body))]
public abstract class WheeledTruck : Component
{
    /// <summary>Seed for the shared dice, set at the start. Draw the seed from those dice too, or all rounds are alike.</summary>
    public int seed;

    /// <summary>Greatest change of velocity in a physics step, along each axis.</summary>
    public float force = 1;

    /// <summary>Corners of the truck's area, relative to <see cref="startPos"/>. Their height is not used.</summary>
    public Vector3 min, max;

    public Vector3 startPos;

    [ReferenceDebugVariable(updateMode: KZ.DebugTools.DebugVariables.DebugVariableCheckMode.PerFrame)]
    public Vector3 direction;

    public bool outOfBounds;
    public Body[] AttachedWheels = [];
    public float BumpFakeMinTime = 0.5f, BumpFakeMaxTime = 2.5f, BumpFakeForceMin = 1, BumpFakeForceMax = 3;

    protected Transform thisTransform = null!;
    protected Body thisRigidbody = null!;

    float nextBumpFakeTime, currentBumpFakeTime;
    Action? newDirection;

    public static void AlignToVector(Body body, Vector3 alignment, Vector3 target, float stability, float speed) =>
        Wandering.Align(body, alignment, target, stability, speed);

    public void NewDirection()
    {
        (direction, var seconds) = Wandering.Heading(force);
        Later(newDirection ??= NewDirection, seconds);
    }

    protected override void OnStarted()
    {
        Dice.Shared.Reseed(seed);
        (thisTransform, thisRigidbody) = (Transform, Get<Body>()!);
        NewDirection();
    }

    protected void Wander() =>
        Wandering.Push(thisRigidbody, thisTransform.Position, startPos + min, startPos + max, force, direction, ref outOfBounds);

    protected void HandleFakeBump()
    {
        if (AttachedWheels.Length == 0 || (currentBumpFakeTime += Clock.Delta) < nextBumpFakeTime) return;
        Bump(Dice.Shared.Pick(AttachedWheels), Dice.Shared.Range(BumpFakeForceMin, BumpFakeForceMax));
        (currentBumpFakeTime, nextBumpFakeTime) = (0, Dice.Shared.Range(BumpFakeMinTime, BumpFakeMaxTime));
    }

    protected abstract void Bump(Body wheel, float strength);
}
