using KZ;
using Voriz;
using Wire;

/// <summary>Pushes all bruisers, or all props that have a <see cref="PushVolumeClient"/>, in each step of the server.</summary>
/// <remarks>It reaches whatever lies below the top of its collider, however far to the side, but no bruiser that was there first.</remarks>
[Needs(typeof(BoxCollider))]
public class PushVolume : Component
{
    const float Far = 1000;

    /// <summary>Pushes bruisers in place of props.</summary>
    public bool ActorVolume;

    public bool PushDeadBruisers = true, PushKOBruisers = true;

    /// <summary>Pushes with a force at each corner of a body, in place of changing its velocity.</summary>
    public bool ApplyAtBounds;

    /// <summary>
    /// The push eases towards <see cref="targetPushForce"/> while the volume is active, and towards zero while it is not.
    /// </summary>
    public bool AnimatedElsewhere = true;

    public Vector3 targetPushForce;

    /// <summary>Metres a second for each step: 0.4 equals gravity.</summary>
    public Vector3 pushDirection;

    /// <summary>The push is given in the volume's own directions.</summary>
    public bool useRelativeDirection;

    public bool isActive = true;

    /// <summary>The share of the way to its target that the push goes in a second.</summary>
    public float lerpFactor = 0.25f;

    public readonly List<PushVolumeClient> props = [];
    public readonly List<ActorComponentCache> actorRBs = [];

    readonly Vector3[] corners = new Vector3[8];
    readonly List<Collider> shapes = [];
    Collider col = null!;

    public Transform ThisTransform => Transform;

    /// <summary>The box round the volume in the present step.</summary>
    protected Bounds Box { get; private set; }

    protected Vector3 WorldPush => useRelativeDirection ? ThisTransform.DirectionToWorld(pushDirection) : pushDirection;

    public void RegisterActorRBs(Actor actor)
    {
        if (ActorVolume) actorRBs.Add(new ActorComponentCache(actor));
    }

    public void UnregisterActorRBs(Actor actor)
    {
        if (ActorVolume && actorRBs.FindIndex(cache => ReferenceEquals(cache.actorRef, actor)) is >= 0 and var at) actorRBs.RemoveAt(at);
    }

    public void Activate() => isActive = true;

    /// <summary>Switches it on with a new target, in the world's directions.</summary>
    public void Activate(Vector3 newForce)
    {
        targetPushForce = newForce;
        useRelativeDirection = false;
        isActive = true;
    }

    public void Deactivate() => isActive = false;

    protected override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        Actor.PushVolumeCacher.RegisterPushVolume(this);
        col = Get<Collider>()!;
        if (!isActive) pushDirection = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        if (!AnimatedElsewhere) return;
        pushDirection = Vector3.Lerp(pushDirection, isActive ? targetPushForce : Vector3.Zero, Math.Clamp(Clock.Delta * lerpFactor, 0, 1));
    }

    protected override void OnStep()
    {
        if (isActive && col != null) ApplyForces();
    }

    protected override void OnDestroyed()
    {
        Actor.PushVolumeCacher.DeregisterPushVolume(this);
        props.Clear();
        actorRBs.Clear();
    }

    /// <summary>The law of the volume, for one body.</summary>
    /// <param name="client">Null for a part of a bruiser.</param>
    protected virtual void ApplyForce(Body body, Transform t, PushVolumeClient? client)
    {
        if (Box.Max.Y <= t.Position.Y) return;
        if (!ApplyAtBounds)
        {
            body.Push(WorldPush, PushKind.Velocity);
            return;
        }
        foreach (var corner in CollectBounds(body)) body.PushAt(WorldPush, corner);
    }

    /// <summary>The eight corners of the box round a body; they hold until the next call.</summary>
    protected Vector3[] CollectBounds(Body body)
    {
        Bounds? around = null;
        shapes.Clear();
        body.GameObject.GetAllInChildren(shapes);
        foreach (var shape in shapes)
            if (shape.Enabled && shape.Body == body) around = around?.With(shape.Bounds) ?? shape.Bounds;
        var box = around ?? new Bounds(body.Position, Vector3.Zero);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Vector3.Clamp(new Vector3((i & 2) - 1, i % 2 * 2 - 1, i / 4 * 2 - 1) * Far, box.Min, box.Max);
        return corners;
    }

    void ApplyForces()
    {
        Box = col.Bounds;
        if (!ActorVolume)
        {
            foreach (var prop in props) ApplyForce(prop.rb, prop.Transform, prop);
            return;
        }
        foreach (var bruiser in actorRBs)
        {
            var state = bruiser.actorRef.actorState;
            if (!PushKOBruisers && state == Actor.ActorState.Unconscious || !PushDeadBruisers && state == Actor.ActorState.Dead) continue;
            foreach (var part in bruiser.rbComponents)
                if (part != null) ApplyForce(part, part.Transform, null);
        }
    }
}
