using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Dynamics;

namespace Toybox;

/// <summary>The one world of the solver: keeps it in line with the objects, and takes the steps.</summary>
static class Simulation
{
    /// <summary>So many bodies must move before several threads are quicker than one; with fewer they only keep the processor busy.</summary>
    const int WorthThreads = 256;

    static World? world;
    static long step;
    static bool settling, writingStep;

    public static readonly List<Collider> Waiting = [];
    public static readonly List<Body> WaitingBodies = [];
    public static readonly List<Joint> WaitingJoints = [];

    /// <summary>Bodies that sleep in the solver until the next step begins.</summary>
    public static readonly List<Body> Woken = [];

    /// <summary>Dynamic bodies whose parent has been moved by the last step.</summary>
    public static readonly List<Body> Disturbed = [];

    /// <summary>Kinematic bodies with children that have been given a target for the next step.</summary>
    public static readonly List<Body> Carriers = [];

    static readonly List<Body> Drawn = [];
    static readonly List<Body> Stepped = [];
    static readonly Dictionary<ulong, Collider> Owners = [];
    static readonly List<Arbiter> Parted = [];

    /// <summary>The body whose pose is being written to its object.</summary>
    public static Body? Written { get; private set; }

    /// <summary>Whether poses go from the solver to the objects, so that objects must not send them back.</summary>
    public static bool Writing => Written is not null;

    public static World World => world ??= Create();

    public static bool Running => world is not null;

    /// <summary>Whether the poses of this very step are being written.</summary>
    public static bool Stepping(long number) => writingStep && number == step;

    static World Create()
    {
        var made = new World
        {
            BroadPhaseFilter = new PairFilter(),
            NarrowPhaseFilter = new SeamFilter(),
            // The other mode's order differs from process to process, also on one thread, and is no quicker.
            SolveMode = SolveMode.Deterministic,
        };
        made.PreSubStep += static _ => Linkages.Steady(step, Physics.Substep);
        made.PostSubStep += static _ => JointLoads.Add();
        made.PostSubStep += static _ => LookAhead.AfterSubstep();
        Apply(made);
        Stock(made);
        return made;
    }

    /// <summary>Makes records of contacts ahead: in the first seconds of a brawl they would grow in every other step.</summary>
    static void Stock(World world)
    {
        const int pairs = 1024;
        var body = world.CreateRigidBody();
        var made = new Arbiter[pairs];
        for (var i = 0; i < pairs; i++) world.GetOrCreateArbiter(ulong.MaxValue - (ulong)i, ulong.MaxValue - pairs, body, world.NullBody, out made[i]);
        // The solver keeps what is removed, and takes that first.
        foreach (var arbiter in made) world.Remove(arbiter);
        world.Remove(body);
        Touches.Stock(pairs);
    }

    /// <summary>Gives a body room for the contacts and the neighbours of a brawl.</summary>
    public static void MakeRoom(RigidBody body)
    {
        const int most = 16;
        ContactsOf(body).EnsureCapacity(most);
        NeighboursOf(body).EnsureCapacity(most);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "InternalContacts")]
    static extern ref HashSet<Arbiter> ContactsOf(RigidBody body);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "InternalConnections")]
    static extern ref List<RigidBody> NeighboursOf(RigidBody body);

    /// <summary>Takes over the public settings.</summary>
    public static void ApplySettings()
    {
        if (world is not null) Apply(world);
    }

    static void Apply(World to)
    {
        to.Gravity = Physics.Gravity;
        to.SubstepCount = Physics.Substeps;
        to.SolverIterations = Physics.Iterations;
    }

    /// <summary>Things further out than this are parked there, not played with.</summary>
    public static bool Parked(Vector3 position) =>
        Math.Max(Math.Max(MathF.Abs(position.X), MathF.Abs(position.Y)), MathF.Abs(position.Z)) > 100_000;

    /// <summary>Brings the solver in line with everything that code has made, moved or switched.</summary>
    public static void Settle()
    {
        if (settling || (Waiting.Count | WaitingBodies.Count | WaitingJoints.Count) == 0) return;
        settling = true;
        // A body that enters brings colliders, and those change its mass.
        while ((Waiting.Count | WaitingBodies.Count) != 0)
        {
            Each(WaitingBodies, static body => body.Settle());
            Each(Waiting, static collider => collider.Settle());
            Waiting.Clear();
            Each(WaitingBodies, static body => body.SettleMass());
            WaitingBodies.RemoveAll(static body => !body.Waits);
        }
        Each(WaitingJoints, static joint => joint.Settle());
        WaitingJoints.Clear();
        settling = false;

        static void Each<T>(List<T> things, Action<T> settle) where T : Component
        {
            // The list may grow meanwhile.
            for (var i = 0; i < things.Count; i++)
            {
                try
                {
                    settle(things[i]);
                }
                catch (Exception error)
                {
                    // The solver has refused a shape or a joint; the others go on, or nothing would ever settle again.
                    Log.Exception(error, things[i]);
                }
            }
        }
    }

    /// <summary>One physics step with all its callbacks.</summary>
    public static void Step()
    {
        Settle();
        foreach (var body in Carriers) body.CarryChildren();
        Carriers.Clear();
        if (world is null) return;
        step++;
        JointLoads.Begin();
        var substep = Physics.Substep;
        foreach (var rigid in world.RigidBodies.Active)
            if (rigid.Tag is Body body) body.BeforeStep(step, Physics.Gravity, substep);
        // A driven body enters the list once more.
        for (int i = 0, count = Woken.Count; i < count; i++)
            if (Woken[i].Rigid is { IsActive: false }) Woken[i].BeforeStep(step, Physics.Gravity, substep);
        Woken.Clear();

        world.Step(Clock.Step, Physics.Parallel && world.RigidBodies.ActiveCount >= WorthThreads);
        JointLoads.Project();

        foreach (var body in Stepped) body.Rest();
        Stepped.Clear();
        foreach (var rigid in world.RigidBodies.Active)
            if (rigid.Tag is Body body) Stepped.Add(body);
        writingStep = true;
        foreach (var body in Stepped) body.AfterStep(step);
        KeepOthers();
        writingStep = false;
        foreach (var body in Stepped)
        {
            if (body.DrawnApart) continue;
            body.DrawnApart = true;
            Drawn.Add(body);
        }

        JointLoads.Tell();
        Touches.Tell(world, step);
    }

    /// <summary>Places what moves between its last two steps for drawing.</summary>
    public static void Draw()
    {
        var kept = 0;
        for (var i = 0; i < Drawn.Count; i++)
        {
            var body = Drawn[i];
            body.DrawnApart = body.Draw(step, Clock.StepFraction);
            if (body.DrawnApart) Drawn[kept++] = body;
        }
        Drawn.RemoveRange(kept, Drawn.Count - kept);
    }

    /// <summary>Broken joints go, and what code has moved in this frame counts.</summary>
    public static void EndFrame()
    {
        JointLoads.Bury();
        Settle();
        if (Physics.Drawn && world is not null && Application.CanDraw) PhysicsLines.Draw(world);
    }

    /// <summary>Puts dynamic bodies back that a body above them has taken along.</summary>
    public static void KeepOthers()
    {
        for (var i = 0; i < Disturbed.Count; i++) Disturbed[i].KeepPose();
        Disturbed.Clear();
    }

    /// <summary>Writes a pose to the object of a body, without hearing it back.</summary>
    public static void Write(Body body, Vector3 position, Quaternion rotation)
    {
        var outer = Written;
        Written = body;
        body.Transform.SetPose(position, rotation);
        _ = body.Transform.WorldMatrix;
        Written = outer;
    }

    /// <summary>A body was moved past the solver's own setters: queries must find it where it is.</summary>
    public static void RefreshBounds(RigidBody rigid)
    {
        foreach (var shape in rigid.Shapes) World.DynamicTree.Update(shape);
    }

    public static RigidBody AddGround(Collider collider)
    {
        var ground = World.CreateRigidBody();
        ground.MotionType = MotionType.Static;
        MoveGround(ground, collider.Transform);
        return ground;
    }

    public static void MoveGround(RigidBody ground, Transform to)
    {
        Vector3 position = to.Position;
        var rotation = to.Rotation;
        if ((Vector3)ground.Position != position) ground.Position = position;
        var turned = rotation.ToSolver();
        if (!ground.Orientation.Equals(turned)) ground.Orientation = turned;
    }

    public static void RemoveGround(RigidBody ground) => World.Remove(ground);

    /// <summary>Hangs the forms of a collider on its solver body.</summary>
    public static void Attach(Collider collider)
    {
        foreach (var form in collider.Forms)
        {
            Owners[form.ShapeId] = collider;
            collider.Rigid!.AddShape(form, MassInertiaUpdateMode.Preserve);
        }
        Touches.Attached(collider);
    }

    /// <summary>The forms of a collider have changed their size where they are.</summary>
    public static void Refit(Collider collider)
    {
        foreach (var form in collider.Forms) World.DynamicTree.Update(form);
        WakeAround(collider.Rigid!);
    }

    /// <summary>Takes the forms of a collider out; who leaned on them wakes.</summary>
    public static void Detach(Collider collider)
    {
        if (collider.Forms.Count == 0 || collider.Forms[0].RigidBody is null) return;
        WakeAround(collider.Rigid!);
        foreach (var form in collider.Forms) Owners.Remove(form.ShapeId);
        collider.Rigid!.RemoveShapes(collider.Forms, MassInertiaUpdateMode.Preserve);
        Touches.Detached(collider);
    }

    public static Collider? OwnerOf(ulong shape) => Owners.GetValueOrDefault(shape);

    /// <summary>Wakes a body of the solver and all that touch it or hang on it.</summary>
    public static void WakeAround(RigidBody rigid)
    {
        Wake(rigid);
        foreach (var arbiter in rigid.Contacts) Wake(ReferenceEquals(arbiter.Body1, rigid) ? arbiter.Body2 : arbiter.Body1);
        foreach (var constraint in rigid.Constraints) Wake(ReferenceEquals(constraint.Body1, rigid) ? constraint.Body2 : constraint.Body1);
    }

    static void Wake(RigidBody rigid)
    {
        if (rigid.Tag is Body body) body.Wake();
    }

    /// <summary>A joint keeps two bodies from touching now.</summary>
    public static void BodyPairChanged(Body body)
    {
        if (body.Rigid is null) return;
        foreach (var shape in body.Rigid.Shapes) PairsChanged(((IForm)shape).Collider);
    }

    /// <summary>Whom a collider may touch has changed: those that touch now part or meet.</summary>
    public static void PairsChanged(Collider collider)
    {
        if (collider.Rigid is not { } rigid) return;
        WakeAround(rigid);
        foreach (var arbiter in rigid.Contacts)
        {
            var key = arbiter.Handle.Data.Key;
            if (OwnerOf(key.Key1) is { } a && OwnerOf(key.Key2) is { } b && !PairFilter.Allows(a, b)) Parted.Add(arbiter);
        }
        foreach (var arbiter in Parted) World.Remove(arbiter);
        Parted.Clear();
    }

    /// <summary>A collider that goes is no longer ignored by anybody.</summary>
    public static void ForgetIgnored(Collider collider)
    {
        if (collider.Ignored is null) return;
        foreach (var other in collider.Ignored) other.Ignored?.Remove(collider);
        collider.Ignored = null;
    }

    /// <summary>Two layers touch each other now, or no longer.</summary>
    public static void LayersChanged(int layerA, int layerB)
    {
        if (world is null) return;
        foreach (var rigid in world.RigidBodies)
            foreach (var shape in rigid.Shapes)
                if (shape is IForm { Collider: var collider } && (1 << collider.GameObject.Layer & (1 << layerA | 1 << layerB)) != 0)
                    PairsChanged(collider);
    }

    public static void WakeAll()
    {
        if (world is null) return;
        foreach (var rigid in world.RigidBodies) Wake(rigid);
    }

    public static void RefreshFriction(Collider collider)
    {
        if (collider.Rigid is null) return;
        foreach (var arbiter in collider.Rigid.Contacts) SetFriction(arbiter);
        WakeAround(collider.Rigid);
    }

    /// <summary>The solver would take the higher friction of the two bodies; ours is the lower one of the colliders.</summary>
    public static void SetFriction(Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        if (OwnerOf(data.Key.Key1) is { } a && OwnerOf(data.Key.Key2) is { } b) data.Friction = Math.Min(a.Friction, b.Friction);
    }

    internal static void Reset()
    {
        world?.Dispose();
        world = null;
        step = 0;
        settling = writingStep = false;
        Written = null;
        Waiting.Clear();
        WaitingBodies.Clear();
        WaitingJoints.Clear();
        Woken.Clear();
        Disturbed.Clear();
        Carriers.Clear();
        Drawn.Clear();
        Stepped.Clear();
        Owners.Clear();
        Parted.Clear();
        Touches.Reset();
        LookAhead.Reset();
        JointLoads.Reset();
        Linkages.Reset();
        Refusal.Reset();
    }
}
