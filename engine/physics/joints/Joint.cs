using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Ties the body of its object to another body, or to the world. An object can carry several, in the order of adding.</summary>
[Needs(typeof(Body))]
public abstract partial class Joint : Component
{
    [Authored] Body? connected;
    [Authored] Vector3 anchor, connectedAnchor;
    [Authored] bool ownAnchorOnly = true, collides;
    [Authored] float breakForce = float.PositiveInfinity, breakTorque = float.PositiveInfinity;
    [Authored] float projectionDistance = float.PositiveInfinity, projectionAngle = float.PositiveInfinity;

    /// <summary>What holds the joint in the solver; empty outside the simulation.</summary>
    private protected readonly List<Constraint> Parts = [];

    internal bool Waits, Broken;

    Body? body, tied;
    Quaternion? rest;
    Vector3 impulse, twist;

    /// <summary>The other body; null ties to the world.</summary>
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

    /// <summary>Where the joint sits, in the own object's space.</summary>
    public Vector3 Anchor { get => anchor; set => Set(ref anchor, value, Maths.IsFinite(value)); }

    /// <summary>Whether the anchor on the other side follows from the own one and the poses at the start.</summary>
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

    /// <summary>On the other side, in the connected object's space or the world. Writing it ends <see cref="AutoAnchor"/>.</summary>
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
            if (!Refusal.Accept(this, Maths.IsFinite(value), "anchor")) return;
            ownAnchorOnly = false;
            connectedAnchor = value;
            Changed();
        }
    }

    /// <summary>Whether the two bodies still touch each other.</summary>
    public bool Collides { get => collides; set => Set(ref collides, value); }

    /// <summary>The load in newtons at which the joint breaks. 0 breaks in the next step; infinite or negative never.</summary>
    public float BreakForce
    {
        get => breakForce;
        set
        {
            if (!Refusal.Accept(this, !float.IsNaN(value), "break force")) return;
            breakForce = value;
            JointLoads.Watch(this);
        }
    }

    /// <summary>The load in newton metres at which the joint breaks. 0 breaks in the next step; infinite or negative never.</summary>
    public float BreakTorque
    {
        get => breakTorque;
        set
        {
            if (!Refusal.Accept(this, !float.IsNaN(value), "break torque")) return;
            breakTorque = value;
            JointLoads.Watch(this);
        }
    }

    /// <summary>Anchors that are held together and were torn further apart than this are pulled back after the step.</summary>
    public float ProjectionDistance
    {
        get => projectionDistance;
        set => projectionDistance = Refusal.Accept(this, value >= 0, "projection distance") ? value : projectionDistance;
    }

    /// <summary>Bodies that are held in line and were wrenched further than these degrees are turned back after the step.</summary>
    public float ProjectionAngle { get => projectionAngle; set => projectionAngle = Refusal.Accept(this, value >= 0, "projection angle") ? value : projectionAngle; }

    /// <summary>What the joint bore in the last step, in newtons.</summary>
    public float Load => impulse.Length() / Clock.Step;

    /// <summary>What the joint bore in the last step against being turned, in newton metres.</summary>
    public float TorqueLoad => twist.Length() / Clock.Step;

    /// <summary>The torque with which it held its own body in the last step, about the world's axes.</summary>
    public Vector3 HoldingTorque => twist / Clock.Step;

    /// <summary>The body of the own object.</summary>
    public Body? Body => body is not null ? body : Get<Body>();

    /// <summary>How the own body is turned against its pose at the start, seen from the connected one, in the own axes.</summary>
    private protected Quaternion Turned
    {
        get
        {
            if (rest is not { } start) return Quaternion.Identity;
            var (other, own) = Parts.Count > 0
                ? (Parts[0].Body1.Orientation.FromSolver(), Parts[0].Body2.Orientation.FromSolver())
                : (connected != null ? connected.Transform.Rotation : Quaternion.Identity, Transform.Rotation);
            return Quaternion.Normalize(Quaternion.Conjugate(other * start) * own);
        }
    }

    protected override void OnEnabled() => Wait();

    protected override void OnDisabled() => Wait();

    protected override void OnDestroyed() => Wait();

    protected override void CopiedFrom(Component source)
    {
        rest = null;
        Changed();
    }

    internal void Wait()
    {
        if (Waits) return;
        Waits = true;
        Simulation.WaitingJoints.Add(this);
    }

    /// <summary>Takes over a setting; an impossible one is refused.</summary>
    private protected void Set<T>(ref T field, T value, bool sound = true)
    {
        if (EqualityComparer<T>.Default.Equals(field, value) || !Refusal.Accept(this, sound, "joint setting")) return;
        field = value;
        Changed();
    }

    /// <summary>Takes over a target, which acts without making the joint anew.</summary>
    private protected void Aim<T>(ref T field, T value, bool sound)
    {
        if (EqualityComparer<T>.Default.Equals(field, value) || !Refusal.Accept(this, sound, "joint target")) return;
        field = value;
        Wake();
    }

    /// <summary>Wakes both bodies, and keeps them from falling asleep for a while.</summary>
    private protected void Wake()
    {
        if (Parts.Count == 0) return;
        body!.Wake();
        tied?.Wake();
    }

    /// <summary>Whether a body still moves, however slowly. The solver would put one to sleep that creeps towards its target.</summary>
    private protected bool Creeps => Moving(body) || Moving(tied);

    static bool Moving(Body? end) => end is { Ragdoll: false } && end.Velocity.Length() + end.Spin.Length() > 0.002f;

    /// <summary>A setting has changed; the joint is made anew before the next step.</summary>
    private protected void Changed()
    {
        if (Running) Wait();
    }

    /// <summary>Brings the solver in line with the joint.</summary>
    internal void Settle()
    {
        Waits = false;
        Loosen();
        if (Gone) Enlist(null, null);
        if (!Running || Broken) return;
        if (connected is not null && connected == null)
        {
            Destroy();
            return;
        }
        Enlist(Get<Body>(), connected);
        if (body is null || body.Rigid is null || (tied is not null && tied.Rigid is null)) return;
        if (!Refusal.Accept(this, !ReferenceEquals(body, tied), "joint to itself")) return;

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

        // The parts take the pose in which they are made as the one without any strain: put the body there for a moment.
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

    /// <summary>Lets go in the solver.</summary>
    internal void Loosen()
    {
        if (Parts.Count == 0) return;
        if (body!.Rigid is not null) Simulation.WakeAround(body.Rigid);
        foreach (var part in Parts)
            if (part.IsValid) Simulation.World.Remove(part);
        Parts.Clear();
        Holder = null;
        Weld = null;
        Linked = false;
        Linkages.Changed();
        if (tied is not null && body.Jointed is not null && body.Jointed.Remove(tied)) tied.Jointed!.Remove(body);
    }

    /// <summary>Both bodies know the joint, also while it rests, so that it wakes and goes with them.</summary>
    void Enlist(Body? own, Body? other)
    {
        if (ReferenceEquals(body, own) && ReferenceEquals(tied, other)) return;
        body?.Joints?.Remove(this);
        tied?.Joints?.Remove(this);
        (body, tied) = (own, other);
        if (own is not null) (own.Joints ??= []).Add(this);
        if (other is not null) (other.Joints ??= []).Add(this);
    }

    /// <summary>Makes the parts; both bodies stand without strain, and the place and the own rotation are given in the world.</summary>
    private protected abstract void Build(RigidBody first, RigidBody second, Vector3 at, Quaternion rotation);

    /// <summary>Adds what the parts other than socket and weld bore in the last substep.</summary>
    private protected virtual void AddLoad(ref Vector3 impulse, ref Vector3 twist) { }

    /// <summary>Before each step: what depends on the present motion.</summary>
    internal virtual void Steer() { }

    /// <summary>The part that holds the anchors together, if that is so.</summary>
    internal Socket? Holder { get; private set; }

    /// <summary>The part that holds the bodies in line, if that is so.</summary>
    FixedAngle? Weld { get; set; }

    /// <summary>After the solver: what heavy loads have torn apart comes together, past the solver and without a kick.</summary>
    internal void Project()
    {
        if (Parts.Count == 0) return;
        if (projectionDistance < float.PositiveInfinity && Holder is { } socket)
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

        // The lighter body comes to the heavier one.
        static void Shift(Vector3 way, RigidBody first, RigidBody second)
        {
            float lightness1 = first.Data.InverseMassVector.X, lightness2 = second.Data.InverseMassVector.X;
            if (lightness1 + lightness2 <= 0) return;
            second.Data.Position += (JVector)(way * (lightness2 / (lightness1 + lightness2)));
            first.Data.Position -= (JVector)(way * (lightness1 / (lightness1 + lightness2)));
        }
    }

    /// <summary>Adds the part that holds the anchors together.</summary>
    private protected void AddSocket(RigidBody first, RigidBody second, Vector3 at)
    {
        Holder = Part<Socket>(first, second);
        Holder.Initialize(at);
    }

    /// <summary>Adds the part that holds the bodies in line.</summary>
    private protected void AddWeld(RigidBody first, RigidBody second)
    {
        Weld = Part<FixedAngle>(first, second);
        Weld.Initialize();
        Weld.Softness = 0;
    }

    private protected T Part<T>(RigidBody first, RigidBody second) where T : Constraint, new()
    {
        var part = Simulation.World.CreateConstraint<T>(first, second);
        Parts.Add(part);
        return part;
    }

    internal bool Watched => Parts.Count > 0 || Breakable;

    internal bool Breakable => breakForce is >= 0 and < float.PositiveInfinity || breakTorque is >= 0 and < float.PositiveInfinity;

    internal void ClearLoad() => impulse = twist = Vector3.Zero;

    internal void TakeLoad()
    {
        if (Parts.Count == 0) return;
        if (Linked) AddLinkedLoad();
        if (!Linked && Holder is not null) impulse += Holder.Impulse;
        if (!Linked && Weld is not null) twist += (Vector3)Weld.Impulse;
        AddLoad(ref impulse, ref twist);
    }

    internal bool Overloaded =>
        breakForce == 0 || breakTorque == 0 || (breakForce > 0 && Load > breakForce) || (breakTorque > 0 && TorqueLoad > breakTorque);
}
