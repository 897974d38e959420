using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Toybox;

/// <summary>Whether a joint holds, limits or frees its body along or about one axis.</summary>
public enum JointMotion { Locked, Limited, Free }

/// <summary>The limit of a joint along or about an axis, in metres or degrees; with a spring it is soft.</summary>
public readonly record struct JointLimit(float Limit, float Spring = 0, float Damper = 0);

/// <summary>
/// A spring and damper that pull a joint to its target, in newtons per metre and per metre a second, or newton metres per radian.
/// </summary>
public readonly record struct JointDrive(float Spring, float Damper = 0, float Force = float.PositiveInfinity);

/// <summary>A joint whose six axes are each locked, limited or free, with drives towards a position, a rotation or a velocity.</summary>
/// <remarks>
/// Positions and rotations are relative to the start, along <see cref="Axis"/>, <see cref="SecondAxis"/> and across both.
/// </remarks>
public sealed class ConfigurableJoint : Joint
{
    [Authored] Vector3 axis = Vector3.UnitX, secondAxis = Vector3.UnitY;
    [Authored] JointMotion moveX = JointMotion.Free, moveY = JointMotion.Free, moveZ = JointMotion.Free;
    [Authored] JointMotion turnX = JointMotion.Free, turnY = JointMotion.Free, turnZ = JointMotion.Free;
    [Authored] JointLimit moveLimit, turnXLowest, turnXHighest, turnYLimit, turnZLimit;
    [Authored] JointDrive driveX, driveY, driveZ, turnDrive;
    [Authored] Vector3 targetPosition, targetVelocity, targetSpin;
    [Authored] Quaternion targetRotation = Quaternion.Identity;

    /// <summary>
    /// The furthest goal of a turn in radians. A servo turns the short way round, so a goal must stay within half a turn.
    /// </summary>
    const float FarthestTurn = 2.5f;

    DistanceLimit? tether;
    HingeAngle? hinge;
    TwistAngle? twist;
    EllipticalConeLimit? swing;
    ConeLimit? upright, cone;
    AngularServo? turner;
    readonly PointOnPlane?[] planes = new PointOnPlane?[3];
    readonly LinearAxisServo?[] servos = new LinearAxisServo?[3];
    readonly Vector3[] axes = new Vector3[3];
    Quaternion frame, start;

    /// <summary>The first axis, in the own object's space.</summary>
    public Vector3 Axis { get => axis; set => Set(ref axis, value, Maths.IsFinite(value) && value != Vector3.Zero); }

    /// <summary>Any direction in the plane of the first and second axis, in the own object's space.</summary>
    public Vector3 SecondAxis { get => secondAxis; set => Set(ref secondAxis, value, Maths.IsFinite(value)); }

    public JointMotion MoveX { get => moveX; set => Set(ref moveX, value); }
    public JointMotion MoveY { get => moveY; set => Set(ref moveY, value); }
    public JointMotion MoveZ { get => moveZ; set => Set(ref moveZ, value); }
    public JointMotion TurnX { get => turnX; set => Set(ref turnX, value); }
    public JointMotion TurnY { get => turnY; set => Set(ref turnY, value); }
    public JointMotion TurnZ { get => turnZ; set => Set(ref turnZ, value); }

    /// <summary>How far the body may go to both sides along each limited axis.</summary>
    public JointLimit MoveLimit { get => moveLimit; set => Set(ref moveLimit, value, value.Limit >= 0); }

    /// <summary>The range about the first axis, in degrees from the start. One spring serves both ends: that of the highest.</summary>
    public JointLimit TurnXLowest { get => turnXLowest; set => Set(ref turnXLowest, value, float.IsFinite(value.Limit)); }
    public JointLimit TurnXHighest { get => turnXHighest; set => Set(ref turnXHighest, value, float.IsFinite(value.Limit)); }

    /// <summary>The limit of the swing about the second and third axis, to both sides, in degrees; one spring serves both.</summary>
    public JointLimit TurnYLimit { get => turnYLimit; set => Set(ref turnYLimit, value, value.Limit >= 0); }
    public JointLimit TurnZLimit { get => turnZLimit; set => Set(ref turnZLimit, value, value.Limit >= 0); }

    public JointDrive DriveX { get => driveX; set => Set(ref driveX, value, Sound(value)); }
    public JointDrive DriveY { get => driveY; set => Set(ref driveY, value, Sound(value)); }
    public JointDrive DriveZ { get => driveZ; set => Set(ref driveZ, value, Sound(value)); }

    /// <summary>Turns the body towards the target rotation and spin.</summary>
    public JointDrive TurnDrive { get => turnDrive; set => Set(ref turnDrive, value, Sound(value)); }

    /// <summary>The position to which the drives pull the body, relative to the start.</summary>
    public Vector3 TargetPosition { get => targetPosition; set => SetTarget(ref targetPosition, value, Maths.IsFinite(value)); }

    public Vector3 TargetVelocity { get => targetVelocity; set => SetTarget(ref targetVelocity, value, Maths.IsFinite(value)); }

    /// <summary>The rotation to which the drive turns the body, relative to the start. It need not be normalised.</summary>
    public Quaternion TargetRotation
    {
        get => targetRotation;
        set => SetTarget(ref targetRotation, value, Maths.IsFinite(value) && value.LengthSquared() > 0);
    }

    public Vector3 TargetSpin { get => targetSpin; set => SetTarget(ref targetSpin, value, Maths.IsFinite(value)); }

    private protected override void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation)
    {
        var x = Vector3.Normalize(axis);
        var z = Maths.Direction(Vector3.Cross(x, secondAxis));
        if (z == Vector3.Zero) z = Maths.Direction(Vector3.Cross(x, MathF.Abs(x.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var y = Vector3.Cross(z, x);
        axes[0] = Vector3.Transform(x, rotation);
        axes[1] = Vector3.Transform(y, rotation);
        axes[2] = Vector3.Transform(z, rotation);

        BuildMoves(first, second, at);
        BuildTurns(first, second);

        servos.AsSpan().Clear();
        for (var i = 0; i < 3; i++)
        {
            if (!Drives(DriveOf(i))) continue;
            var servo = servos[i] = AddConstraint<LinearAxisServo>(first, second);
            servo.Initialize(axes[i], at, at, 0);
            (servo.Softness, servo.Bias) = Springs.Tune(Pull(DriveOf(i)), DriveOf(i).Damper);
            servo.MaximumForce = DriveOf(i).Force;
        }

        turner = null;
        if (Drives(turnDrive))
        {
            frame = Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
            start = Quaternion.Conjugate(first.Orientation.FromSolver()) * rotation;
            turner = AddConstraint<AngularServo>(first, second);
            turner.Initialize();
            turner.MaximumTorque = turnDrive.Force;
        }
        BeforeStep();
    }

    JointDrive DriveOf(int index) => index == 0 ? driveX : index == 1 ? driveY : driveZ;

    static bool Sound(JointDrive drive) =>
        drive is { Spring: >= 0, Damper: >= 0, Force: >= 0 } && float.IsFinite(drive.Spring + drive.Damper);

    static bool Drives(JointDrive drive) => drive.Spring > 0 || drive.Damper > 0;

    // The solver's servos know positions but no velocities. A spring towards a position ahead acts like a damper towards a
    // velocity. Without a spring the drive gets a weak one, whose goal moves along with the body.
    static float Pull(JointDrive drive) => drive.Spring > 0 ? drive.Spring : drive.Damper * 0.1f;

    float TurnPull => turnDrive.Spring > 0 ? turnDrive.Spring : turnDrive.Damper * Math.Max(3, targetSpin.Length());

    /// <summary>The time by which the goal lies ahead, in seconds of the target velocity.</summary>
    /// <remarks>
    /// A goal that moves along is set only once a step: the body catches up during the substeps, and the weak spring damps it too.
    /// </remarks>
    static float Lead(JointDrive drive, float pull) => drive.Damper / pull + (drive.Spring > 0 ? 0 : (Clock.Step + Physics.Substep) / 2);

    /// <summary>Sets the goals of the servos.</summary>
    internal override void BeforeStep()
    {
        if (Constraints.Count == 0) return;
        for (var i = 0; i < 3; i++)
        {
            if (servos[i] is not { } servo) continue;
            var drive = DriveOf(i);
            if (targetVelocity[i] != 0 || Creeps) Wake();
            servo.TargetPosition = (drive.Spring > 0 ? targetPosition[i] : servo.Position) + targetVelocity[i] * Lead(drive, Pull(drive));
        }
        if (turner is null) return;
        if (targetSpin != Vector3.Zero || Creeps) Wake();
        (turner.Softness, turner.Bias) = Springs.Tune(TurnPull, turnDrive.Damper);
        // This servo counts half angles.
        turner.Bias *= 2;
        var goal = turnDrive.Spring > 0
            ? start * frame * Quaternion.Normalize(targetRotation) * Quaternion.Conjugate(frame)
            : Quaternion.Conjugate(turner.Body1.Orientation.FromSolver()) * turner.Body2.Orientation.FromSolver();
        var ahead = Vector3.Transform(targetSpin, frame) * Lead(turnDrive, TurnPull);
        var angle = Math.Min(ahead.Length(), FarthestTurn);
        if (angle > 0) goal *= Quaternion.CreateFromAxisAngle(Vector3.Normalize(ahead), angle);
        goal = Quaternion.Normalize(goal);
        turner.TargetRelativeOrientation = goal.ToSolver();
    }

    void BuildMoves(RigidBody first, RigidBody second, Vector3 at)
    {
        tether = null;
        planes.AsSpan().Clear();
        if (moveX == JointMotion.Locked && moveY == JointMotion.Locked && moveZ == JointMotion.Locked)
        {
            AddSocket(first, second, at);
            return;
        }
        if (moveX == JointMotion.Limited && moveY == JointMotion.Limited && moveZ == JointMotion.Limited)
        {
            // The body moves freely within a sphere, as on a rope.
            tether = AddConstraint<DistanceLimit>(first, second);
            tether.Initialize(at, at, LinearLimit.FromMinMax(-1, moveLimit.Limit));
            tether.Softness = 0;
            if (moveLimit.Spring > 0) (tether.Softness, tether.Bias) = Springs.Tune(moveLimit.Spring, moveLimit.Damper);
            return;
        }
        Plane(0, moveX);
        Plane(1, moveY);
        Plane(2, moveZ);

        void Plane(int index, JointMotion motion)
        {
            if (motion == JointMotion.Free) return;
            var plane = planes[index] = AddConstraint<PointOnPlane>(first, second);
            var limit = moveLimit.Limit;
            plane.Initialize(axes[index], at, at, motion == JointMotion.Locked ? LinearLimit.Fixed : LinearLimit.FromMinMax(-limit, limit));
            plane.Softness = 0;
            if (motion == JointMotion.Locked || moveLimit.Spring <= 0) return;
            (plane.Softness, plane.Bias) = Springs.Tune(moveLimit.Spring, moveLimit.Damper);
        }
    }

    void BuildTurns(RigidBody first, RigidBody second)
    {
        hinge = null;
        twist = null;
        swing = null;
        upright = cone = null;
        var locked = (turnX == JointMotion.Locked ? 1 : 0) + (turnY == JointMotion.Locked ? 1 : 0) + (turnZ == JointMotion.Locked ? 1 : 0);
        if (locked == 3)
        {
            AddWeld(first, second);
            return;
        }
        if (locked == 2)
        {
            hinge = AddConstraint<HingeAngle>(first, second);
            var (about, motion, stop) = turnX != JointMotion.Locked ? (0, turnX, turnXHighest)
                : turnY != JointMotion.Locked ? (1, turnY, turnYLimit)
                : (2, turnZ, turnZLimit);
            var lowest = about == 0 ? turnXLowest.Limit : -stop.Limit;
            hinge.Initialize(axes[about], motion == JointMotion.Free ? AngularLimit.Full : AngularLimit.FromDegree(lowest, stop.Limit));
            hinge.Softness = 0;
            hinge.LimitSoftness = 0;
            if (stop.Spring <= 0) return;
            (hinge.LimitSoftness, hinge.LimitBias) = Springs.Tune(stop.Spring, stop.Damper);
            // This constraint counts half angles.
            hinge.LimitSoftness /= 4;
            return;
        }
        if (turnX != JointMotion.Free)
        {
            twist = AddConstraint<TwistAngle>(first, second);
            var range = AngularLimit.FromDegree(turnXLowest.Limit, turnXHighest.Limit);
            twist.Initialize(axes[0], axes[0], turnX == JointMotion.Locked ? AngularLimit.Fixed : range);
            if (turnX == JointMotion.Limited && turnXHighest.Spring > 0)
                (twist.Softness, twist.Bias) = Springs.Tune(turnXHighest.Spring, turnXHighest.Damper);
        }
        BuildSwings(first, second);
    }

    /// <summary>Adds the constraints for turning about the second and third axis, which swings the first one.</summary>
    void BuildSwings(RigidBody first, RigidBody second)
    {
        var limit = turnY == JointMotion.Limited ? turnYLimit : turnZLimit;
        if (turnY == JointMotion.Locked || turnZ == JointMotion.Locked)
        {
            // The first axis stays in the plane in which the free turn moves it.
            upright = AddConstraint<ConeLimit>(first, second);
            upright.Initialize(axes[turnY == JointMotion.Locked ? 2 : 1], axes[0], AngularLimit.FromDegree(90, 90));
            upright.Softness = 0;
            if (turnY != JointMotion.Limited && turnZ != JointMotion.Limited) return;
            cone = AddConstraint<ConeLimit>(first, second);
            cone.Initialize(axes[0], AngularLimit.FromDegree(0, Opening(JointMotion.Limited, limit)));
            if (limit.Spring > 0) (cone.Softness, cone.Bias) = Springs.Tune(limit.Spring, limit.Damper);
        }
        else if (turnY == JointMotion.Limited || turnZ == JointMotion.Limited)
        {
            // Swinging towards the second axis is a turn about the third one.
            swing = AddConstraint<EllipticalConeLimit>(first, second);
            var (towards, across) = (Opening(turnZ, turnZLimit), Opening(turnY, turnYLimit));
            swing.Initialize(axes[0], axes[1], AngularLimit.FromDegree(0, towards), AngularLimit.FromDegree(0, across));
            if (limit.Spring > 0) (swing.Softness, swing.Bias) = Springs.Tune(limit.Spring, limit.Damper);
        }

        // The solver's cones can be neither fully closed nor fully open.
        static float Opening(JointMotion motion, JointLimit limit) => motion == JointMotion.Free ? 179 : Math.Clamp(limit.Limit, 0.5f, 179);
    }

    private protected override void AddLoad(ref Vector3 impulse, ref Vector3 twistImpulse)
    {
        if (tether is not null) impulse += Maths.Direction((Vector3)tether.Anchor2 - (Vector3)tether.Anchor1) * tether.Impulse;
        for (var i = 0; i < 3; i++)
        {
            if (planes[i] is { } plane) impulse += axes[i] * plane.Impulse;
            if (servos[i] is { } servo) impulse += axes[i] * servo.Impulse;
        }
        if (hinge is not null) twistImpulse += (Vector3)hinge.Impulse;
        if (twist is not null) twistImpulse += axes[0] * twist.Impulse;
        if (swing is not null) twistImpulse += axes[1] * swing.Impulse;
        if (upright is not null) twistImpulse += axes[1] * upright.Impulse;
        if (cone is not null) twistImpulse += axes[2] * cone.Impulse;
        if (turner is not null) twistImpulse += (Vector3)turner.Impulse;
    }
}
