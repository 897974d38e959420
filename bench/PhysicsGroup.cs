/*
 * Builds the same scene twice, once from the engine's components and once straight in Jitter2, and
 * steps both in turns to see what the layer costs. Compare does this on one thread and on many,
 * Settled and Chains then look at allocations in worlds that have come to rest, and Chains also
 * times its step. Each of the three starts and closes an engine of its own, so no bodies or
 * settings carry over. Build and BuildBare share Doll and Crates, but repeat masses and joint
 * limits, which have to be changed in both for the ratio to mean anything.
 */
using System.Diagnostics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Bench;

/// <summary>Measures the overhead of the physics layer over the bare solver, and that a settled world allocates nothing.</summary>
sealed class PhysicsGroup : Group
{
    /// <summary>A part of a ragdoll: its place, its half size, and the part that it hangs on with the place of the joint.</summary>
    readonly record struct Part(Vector3 At, Vector3 Size, int On, Vector3 Joint);

    /// <summary>
    /// A part may hang only on one that stands earlier in the list, because both builders look up
    /// parts[part.On] while they fill the array; -1 marks the root, which gets no joint. Size
    /// reaches the colliders as full edge lengths: the root at y = 0.9 with height 0.18 spans 0.81
    /// to 0.99, where the joint to the next part lies.
    /// </summary>
    static readonly Part[] Doll =
    [
        new(new(0, 0.9f, 0), new(0.32f, 0.18f, 0.24f), -1, default),
        new(new(0, 1.08f, 0), new(0.32f, 0.16f, 0.24f), 0, new(0, 0.99f, 0)),
        new(new(0, 1.28f, 0), new(0.38f, 0.22f, 0.26f), 1, new(0, 1.17f, 0)),
        new(new(0, 1.58f, 0), new(0.3f, 0.3f, 0.3f), 2, new(0, 1.41f, 0)),
        new(new(-0.26f, 1.26f, 0), new(0.1f, 0.22f, 0.1f), 2, new(-0.26f, 1.38f, 0)),
        new(new(-0.26f, 1.04f, 0), new(0.09f, 0.2f, 0.09f), 4, new(-0.26f, 1.15f, 0)),
        new(new(-0.26f, 0.88f, 0), new(0.12f, 0.1f, 0.12f), 5, new(-0.26f, 0.94f, 0)),
        new(new(0.26f, 1.26f, 0), new(0.1f, 0.22f, 0.1f), 2, new(0.26f, 1.38f, 0)),
        new(new(0.26f, 1.04f, 0), new(0.09f, 0.2f, 0.09f), 7, new(0.26f, 1.15f, 0)),
        new(new(0.26f, 0.88f, 0), new(0.12f, 0.1f, 0.12f), 8, new(0.26f, 0.94f, 0)),
        new(new(-0.11f, 0.66f, 0), new(0.13f, 0.26f, 0.13f), 0, new(-0.11f, 0.8f, 0)),
        new(new(-0.11f, 0.38f, 0), new(0.12f, 0.26f, 0.14f), 10, new(-0.11f, 0.52f, 0)),
        new(new(-0.11f, 0.2f, 0.03f), new(0.1f, 0.08f, 0.2f), 11, new(-0.11f, 0.25f, 0)),
        new(new(0.11f, 0.66f, 0), new(0.13f, 0.26f, 0.13f), 0, new(0.11f, 0.8f, 0)),
        new(new(0.11f, 0.38f, 0), new(0.12f, 0.26f, 0.14f), 13, new(0.11f, 0.52f, 0)),
        new(new(0.11f, 0.2f, 0.03f), new(0.1f, 0.08f, 0.2f), 14, new(0.11f, 0.25f, 0)),
        new(new(0, 0.75f, 0), new(0.2f, 0.1f, 0.2f), 0, new(0, 0.8f, 0)),
    ];

    public override string Name => "physics";

    public override void Run()
    {
        foreach (var parallel in new[] { false, true }) Compare(parallel);
        Settled();
        Chains();
    }

    /// <summary>Ten swinging chains as in the show scene, each solved as one system.</summary>
    void Chains()
    {
        Engine.Start(new EngineOptions { Headless = true });
        // The chains hang in one place and must not collide with each other.
        Physics.SetCollide(0, 0, false);
        for (var i = 0; i < 10; i++)
        {
            var chain = new KZ.Show.PhysicsChain();
            chain.Build();
            chain.Load.Push(new Vector3(5, 0, 0), PushKind.Velocity);
        }
        // The push sets the chains swinging; 1500 steps pass before anything is measured.
        for (var i = 0; i < 1500; i++) Simulation.Step();
        Figure("ten chains of ten links with 200 times their mass", Allocated(Simulation.Step, 300), "bytes a step", 0);
        // Time for a step divided by the game time that it covers: 0.05 means that the chains use
        // a twentieth of real time.
        Figure("the same, share of the step", Seconds(Simulation.Step, 201) / Clock.Step, "steps", 0.05);
        Engine.Close();
    }

    /// <summary>The same 150 crates and eight figures twice, stepped in turns.</summary>
    void Compare(bool parallel)
    {
        Engine.Start(new EngineOptions { Headless = true });
        // Set before the first step, and given to the bare world at each step, so that both solve
        // with the same threading.
        Physics.Parallel = parallel;
        Build();
        using var bare = BuildBare();
        var (layer, solver) = (new List<double>(), new List<double>());
        // Stepping the two worlds alternately spreads any disturbance of the machine over both.
        // The first 200 steps run in both but are not recorded, which leaves 400 samples for each.
        for (var i = 0; i < 600; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Simulation.Step();
            var between = Stopwatch.GetTimestamp();
            bare.Step(Clock.Step, parallel);
            if (i < 200) continue;
            layer.Add(Stopwatch.GetElapsedTime(start, between).TotalMilliseconds);
            solver.Add(Stopwatch.GetElapsedTime(between).TotalMilliseconds);
        }
        layer.Sort();
        solver.Sort();
        var threads = parallel ? "many threads" : "one thread";
        // Index 200 of 400 sorted samples is the median, so single slow steps do not move the
        // figure.
        Figure($"{threads}: step with 150 crates and eight figures", layer[200], "ms", 5);
        Figure($"{threads}: step over bare solver", layer[200] / solver[200], "times", 1.3);
        Engine.Close();
    }

    /// <summary>A stack at rest whose crates all listen, and 100 queries a step.</summary>
    void Settled()
    {
        Engine.Start(new EngineOptions { Headless = true });
        Crates(static (at, _) => Crate(at).GameObject.Add<Listener>());
        Box(new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60));
        // Both buffers are made once, outside the measured step, and filled again by each query;
        // an array made inside Step would show up in the allocation figure.
        var hits = new RayHit[16];
        var found = new Collider[16];
        for (var i = 0; i < 300; i++) Step();
        Figure("settled stack with listeners and 100 queries", Allocated(Step), "bytes a step", 0);
        Engine.Close();

        void Step()
        {
            // 25 places with four queries each make the 100, along a line from x = -12 to 12
            // across the stacks.
            for (var i = 0; i < 25; i++)
            {
                var from = new Vector3(i - 12, 8, 0.3f);
                Physics.Ray(from, -Vector3.UnitY, out _);
                Physics.RayAll(from, new Vector3(0.2f, -1, 0), hits);
                Physics.SphereCast(from, 0.3f, -Vector3.UnitY, hits);
                Physics.OverlapSphere(from - new Vector3(0, 6, 0), 1, found);
            }
            Simulation.Step();
        }
    }

    sealed class Listener : Component
    {
        /// <summary>
        /// Reading the points makes the listener touch the contact's data, so that handing it out
        /// is part of what is measured.
        /// </summary>
        protected override void OnContactStay(Contact contact) => _ = contact.Points.Length;
    }

    static void Crates(Action<Vector3, int> make)
    {
        // Makes 30 stacks of five, in six columns and five rows. For i = 37 the column is 37 / 5 %
        // 6 = 1, the height 37 % 5 = 2 and the row 37 / 30 = 1, which gives (-3, 2.5, -2). Unit
        // crates thus touch within a stack and leave a gap of 1 between stacks.
        for (var i = 0; i < 150; i++) make(new Vector3(i / 5 % 6 * 2 - 5, 0.5f + i % 5, i / 30 * 2 - 4), i);
    }

    /// <summary>
    /// Adds a collider but no Body, which is how the floor is made; Crate and the ragdoll parts add
    /// the Body themselves.
    /// </summary>
    static GameObject Box(Vector3 at, Vector3 size)
    {
        var box = new GameObject("Box");
        box.Transform.Position = at;
        box.Add<BoxCollider>(collider => collider.Size = size);
        return box;
    }

    static Body Crate(Vector3 at) => Box(at, Vector3.One).Add<Body>(body => body.Mass = 10);

    static void Build()
    {
        Box(new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60));
        Crates(static (at, _) => Crate(at).NeverSleeps = true);
        for (var figure = 0; figure < 8; figure++)
        {
            var parts = new Body[Doll.Length];
            for (var i = 0; i < parts.Length; i++)
            {
                var part = Doll[i];
                // The figures stand 2 apart at z = -9, clear of the crates, whose last row is at z
                // = -4.
                var at = part.At + new Vector3(figure * 2 - 7, 0, -9);
                parts[i] = Box(at, part.Size).Add<Body>(body =>
                {
                    body.Mass = 3;
                    body.NeverSleeps = true;
                    body.Ragdoll = true;
                });
                if (part.On < 0) continue;
                parts[i].GameObject.Add<ConfigurableJoint>(joint =>
                {
                    joint.Connected = parts[part.On];
                    // The joint's place as seen from the part, which is not yet turned: for the
                    // part at y = 1.58 with its joint at 1.41 the anchor is (0, -0.17, 0).
                    joint.Anchor = part.Joint - part.At;
                    joint.Axis = Vector3.UnitY;
                    joint.SecondAxis = Vector3.UnitX;
                    joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
                    joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Limited;
                    (joint.TurnXLowest, joint.TurnXHighest) = (new JointLimit(-30), new JointLimit(30));
                    joint.TurnYLimit = joint.TurnZLimit = new JointLimit(50);
                });
            }
        }
    }

    static World BuildBare()
    {
        // AllowDeactivation = false is the counterpart of NeverSleeps in Build. If one world could
        // fall asleep and the other not, the comparison would be worthless.
        var world = new World { Gravity = new JVector(0, -20, 0), SubstepCount = 2, SolverIterations = (8, 4), AllowDeactivation = false };
        var apart = new Neighbours();
        world.BroadPhaseFilter = apart;
        Make(new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60), 1).MotionType = MotionType.Static;
        Crates((at, _) => Make(at, Vector3.One, 10));
        for (var figure = 0; figure < 8; figure++)
        {
            var offset = new Vector3(figure * 2 - 7, 0, -9);
            var parts = new RigidBody[Doll.Length];
            for (var i = 0; i < parts.Length; i++)
            {
                var part = Doll[i];
                parts[i] = Make(part.At + offset, part.Size, 3);
                if (part.On < 0) continue;
                var other = parts[part.On];
                apart.Pairs.Add((other.RigidBodyId, parts[i].RigidBodyId));
                // Three constraints stand in for one ConfigurableJoint: the socket for the locked
                // moves, the twist for the 30 degrees either way around Y, and the cone for the 50
                // degrees of the other two axes.
                var socket = world.CreateConstraint<BallSocket>(other, parts[i]);
                socket.Initialize(part.Joint + offset);
                socket.Softness = 0;
                var twist = world.CreateConstraint<TwistAngle>(other, parts[i]);
                twist.Initialize(JVector.UnitY, JVector.UnitY, AngularLimit.FromDegree(-30, 30));
                world.CreateConstraint<EllipticalConeLimit>(other, parts[i])
                    .Initialize(JVector.UnitY, JVector.UnitX, AngularLimit.FromDegree(0, 50), AngularLimit.FromDegree(0, 50));
            }
        }
        return world;

        RigidBody Make(Vector3 at, Vector3 size, float mass)
        {
            var body = world.CreateRigidBody();
            body.AddShape(new BoxShape(size));
            // Comes after AddShape, which derives a mass from the shape and would replace one set
            // earlier.
            body.SetMassInertia(mass);
            body.Position = at;
            body.Friction = 0.6f;
            return body;
        }
    }

    /// <summary>Parts that hang together do not collide, as through the layer.</summary>
    sealed class Neighbours : Jitter2.Collision.IBroadPhaseFilter
    {
        /// <summary>
        /// Filled while the world is built and only read while it steps, so a step on many threads
        /// needs no lock.
        /// </summary>
        public readonly HashSet<(ulong, ulong)> Pairs = [];

        public bool Filter(Jitter2.Collision.IDynamicTreeProxy a, Jitter2.Collision.IDynamicTreeProxy b)
        {
            var (first, second) = (((RigidBodyShape)a).RigidBody!.RigidBodyId, ((RigidBodyShape)b).RigidBody!.RigidBodyId);
            // BuildBare stores each pair as parent and child, but the broad phase may pass the two
            // in either order.
            return !Pairs.Contains((first, second)) && !Pairs.Contains((second, first));
        }
    }
}
