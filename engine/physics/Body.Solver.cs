using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>The body's counterpart in the solver, and how the two are kept in step.</summary>
public sealed partial class Body
{
    /// <summary>
    /// The highest speed in metres per second. Joints on very long arms could otherwise accelerate their bodies without end.
    /// </summary>
    const float Fastest = 1000;

    internal RigidBody? Rigid;
    internal bool UpdateQueued;

    /// <summary>The centre of mass relative to the object's position, in metres along the body's own axes.</summary>
    internal Vector3 CentreOffset;

    /// <summary>Velocity and centre of mass from before the solver; impacts are reported with these.</summary>
    internal Vector3 VelocityBefore, CentreBefore;

    /// <summary>The step in which the body last moved.</summary>
    internal long MovedIn;

    /// <summary>The step for which <see cref="VelocityBefore"/> and the other two were recorded.</summary>
    internal long PreparedIn;

    internal List<Joint>? Joints;

    /// <summary>The bodies that a joint keeps from colliding with this one; one entry for each joint.</summary>
    internal List<Body>? Jointed;

    Vector3 velocity, spin, surfaceVelocity, inertia = Vector3.One;
    Vector3? targetPosition;
    Quaternion? targetRotation;
    Pose previous, current = new(Vector3.Zero, Quaternion.Identity);
    internal bool Interpolated;
    bool poseWritten, massChanged, woken, disturbed;
    Action? moved;

    readonly record struct Pose(Vector3 Position, Quaternion Rotation);

    MotionAxes AllowedMotion => MotionAxes.All & ~(MotionAxes)(int)frozen;
    TimeSpan RestBeforeSleep => neverSleeps ? TimeSpan.FromDays(365) : TimeSpan.FromSeconds(0.5);

    protected override void OnEnabled()
    {
        Transform.Moved += moved ??= WhenMoved;
        Regroup();
    }

    protected override void OnDisabled()
    {
        Transform.Moved -= moved;
        Regroup();
    }

    protected override void OnDestroyed()
    {
        Regroup();
        if (Joints is null) return;
        foreach (var joint in Joints.ToArray()) joint.Destroy();
    }

    protected override void CopiedFrom(Component source)
    {
        if (Rigid is null) return;
        ApplySettings();
        KindChanged();
    }

    internal void QueueUpdate()
    {
        if (UpdateQueued) return;
        UpdateQueued = true;
        Simulation.QueuedBodies.Add(this);
    }

    internal void MassChanged()
    {
        massChanged = true;
        QueueUpdate();
    }

    /// <summary>
    /// First of two passes over changed bodies: adds the body to the solver or removes it, and applies a pose that code has
    /// written.
    /// </summary>
    internal void ApplyChanges()
    {
        UpdateQueued = false;
        var inside = Running && !Simulation.IsParked(Transform.Position);
        if (inside && Rigid is null) Enter();
        else if (!inside && Rigid is not null) Leave();
        else if (inside && poseWritten) PlaceRigid();
    }

    /// <summary>Second pass, after the colliders: computes mass, centre of mass and inertia.</summary>
    internal void ApplyMass()
    {
        if (!massChanged) return;
        massChanged = false;
        if (Rigid is null) return;

        var total = new MassProperties();
        var hollow = false;
        foreach (var shape in Rigid.Shapes)
        {
            if (shape is TriangleForm) hollow = true;
            else if (shape is ConvexForm { Collider.Trigger: false } form) total.Add(form.MassProperties);
        }
        var centre = hollow ? Vector3.Zero
            : centreOfMass is { } set ? set * Transform.WorldScale
            : total.Volume > 0 ? total.Centre + CentreOffset
            : Vector3.Zero;

        var tensor = total.Volume > 0 ? total.Moved(CentreOffset - centre).Inertia(mass) : JSymmetricMatrix.Identity;
        var root = Vector3.SquareRoot(inertiaScale);
        tensor.M11 *= inertiaScale.X;
        tensor.M22 *= inertiaScale.Y;
        tensor.M33 *= inertiaScale.Z;
        tensor.M12 *= root.X * root.Y;
        tensor.M13 *= root.X * root.Z;
        tensor.M23 *= root.Y * root.Z;
        // The solver divides by the inertia, which is nearly 0 for tiny bodies.
        var least = new JSymmetricMatrix(1e-7f, 0, 0, 1e-7f, 0, 1e-7f);
        tensor = JSymmetricMatrix.Add(tensor, least);
        inertia = new Vector3(tensor.M11, tensor.M22, tensor.M33);
        Rigid.SetMassInertia(tensor, mass, setAsInverse: false);

        if (Vector3.DistanceSquared(centre, CentreOffset) > 1e-10f) MoveCentre(centre);
        Wake();
    }

    /// <summary>
    /// Prepares the body for the solver: applies drag, spin limit and constant forces, or sends a kinematic body towards its
    /// target.
    /// </summary>
    internal void BeforeStep(long step, Vector3 worldGravity, float substep)
    {
        woken = false;
        PreparedIn = step;
        if (continuous) SpeculativeContacts.Follow(Rigid!);
        ref var data = ref Rigid!.Data;
        if (kinematic)
        {
            SetOut(ref data);
        }
        else
        {
            if (targetPosition is not null || targetRotation is not null) Jump();
            var slow = Math.Max(0, 1 - drag * Clock.Step);
            var slowSpin = Math.Max(0, 1 - spinDrag * Clock.Step);
            data.Velocity = (Vector3)data.Velocity * slow;
            data.AngularVelocity = Limited((Vector3)data.AngularVelocity * slowSpin, spinLimit);

            if (constantForce != Vector3.Zero || constantTorque != Vector3.Zero) Wake();

            // Forces are applied here as changes of velocity: the solver would use new ones only a step later.
            var pull = constantForce / mass;
            if (gravity) pull += worldGravity;
            if (frozen != FrozenAxes.None) pull *= (Vector3)data.InverseMassVector * mass;
            data.DeltaVelocity = pull * substep;
            data.DeltaAngularVelocity = constantTorque == Vector3.Zero ? JVector.Zero : SpinFrom(constantTorque * substep);
        }
        VelocityBefore = data.Velocity;
        CentreBefore = data.Position;
    }

    /// <summary>Stops a body that has fallen asleep; the solver leaves it its last slow velocity.</summary>
    internal void StopIfAsleep()
    {
        if (Rigid is not { IsActive: false } || kinematic) return;
        ref var data = ref Rigid.Data;
        data.Velocity = data.AngularVelocity = JVector.Zero;
    }

    /// <summary>Takes the result from the solver: limits the spin, and writes the pose to the transform.</summary>
    internal void AfterStep(long step)
    {
        ref var data = ref Rigid!.Data;
        var carried = Carried;
        if (kinematic)
        {
            Arrive(ref data);
        }
        else
        {
            data.AngularVelocity = Limited(data.AngularVelocity, spinLimit);
            data.Velocity = Limited(data.Velocity, Fastest);
        }

        var rotation = data.Orientation.FromSolver();
        var position = (Vector3)data.Position - Vector3.Transform(CentreOffset, rotation);
        if (!Maths.IsFinite(position) || !Maths.IsFinite(rotation) || !Maths.IsFinite((Vector3)data.Velocity + data.AngularVelocity))
        {
            Validation.Check(this, false, "motion");
            Rigid.Velocity = Rigid.AngularVelocity = JVector.Zero;
            PlaceRigid();
            QueueJoints();
            return;
        }
        // A body that falls without end is taken out of the simulation far below.
        if (Simulation.IsParked(position)) QueueUpdate();
        previous = kinematic || MovedIn == step - 1 ? current : new Pose(Transform.Position, Transform.Rotation);
        current = new Pose(position, rotation);
        MovedIn = step;
        // Writing a carried body's pose would add rounding errors to its local one, step after step.
        carriedIn = carried ? step : 0;
        if (!carried && (previous != current || disturbed)) Simulation.Write(this, position, rotation);
        disturbed = false;
    }

    /// <summary>
    /// Restores the body's pose when its parent's transform has moved it. Only a kinematic body that has no target follows its
    /// parent.
    /// </summary>
    internal void RestorePose()
    {
        if (!disturbed) return;
        disturbed = false;
        if (Rigid is not null && !(kinematic && carriedIn == MovedIn)) Simulation.Write(this, current.Position, current.Rotation);
    }

    /// <summary>Interpolates the drawn pose between the last two steps; false when the body has come to rest.</summary>
    internal bool Draw(long step, float fraction)
    {
        if (Rigid is null || MovedIn != step || !smoothed)
        {
            if (!Destroyed) Transform.ClearDrawn();
            return false;
        }
        Transform.SetDrawn(
            Vector3.Lerp(previous.Position, current.Position, fraction),
            Quaternion.Slerp(previous.Rotation, current.Rotation, fraction));
        return true;
    }

    void Enter()
    {
        Rigid = Simulation.World.CreateRigidBody();
        Rigid.Tag = this;
        Rigid.Damping = (0, 0);
        Rigid.MotionType = kinematic ? MotionType.Kinematic : MotionType.Dynamic;
        Rigid.BeginCollide += Simulation.SetFriction;
        Simulation.MakeRoom(Rigid);
        CentreOffset = Vector3.Zero;
        ApplySettings();
        PlaceRigid();
        if (!kinematic)
        {
            Rigid.Velocity = velocity;
            Rigid.AngularVelocity = spin;
        }
        massChanged = true;
        Simulation.QueuedBodies.Add(this);
        UpdateQueued = true;
        QueueColliders();
        QueueJoints();
    }

    void Leave()
    {
        Simulation.WakeAround(Rigid!);
        DetachColliders();
        if (Joints is not null)
            foreach (var joint in Joints) joint.RemoveConstraints();
        QueueJoints();
        Simulation.World.Remove(Rigid!);
        // The solver keeps old contacts for reuse, and through them this record.
        Rigid!.Tag = null;
        Rigid = null;
        velocity = spin = Vector3.Zero;
        ForgetTargets();
        if (!Destroyed) Transform.ClearDrawn();
    }

    void ApplySettings()
    {
        Rigid!.Restitution = bounciness;
        Rigid.EnableCcd = continuous;
        Rigid.AllowedMotion = AllowedMotion;
        Rigid.DeactivationTime = RestBeforeSleep;
    }

    void PlaceRigid()
    {
        poseWritten = false;
        // Code may have written NaN or infinity to the transform; then the last valid pose is restored.
        if (!Validation.Check(this, Maths.IsFinite(Transform.Position) && Maths.IsFinite(Transform.Rotation), "pose"))
            Simulation.Write(this, current.Position, current.Rotation);
        var rotation = Transform.Rotation;
        Simulation.WakeAround(Rigid!);
        Rigid!.Orientation = rotation.ToSolver();
        Rigid.Position = Transform.Position + Vector3.Transform(CentreOffset, rotation);
        current = previous = new Pose(Transform.Position, rotation);
        MovedIn = 0;
    }

    void MoveCentre(Vector3 centre)
    {
        var way = centre - CentreOffset;
        CentreOffset = centre;
        foreach (var shape in Rigid!.Shapes)
            if (shape is ConvexForm form) form.Shift(-way);
        // The colliders stay where they are in the world; the point that carries the velocity moves.
        Rigid.Velocity += JVector.Cross(Rigid.AngularVelocity, Vector3.Transform(way, Transform.Rotation));
        Rigid.Position = Transform.Position + Vector3.Transform(centre, Transform.Rotation);
        QueueJoints();
    }

    void KindChanged()
    {
        if (Rigid is null) return;
        Rigid.MotionType = kinematic ? MotionType.Kinematic : MotionType.Dynamic;
        ForgetTargets();
        Simulation.WakeAround(Rigid);
        foreach (var shape in Rigid.Shapes)
            if (((IForm)shape).Collider is MeshCollider mesh) mesh.Reshape();
        MassChanged();
        Wake();
        Linkages.Changed();
    }

    void ForgetTargets()
    {
        targetPosition = null;
        targetRotation = null;
        positionCarried = rotationCarried = false;
    }

    void Jump()
    {
        var rotation = targetRotation ?? Transform.Rotation;
        Rigid!.Orientation = rotation.ToSolver();
        Rigid.Position = (targetPosition ?? Transform.Position) + Vector3.Transform(CentreOffset, rotation);
        ForgetTargets();
    }

    void SetOut(ref RigidBodyData data)
    {
        travels = targetPosition is not null || targetRotation is not null;
        var way = targetPosition is { } to ? to - current.Position : Vector3.Zero;
        var turned = targetRotation ?? current.Rotation;
        // The solver moves the centre of mass, which also moves when the body turns about the object's position.
        var centreWay = way + Vector3.Transform(CentreOffset, turned) - Vector3.Transform(CentreOffset, current.Rotation);
        data.Velocity = centreWay / Clock.Step + surfaceVelocity;
        data.AngularVelocity = targetRotation is null ? Vector3.Zero : SpinBetween(current.Rotation, turned) / Clock.Step;
        velocity = way / Clock.Step;
        spin = data.AngularVelocity;
    }

    void Arrive(ref RigidBodyData data)
    {
        // Written to the data itself: the solver's setters would discard the contacts.
        var rotation = targetRotation ?? current.Rotation;
        var position = targetPosition ?? current.Position;
        data.Orientation = rotation.ToSolver();
        data.Position = position + Vector3.Transform(CentreOffset, rotation);
        data.Velocity = data.AngularVelocity = JVector.Zero;
        if (surfaceVelocity != Vector3.Zero) Simulation.RefreshBounds(Rigid!);
        ForgetTargets();
    }

    static Vector3 Limited(Vector3 value, float limit)
    {
        var length = value.Length();
        return length > limit ? value * (limit / length) : value;
    }

    static Vector3 SpinBetween(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var sine = axis.Length();
        return sine < 1e-7f ? axis * 2 : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }

    void WhenMoved()
    {
        if (Simulation.Writing)
        {
            _ = Transform.WorldMatrix;
            if (Rigid is null || ReferenceEquals(Simulation.WrittenBody, this)) return;
            if (!kinematic || Simulation.Stepping(PreparedIn) && travels)
            {
                if (disturbed) return;
                disturbed = true;
                Simulation.Disturbed.Add(this);
                return;
            }
        }
        poseWritten = true;
        QueueUpdate();
    }

    /// <summary>Marks pose, colliders and joints as changed, since the colliders below belong to this body now, or no longer.</summary>
    void Regroup()
    {
        poseWritten = true;
        QueueUpdate();
        QueueColliders();
        QueueJoints();
    }

    void QueueColliders()
    {
        foreach (var collider in GameObject.GetAllInChildren<Collider>()) collider.QueueUpdate();
    }

    void DetachColliders()
    {
        foreach (var shape in Rigid!.Shapes.ToArray())
        {
            var collider = ((IForm)shape).Collider;
            collider.Leave();
            collider.QueueUpdate();
        }
    }

    void QueueJoints()
    {
        if (Joints is null) return;
        foreach (var joint in Joints) joint.QueueUpdate();
    }
}
