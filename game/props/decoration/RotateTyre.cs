/// <summary>Spins a wheel about its z axis.</summary>
public sealed class RotateTyre : Component
{
    /// <summary>Speed in degrees a second.</summary>
    public float speed = 1000;

    protected override void OnFrame() => Transform.LocalEulerAngles += new Vector3(0, 0, speed * Clock.Delta);
}
