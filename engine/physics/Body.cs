using System.Runtime.InteropServices;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Gives an object mass and motion. All colliders on it and below it, down to the next body, are one rigid thing.</summary>
/// <remarks>
/// Positions and velocities are the physics ones, from the last step. A body that is destroyed, or kinematic, takes no pushes.
/// </remarks>
public sealed partial class Body : Component
{
    [Authored] float mass = 1, drag, spinDrag = 0.05f, spinLimit = 7, bounciness;
    [Authored] Vector3? centreOfMass;
    [Authored] Vector3 inertiaScale = Vector3.One;
    [Authored] bool kinematic, continuous, neverSleeps, ragdoll;
    [Authored] bool gravity = true, smoothed = true;
    [Authored] FrozenAxes frozen;
    [Authored] Vector3 constantForce, constantTorque;

    /// <summary>In kilograms, whatever the size; 1 unless set.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            if (!Refusal.Accept(this, float.IsFinite(value) && value > 0, "mass") || mass == value) return;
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
            if (!Refusal.Accept(this, Maths.IsFinite(value), "centre of mass")) return;
            centreOfMass = value;
            MassChanged();
        }
    }

    /// <summary>The centre of mass in the world.</summary>
    public Vector3 WorldCentreOfMass
    {
        get
        {
            Simulation.Settle();
            return Transform.Position + Vector3.Transform(CentreOffset, Transform.Rotation);
        }
    }

    /// <summary>How hard the body is to turn about each of its own axes, in kg m²; computed from colliders, mass and scale.</summary>
    public Vector3 Inertia
    {
        get
        {
            Simulation.Settle();
            return inertia;
        }
    }

    /// <summary>Multiplies the computed inertia about each own axis.</summary>
    public Vector3 InertiaScale
    {
        get => inertiaScale;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value) && value is { X: > 0, Y: > 0, Z: > 0 }, "inertia scale")) return;
            inertiaScale = value;
            MassChanged();
        }
    }

    /// <summary>The part of its speed that the body loses per second; values above 50 hold it still.</summary>
    public float Drag { get => drag; set => drag = Refusal.Accept(this, value >= 0, "drag") ? value : drag; }

    /// <summary>The part of its spin that the body loses per second; 0.05 unless set.</summary>
    public float SpinDrag { get => spinDrag; set => spinDrag = Refusal.Accept(this, value >= 0, "spin drag") ? value : spinDrag; }

    /// <summary>The fastest spin in radians per second; 7 unless set.</summary>
    public float SpinLimit { get => spinLimit; set => spinLimit = Refusal.Accept(this, value >= 0, "spin limit") ? value : spinLimit; }

    /// <summary>How much speed comes back after an impact, from 0 to 1; a touching pair takes the higher one.</summary>
    public float Bounciness
    {
        get => bounciness;
        set
        {
            if (!Refusal.Accept(this, value is >= 0 and <= 1, "bounciness")) return;
            bounciness = value;
            if (Rigid is not null) Rigid.Restitution = value;
        }
    }

    /// <summary>Whether the world's gravity pulls at it.</summary>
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

    /// <summary>World axes along and about which it does not move.</summary>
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

    /// <summary>Moved by code alone: it pushes others and is never pushed. Switching it on stops the body.</summary>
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

    /// <summary>Looks for collisions all along the way of a step, so that nothing thin is flown through; costs more.</summary>
    public bool Continuous
    {
        get => continuous;
        set
        {
            continuous = value;
            if (Rigid is not null) Rigid.EnableCcd = value;
        }
    }

    /// <summary>Stays awake when at rest.</summary>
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

    /// <summary>Marks a part of a ragdoll. Its joints yield a little and are solved one by one; those of machinery are exact.</summary>
    public bool Ragdoll
    {
        get => ragdoll;
        set
        {
            ragdoll = value;
            Linkages.Changed();
        }
    }

    /// <summary>Whether the body is drawn between its last two steps; on unless switched off.</summary>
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
            if (!Refusal.Accept(this, Maths.IsFinite(value), "force")) return;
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
            if (!Refusal.Accept(this, Maths.IsFinite(value), "torque")) return;
            constantTorque = value;
            Wake();
        }
    }

    /// <summary>Whether the body rests and costs nothing until something wakes it.</summary>
    public bool Asleep => !woken && Rigid is { IsActive: false };

    /// <summary>The joints that end on this body, whichever object carries them.</summary>
    public ReadOnlySpan<Joint> TiedBy => CollectionsMarshal.AsSpan(Joints);

    /// <summary>Where the object is. Writing it is a teleport: nothing is pushed, the velocity stays, no way is drawn.</summary>
    public Vector3 Position
    {
        get
        {
            Simulation.Settle();
            return Transform.Position;
        }
        set
        {
            if (Refusal.Accept(this, Maths.IsFinite(value), "position")) Teleport(value, Rotation);
        }
    }

    /// <summary>How the object is turned. Writing it is a teleport.</summary>
    public Quaternion Rotation
    {
        get
        {
            Simulation.Settle();
            return Transform.Rotation;
        }
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value) && value.LengthSquared() > 0, "rotation")) return;
            Teleport(Position, Quaternion.Normalize(value));
        }
    }

    /// <summary>Moves the body to a pose at once. Bodies below it stay where they are.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        if (Gone || !Refusal.Accept(this, Maths.IsFinite(position) && Maths.IsFinite(rotation), "pose")) return;
        Simulation.Settle();
        Simulation.Write(this, position, rotation);
        Simulation.KeepOthers();
        current = previous = new Pose(Transform.Position, Transform.Rotation);
        Transform.ClearDrawn();
        poseWritten = true;
        Wait();
    }

    /// <summary>The velocity of the centre of mass in metres per second; of a kinematic body, how it travelled in the last step.</summary>
    public Vector3 Velocity
    {
        get => Rigid is not null && !kinematic ? Rigid.Velocity : velocity;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value), "velocity") || kinematic) return;
            velocity = value;
            if (Rigid is null) return;
            Rigid.Velocity = value;
            Wake();
        }
    }

    /// <summary>The spin in radians per second about the world's axes.</summary>
    public Vector3 Spin
    {
        get => Rigid is not null && !kinematic ? Rigid.AngularVelocity : spin;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value), "spin") || kinematic) return;
            spin = value;
            if (Rigid is null) return;
            Rigid.AngularVelocity = value;
            Wake();
        }
    }

    /// <summary>The velocity of a point of the body, given in the world.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(Spin, point - WorldCentreOfMass);

    /// <summary>Lets a kinematic body travel to a place within the next step; it pushes and carries others. The last call wins.</summary>
    /// <remarks>
    /// Kinematic bodies below it travel along and carry too. A dynamic body is set there in the next step, drawn as a motion,
    /// and pushes nobody.
    /// </remarks>
    public void MoveTo(Vector3 position)
    {
        if (!Refusal.Accept(this, Maths.IsFinite(position), "position")) return;
        Travel();
        targetPosition = position;
    }

    /// <summary>Lets a kinematic body turn to a rotation within the next step. The last call wins.</summary>
    public void TurnTo(Quaternion rotation)
    {
        if (!Refusal.Accept(this, Maths.IsFinite(rotation) && rotation.LengthSquared() > 0, "rotation")) return;
        Travel();
        targetRotation = Quaternion.Normalize(rotation);
    }

    /// <summary>A belt: a kinematic body carries what lies on it at this velocity and stays where it is.</summary>
    public Vector3 SurfaceVelocity
    {
        get => surfaceVelocity;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value), "surface velocity") || surfaceVelocity == value) return;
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

    /// <summary>Pushes at the centre of mass, in the world's directions. The velocity changes within the call.</summary>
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

    /// <summary>Pushes at the centre of mass, in the body's own directions.</summary>
    public void PushLocal(Vector3 amount, PushKind kind = PushKind.Force) => Push(Transform.DirectionToWorld(amount), kind);

    /// <summary>Pushes at a point of the world, which also turns the body.</summary>
    public void PushAt(Vector3 amount, Vector3 point, PushKind kind = PushKind.Force)
    {
        if (!Refusal.Accept(this, Maths.IsFinite(point), "point") || !Pushable(amount)) return;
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

    /// <summary>Turns the body about the world's axes. The spin changes within the call.</summary>
    public void Twist(Vector3 amount, PushKind kind = PushKind.Force)
    {
        if (!Pushable(amount)) return;
        Rigid!.AngularVelocity += (JVector)(kind switch
        {
            PushKind.Force => Answer(amount * Clock.Step),
            PushKind.Acceleration => amount * Clock.Step,
            PushKind.Impulse => Answer(amount),
            _ => amount,
        });
        Wake();
    }

    /// <summary>Turns the body about its own axes.</summary>
    public void TwistLocal(Vector3 amount, PushKind kind = PushKind.Force) => Twist(Transform.DirectionToWorld(amount), kind);

    /// <summary>Pushes the body away from a centre, weaker with the distance and not at all beyond the radius.</summary>
    /// <param name="impulse">Newton seconds at the centre itself.</param>
    /// <param name="lift">Moves the centre of the push down by so much, which throws things up.</param>
    public void Blast(float impulse, Vector3 centre, float radius, float lift = 0, PushKind kind = PushKind.Impulse)
    {
        if (!Refusal.Accept(this, Maths.IsFinite(centre) && float.IsFinite(impulse + radius + lift), "blast")) return;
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
        if (Gone || !Refusal.Accept(this, Maths.IsFinite(amount), "push")) return false;
        if (Waits || Rigid is null) Simulation.Settle();
        return Rigid is not null && !kinematic;
    }

    Vector3 Answer(Vector3 impulse) => JVector.Transform(impulse, Rigid!.Data.InverseInertiaWorld);
}
