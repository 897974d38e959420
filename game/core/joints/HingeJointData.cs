namespace Utils;

/// <summary>The snapshot of a hinge.</summary>
public sealed class HingeJointData : JointData
{
    public bool useSpring, useMotor, useLimits;
    public HingeSpring spring;
    public HingeMotor motor;
    public HingeLimits limits;

    internal HingeJointData(HingeJoint hinge)
    {
        (jointType, axis) = (JointType.Hinge, hinge.Axis);
        (useSpring, useMotor, useLimits) = (hinge.UseSpring, hinge.UseMotor, hinge.UseLimits);
        (spring, motor, limits) = (hinge.Spring, hinge.Motor, hinge.Limits);
    }

    private protected override void Apply(Joint joint)
    {
        base.Apply(joint);
        if (joint is not HingeJoint hinge) return;
        (hinge.Axis, hinge.Spring, hinge.Motor, hinge.Limits) = (axis, spring, motor, limits);
        (hinge.UseSpring, hinge.UseMotor, hinge.UseLimits) = (useSpring, useMotor, useLimits);
    }
}
