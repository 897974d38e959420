using System.Runtime.InteropServices;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>A rigid body: gives an object mass and motion. All colliders on it and below it, down to the next body, move as one.</summary>
/// <remarks>Positions and velocities are those of the last physics step. A destroyed or kinematic body ignores pushes.</remarks>
public sealed partial class Body : Component
{
    [Authored] float mass = 1, drag, spinDrag = 0.05f, spinLimit = 7, bounciness;
    [Authored] Vector3? centreOfMass;
    [Authored] Vector3 inertiaScale = Vector3.One;
    [Authored] bool kinematic, continuous, neverSleeps, ragdoll;
    [Authored] bool gravity = true, smoothed = true;
    [Authored] FrozenAxes frozen;
    [Authored] Vector3 constantForce, constantTorque;

    /// <summary>The mass in kilograms, whatever the size; 1 unless set.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            if (!Validation.Check(this, float.IsFinite(value) && value > 0, "mass") || mass == value) return;
            mass = value;
            MassChanged();
        }
    }

    /// <summary>The centre of mass in the object's space; it follows from the colliders until it is set.</summary>
    public Vector3 CentreOfMass
    {
        get => centreOfMass ?? Transform.PointToLocal(WorldCentreOfMass);
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "centre of mass")) return;
            centreOfMass = value;
            MassChanged();
        }
    }

    /// <summary>The centre of mass in the world.</summary>
    public Vector3 WorldCentreOfMass
    {
        get
        {
            Simulation.ApplyChanges();
            return Transform.Position + Vector3.Transform(CentreOffset, Transform.Rotation);
        }
    }

    /// <summary>The moment of inertia about each of the body's axes, in kg m²; computed from colliders, mass and scale.</summary>
    public Vector3 Inertia
    {
        get
        {
            Simulation.ApplyChanges();
            return inertia;
        }
    }

    /// <summary>Factors for the computed moments of inertia.</summary>
    public Vector3 InertiaScale
    {
        get => inertiaScale;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value) && value is { X: > 0, Y: > 0, Z: > 0 }, "inertia scale")) return;
            inertiaScale = value;
            MassChanged();
        }
    }

    /// <summary>The damping of the velocity: the share that is lost per second. From 50 on the body stands still.</summary>
    public float Drag { get => drag; set => drag = Validation.Check(this, value >= 0, "drag") ? value : drag; }

    /// <summary>The damping of the spin: the share that is lost per second; 0.05 unless set.</summary>
    public float SpinDrag { get => spinDrag; set => spinDrag = Validation.Check(this, value >= 0, "spin drag") ? value : spinDrag; }

    /// <summary>The highest angular velocity in radians per second; 7 unless set.</summary>
    public float SpinLimit { get => spinLimit; set => spinLimit = Validation.Check(this, value >= 0, "spin limit") ? value : spinLimit; }

    /// <summary>The restitution: how much speed comes back after an impact, from 0 to 1. A touching pair takes the higher one.</summary>
    public float Bounciness
    {
        get => bounciness;
        set
        {
            if (!Validation.Check(this, value is >= 0 and <= 1, "bounciness")) return;
            bounciness = value;
            if (Rigid is not null) Rigid.Restitution = value;
        }
    }

    /// <summary>Whether gravity acts on the body.</summary>
    public bool UsesGravity
    {
        get => gravity;
        set
        {
            if (gravity == value) return;
            gravity = value;
            Wake();
        }
    }

    /// <summary>The world axes along and about which the body cannot move.</summary>
    public FrozenAxes Frozen
    {
        get => frozen;
        set
        {
            if (frozen == value) return;
            frozen = value;
            if (Rigid is not null) Rigid.AllowedMotion = AllowedMotion;
        }
    }

    /// <summary>Whether only code moves the body: it pushes others and is never pushed. Switching this on stops the body.</summary>
    public bool Kinematic
    {
        get => kinematic;
        set
        {
            if (kinematic == value) return;
            Velocity = Spin = Vector3.Zero;
            kinematic = value;
            velocity = spin = Vector3.Zero;
            KindChanged();
        }
    }

    /// <summary>
    /// Continuous collision detection: finds collisions all along the way of a step, so that a fast body hits thin things. Costs
    /// more.
    /// </summary>
    public bool Continuous
    {
        get => continuous;
        set
        {
            continuous = value;
            if (Rigid is not null) Rigid.EnableCcd = value;
        }
    }

    /// <summary>Whether the body stays awake at rest.</summary>
    public bool NeverSleeps
    {
        get => neverSleeps;
        set
        {
            neverSleeps = value;
            if (Rigid is not null) Rigid.DeactivationTime = RestBeforeSleep;
            if (value) Wake();
        }
    }

    /// <summary>
    /// Marks a part of a ragdoll. Its joints are solved iteratively and yield a little; those of other bodies are solved exactly.
    /// </summary>
    public bool Ragdoll
    {
        get => ragdoll;
        set
        {
            ragdoll = value;
            Linkages.Changed();
        }
    }

    /// <summary>Whether the drawn pose is interpolated between the last two steps; on unless switched off.</summary>
    public bool Smoothed
    {
        get => smoothed;
        set
        {
            smoothed = value;
            if (!value) Transform.ClearDrawn();
        }
    }

    /// <summary>A force in newtons that acts in every step until it is changed, and keeps the body awake.</summary>
    public Vector3 ConstantForce
    {
        get => constantForce;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "force")) return;
            constantForce = value;
            Wake();
        }
    }

    /// <summary>A torque in newton metres that acts in every step until it is changed, and keeps the body awake.</summary>
    public Vector3 ConstantTorque
    {
        get => constantTorque;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "torque")) return;
            constantTorque = value;
            Wake();
        }
    }

    /// <summary>Whether the body sleeps: it rests, and costs nothing until something wakes it.</summary>
    public bool Asleep => !woken && Rigid is { IsActive: false };

    /// <summary>The joints that end on this body, whichever object carries them.</summary>
    public ReadOnlySpan<Joint> TiedBy => CollectionsMarshal.AsSpan(Joints);

    /// <summary>The position of the object. Writing it teleports: nothing is pushed, the velocity stays, and no motion is drawn.</summary>
    public Vector3 Position
    {
        get
        {
            Simulation.ApplyChanges();
            return Transform.Position;
        }
        set
        {
            if (Validation.Check(this, Maths.IsFinite(value), "position")) Teleport(value, Rotation);
        }
    }

    /// <summary>The rotation of the object. Writing it teleports.</summary>
    public Quaternion Rotation
    {
        get
        {
            Simulation.ApplyChanges();
            return Transform.Rotation;
        }
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value) && value.LengthSquared() > 0, "rotation")) return;
            Teleport(Position, Quaternion.Normalize(value));
        }
    }

    /// <summary>Teleports the body. Bodies below it stay where they are.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        if (Destroyed || !Validation.Check(this, Maths.IsFinite(position) && Maths.IsFinite(rotation), "pose")) return;
        Simulation.ApplyChanges();
        Simulation.Write(this, position, rotation);
        Simulation.RestoreDisturbedPoses();
        current = previous = new Pose(Transform.Position, Transform.Rotation);
        Transform.ClearDrawn();
        poseWritten = true;
        QueueUpdate();
    }

    /// <summary>The velocity of the centre of mass in metres per second; for a kinematic body, its motion in the last step.</summary>
    public Vector3 Velocity
    {
        get => Rigid is not null && !kinematic ? Rigid.Velocity : velocity;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "velocity") || kinematic) return;
            velocity = value;
            if (Rigid is null) return;
            Rigid.Velocity = value;
            Wake();
        }
    }

    /// <summary>The angular velocity in radians per second, about the world's axes.</summary>
    public Vector3 Spin
    {
        get => Rigid is not null && !kinematic ? Rigid.AngularVelocity : spin;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "spin") || kinematic) return;
            spin = value;
            if (Rigid is null) return;
            Rigid.AngularVelocity = value;
            Wake();
        }
    }

    /// <summary>The velocity of the body at a point in world space.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(Spin, point - WorldCentreOfMass);

    /// <summary>
    /// Moves a kinematic body to a position within the next step, so that it pushes and carries others. The last call wins.
    /// </summary>
    /// <remarks>
    /// Kinematic bodies below it move along and carry too. A dynamic body is set to the position in the next step; the motion is
    /// drawn, but pushes nobody.
    /// </remarks>
    public void MoveTo(Vector3 position)
    {
        if (!Validation.Check(this, Maths.IsFinite(position), "position")) return;
        Travel();
        targetPosition = position;
    }

    /// <summary>Turns a kinematic body to a rotation within the next step. The last call wins.</summary>
    public void TurnTo(Quaternion rotation)
    {
        if (!Validation.Check(this, Maths.IsFinite(rotation) && rotation.LengthSquared() > 0, "rotation")) return;
        Travel();
        targetRotation = Quaternion.Normalize(rotation);
    }

    /// <summary>The velocity of a conveyor belt: a kinematic body moves what lies on it and stays where it is.</summary>
    public Vector3 SurfaceVelocity
    {
        get => surfaceVelocity;
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "surface velocity") || surfaceVelocity == value) return;
            surfaceVelocity = value;
            Wake();
        }
    }

    /// <summary>Wakes the body if it sleeps.</summary>
    public void Wake()
    {
        if (Rigid is null || woken) return;
        woken = true;
        Rigid.SetActivationState(true);
        if (!Rigid.IsActive) Simulation.Woken.Add(this);
    }

    /// <summary>Applies a force or impulse at the centre of mass, in world space. The velocity changes within the call.</summary>
    public void Push(Vector3 amount, PushKind kind = PushKind.Force)
    {
        if (!Pushable(amount)) return;
        Rigid!.Velocity += (JVector)(kind switch
        {
            PushKind.Force => amount * (Clock.Step / mass),
            PushKind.Acceleration => amount * Clock.Step,
            PushKind.Impulse => amount / mass,
            _ => amount,
        });
        Wake();
    }

    /// <summary>Applies a force or impulse at the centre of mass, in the body's space.</summary>
    public void PushLocal(Vector3 amount, PushKind kind = PushKind.Force) => Push(Transform.DirectionToWorld(amount), kind);

    /// <summary>Applies a force or impulse at a point in world space, which also turns the body.</summary>
    public void PushAt(Vector3 amount, Vector3 point, PushKind kind = PushKind.Force)
    {
        if (!Validation.Check(this, Maths.IsFinite(point), "point") || !Pushable(amount)) return;
        var impulse = kind switch
        {
            PushKind.Force => amount * Clock.Step,
            PushKind.Acceleration => amount * (Clock.Step * mass),
            PushKind.Impulse => amount,
            _ => amount * mass,
        };
        Push(impulse, PushKind.Impulse);
        Twist(Vector3.Cross(point - WorldCentreOfMass, impulse), PushKind.Impulse);
    }

    /// <summary>Applies a torque about the world's axes. The spin changes within the call.</summary>
    public void Twist(Vector3 amount, PushKind kind = PushKind.Force)
    {
        if (!Pushable(amount)) return;
        Rigid!.AngularVelocity += (JVector)(kind switch
        {
            PushKind.Force => SpinFrom(amount * Clock.Step),
            PushKind.Acceleration => amount * Clock.Step,
            PushKind.Impulse => SpinFrom(amount),
            _ => amount,
        });
        Wake();
    }

    /// <summary>Applies a torque about the body's own axes.</summary>
    public void TwistLocal(Vector3 amount, PushKind kind = PushKind.Force) => Twist(Transform.DirectionToWorld(amount), kind);

    /// <summary>
    /// Applies an explosion: pushes the body away from a centre, less with the distance and not at all beyond the radius.
    /// </summary>
    /// <param name="impulse">The impulse at the centre itself, in newton seconds.</param>
    /// <param name="lift">Lowers the centre for the direction of the push, which throws things up.</param>
    public void Blast(float impulse, Vector3 centre, float radius, float lift = 0, PushKind kind = PushKind.Impulse)
    {
        if (!Validation.Check(this, Maths.IsFinite(centre) && float.IsFinite(impulse + radius + lift), "blast")) return;
        var nearest = Physics.NearestOn(this, centre);
        var distance = Vector3.Distance(nearest, centre);
        if (distance >= radius) return;
        var way = Maths.Direction(nearest - (centre - new Vector3(0, lift, 0)));
        if (way == Vector3.Zero) way = Maths.Direction(WorldCentreOfMass - centre);
        if (way == Vector3.Zero) way = Vector3.UnitY;
        PushAt(way * (impulse * (1 - distance / radius)), nearest, kind);
    }

    bool Pushable(Vector3 amount)
    {
        if (Destroyed || !Validation.Check(this, Maths.IsFinite(amount), "push")) return false;
        if (UpdateQueued || Rigid is null) Simulation.ApplyChanges();
        return Rigid is not null && !kinematic;
    }

    Vector3 SpinFrom(Vector3 impulse) => JVector.Transform(impulse, Rigid!.Data.InverseInertiaWorld);
}
