namespace KZ.Game.Tool;

public enum PhysicsVolumeOverlap { Sphere, Box, Capsule }

/// <summary>Settings of a volume that acts on bodies, without behaviour of its own.</summary>
public class PhysicsVolumeBase : Component
{
    public PhysicsVolumeOverlap overlapType;
    public int TestMask;
    public float SphereRadius;
    public Vector3 Extents, point1, point2;
    public float CapsuleRadius;
    public Body[] rigidbodies = [];

    /// <summary>Number of bodies found: always none.</summary>
    public virtual int CastArea() => 0;

    public virtual void TriggerEffect() { }
}
