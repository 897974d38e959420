/// <summary>Moves a kinematic body smoothly towards a target point, which controls can shift within a box.</summary>
[Needs(typeof(Body))]
public sealed class MoveGondola : Component
{
    /// <summary>Share of the remaining distance that the body covers in each physics step.</summary>
    public float speed;

    /// <summary>Offset from the body's start to the middle of the box.</summary>
    public Vector3 startPositionOffset;

    /// <summary>Half the size of the box.</summary>
    public float maxOffsetX, maxOffsetY, maxOffsetZ;

    Vector3 startPosition, targetPosition;
    Body thisRigidbody = null!;

    public void MoveX(float amount) => Nudge(0, amount);
    public void MoveY(float amount) => Nudge(1, amount);
    public void MoveZ(float amount) => Nudge(2, amount);
    public void Stop() => targetPosition = thisRigidbody.Position;

    protected override void OnAttached() => thisRigidbody = Get<Body>()!;

    protected override void OnStarted()
    {
        startPosition = thisRigidbody.Position + startPositionOffset;
        targetPosition = InBox(thisRigidbody.Position);
    }

    protected override void OnStep() => thisRigidbody.MoveTo(Vector3.Lerp(thisRigidbody.Position, targetPosition, Math.Clamp(speed, 0, 1)));

    void Nudge(int axis, float amount)
    {
        targetPosition[axis] += amount;
        targetPosition[axis] = InBox(targetPosition)[axis];
    }

    Vector3 InBox(Vector3 point)
    {
        var half = new Vector3(maxOffsetX, maxOffsetY, maxOffsetZ);
        return Vector3.Clamp(point, startPosition - half, startPosition + half);
    }
}
