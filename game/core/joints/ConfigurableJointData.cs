namespace Utils;

/// <summary>The snapshot of a configurable joint. Each limit holds its own spring.</summary>
public sealed class ConfigurableJointData : JointData
{
    public Vector3 secondaryAxis;
    public JointMotion xMotion, yMotion, zMotion, angularXMotion, angularYMotion, angularZMotion;
    public JointLimit linearLimit, lowAngularXLimit, highAngularXLimit, angularYLimit, angularZLimit;
    public Vector3 targetPosition, targetVelocity, targetAngularVelocity;
    public Quaternion targetRotation;
    public JointDrive xDrive, yDrive, zDrive, slerpDrive;

    internal ConfigurableJointData(ConfigurableJoint from)
    {
        (jointType, axis, secondaryAxis) = (JointType.Configurable, from.Axis, from.SecondAxis);
        (xMotion, yMotion, zMotion) = (from.MoveX, from.MoveY, from.MoveZ);
        (angularXMotion, angularYMotion, angularZMotion) = (from.TurnX, from.TurnY, from.TurnZ);
        (linearLimit, lowAngularXLimit, highAngularXLimit) = (from.MoveLimit, from.TurnXLowest, from.TurnXHighest);
        (angularYLimit, angularZLimit) = (from.TurnYLimit, from.TurnZLimit);
        (targetPosition, targetVelocity) = (from.TargetPosition, from.TargetVelocity);
        (targetRotation, targetAngularVelocity) = (from.TargetRotation, from.TargetSpin);
        (xDrive, yDrive, zDrive, slerpDrive) = (from.DriveX, from.DriveY, from.DriveZ, from.TurnDrive);
    }

    private protected override void Apply(Joint joint)
    {
        base.Apply(joint);
        if (joint is not ConfigurableJoint to) return;
        (to.Axis, to.SecondAxis) = (axis, secondaryAxis);
        (to.MoveX, to.MoveY, to.MoveZ) = (xMotion, yMotion, zMotion);
        (to.TurnX, to.TurnY, to.TurnZ) = (angularXMotion, angularYMotion, angularZMotion);
        (to.MoveLimit, to.TurnXLowest, to.TurnXHighest) = (linearLimit, lowAngularXLimit, highAngularXLimit);
        (to.TurnYLimit, to.TurnZLimit) = (angularYLimit, angularZLimit);
        (to.TargetPosition, to.TargetVelocity) = (targetPosition, targetVelocity);
        (to.TargetRotation, to.TargetSpin) = (targetRotation, targetAngularVelocity);
        (to.DriveX, to.DriveY, to.DriveZ, to.TurnDrive) = (xDrive, yDrive, zDrive, slerpDrive);
    }
}
