/// <summary>Turns its object steadily about its own z.</summary>
public sealed class Fan_rotation : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed = 1;

    protected override void OnFrame() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(0, 0, Clock.Delta * speed));
}
