/// <summary>A trigger that kicks a roller on in the way it spins, harder with each thing that passes.</summary>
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
