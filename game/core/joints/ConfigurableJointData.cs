/*
 * Carries the settings that a configurable joint has beyond those of JointData: a second axis,
 * motion modes, limits, targets and drives. The constructor reads them from a live joint, and
 * JointData.CreateInstance then fills in the shared ones. On the way back, CreateJointFromData
 * adds a new joint and passes Apply to it, which writes both groups. A new setting needs a field,
 * a line in the constructor and a line in Apply; without the last, it is saved but never restored.
 */
namespace Utils;

/// <summary>The snapshot of a configurable joint. Each limit includes its spring.</summary>
public sealed class ConfigurableJointData : JointData
{
    public Vector3 secondaryAxis;
    public JointMotion xMotion, yMotion, zMotion, angularXMotion, angularYMotion, angularZMotion;
    public JointLimit linearLimit, lowAngularXLimit, highAngularXLimit, angularYLimit, angularZLimit;
    public Vector3 targetPosition, targetVelocity, targetAngularVelocity;
    public Quaternion targetRotation;
    public JointDrive xDrive, yDrive, zDrive, slerpDrive;

    /// <summary>
    /// Sets jointType because its default is Fixed, and CreateJointFromData chooses the component
    /// to add by this value alone.
    /// </summary>
    internal ConfigurableJointData(ConfigurableJoint from)
    {
        jointType = JointType.Configurable;
        axis = from.Axis;
        secondaryAxis = from.SecondAxis;
        xMotion = from.MoveX;
        yMotion = from.MoveY;
        zMotion = from.MoveZ;
        angularXMotion = from.TurnX;
        angularYMotion = from.TurnY;
        angularZMotion = from.TurnZ;
        linearLimit = from.MoveLimit;
        lowAngularXLimit = from.TurnXLowest;
        highAngularXLimit = from.TurnXHighest;
        (angularYLimit, angularZLimit) = (from.TurnYLimit, from.TurnZLimit);
        (targetPosition, targetVelocity) = (from.TargetPosition, from.TargetVelocity);
        (targetRotation, targetAngularVelocity) = (from.TargetRotation, from.TargetSpin);
        xDrive = from.DriveX;
        yDrive = from.DriveY;
        zDrive = from.DriveZ;
        slerpDrive = from.TurnDrive;
    }

    private protected override void Apply(Joint joint)
    {
        base.Apply(joint);
        // The shared settings are already written here. A joint of another type, possible when
        // jointType was changed after the snapshot, keeps just those.
        if (joint is not ConfigurableJoint to) return;
        (to.Axis, to.SecondAxis) = (axis, secondaryAxis);
        to.MoveX = xMotion;
        to.MoveY = yMotion;
        to.MoveZ = zMotion;
        to.TurnX = angularXMotion;
        to.TurnY = angularYMotion;
        to.TurnZ = angularZMotion;
        to.MoveLimit = linearLimit;
        to.TurnXLowest = lowAngularXLimit;
        to.TurnXHighest = highAngularXLimit;
        (to.TurnYLimit, to.TurnZLimit) = (angularYLimit, angularZLimit);
        (to.TargetPosition, to.TargetVelocity) = (targetPosition, targetVelocity);
        (to.TargetRotation, to.TargetSpin) = (targetRotation, targetAngularVelocity);
        to.DriveX = xDrive;
        to.DriveY = yDrive;
        to.DriveZ = zDrive;
        to.TurnDrive = slerpDrive;
    }
}
