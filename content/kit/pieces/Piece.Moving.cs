using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>Pieces with a body. The host leads them and all machines follow; what is built in one is a rigid part of it.</summary>
public sealed partial class Piece
{
    /// <summary>The least changes that are sent: on something as long as a floor, the usual ones would be seen as jerks.</summary>
    const float FinePlace = 0.01f, FineTurn = 0.002f;

    /// <summary>Half the width of a bruiser.</summary>
    const float Shoulder = 0.35f;

    Vector3 hingeSide;

    /// <summary>Its body; ask for it once the piece has been made loose, held, driven or jointed.</summary>
    public Body Body => Object.Get<Body>().Live() ?? throw new InvalidOperationException($"The piece \"{Object.Name}\" has no body.");

    /// <summary>What holds it, for code that tunes or watches that; null for a piece that is not jointed.</summary>
    public Joint? Joint { get; private set; }

    /// <summary>What <see cref="Propped"/> has added.</summary>
    public Joint? PropJoint { get; private set; }

    /// <summary>The navigation mesh that rides with it; one that travels and has a floor gets it unasked. Build its parts first.</summary>
    public NavSurface Navigation => Object.Get<NavSurface>().Live() ?? StagePaths.Deck(CarriesRiders().Object, null,
        [.. Tree.Where(piece => piece.BodyOwner == BodyOwner && piece.Collider != null).Select(static piece => piece.Collider!)]);

    /// <summary>The kind of ground that it is to computer bruisers; null for a moving piece that is none.</summary>
    internal int? Area { get; private set; }

    /// <summary>It travels, and its floors have a navigation mesh that goes along. Other floors are part of the stage's mesh.</summary>
    internal bool Travels { get; private set; }

    /// <summary>The piece whose body it is part of, or null.</summary>
    internal Piece? BodyOwner => Object.Get<Body>() != null ? this : Parent?.BodyOwner;

    Stuff? MainStuff => Tree.Where(static piece => piece.Form is not null).OrderBy(static piece => piece.IsScenery)
        .FirstOrDefault()?.Form!.Stuff;

    /// <summary>Falls, and can be pushed about. Without a mass it weighs what its stuff does: build its parts first.</summary>
    /// <param name="synced">False for what a component of the game moves on every machine or relays itself.</param>
    public Piece Loose(float? mass = null, bool synced = true)
    {
        Embody(mass, synced).Kinematic = false;
        Travels = true;
        return this;
    }

    /// <summary>Loose and made to be thrown: hands look for it, and it hurts.</summary>
    public Piece Toy(float mass, bool synced = true)
    {
        Loose(mass, synced: false).Target(false).Body.SpinLimit = 20;
        (Interactable.damageModifier, Interactable.priorityModifier) = (InteractableObject.Damage.Object, InteractableObject.Priority.Medium);
        (Interactable.interactableObjectData.targetForActors, Object.Tag) = (true, ElevatorBreak.HarmfulProp);
        if (MainStuff is { } stuff) Object.Floating(stuff.Clatter);
        return synced ? With<RigidbodySyncRouter>() : this;
    }

    /// <summary>Stands as if it were fixed, until it is dropped.</summary>
    public Piece Kinematic(float? mass = null, bool synced = true)
    {
        Embody(mass, synced).Kinematic = true;
        return this;
    }

    /// <summary>Moved by code alone, with <c>MoveTo</c> and <c>TurnTo</c> in each step; it carries its riders.</summary>
    /// <param name="drive">Called in each step of the host with the body and the seconds since the first; null leaves it to others.</param>
    public Piece Driven(Action<Body, float>? drive = null, bool synced = true)
    {
        Kinematic(synced: synced).CarriesRiders();
        if (drive is not null) Add<Driving>(driving => (driving.Drive, driving.Everywhere) = (drive, !synced));
        return this;
    }

    /// <summary>Marks a jointed piece as one that travels with its riders, like a basket or a lift.</summary>
    public Piece CarriesRiders()
    {
        Travels = Interactable.movingPlatform = true;
        return this;
    }

    /// <summary>Counts as ground for computer bruisers, as floors, ramps, stairs and all that is fixed do by themselves.</summary>
    public Piece Walkable(int area = NavArea.Floor) => Each(piece => piece.Area = area);

    /// <summary>Computer bruisers go round it for as long as it is there. Build its parts first.</summary>
    public Piece NavObstacle()
    {
        var box = Bounds;
        new GameObject("Way round", Transform).Add<NavHole>(hole => hole.Size = box.Extents * 2 + new Vector3(2 * Shoulder, 1, 2 * Shoulder))
            .Transform.LocalPosition = box.Centre;
        return this;
    }

    /// <summary>Turns about the upper edge of one side, on the world or on another piece. Positive angles let it hang down.</summary>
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

    /// <summary>Turns about an axis through a point, both in its own frame.</summary>
    public Piece Hinged(Vector3 at, Vector3 axis, HingeLimits? limits = null, HingeSpring? spring = null, float? mass = null,
        Piece? to = null) =>
        Jointed<HingeJoint>(mass, to, hinge =>
        {
            hinge.Anchor = at;
            hinge.Axis = axis;
            hinge.UseLimits = limits is not null;
            hinge.UseSpring = spring is not null;
            (hinge.Limits, hinge.Spring) = (limits ?? default, spring ?? default);
        });

    /// <summary>Props a hinged piece up at its free edge, until the load there is so many newtons.</summary>
    public Piece Propped(float strength = Strength.Solid)
    {
        PropJoint = Add<ConfigurableJoint>(stay =>
        {
            stay.MoveX = stay.MoveY = stay.MoveZ = JointMotion.Locked;
            (stay.Anchor, stay.Connected) = (UpperEdge(-hingeSide), Joint.Live()?.Connected);
        }).GivingWay(strength);
        return this;
    }

    /// <summary>Slides so far to both sides along one of its own axes; a spring brings it back.</summary>
    public Piece Sliding(Vector3 axis, float travel, JointDrive spring = default, float? mass = null, Piece? to = null) =>
        Jointed<ConfigurableJoint>(mass, to, slider =>
        {
            slider.MoveY = slider.MoveZ = slider.TurnX = slider.TurnY = slider.TurnZ = JointMotion.Locked;
            slider.MoveX = float.IsFinite(travel) ? JointMotion.Limited : JointMotion.Free;
            slider.Axis = axis;
            slider.MoveLimit = new JointLimit(travel);
            slider.DriveX = spring;
        });

    /// <summary>Swings every way about a point of its own frame; a spring sets it upright again.</summary>
    public Piece BallJointed(Vector3 at, JointDrive spring = default, float? mass = null, Piece? to = null) =>
        Jointed<ConfigurableJoint>(mass, to, socket =>
        {
            socket.MoveX = socket.MoveY = socket.MoveZ = JointMotion.Locked;
            (socket.Anchor, socket.TurnDrive) = (at, spring);
        });

    /// <summary>Nailed to the world or to another piece, until its load is so many newtons: see <see cref="Strength"/>.</summary>
    public Piece Nailed(float strength = Strength.Solid, float? mass = null, Piece? to = null)
    {
        Embody(mass, synced: false);
        // It costs no traffic until it is loose: other machines move it with what it hangs on.
        Jointed<FixedJoint>(mass, to, static _ => { }).Joint!.GivingWay(strength);
        if (Object.Get<RigidbodySyncRouter>() is { } router) (router.DeltaThreshold, router.RotationThreshold) = (FinePlace, FineTurn);
        return this;
    }

    /// <summary>Makes a sound whenever it has moved so many metres: for lifts, hinges and catapults.</summary>
    public Piece Creaks(string sound, float every, float pitch = 1) =>
        With<Creaking>(creak =>
        {
            creak.Sound = sound;
            creak.Every = every;
            creak.Pitch = pitch;
            creak.Enabled = !Application.Headless;
        });

    /// <summary>In play: trembles, glows and clatters for a moment, as a warning. The piece must have a body, or be apart.</summary>
    public void Rattle()
    {
        if (Object != null && Object.Active && !Application.Headless)
            Add<Rattling>(rattling => (rattling.Look, rattling.Clatter) = (Look, MainStuff?.Clatter));
    }

    /// <summary>In play: the stay gives way, and the piece swings on its hinge.</summary>
    public void ReleaseProp()
    {
        if (Stage.HasAuthority) PropJoint.Live()?.Snap();
    }

    /// <summary>In play: all that holds it lets go. On a remote client it falls by the host's word.</summary>
    public void Drop()
    {
        if (Object == null || !Stage.HasAuthority) return;
        Object.GetAll<Joint>().ForEach(static joint => joint.Snap());
        Object.Get<Driving>().Live()?.Destroy();
        (Body.Kinematic, Body.UsesGravity) = (false, true);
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

    /// <summary>Once all its parts are there: it sounds like the stuff that it is made of.</summary>
    internal void AddSound()
    {
        if (MainStuff is { } stuff && Object.Get<Audio.PhysicAudioEmitter>() == null) Object.Sounding(stuff.Clatter);
    }
}
