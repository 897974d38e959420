using Jitter2.Dynamics;

namespace Toybox;

/// <summary>The range of a hinge, in degrees from its pose at the start.</summary>
public readonly record struct HingeLimits(float Lowest, float Highest);

/// <summary>Turns a hinge towards an angle in degrees, with newton metres per radian and per radian a second.</summary>
/// <remarks>It counts whole turns, like a coil: from 170 to -170 degrees it turns back through 0.</remarks>
public readonly record struct HingeSpring(float Spring, float Damper, float Target = 0);

/// <summary>Turns a hinge at degrees per second with a limited torque; a motor that spins freely never brakes.</summary>
public readonly record struct HingeMotor(float Speed, float Torque, bool SpinsFreely = false);

/// <summary>Lets the body turn about one axis, like a door.</summary>
public sealed class HingeJoint : Joint
{
    [Authored] Vector3 axis = Vector3.UnitX;
    [Authored] HingeLimits limits;
    [Authored] HingeSpring spring;
    [Authored] HingeMotor motor;
    [Authored] bool useLimits, useSpring, useMotor;

    /// <summary>The angle in radians, which goes on beyond half a turn while the spring or the limits need that.</summary>
    float unwrapped;

    /// <summary>The axis in the own object's space.</summary>
    public Vector3 Axis { get => axis; set => Set(ref axis, value, Maths.IsFinite(value) && value != Vector3.Zero); }

    /// <summary>The angle of the hinge from its pose at the start, in degrees from -180 to 180.</summary>
    public float Angle
    {
        get
        {
            var turned = Turned;
            var along = Vector3.Dot(new Vector3(turned.X, turned.Y, turned.Z), Vector3.Normalize(axis));
            return MathF.IEEERemainder(2 * MathF.Atan2(along, turned.W) * Maths.ToDegrees, 360);
        }
    }

    /// <summary>The speed of the hinge in degrees per second.</summary>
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
        set => SetTarget(ref limits, value, float.IsFinite(value.Lowest + value.Highest) && value.Lowest <= value.Highest);
    }

    public HingeSpring Spring
    {
        get => spring;
        set => SetTarget(ref spring, value, float.IsFinite(value.Target) && value is { Spring: >= 0, Damper: >= 0 });
    }

    public HingeMotor Motor { get => motor; set => SetTarget(ref motor, value, float.IsFinite(value.Speed) && value.Torque >= 0); }

    /// <summary>Whether the limits apply; without them the hinge turns all the way round.</summary>
    public bool UseLimits { get => useLimits; set => Set(ref useLimits, value); }

    public bool UseSpring { get => useSpring; set => Set(ref useSpring, value); }

    public bool UseMotor { get => useMotor; set => Set(ref useMotor, value); }

    internal override bool Machinery => true;

    /// <summary>Two rows hold the axis; those of limits, spring and motor follow if they are used.</summary>
    private protected override int TurnRows => 2 + (useLimits ? 1 : 0) + (useSpring ? 1 : 0) + (useMotor ? 1 : 0);

    private protected override bool CountsAsLoad(int turnRow) => turnRow < (useLimits ? 3 : 2);

    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation) =>
        AddSocket(first, second, at);

    internal override void BeforeStep()
    {
        if ((useMotor && motor is { Speed: not 0, Torque: > 0 }) || (useSpring && Creeps)) Wake();
    }

    private protected override void FillTurnRows(Span<JointRow> turns, Quaternion unstrained, Quaternion own, in RowScale scale)
    {
        var local = Vector3.Normalize(axis);
        var about = Vector3.Transform(local, unstrained);
        var side = Vector3.Normalize(Vector3.Cross(local, MathF.Abs(local.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var across = Vector3.Transform(side, unstrained);
        var tilt = Socket.Limited(Vector3.Cross(about, Vector3.Transform(local, own)) * scale.Correction);
        turns[0].Turn(across, Vector3.Dot(tilt, across), scale.TurnSoftness);
        across = Vector3.Cross(about, across);
        turns[1].Turn(across, Vector3.Dot(tilt, across), scale.TurnSoftness);

        var angle = Angle * Maths.ToRadians;
        var turn = MathF.IEEERemainder(angle - unwrapped, MathF.Tau);
        // A jump means that a body was teleported: the count of turns begins again.
        var follows = (useLimits || useSpring) && MathF.Abs(turn) < MathF.PI / 2;
        unwrapped = follows ? angle + MathF.Round((unwrapped + turn - angle) / MathF.Tau) * MathF.Tau : angle;

        var next = 2;
        if (useLimits) FillLimit(ref turns[next++], about, scale);
        if (useSpring) FillSpring(ref turns[next++], about, scale);
        if (useMotor) FillMotor(ref turns[next], about, scale);
    }

    /// <summary>Lets the hinge turn up to the nearer limit within a substep, and no further.</summary>
    void FillLimit(ref JointRow row, Vector3 about, in RowScale scale)
    {
        var below = unwrapped - limits.Lowest * Maths.ToRadians;
        var above = limits.Highest * Maths.ToRadians - unwrapped;
        if (limits.Lowest == limits.Highest)
        {
            row.Turn(about, below * scale.Correction, scale.TurnSoftness);
            return;
        }
        var room = Math.Min(below, above);
        var bias = room > 0 ? room / scale.Substep : Math.Max(room * scale.Correction, -Socket.FastestCorrection);
        row.Turn(below < above ? about : -about, bias, scale.TurnSoftness, least: 0);
    }

    void FillSpring(ref JointRow row, Vector3 about, in RowScale scale)
    {
        const float stiffest = 1e12f;
        var strength = Math.Min(spring.Spring, stiffest);
        var resistance = Math.Max(Math.Min(spring.Damper, stiffest) + scale.Substep * strength, 1e-9f);
        row.Turn(about, (unwrapped - spring.Target * Maths.ToRadians) * strength / resistance, 1 / (scale.Substep * resistance));
    }

    void FillMotor(ref JointRow row, Vector3 about, in RowScale scale)
    {
        var most = motor.Torque * scale.Substep;
        var backward = !motor.SpinsFreely || motor.Speed < 0;
        var forward = !motor.SpinsFreely || motor.Speed > 0;
        row.Turn(about, -motor.Speed * Maths.ToRadians, scale.TurnSoftness * 0.01f, backward ? -most : 0, forward ? most : 0);
    }
}
