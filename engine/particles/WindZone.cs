namespace Toybox;

/// <summary>
/// Wind along the object's z. It moves the particles of systems that have <see cref="ParticleSystem.Windage"/>, and no bodies.
/// </summary>
public sealed class WindZone : Component
{
    static readonly List<WindZone> Blowing = [];

    /// <summary>The acceleration in metres per second squared; below 0 it blows the other way.</summary>
    public float Strength;

    /// <summary>The box round the object in which it blows, along the world's axes; null for everywhere.</summary>
    public Vector3? Size;

    /// <summary>The wind of all zones together at a point.</summary>
    public static Vector3 At(Vector3 point)
    {
        var wind = Vector3.Zero;
        foreach (var zone in Blowing)
            if (zone.Size is not { } size || Vector3.LessThanOrEqualAll(Vector3.Abs(point - zone.Transform.Position), size / 2))
                wind += zone.Transform.Forward * zone.Strength;
        return wind;
    }

    protected override void OnEnabled() => Blowing.Add(this);

    protected override void OnDisabled() => Blowing.Remove(this);
}
