using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>Pieces with a physics body. The host simulates and syncs them; whatever is built in one is a rigid part of it.</summary>
public sealed partial class Piece
{
    /// <summary>
    /// The least changes of a nailed piece that are sent. At the usual ones something as long as a floor would move in jerks.
    /// </summary>
    const float FinePlace = 0.01f, FineTurn = 0.002f;

    /// <summary>Half the width of a bruiser.</summary>
    const float Shoulder = 0.35f;

    Vector3 hingeSide;

    /// <summary>The physics body. The piece must have been made loose, kinematic, driven or jointed before.</summary>
    public Body Body => Object.Get<Body>().Live() ?? throw new InvalidOperationException($"The piece \"{Object.Name}\" has no body.");

    /// <summary>The joint that holds it, for code that tunes or watches it; null for a piece without one.</summary>
    public Joint? Joint { get; private set; }

    /// <summary>The joint that <see cref="Propped"/> adds.</summary>
    public Joint? PropJoint { get; private set; }

    /// <summary>
    /// The navigation mesh that moves with it. A travelling piece with a floor gets one by itself. Build its parts first.
    /// </summary>
    public NavSurface Navigation => Object.Get<NavSurface>().Live() ?? StagePaths.MovingMesh(CarriesRiders().Object, null,
        [.. Tree.Where(piece => piece.BodyOwner == BodyOwner && piece.Collider != null).Select(static piece => piece.Collider!)]);

    /// <summary>The kind of ground that computer bruisers see in it; null for a moving piece that they can't walk on.</summary>
    internal int? Area { get; private set; }

    /// <summary>Whether it travels, with a navigation mesh of its own for its floors. Other floors are part of the stage's mesh.</summary>
    internal bool Travels { get; private set; }

    /// <summary>The piece whose body this one is part of, or null.</summary>
    internal Piece? BodyOwner => Object.Get<Body>() != null ? this : Parent?.BodyOwner;

    Stuff? MainStuff => Tree.Where(static piece => piece.Form is not null).OrderBy(static piece => piece.IsScenery)
        .FirstOrDefault()?.Form!.Stuff;

    /// <summary>
    /// Makes it a dynamic body that falls and can be pushed. Its mass is that of its stuff unless given, so build its parts first.
    /// </summary>
    /// <param name="synced">False if a component moves it on every machine, or sends its pose by itself.</param>
    public Piece Loose(float? mass = null, bool synced = true)
    {
        Embody(mass, synced).Kinematic = false;
        Travels = true;
        return this;
    }

    /// <summary>Makes it a loose toy, which hands look for and which hurts when it is thrown.</summary>
    public Piece Toy(float mass, bool synced = true)
    {
        Loose(mass, synced: false).Target(false).Body.SpinLimit = 20;
        (Interactable.damageModifier, Interactable.priorityModifier) = (InteractableObject.Damage.Object, InteractableObject.Priority.Medium);
        Interactable.interactableObjectData.targetForActors = true;
        Object.Tag = ElevatorBreak.HarmfulProp;
        if (MainStuff is { } stuff) Object.Floating(stuff.Clatter);
        return synced ? With<RigidbodySyncRouter>() : this;
    }

    /// <summary>Makes it a kinematic body, which stays in place until <see cref="Drop"/>.</summary>
    public Piece Kinematic(float? mass = null, bool synced = true)
    {
        Embody(mass, synced).Kinematic = true;
        return this;
    }

    /// <summary>
    /// Makes it a kinematic body that code moves, with <c>MoveTo</c> and <c>TurnTo</c> in each step. It carries its riders.
    /// </summary>
    /// <param name="drive">
    /// Called in each step on the host, with the body and the seconds since the first step; null if other code moves it.
    /// </param>
    public Piece Driven(Action<Body, float>? drive = null, bool synced = true)
    {
        Kinematic(synced: synced).CarriesRiders();
        if (drive is not null) Add<Driving>(driving => (driving.Drive, driving.Everywhere) = (drive, !synced));
        return this;
    }

    /// <summary>Marks a jointed piece as a moving platform that carries its riders, such as a basket or a lift.</summary>
    public Piece CarriesRiders()
    {
        Travels = Interactable.movingPlatform = true;
        return this;
    }

    /// <summary>Makes it ground for computer bruisers. Floors, ramps, stairs and all fixed pieces are ground by default.</summary>
    public Piece Walkable(int area = NavArea.Floor) => Each(piece => piece.Area = area);

    /// <summary>Makes computer bruisers walk round it for as long as it is there. Build its parts first.</summary>
    public Piece NavObstacle()
    {
        var box = Bounds;
        new GameObject("Way round", Transform).Add<NavHole>(hole => hole.Size = box.Extents * 2 + new Vector3(2 * Shoulder, 1, 2 * Shoulder))
            .Transform.LocalPosition = box.Centre;
        return this;
    }

    /// <summary>Hinges it on the upper edge of one side, to the world or to another piece. Positive angles let it hang down.</summary>
    public Piece Hinged(Edge edge, HingeLimits? limits = null, HingeSpring? spring = null, float? mass = null, Piece? to = null)
    {
        hingeSide = edge switch
        {
            Edge.Left => -Vector3.UnitX,
            Edge.Right => Vector3.UnitX,
            Edge.Front => -Vector3.UnitZ,
            Edge.Back => Vector3.UnitZ,
            _ => throw new ArgumentException($"The piece \"{Object.Name}\" can be hinged at one edge only.", nameof(edge)),
        };
        return Hinged(UpperEdge(hingeSide), Vector3.Cross(hingeSide, Vector3.UnitY), limits, spring, mass, to);
    }

    /// <summary>Hinges it on an axis through a point, both in its own frame.</summary>
    public Piece Hinged(Vector3 at, Vector3 axis, HingeLimits? limits = null, HingeSpring? spring = null, float? mass = null,
        Piece? to = null) =>
        Jointed<HingeJoint>(mass, to, hinge =>
        {
            hinge.Anchor = at;
            hinge.Axis = axis;
            hinge.UseLimits = limits is not null;
            hinge.UseSpring = spring is not null;
            hinge.Limits = limits ?? default;
            hinge.Spring = spring ?? default;
        });

    /// <summary>Props a hinged piece up at its free edge, until the load there reaches a strength in newtons.</summary>
    public Piece Propped(float strength = BreakForce.Solid)
    {
        PropJoint = Add<ConfigurableJoint>(stay =>
        {
            stay.MoveX = stay.MoveY = stay.MoveZ = JointMotion.Locked;
            (stay.Anchor, stay.Connected) = (UpperEdge(-hingeSide), Joint.Live()?.Connected);
        }).GivingWay(strength);
        return this;
    }

    /// <summary>Lets it slide along one of its own axes, by its travel to both sides. A spring brings it back.</summary>
    public Piece Sliding(Vector3 axis, float travel, JointDrive spring = default, float? mass = null, Piece? to = null) =>
        Jointed<ConfigurableJoint>(mass, to, slider =>
        {
            slider.MoveY = slider.MoveZ = slider.TurnX = slider.TurnY = slider.TurnZ = JointMotion.Locked;
            slider.MoveX = float.IsFinite(travel) ? JointMotion.Limited : JointMotion.Free;
            slider.Axis = axis;
            slider.MoveLimit = new JointLimit(travel);
            slider.DriveX = spring;
        });

    /// <summary>Lets it swing every way about a point of its own frame, on a ball joint. A spring sets it upright again.</summary>
    public Piece BallJointed(Vector3 at, JointDrive spring = default, float? mass = null, Piece? to = null) =>
        Jointed<ConfigurableJoint>(mass, to, socket =>
        {
            socket.MoveX = socket.MoveY = socket.MoveZ = JointMotion.Locked;
            socket.Anchor = at;
            socket.TurnDrive = spring;
        });

    /// <summary>Nails it to the world or another piece, until its load reaches a strength: see <see cref="BreakForce"/>.</summary>
    public Piece Nailed(float strength = BreakForce.Solid, float? mass = null, Piece? to = null)
    {
        Embody(mass, synced: false);
        // A nailed piece is not synced until it is loose: other machines move it with the piece that it hangs on.
        Jointed<FixedJoint>(mass, to, static _ => { }).Joint!.GivingWay(strength);
        if (Object.Get<RigidbodySyncRouter>() is { } router) (router.DeltaThreshold, router.RotationThreshold) = (FinePlace, FineTurn);
        return this;
    }

    /// <summary>Plays a sound whenever it has moved another few metres: for lifts, hinges and catapults.</summary>
    public Piece Creaks(string sound, float every, float pitch = 1) =>
        With<Creaking>(creak =>
        {
            creak.Sound = sound;
            creak.Every = every;
            creak.Pitch = pitch;
            creak.Enabled = !Application.Headless;
        });

    /// <summary>
    /// Makes it tremble, glow and clatter for a moment, as a warning. Call it in play, on a piece that has a body or is unmerged.
    /// </summary>
    public void Rattle()
    {
        if (Object != null && Object.Active && !Application.Headless)
            Add<Rattling>(rattling => (rattling.Look, rattling.Clatter) = (Look, MainStuff?.Clatter));
    }

    /// <summary>Breaks the prop, so that the piece swings down on its hinge. A remote client ignores the call.</summary>
    public void ReleaseProp()
    {
        if (Stage.HasAuthority) PropJoint.Live()?.Snap();
    }

    /// <summary>Breaks all joints that hold it, so that it falls. A remote client ignores the call, and follows the host.</summary>
    public void Drop()
    {
        if (Object == null || !Stage.HasAuthority) return;
        Object.GetAll<Joint>().ForEach(static joint => joint.Snap());
        Object.Get<Driving>().Live()?.Destroy();
        Body.Kinematic = false;
        Body.UsesGravity = true;
        Body.Wake();
    }

    Vector3 UpperEdge(Vector3 side) => Bounds.Centre + Bounds.Extents * (side + Vector3.UnitY);

    Piece Jointed<T>(float? mass, Piece? to, Action<T> fill) where T : Joint, new()
    {
        Embody(mass, synced: true).Kinematic = false;
        Joint = Add(fill);
        Joint.Connected = to?.BodyOwner?.Body;
        if (to?.BodyOwner is { Travels: true }) Travels = true;
        return this;
    }

    Body Embody(float? mass, bool synced)
    {
        if (Object.Get<Body>() == null)
        {
            Add<Body>().Mass = Math.Max(Tree.Where(static piece => piece.Collider != null).Sum(static piece => piece.Form!.Mass), 1);
            _ = Interactable;
            if (synced && Object.Get<BaseSyncRouter>() == null)
                Add<RigidbodySyncRouter>(static router => (router.DeltaThreshold, router.RotationThreshold) = (FinePlace, FineTurn));
            Bench.Sounding.Add(this);
        }
        if (mass is { } given) Body.Mass = given;
        return Body;
    }

    /// <summary>Gives it the impact sounds of its main stuff. Call this once all its parts are there.</summary>
    internal void AddSound()
    {
        if (MainStuff is { } stuff && Object.Get<Audio.PhysicAudioEmitter>() == null) Object.Sounding(stuff.Clatter);
    }
}
