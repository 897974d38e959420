using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Dynamics;

namespace Toybox;

/// <summary>The solver's world: keeps it up to date with the game's objects, and takes the physics steps.</summary>
static class Simulation
{
    /// <summary>
    /// The number of moving bodies from which several threads are faster than one. With fewer they only keep the processor busy.
    /// </summary>
    const int WorthThreads = 256;

    static World? world;
    static long step;
    static bool applying, writingStep;

    public static readonly List<Collider> QueuedColliders = [];
    public static readonly List<Body> QueuedBodies = [];
    public static readonly List<Joint> QueuedJoints = [];

    /// <summary>Bodies that code has woken, and that the solver wakes when the next step begins.</summary>
    public static readonly List<Body> Woken = [];

    /// <summary>Bodies that a parent's transform has moved along, and whose own pose has to be restored.</summary>
    public static readonly List<Body> Disturbed = [];

    /// <summary>Kinematic bodies with children that have been given a target for the next step.</summary>
    public static readonly List<Body> Carriers = [];

    static readonly List<Body> InterpolatedBodies = [];
    static readonly List<Body> SteppedBodies = [];
    static readonly Dictionary<ulong, Collider> Owners = [];
    static readonly List<Arbiter> EndedContacts = [];

    /// <summary>The body whose pose is being written to its transform.</summary>
    public static Body? WrittenBody { get; private set; }

    /// <summary>Whether poses are being written to transforms, so that bodies must not react to their moving.</summary>
    public static bool Writing => WrittenBody is not null;

    public static World World => world ??= Create();

    public static bool Running => world is not null;

    /// <summary>Whether the poses of the step with this number are being written.</summary>
    public static bool Stepping(long number) => writingStep && number == step;

    static World Create()
    {
        var made = new World
        {
            BroadPhaseFilter = new PairFilter(),
            NarrowPhaseFilter = new SeamFilter(),
            // Results of the other mode differ from process to process, even on one thread, and it is no faster.
            SolveMode = SolveMode.Deterministic,
        };
        made.PreSubStep += static _ => Linkages.Stabilise(step, Physics.Substep);
        made.PostSubStep += static _ => JointLoads.Measure();
        made.PostSubStep += static _ => SpeculativeContacts.AfterSubstep();
        Apply(made);
        Preallocate(made);
        return made;
    }

    /// <summary>Allocates contact records ahead, or the first seconds of a brawl would allocate in every other step.</summary>
    static void Preallocate(World world)
    {
        const int pairs = 1024;
        var body = world.CreateRigidBody();
        var made = new Arbiter[pairs];
        for (var i = 0; i < pairs; i++) world.GetOrCreateArbiter(ulong.MaxValue - (ulong)i, ulong.MaxValue - pairs, body, world.NullBody, out made[i]);
        // The solver keeps removed records and reuses them first.
        foreach (var arbiter in made) world.Remove(arbiter);
        world.Remove(body);
        ContactPairs.Preallocate(pairs);
    }

    /// <summary>Reserves room for as many contacts and neighbours as a body has in a brawl.</summary>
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

    /// <summary>Applies the settings of <see cref="Physics"/> to the solver.</summary>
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

    /// <summary>Whether a position is so far out that objects there are parked: they are not simulated.</summary>
    public static bool IsParked(Vector3 position) =>
        Math.Max(Math.Max(MathF.Abs(position.X), MathF.Abs(position.Y)), MathF.Abs(position.Z)) > 100_000;

    /// <summary>Brings the solver up to date with everything that code has made, moved or switched.</summary>
    public static void ApplyChanges()
    {
        if (applying || (QueuedColliders.Count | QueuedBodies.Count | QueuedJoints.Count) == 0) return;
        applying = true;
        // A body that enters the simulation queues its colliders, and those change its mass.
        while ((QueuedColliders.Count | QueuedBodies.Count) != 0)
        {
            Each(QueuedBodies, static body => body.ApplyChanges());
            Each(QueuedColliders, static collider => collider.ApplyChanges());
            QueuedColliders.Clear();
            Each(QueuedBodies, static body => body.ApplyMass());
            QueuedBodies.RemoveAll(static body => !body.UpdateQueued);
        }
        Each(QueuedJoints, static joint => joint.Rebuild());
        QueuedJoints.Clear();
        applying = false;

        static void Each<T>(List<T> things, Action<T> settle) where T : Component
        {
            // The list may grow during the loop.
            for (var i = 0; i < things.Count; i++)
            {
                try
                {
                    settle(things[i]);
                }
                catch (Exception error)
                {
                    // The solver has rejected a shape or a joint. The others go on, or nothing would be brought up to date any
                    // more.
                    Log.Exception(error, things[i]);
                }
            }
        }
    }

    /// <summary>Takes one physics step and raises all its callbacks.</summary>
    public static void Step()
    {
        ApplyChanges();
        foreach (var body in Carriers) body.CarryChildren();
        Carriers.Clear();
        if (world is null) return;
        step++;
        JointLoads.Begin();
        var substep = Physics.Substep;
        foreach (var rigid in world.RigidBodies.Active)
            if (rigid.Tag is Body body) body.BeforeStep(step, Physics.Gravity, substep);
        // Preparing a body may add it to this list again.
        for (int i = 0, count = Woken.Count; i < count; i++)
            if (Woken[i].Rigid is { IsActive: false }) Woken[i].BeforeStep(step, Physics.Gravity, substep);
        Woken.Clear();

        world.Step(Clock.Step, Physics.Parallel && world.RigidBodies.ActiveCount >= WorthThreads);
        JointLoads.Project();

        foreach (var body in SteppedBodies) body.StopIfAsleep();
        SteppedBodies.Clear();
        foreach (var rigid in world.RigidBodies.Active)
            if (rigid.Tag is Body body) SteppedBodies.Add(body);
        writingStep = true;
        foreach (var body in SteppedBodies) body.AfterStep(step);
        RestoreDisturbedPoses();
        writingStep = false;
        foreach (var body in SteppedBodies)
        {
            if (body.Interpolated) continue;
            body.Interpolated = true;
            InterpolatedBodies.Add(body);
        }

        JointLoads.BreakOverloaded();
        ContactPairs.Notify(world, step);
    }

    /// <summary>Interpolates the drawn poses of everything that moves.</summary>
    public static void Draw()
    {
        var kept = 0;
        for (var i = 0; i < InterpolatedBodies.Count; i++)
        {
            var body = InterpolatedBodies[i];
            body.Interpolated = body.Draw(step, Clock.StepFraction);
            if (body.Interpolated) InterpolatedBodies[kept++] = body;
        }
        InterpolatedBodies.RemoveRange(kept, InterpolatedBodies.Count - kept);
    }

    /// <summary>Called at the end of a frame: destroys broken joints, and applies what code has moved.</summary>
    public static void EndFrame()
    {
        JointLoads.DestroyBroken();
        ApplyChanges();
        if (Physics.Drawn && world is not null && Application.CanDraw) PhysicsLines.Draw(world);
    }

    /// <summary>Restores the poses of bodies that a parent's transform has moved along.</summary>
    public static void RestoreDisturbedPoses()
    {
        for (var i = 0; i < Disturbed.Count; i++) Disturbed[i].RestorePose();
        Disturbed.Clear();
    }

    /// <summary>Writes a pose to the transform of a body, which does not react to it.</summary>
    public static void Write(Body body, Vector3 position, Quaternion rotation)
    {
        var outer = WrittenBody;
        WrittenBody = body;
        body.Transform.SetPose(position, rotation);
        _ = body.Transform.WorldMatrix;
        WrittenBody = outer;
    }

    /// <summary>Updates the bounding boxes of a body that was moved past the solver's own setters, so that queries find it.</summary>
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

    /// <summary>Adds a collider's forms to its solver body.</summary>
    public static void Attach(Collider collider)
    {
        foreach (var form in collider.Forms)
        {
            Owners[form.ShapeId] = collider;
            collider.Rigid!.AddShape(form, MassInertiaUpdateMode.Preserve);
        }
        ContactPairs.Attached(collider);
    }

    /// <summary>Updates a collider whose forms have changed their size in place.</summary>
    public static void Refit(Collider collider)
    {
        foreach (var form in collider.Forms) World.DynamicTree.Update(form);
        WakeAround(collider.Rigid!);
    }

    /// <summary>Removes a collider's forms from the solver, and wakes what touched them.</summary>
    public static void Detach(Collider collider)
    {
        if (collider.Forms.Count == 0 || collider.Forms[0].RigidBody is null) return;
        WakeAround(collider.Rigid!);
        foreach (var form in collider.Forms) Owners.Remove(form.ShapeId);
        collider.Rigid!.RemoveShapes(collider.Forms, MassInertiaUpdateMode.Preserve);
        ContactPairs.Detached(collider);
    }

    public static Collider? OwnerOf(ulong shape) => Owners.GetValueOrDefault(shape);

    /// <summary>Wakes a body and all that touch it or are joined to it.</summary>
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

    /// <summary>Ends the contacts between a body and one that a joint now keeps it from touching.</summary>
    public static void BodyPairChanged(Body body)
    {
        if (body.Rigid is null) return;
        foreach (var shape in body.Rigid.Shapes) PairsChanged(((IForm)shape).Collider);
    }

    /// <summary>Ends the contacts that a collider may no longer have, and wakes its neighbours so that new ones can begin.</summary>
    public static void PairsChanged(Collider collider)
    {
        if (collider.Rigid is not { } rigid) return;
        WakeAround(rigid);
        foreach (var arbiter in rigid.Contacts)
        {
            var key = arbiter.Handle.Data.Key;
            if (OwnerOf(key.Key1) is { } a && OwnerOf(key.Key2) is { } b && !PairFilter.Allows(a, b)) EndedContacts.Add(arbiter);
        }
        foreach (var arbiter in EndedContacts) World.Remove(arbiter);
        EndedContacts.Clear();
    }

    /// <summary>Clears a destroyed collider from the lists of those that ignored it.</summary>
    public static void ForgetIgnored(Collider collider)
    {
        if (collider.Ignored is null) return;
        foreach (var other in collider.Ignored) other.Ignored?.Remove(collider);
        collider.Ignored = null;
    }

    /// <summary>Updates all contacts after two layers were set to collide, or not to.</summary>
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

    /// <summary>
    /// Sets the friction of a contact to the lower one of its colliders; the solver would take the higher one of the bodies.
    /// </summary>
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
        applying = writingStep = false;
        WrittenBody = null;
        QueuedColliders.Clear();
        QueuedBodies.Clear();
        QueuedJoints.Clear();
        Woken.Clear();
        Disturbed.Clear();
        Carriers.Clear();
        InterpolatedBodies.Clear();
        SteppedBodies.Clear();
        Owners.Clear();
        EndedContacts.Clear();
        ContactPairs.Reset();
        SpeculativeContacts.Reset();
        JointLoads.Reset();
        Linkages.Reset();
        Validation.Reset();
    }
}
