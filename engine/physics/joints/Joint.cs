using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>
/// A joint: ties the body of its object to another body, or to the world. An object can carry several, in the order of adding.
/// </summary>
[Needs(typeof(Body))]
public abstract partial class Joint : Component
{
    [Authored] Body? connected;
    [Authored] Vector3 anchor, connectedAnchor;
    [Authored] bool ownAnchorOnly = true, collides;
    [Authored] float breakForce = float.PositiveInfinity, breakTorque = float.PositiveInfinity;
    [Authored] float projectionDistance = float.PositiveInfinity, projectionAngle = float.PositiveInfinity;

    /// <summary>The solver's constraints for the joint; empty outside the simulation.</summary>
    private protected readonly List<Constraint> Constraints = [];

    internal bool UpdateQueued, Broken;

    Body? body, tied;
    Quaternion? rest;
    Vector3 impulse, twist;

    /// <summary>The other body; null for the world.</summary>
    public Body? Connected
    {
        get => connected;
        set
        {
            if (ReferenceEquals(connected, value)) return;
            connected = value;
            rest = null;
            Changed();
        }
    }

    /// <summary>The position of the joint, in the own object's space.</summary>
    public Vector3 Anchor { get => anchor; set => Set(ref anchor, value, Maths.IsFinite(value)); }

    /// <summary>Whether the connected anchor is computed from the own one and the poses at the start.</summary>
    public bool AutoAnchor
    {
        get => ownAnchorOnly;
        set
        {
            if (ownAnchorOnly == value) return;
            if (!value) connectedAnchor = ConnectedAnchor;
            ownAnchorOnly = value;
            Changed();
        }
    }

    /// <summary>
    /// The anchor on the other side, in the connected object's space or the world. Writing it ends <see cref="AutoAnchor"/>.
    /// </summary>
    public Vector3 ConnectedAnchor
    {
        get
        {
            if (!ownAnchorOnly || rest is not null) return connectedAnchor;
            var point = Transform.PointToWorld(anchor);
            return connected != null ? connected.Transform.PointToLocal(point) : point;
        }
        set
        {
            if (!Validation.Check(this, Maths.IsFinite(value), "anchor")) return;
            ownAnchorOnly = false;
            connectedAnchor = value;
            Changed();
        }
    }

    /// <summary>Whether the two bodies collide with each other.</summary>
    public bool Collides { get => collides; set => Set(ref collides, value); }

    /// <summary>The force in newtons at which the joint breaks. 0 breaks in the next step; infinite or negative never.</summary>
    public float BreakForce
    {
        get => breakForce;
        set
        {
            if (!Validation.Check(this, !float.IsNaN(value), "break force")) return;
            breakForce = value;
            JointLoads.Watch(this);
        }
    }

    /// <summary>The torque in newton metres at which the joint breaks. 0 breaks in the next step; infinite or negative never.</summary>
    public float BreakTorque
    {
        get => breakTorque;
        set
        {
            if (!Validation.Check(this, !float.IsNaN(value), "break torque")) return;
            breakTorque = value;
            JointLoads.Watch(this);
        }
    }

    /// <summary>Projection: anchors that a load has torn further apart than this are pulled together after the step.</summary>
    public float ProjectionDistance
    {
        get => projectionDistance;
        set => projectionDistance = Validation.Check(this, value >= 0, "projection distance") ? value : projectionDistance;
    }

    /// <summary>
    /// Projection: bodies that a load has turned against each other by more than these degrees are turned back after the step.
    /// </summary>
    public float ProjectionAngle { get => projectionAngle; set => projectionAngle = Validation.Check(this, value >= 0, "projection angle") ? value : projectionAngle; }

    /// <summary>The force on the joint in the last step, in newtons.</summary>
    public float Load => impulse.Length() / Clock.Step;

    /// <summary>The torque on the joint in the last step, in newton metres.</summary>
    public float TorqueLoad => twist.Length() / Clock.Step;

    /// <summary>The torque with which the joint held its own body in the last step, about the world's axes.</summary>
    public Vector3 HoldingTorque => twist / Clock.Step;

    /// <summary>The body of the joint's own object.</summary>
    public Body? Body => body is not null ? body : Get<Body>();

    /// <summary>The rotation of the own body since the start, relative to the connected one, in the own axes.</summary>
    private protected Quaternion Turned
    {
        get
        {
            if (rest is not { } start) return Quaternion.Identity;
            var (other, own) = Constraints.Count > 0
                ? (Constraints[0].Body1.Orientation.FromSolver(), Constraints[0].Body2.Orientation.FromSolver())
                : (connected != null ? connected.Transform.Rotation : Quaternion.Identity, Transform.Rotation);
            return Quaternion.Normalize(Quaternion.Conjugate(other * start) * own);
        }
    }

    protected override void OnEnabled() => QueueUpdate();

    protected override void OnDisabled() => QueueUpdate();

    protected override void OnDestroyed() => QueueUpdate();

    protected override void CopiedFrom(Component source)
    {
        rest = null;
        Changed();
    }

    internal void QueueUpdate()
    {
        if (UpdateQueued) return;
        UpdateQueued = true;
        Simulation.QueuedJoints.Add(this);
    }

    /// <summary>Changes a setting, unless the value is invalid. The joint is rebuilt.</summary>
    private protected void Set<T>(ref T field, T value, bool sound = true)
    {
        if (EqualityComparer<T>.Default.Equals(field, value) || !Validation.Check(this, sound, "joint setting")) return;
        field = value;
        Changed();
    }

    /// <summary>Changes a target, unless the value is invalid. It takes effect without rebuilding the joint.</summary>
    private protected void SetTarget<T>(ref T field, T value, bool sound)
    {
        if (EqualityComparer<T>.Default.Equals(field, value) || !Validation.Check(this, sound, "joint target")) return;
        field = value;
        Wake();
    }

    /// <summary>Wakes both bodies, and keeps them from falling asleep for a while.</summary>
    private protected void Wake()
    {
        if (Constraints.Count == 0) return;
        body!.Wake();
        tied?.Wake();
    }

    /// <summary>Whether a body still moves, however slowly. The solver would put one to sleep that creeps towards its target.</summary>
    private protected bool Creeps => Moving(body) || Moving(tied);

    static bool Moving(Body? end) => end is { Ragdoll: false } && end.Velocity.Length() + end.Spin.Length() > 0.002f;

    /// <summary>Has the joint rebuilt before the next step, because a setting has changed.</summary>
    private protected void Changed()
    {
        if (Running) QueueUpdate();
    }

    /// <summary>Rebuilds the solver's constraints from the joint's settings.</summary>
    internal void Rebuild()
    {
        UpdateQueued = false;
        RemoveConstraints();
        if (Destroyed) RegisterWith(null, null);
        if (!Running || Broken) return;
        if (connected is not null && connected == null)
        {
            Destroy();
            return;
        }
        RegisterWith(Get<Body>(), connected);
        if (body is null || body.Rigid is null || (tied is not null && tied.Rigid is null)) return;
        if (!Validation.Check(this, !ReferenceEquals(body, tied), "joint to itself")) return;

        if (!collides && tied is not null)
        {
            (body.Jointed ??= []).Add(tied);
            (tied.Jointed ??= []).Add(body);
            Simulation.BodyPairChanged(body);
        }

        var first = tied is not null ? tied.Rigid! : Simulation.World.NullBody;
        var second = body.Rigid;
        if (rest is null)
        {
            if (ownAnchorOnly) connectedAnchor = ConnectedAnchor;
            rest = Quaternion.Normalize(Quaternion.Conjugate(first.Orientation.FromSolver()) * second.Orientation.FromSolver());
        }

        // Constraints take the pose in which they are made as the one without strain, so the body is put there for a moment.
        ref var data = ref second.Data;
        var (position, orientation) = (data.Position, data.Orientation);
        var rotation = first.Orientation.FromSolver() * rest.Value;
        var at = tied is not null ? tied.Transform.PointToWorld(connectedAnchor) : connectedAnchor;
        data.Orientation = rotation.ToSolver();
        data.Position = at - Vector3.Transform(anchor * Transform.WorldScale - body.CentreOffset, rotation);
        try
        {
            Build(first, second, at, rotation);
        }
        finally
        {
            ref var same = ref second.Data;
            (same.Position, same.Orientation) = (position, orientation);
            if (rows.Length != 3 + TurnRows) rows = new JointRow[3 + TurnRows];
            Linkages.Changed();
        }

        Simulation.WakeAround(second);
        JointLoads.Watch(this);
    }

    /// <summary>Removes the joint's constraints from the solver.</summary>
    internal void RemoveConstraints()
    {
        if (Constraints.Count == 0) return;
        if (body!.Rigid is not null) Simulation.WakeAround(body.Rigid);
        foreach (var part in Constraints)
            if (part.IsValid) Simulation.World.Remove(part);
        Constraints.Clear();
        Socket = null;
        Weld = null;
        Linked = false;
        Linkages.Changed();
        if (tied is not null && body.Jointed is not null && body.Jointed.Remove(tied)) tied.Jointed!.Remove(body);
    }

    /// <summary>Registers the joint with both bodies, even while it is inactive, so that it wakes and goes with them.</summary>
    void RegisterWith(Body? own, Body? other)
    {
        if (ReferenceEquals(body, own) && ReferenceEquals(tied, other)) return;
        body?.Joints?.Remove(this);
        tied?.Joints?.Remove(this);
        body = own;
        tied = other;
        if (own is not null) (own.Joints ??= []).Add(this);
        if (other is not null) (other.Joints ??= []).Add(this);
    }

    /// <summary>
    /// Creates the constraints. The bodies stand without strain; the joint's position and the own rotation are in world space.
    /// </summary>
    private protected abstract void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation);

    /// <summary>Adds what the constraints other than socket and weld bore in the last substep.</summary>
    private protected virtual void AddLoad(ref Vector3 impulse, ref Vector3 twist) { }

    /// <summary>Called before each step to update what depends on the current motion.</summary>
    internal virtual void BeforeStep() { }

    /// <summary>The constraint that holds the anchors together, if there is one.</summary>
    internal Socket? Socket { get; private set; }

    /// <summary>The constraint that holds the rotations together, if there is one.</summary>
    FixedAngle? Weld { get; set; }

    /// <summary>Called after the solver: puts together what heavy loads have torn apart, without changing any velocity.</summary>
    internal void Project()
    {
        if (Constraints.Count == 0) return;
        if (projectionDistance < float.PositiveInfinity && Socket is { } socket)
        {
            var gap = socket.Gap;
            var excess = gap.Length() - projectionDistance;
            if (excess > 0) Shift(Vector3.Normalize(gap) * -excess, socket.Body1, socket.Body2);
        }
        if (projectionAngle < 180 && Weld is { } weld)
        {
            var lost = Turned;
            if (lost.W < 0) lost = -lost;
            var excess = 2 * MathF.Acos(Math.Min(lost.W, 1)) - projectionAngle * Maths.ToRadians;
            if (excess <= 0) return;
            var axis = Vector3.Normalize(new Vector3(lost.X, lost.Y, lost.Z));
            var back = weld.Body2.Orientation.FromSolver() * Quaternion.CreateFromAxisAngle(axis, -excess);
            weld.Body2.Data.Orientation = back.ToSolver();
        }

        // The lighter a body, the more of the way it moves.
        static void Shift(Vector3 way, RigidBody first, RigidBody second)
        {
            float lightness1 = first.Data.InverseMassVector.X, lightness2 = second.Data.InverseMassVector.X;
            if (lightness1 + lightness2 <= 0) return;
            second.Data.Position += (JVector)(way * (lightness2 / (lightness1 + lightness2)));
            first.Data.Position -= (JVector)(way * (lightness1 / (lightness1 + lightness2)));
        }
    }

    /// <summary>Adds the constraint that holds the anchors together.</summary>
    private protected void AddSocket(RigidBody first, RigidBody second, Vector3 at)
    {
        Socket = AddConstraint<Socket>(first, second);
        Socket.Initialize(at);
    }

    /// <summary>Adds the constraint that holds the rotations together.</summary>
    private protected void AddWeld(RigidBody first, RigidBody second)
    {
        Weld = AddConstraint<FixedAngle>(first, second);
        Weld.Initialize();
        Weld.Softness = 0;
    }

    private protected T AddConstraint<T>(RigidBody first, RigidBody second) where T : Constraint, new()
    {
        var part = Simulation.World.CreateConstraint<T>(first, second);
        Constraints.Add(part);
        return part;
    }

    internal bool Watched => Constraints.Count > 0 || Breakable;

    internal bool Breakable => breakForce is >= 0 and < float.PositiveInfinity || breakTorque is >= 0 and < float.PositiveInfinity;

    internal void ClearLoad() => impulse = twist = Vector3.Zero;

    internal void TakeLoad()
    {
        if (Constraints.Count == 0) return;
        if (Linked) AddLinkedLoad();
        if (!Linked && Socket is not null) impulse += Socket.Impulse;
        if (!Linked && Weld is not null) twist += (Vector3)Weld.Impulse;
        AddLoad(ref impulse, ref twist);
    }

    internal bool Overloaded =>
        breakForce == 0 || breakTorque == 0 || (breakForce > 0 && Load > breakForce) || (breakTorque > 0 && TorqueLoad > breakTorque);
}
