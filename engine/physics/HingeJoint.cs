using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>How far a hinge opens, in degrees from its pose at the start.</summary>
public readonly record struct HingeLimits(float Lowest, float Highest);

/// <summary>Pulls a hinge towards an angle in degrees, with newton metres per radian and per radian a second.</summary>
public readonly record struct HingeSpring(float Spring, float Damper, float Target = 0);

/// <summary>Turns a hinge at degrees per second with a strongest torque; one that spins freely never brakes.</summary>
public readonly record struct HingeMotor(float Speed, float Torque, bool SpinsFreely = false);

/// <summary>Lets the body turn about one axis, like a door.</summary>
public sealed class HingeJoint : Joint
{
    [Authored] Vector3 axis = Vector3.UnitX;
    [Authored] HingeLimits limits;
    [Authored] HingeSpring spring;
    [Authored] HingeMotor motor;
    [Authored] bool useLimits, useSpring, useMotor;

    Socket? socket;
    HingeAngle? hinge;
    TwistServo? servo;
    AngularMotor? engine;

    /// <summary>The axis in the own object's space.</summary>
    public Vector3 Axis { get => axis; set => Set(ref axis, value, Maths.IsFinite(value) && value != Vector3.Zero); }

    /// <summary>How far the hinge stands open, in degrees from -180 to 180.</summary>
    public float Angle
    {
        get
        {
            var turned = Turned;
            var along = Vector3.Dot(new Vector3(turned.X, turned.Y, turned.Z), Vector3.Normalize(axis));
            return MathF.IEEERemainder(2 * MathF.Atan2(along, turned.W) * Maths.ToDegrees, 360);
        }
    }

    /// <summary>How fast the hinge turns, in degrees per second.</summary>
    public float Speed
    {
        get
        {
            var about = Transform.DirectionToWorld(Vector3.Normalize(axis));
            var (own, other) = (Body, Connected);
            var spin = own != null ? own.Spin : Vector3.Zero;
            if (other != null) spin -= other.Spin;
            return Vector3.Dot(spin, about) * Maths.ToDegrees;
        }
    }

    public HingeLimits Limits
    {
        get => limits;
        set => Set(ref limits, value, float.IsFinite(value.Lowest + value.Highest) && value.Lowest <= value.Highest);
    }

    public HingeSpring Spring { get => spring; set => Set(ref spring, value, float.IsFinite(value.Target) && value is { Spring: >= 0, Damper: >= 0 }); }

    public HingeMotor Motor { get => motor; set => Set(ref motor, value, float.IsFinite(value.Speed) && value.Torque >= 0); }

    /// <summary>Whether the limits hold; without them the hinge turns all the way round.</summary>
    public bool UseLimits { get => useLimits; set => Set(ref useLimits, value); }

    public bool UseSpring { get => useSpring; set => Set(ref useSpring, value); }

    public bool UseMotor { get => useMotor; set => Set(ref useMotor, value); }

    private protected override Socket? Holder => socket;

    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation)
    {
        var about = Vector3.Transform(Vector3.Normalize(axis), rotation);
        socket = Part<Socket>(first, second);
        socket.Initialize(at);
        hinge = Part<HingeAngle>(first, second);
        var range = AngularLimit.FromDegree(Math.Max(limits.Lowest, -180), Math.Min(limits.Highest, 180));
        hinge.Initialize(about, useLimits ? range : AngularLimit.Full);
        hinge.Softness = 0;
        hinge.LimitSoftness = 0;

        servo = null;
        if (useSpring)
        {
            servo = Part<TwistServo>(first, second);
            servo.Initialize(about, JAngle.FromDegree(Math.Clamp(spring.Target, -180, 180)));
            (servo.Softness, servo.Bias) = Springs.Tune(spring.Spring, spring.Damper);
            servo.MaximumTorque = float.PositiveInfinity;
        }
        engine = null;
        if (useMotor)
        {
            engine = Part<AngularMotor>(first, second);
            engine.Initialize(about);
            engine.TargetVelocity = motor.Speed * Maths.ToRadians;
            engine.MaximumTorque = motor.Torque;
        }
    }

    internal override void Steer()
    {
        if (engine is null || !motor.SpinsFreely) return;
        engine.MaximumTorque = Speed * MathF.Sign(motor.Speed) > MathF.Abs(motor.Speed) ? 0 : motor.Torque;
    }

    private protected override void AddLoad(ref Vector3 impulse, ref Vector3 twist)
    {
        impulse += socket!.Impulse;
        twist += (Vector3)hinge!.Impulse;
    }
}
