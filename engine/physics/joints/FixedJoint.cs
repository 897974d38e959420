using Jitter2.Dynamics;

namespace Toybox;

/// <summary>A weld: holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation)
    {
        AddSocket(first, second, at);
        AddWeld(first, second);
    }
}
