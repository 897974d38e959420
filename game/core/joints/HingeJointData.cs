/*
 * Adds a hinge's axis, spring, motor and limits to the shared settings of JointData: the
 * constructor reads them, and Apply writes them to the new joint.
 */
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
        jointType = JointType.Hinge;
        axis = hinge.Axis;
        useSpring = hinge.UseSpring;
        useMotor = hinge.UseMotor;
        useLimits = hinge.UseLimits;
        spring = hinge.Spring;
        motor = hinge.Motor;
        limits = hinge.Limits;
    }

    private protected override void Apply(Joint joint)
    {
        base.Apply(joint);
        if (joint is not HingeJoint hinge) return;
        hinge.Axis = axis;
        hinge.Spring = spring;
        hinge.Motor = motor;
        hinge.Limits = limits;
        // The switches follow the values they govern, so a spring, motor or limit is turned on
        // only once its settings are in place.
        hinge.UseSpring = useSpring;
        hinge.UseMotor = useMotor;
        hinge.UseLimits = useLimits;
    }
}
