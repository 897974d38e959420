using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Utils;
using Wire;

/// <summary>Lets a piece bend a few times before it comes off. Its joint gives way for a moment, and holds again in the new pose.</summary>
public sealed class BendableBreakJoint : Component
{
    /// <summary>The seconds after a bend in which the new joint cannot break. The same blow would do that.</summary>
    const float GracePeriod = 0.4f;

    /// <summary>The joint to bend. The default is the first one of the object.</summary>
    public Joint? Joint;

    /// <summary>How often the piece still bends before it breaks off.</summary>
    public int BendsLeft = 2;

    /// <summary>
    /// The seconds for which the joint gives way, and the greatest angle, in degrees, by which the piece turns about its anchor.
    /// </summary>
    public float GiveSeconds = 0.2f, GiveAngle = 22;

    protected override void OnAttached()
    {
        if (Joint == null) Joint = Get<Joint>();
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (!NetworkServer.active || joint != Joint || BendsLeft <= 0) return;
        BendsLeft--;
        // The joint absorbed the whole blow before it broke. This lets the piece go on in the direction of the blow.
        var body = joint.Body!;
        body.Spin = -Maths.Direction(joint.HoldingTorque) * (GiveAngle * Maths.ToRadians / GiveSeconds);
        body.Velocity = Vector3.Cross(body.Spin, body.WorldCentreOfMass - Transform.PointToWorld(joint.Anchor));
        Run(Bend(JointData.CreateInstance(joint)!));
    }

    IEnumerator<Wait> Bend(JointData snapshot)
    {
        var pivot = GameObject.Add<ConfigurableJoint>(ball =>
        {
            ball.Connected = snapshot.connectedBody;
            ball.Anchor = snapshot.anchor;
            ball.ConnectedAnchor = snapshot.connectedAnchor;
            ball.MoveX = ball.MoveY = ball.MoveZ = JointMotion.Locked;
            ball.TurnX = ball.TurnY = ball.TurnZ = JointMotion.Limited;
            ball.TurnXLowest = new JointLimit(-GiveAngle);
            ball.TurnXHighest = ball.TurnYLimit = ball.TurnZLimit = new JointLimit(GiveAngle);
        });
        yield return GiveSeconds;

        // The body on which the piece hung may have been destroyed meanwhile, together with the joint.
        if (pivot == null) yield break;
        pivot.Destroy();
        Joint = JointData.CreateJointFromData(snapshot, GameObject);
        JointLimits.Guard(Joint);
        if (Get<BaseSync>().Live()?._routerFootprint.Live() is PoseSyncRouter router) router.ForceSync();
        Get<BendableJointSyncTrigger>().Live()?.AlertJointRecreated();
        yield return GracePeriod;
        JointLimits.Release(Joint);
    }
}
