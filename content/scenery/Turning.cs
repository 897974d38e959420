namespace KZ.Content;

/// <summary>Turns a piece of scenery evenly: mills, drifting clouds, a train on its ring.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees a second about each of its own axes.</summary>
    public Vector3 Speed { get; set; }

    Quaternion rest;

    protected override void OnStarted() => rest = Transform.LocalRotation;

    protected override void OnFrame() => Transform.LocalRotation = rest * Maths.FromEuler(Speed * (float)(Clock.Now % 3600));
}
