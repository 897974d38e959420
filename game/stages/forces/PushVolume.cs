using KZ;
using Voriz;
using Wire;

/// <summary>Pushes all bruisers, or all props that have a <see cref="PushVolumeClient"/>, in each physics step on the server.</summary>
/// <remarks>
/// Reaches everything below the top of its collider, however far to the side. Bruisers register when they are enabled, so the volume must
/// start before they spawn.
/// </remarks>
[Needs(typeof(BoxCollider))]
public class PushVolume : Component
{
    const float Far = 1000;

    /// <summary>Pushes bruisers in place of props.</summary>
    public bool ActorVolume;

    public bool PushDeadBruisers = true, PushKOBruisers = true;

    /// <summary>Applies a force at each corner of a body's bounding box, instead of changing the body's velocity.</summary>
    public bool ApplyAtBounds;

    /// <summary>
    /// When set, <see cref="pushDirection"/> eases towards <see cref="targetPushForce"/> while the volume is active, and towards zero while
    /// it is not.
    /// </summary>
    public bool AnimatedElsewhere = true;

    public Vector3 targetPushForce;

    /// <summary>Change of velocity in each physics step, in metres a second. 0.4 equals gravity.</summary>
    public Vector3 pushDirection;

    /// <summary>Takes <see cref="pushDirection"/> in the volume's local space.</summary>
    public bool useRelativeDirection;

    public bool isActive = true;

    /// <summary>Rate at which the push eases towards its target: the share of the way in a second.</summary>
    public float lerpFactor = 0.25f;

    public readonly List<PushVolumeClient> props = [];
    public readonly List<ActorComponentCache> actorRBs = [];

    readonly Vector3[] corners = new Vector3[8];
    readonly List<Collider> shapes = [];
    Collider col = null!;

    public Transform ThisTransform => Transform;

    /// <summary>The volume's bounding box in the current physics step.</summary>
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

    /// <summary>Activates the volume with a new target push in world space.</summary>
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

    /// <summary>Pushes one body. Derived volumes have rules of their own.</summary>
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

    /// <summary>The eight corners of a body's bounding box. The next call reuses the array.</summary>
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
