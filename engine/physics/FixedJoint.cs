using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Toybox;

/// <summary>Holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
    BallSocket? socket;
    FixedAngle? angle;

    private protected override BallSocket? Socket => socket;
    private protected override FixedAngle? Weld => angle;

    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation)
    {
        socket = Part<BallSocket>(first, second);
        socket.Initialize(at);
        socket.Softness = 0;
        angle = Part<FixedAngle>(first, second);
        angle.Initialize();
        angle.Softness = 0;
    }

    private protected override void AddLoad(ref Vector3 impulse, ref Vector3 twist)
    {
        impulse += (Vector3)socket!.Impulse;
        twist += (Vector3)angle!.Impulse;
    }
}
