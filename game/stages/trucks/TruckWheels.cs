/// <summary>
/// Spins the meshes of two wheels. They face away from each other, so they turn in opposite directions about their own z axes.
/// </summary>
public sealed class TruckWheels : Component
{
    public Transform? leftWheel, rightWheel;

    /// <summary>Speed in degrees a second.</summary>
    public float speed;

    protected override void OnFrame()
    {
        Turn(leftWheel, speed * Clock.Delta);
        Turn(rightWheel, -speed * Clock.Delta);
    }

    static void Turn(Transform? wheel, float degrees)
    {
        if (wheel != null) wheel.LocalRotation = Quaternion.Normalize(wheel.LocalRotation * Maths.AxisAngle(Vector3.UnitZ, degrees));
    }
}
