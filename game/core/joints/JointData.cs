/*
 * Copies a joint in two steps: CreateInstance reads a live joint into a snapshot, and
 * CreateJointFromData adds a joint of the same type to an object and fills it. This class holds
 * the settings that all three types share and serves as the whole snapshot of a fixed joint; the
 * hinge and configurable snapshots derive from it. CreateInstance copies the shared settings
 * itself, after the subclass constructor has read the special ones. Apply mirrors this, with the
 * overrides calling the base first.
 */
namespace Utils;

/// <summary>A snapshot of a joint's settings, from which a joint of the same type can be created.</summary>
public class JointData
{
    public enum JointType { Fixed, Hinge, Configurable }

    /// <summary>
    /// Fixed is the enum's zero value, so the plain JointData made for a FixedJoint is right
    /// without setting it.
    /// </summary>
    public JointType jointType;
    public Body? connectedBody;
    /// <summary>
    /// The axis is the one field here that neither CreateInstance nor the base Apply touches; the
    /// subclasses read and write it. A fixed joint's snapshot therefore keeps UnitX, which has no
    /// effect.
    /// </summary>
    public Vector3 axis = Vector3.UnitX, anchor, connectedAnchor;
    public bool autoConfigureConnectedAnchor = true;
    public float breakForce = float.PositiveInfinity, breakTorque = float.PositiveInfinity;
    public bool enableCollision;
    public float projectionDistance = float.PositiveInfinity, projectionAngle = float.PositiveInfinity;

    /// <summary>Takes the snapshot of a joint; null for null.</summary>
    public static JointData? CreateInstance(Joint? oldJoint)
    {
        if (oldJoint == null) return null;
        var data = oldJoint switch
        {
            FixedJoint => new JointData(),
            HingeJoint hinge => new HingeJointData(hinge),
            ConfigurableJoint configurable => new ConfigurableJointData(configurable),
            _ => throw Unknown(oldJoint),
        };
        // A shared setting needs a line both here and in the base Apply, or it is lost in the
        // copy.
        data.connectedBody = oldJoint.Connected;
        data.anchor = oldJoint.Anchor;
        data.connectedAnchor = oldJoint.ConnectedAnchor;
        data.autoConfigureConnectedAnchor = oldJoint.AutoAnchor;
        data.enableCollision = oldJoint.Collides;
        (data.breakForce, data.breakTorque) = (oldJoint.BreakForce, oldJoint.BreakTorque);
        (data.projectionDistance, data.projectionAngle) = (oldJoint.ProjectionDistance, oldJoint.ProjectionAngle);
        return data;
    }

    /// <summary>Adds a joint with the snapshot's settings. Its angles are measured from the object's current pose.</summary>
    public static Joint CreateJointFromData(JointData jointData, GameObject gameObject) => jointData.jointType switch
    {
        JointType.Fixed => gameObject.Add<FixedJoint>(jointData.Apply),
        JointType.Hinge => gameObject.Add<HingeJoint>(jointData.Apply),
        JointType.Configurable => gameObject.Add<ConfigurableJoint>(jointData.Apply),
        _ => throw new ArgumentOutOfRangeException(nameof(jointData)),
    };

    /// <summary>Always returns null. Use <see cref="ComponentUtils.AddComponent"/> to copy a joint.</summary>
    public static Joint? CreateJointFromOtherJoint(Joint joint, GameObject gameObject) => null;

    /// <summary>
    /// CreateJointFromData passes this as a delegate, which still runs the override of the
    /// snapshot's own class.
    /// </summary>
    private protected virtual void Apply(Joint joint)
    {
        joint.Connected = connectedBody;
        joint.Anchor = anchor;
        joint.ConnectedAnchor = connectedAnchor;
        joint.AutoAnchor = autoConfigureConnectedAnchor;
        joint.Collides = enableCollision;
        (joint.BreakForce, joint.BreakTorque) = (breakForce, breakTorque);
        (joint.ProjectionDistance, joint.ProjectionAngle) = (projectionDistance, projectionAngle);
    }

    /// <summary>
    /// Logs the type's name and returns the exception instead of throwing it, so that the switch
    /// arm can use it in a throw expression.
    /// </summary>
    static ArgumentOutOfRangeException Unknown(Joint oldJoint)
    {
        Log.Error("Type of joint not recognised:" + oldJoint.GetType().Name);
        return new ArgumentOutOfRangeException(nameof(oldJoint));
    }
}
