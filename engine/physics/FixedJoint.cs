/*
 * Joins two bodies with a socket, which holds them together at one point, and a fixed angle, which
 * stops them from turning against each other. Build has to run before AddLoad, which reads the
 * impulses of both.
 */
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Toybox;

/// <summary>Holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
    Socket? socket;
    FixedAngle? angle;

    private protected override Socket? Holder => socket;
    private protected override FixedAngle? Weld => angle;

    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation)
    {
        socket = Part<Socket>(first, second);
        socket.Initialize(at);
        angle = Part<FixedAngle>(first, second);
        angle.Initialize();
        angle.Softness = 0;
    }

    private protected override void AddLoad(ref Vector3 impulse, ref Vector3 twist)
    {
        impulse += socket!.Impulse;
        twist += (Vector3)angle!.Impulse;
    }
}
