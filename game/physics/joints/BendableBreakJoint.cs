using Skein.StateSync;
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Utils;
using Wire;

/// <summary>Makes a piece bend before it comes off: its joint gives for a moment and holds again in the new pose.</summary>
public sealed class BendableBreakJoint : Component
{
    /// <summary>The blow that bent it must not break the new joint too.</summary>
    const float Respite = 0.4f;

    /// <summary>The object's first joint, unless another is named.</summary>
    public Joint? Joint;

    /// <summary>How often it still bends; the break after that is for good.</summary>
    public int BendsLeft = 2;

    /// <summary>For so many seconds, and by so many degrees at most, it turns about the joint's anchor.</summary>
    public float GiveSeconds = 0.2f, GiveAngle = 22;

    protected override void OnAttached()
    {
        if (Joint == null) Joint = Get<Joint>();
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (!NetworkServer.active || joint != Joint || BendsLeft <= 0) return;
        BendsLeft--;
        // The joint has swallowed the whole blow before it broke: the piece goes on the way that it was pushed.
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

        // It has gone with the body on which the piece hung.
        if (pivot == null) yield break;
        pivot.Destroy();
        Joint = JointData.CreateJointFromData(snapshot, GameObject);
        JointLimits.Guard(Joint);
        if (Get<BaseSync>().Live()?._routerFootprint.Live() is PoseSyncRouter router) router.ForceSync();
        Get<BendableJointSyncTrigger>().Live()?.AlertJointRecreated();
        yield return Respite;
        JointLimits.Release(Joint);
    }
}
