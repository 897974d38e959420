namespace KZ.Content;

/// <summary>Rotates a piece of scenery at a constant speed: sails, drifting clouds, whatever swims in a ring.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees a second about each of the object's own axes.</summary>
    public Vector3 Speed { get; set; }

    Quaternion rest;
    Vector3 turned;

    protected override void OnStarted() => rest = Transform.LocalRotation;

    protected override void OnFrame()
    {
        turned += Speed * Clock.Delta;
        Transform.LocalRotation = rest * Maths.FromEuler(turned);
    }
}
