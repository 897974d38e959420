/// <summary>Trigger that accelerates a roller in the direction of its spin, harder with each object that enters.</summary>
public sealed class HotdogMotor : Component
{
    public float forceStep = 0.1f, currentForce;
    public Body targetRigidbody = null!;

    protected override void OnTriggerEntered(Collider other)
    {
        currentForce += forceStep;
        targetRigidbody.TwistLocal(Maths.Direction(targetRigidbody.Spin) * (0.25f * currentForce), PushKind.Velocity);
    }
}
