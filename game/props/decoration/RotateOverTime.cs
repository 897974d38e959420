/// <summary>Rotates its object at a constant speed about its own axes.</summary>
public sealed class RotateOverTime : Component
{
    /// <summary>Pauses the rotation while there is no network session.</summary>
    public bool stopIfNoNetwork;

    public bool rotate = true;

    /// <summary>Speed in degrees a second.</summary>
    public Vector3 rotationSpeed;

    protected override void OnFrame()
    {
        if (!rotate || stopIfNoNetwork && !Wire.NetworkServer.active && !Wire.NetworkClient.active) return;
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(rotationSpeed * Clock.Delta));
    }
}
