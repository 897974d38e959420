using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Toybox;

/// <summary>A shape that collides. It belongs to the nearest body on its object or above; without one it is static ground.</summary>
public abstract class Collider : Component
{
    /// <summary>Half the thickness that a shape keeps when its size or its scale is 0.</summary>
    private protected const float Thinnest = 0.0005f;

    [Authored] bool trigger;
    [Authored] float friction = 0.6f;

    /// <summary>The solver's shapes for this collider; empty outside the simulation.</summary>
    internal readonly List<RigidBodyShape> Forms = [];

    /// <summary>The body that carries <see cref="Forms"/>; null on ground and outside the simulation.</summary>
    internal Body? Host;

    /// <summary>The solver's body that carries <see cref="Forms"/>.</summary>
    internal RigidBody? Rigid;

    internal HashSet<Collider>? Ignored;
    internal bool UpdateQueued, Reshaped;

    Matrix4x4 place;
    bool attachedAsTrigger;
    Action? moved;

    /// <summary>Whether the collider is a trigger: others pass through it and are only reported.</summary>
    public bool Trigger
    {
        get => trigger;
        set
        {
            if (trigger == value) return;
            trigger = value;
            Reshape();
        }
    }

    /// <summary>Whether components hear of this collider's contacts and of its entering triggers. It collides in any case.</summary>
    public bool Reported { get; set; } = true;

    /// <summary>The friction, from 0; a touching pair takes the lower one.</summary>
    public float Friction
    {
        get => friction;
        set
        {
            if (!Validation.Check(this, float.IsFinite(value) && value >= 0, "friction")) return;
            friction = value;
            Simulation.RefreshFriction(this);
        }
    }

    /// <summary>The body that this collider is part of, or null: then it is static ground.</summary>
    public Body? Body => Rigid is not null && !UpdateQueued ? Host : FindBody();

    /// <summary>The bounding box along the world's axes.</summary>
    public Bounds Bounds => BoundsOf(Transform.WorldMatrix);

    /// <summary>The point of the collider nearest to another point; that point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point) => Physics.NearestOn(this, point);

    protected override void OnEnabled()
    {
        Transform.Moved += moved ??= WhenMoved;
        Reshape();
    }

    protected override void OnDisabled()
    {
        Transform.Moved -= moved;
        QueueUpdate();
    }

    protected override void OnDestroyed() => Simulation.ForgetIgnored(this);

    protected override void CopiedFrom(Component source) => Reshape();

    internal override void LayerChanged() => Simulation.PairsChanged(this);

    /// <summary>Marks the collider as changed: the solver is updated before the next query or step.</summary>
    internal void QueueUpdate()
    {
        if (UpdateQueued) return;
        UpdateQueued = true;
        Simulation.QueuedColliders.Add(this);
    }

    /// <summary>Marks the shape itself as changed, not only its pose.</summary>
    internal void Reshape()
    {
        Reshaped = true;
        if (Running || Rigid is not null) QueueUpdate();
    }

    /// <summary>Updates the solver's shapes from the object.</summary>
    internal void ApplyChanges()
    {
        UpdateQueued = false;
        var body = Running ? FindBody() : null;
        var inside = Running && !Simulation.IsParked(Transform.Position) && (body is null || body.Rigid is not null);
        if (!inside)
        {
            Leave();
            return;
        }

        var placeNow = PlaceBelow(body);
        if (Rigid is not null && ReferenceEquals(Host, body) && (body is null || ReferenceEquals(Rigid, body.Rigid)))
        {
            if (body is null) Simulation.MoveGround(Rigid, Transform);
            if (!Reshaped && Near(place, placeNow)) return;
        }
        else
        {
            Leave();
            Host = body;
            Rigid = body is null ? Simulation.AddGround(this) : body.Rigid;
        }

        place = placeNow;
        Reshaped = false;
        // A simple shape changes its size where it is, and keeps its contacts.
        var stays = trigger == attachedAsTrigger && Forms is [BoxForm or SphereForm or CapsuleForm] && Forms[0].RigidBody is not null;
        if (!stays) Simulation.Detach(this);
        Fit(place, body is null ? Vector3.Zero : body.CentreOffset, mustBeConvex: trigger || body is { Kinematic: false });
        if (stays) Simulation.Refit(this);
        else Simulation.Attach(this);
        attachedAsTrigger = trigger;
        if (body is not null) body.MassChanged();
    }

    /// <summary>Takes the collider out of the simulation.</summary>
    internal void Leave()
    {
        if (Rigid is null) return;
        Simulation.Detach(this);
        if (Host is null) Simulation.RemoveGround(Rigid);
        else Host.MassChanged();
        Host = null;
        Rigid = null;
    }

    /// <summary>Fills <see cref="Forms"/> for a pose in the body's space, measured from its centre of mass.</summary>
    private protected abstract void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool mustBeConvex);

    private protected abstract Bounds BoundsOf(in Matrix4x4 world);

    /// <summary>Sets a measure of the shape, unless the value is invalid.</summary>
    private protected void Set<T>(ref T measure, T value, bool sound)
    {
        if (!Validation.Check(this, sound, "measure") || EqualityComparer<T>.Default.Equals(measure, value)) return;
        measure = value;
        Reshape();
    }

    /// <summary>An axis of a matrix: its direction, with the scale as its length.</summary>
    private protected static Vector3 Row(in Matrix4x4 place, int axis) => new(place[axis, 0], place[axis, 1], place[axis, 2]);

    Body? FindBody()
    {
        for (var at = Transform; at is not null; at = at.Parent)
            if (at.GameObject.Get<Body>() is { Enabled: true, BeingDestroyed: false } body) return body;
        return null;
    }

    void WhenMoved()
    {
        if (Simulation.Writing) _ = Transform.WorldMatrix;
        else QueueUpdate();
    }

    Matrix4x4 PlaceBelow(Body? body)
    {
        if (body is null)
        {
            var world = Transform.WorldMatrix;
            world.Translation = Vector3.Zero;
            return world * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
        }
        var place = Matrix4x4.Identity;
        for (var at = Transform; !ReferenceEquals(at, body.Transform); at = at.Parent!) place *= at.LocalMatrix;
        return place * Matrix4x4.CreateScale(body.Transform.WorldScale);
    }

    // Poses that were decomposed and composed again differ in their last digits.
    static bool Near(in Matrix4x4 a, in Matrix4x4 b)
    {
        for (var row = 0; row < 4; row++)
        {
            var gap = Vector4.Abs(a[row] - b[row]);
            if (Math.Max(Math.Max(gap.X, gap.Y), gap.Z) > 1e-4f) return false;
        }
        return true;
    }
}
