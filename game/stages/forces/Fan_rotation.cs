/// <summary>Rotates its object at a constant speed about its own z axis.</summary>
public sealed class Fan_rotation : Component
{
    /// <summary>Speed in degrees a second.</summary>
    public float speed = 1;

    protected override void OnFrame() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(0, 0, Clock.Delta * speed));
}
