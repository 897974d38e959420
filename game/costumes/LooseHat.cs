using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Voriz;
using Wire;

namespace Costumes;

/// <summary>
/// The physics body of a hat that a good punch knocks off. On a head it collides with nothing; fallen, it is light and harmless.
/// </summary>
/// <remarks>
/// The hat's renderer stays below its owner, and follows the owner's head until the hat falls. Only then is the body synced.
/// </remarks>
public sealed class LooseHat : Component
{
    const float Mass = 0.5f;

    /// <summary>
    /// The force that breaks the joint between hat and head. Running and landing load it with up to 110 N, punches with 80 to 220 N.
    /// </summary>
    const float BreakForce = 175;

    /// <summary>Seconds for which nothing knocks the hat off, after it was put on and after the wearer's own headbutt.</summary>
    const float Grace = 0.6f;

    /// <summary>The upward speed with which the hat comes off, so that everybody sees it go.</summary>
    const float Hop = 3;

    /// <summary>
    /// The highest speed that the punched head gives the hat, which would otherwise leave the stage before anybody could pick it up.
    /// </summary>
    const float Shove = 3.5f;

    /// <summary>Seconds until the hat is clear of that head.</summary>
    const float Parting = 0.2f;

    /// <summary>Metres below its owner's start after which the hat stops falling.</summary>
    const float Abyss = 80;

    Body body = null!;
    Transform head = null!;
    Collider shape = null!, seat = null!;
    RigidbodySync sync = null!;
    BaseSyncTrigger trigger = null!;
    SkinnedRenderer? look;
    Actor? wearer;
    Joint? broken;
    float firmFor = Grace, partingFor, lowest;

    /// <summary>Whether the hat has left its owner's head. It may sit on another head again.</summary>
    public bool HasFallen { get; private set; }

    public event Action? FallenChanged;

    /// <summary>Creates a hat's body on a bruiser's head.</summary>
    /// <param name="box">The collision box, in the head's space.</param>
    public static LooseHat PutOn(Actor wearer, Bounds box, SkinnedRenderer? look)
    {
        var head = wearer.bodyHandeler.Head;
        var made = new GameObject("Hat", head.PartTransform);
        var body = made.Add<Body>(static body => (body.Mass, body.Kinematic) = (Mass, !NetworkServer.active));
        var shape = made.Add<BoxCollider>(shape =>
        {
            shape.Centre = box.Centre;
            shape.Size = box.Size;
            shape.Enabled = false;
        });
        // The trigger lies under the hat's rim, so that it touches a head only when the hat is nearly on.
        var seat = made.Add<SphereCollider>(seat =>
        {
            seat.Centre = box.Centre with { Y = box.Min.Y };
            seat.Radius = 0.05f;
            seat.Trigger = true;
            seat.Enabled = false;
        });
        if (NetworkServer.active)
        {
            body.Velocity = head.PartRigidbody!.Velocity;
            made.Add<FixedJoint>(joint => joint.Connected = head.PartRigidbody);
        }
        made.Add<ReattachUnsyncTrigger>(reattach => reattach.reattachTrigger = seat);
        var trigger = made.Add<BreakableJointSyncTrigger>();
        var sync = made.Add<RigidbodySync>(static sync => sync.Lazy = true);
        return made.Add<LooseHat>(hat =>
        {
            hat.body = body;
            hat.shape = shape;
            hat.seat = seat;
            hat.sync = sync;
            hat.trigger = trigger;
            hat.wearer = wearer;
            hat.head = head.PartTransform;
            hat.look = look;
            hat.lowest = head.Position.Y - Abyss;
            hat.Fasten();
        });
    }

    /// <summary>Destroys the hat, and leaves its router free for the next one.</summary>
    public void Remove()
    {
        trigger.TriggerStopSync();
        GameObject.Destroy();
    }

    protected override void OnCreated() => Actor.OnActorDestroyed += ActorGoes;

    protected override void OnStep()
    {
        if (!NetworkServer.active) return;
        // A broken joint exists until the frame ends, which may be several steps later.
        if (Get<FixedJoint>() is not { } joint || joint == broken)
        {
            if (body.Position.Y < lowest) body.Kinematic = true;
            if ((partingFor -= Clock.Step) < 0) return;
            body.Velocity = Maths.MoveTowards(Vector3.Zero, body.Velocity with { Y = 0 }, Shove) with { Y = body.Velocity.Y };
            return;
        }
        if (shape.Enabled) Fasten();
        firmFor = wearer != null && wearer.controlHandeler.headbutt ? Grace : firmFor - Clock.Step;
        // A jump's take-off jerks the head as hard as a punch does.
        var limit = firmFor > 0 || wearer != null && wearer.actorState == Actor.ActorState.Jump ? float.PositiveInfinity : BreakForce;
        if (joint.BreakForce != limit) joint.BreakForce = limit;
    }

    protected override void OnFrame()
    {
        if (NetworkServer.active) return;
        if (!body.Kinematic) body.Kinematic = true;
        if (sync.Syncing == HasFallen) return;
        Transform.SetParent(sync.Syncing ? null : head);
        ShowFallen(sync.Syncing);
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        broken = joint;
        Transform.SetParent(null);
        ShowFallen(true);
        shape.Enabled = seat.Enabled = true;
        body.InertiaScale = Vector3.One;
        body.Velocity += Vector3.UnitY * Hop;
        partingFor = Parting;
        if (Get<InteractableObject>() != null) return;
        GameObject.Add<InteractableObject>(static record =>
            (record.damageModifier, record.priorityModifier) = (InteractableObject.Damage.Ignore, InteractableObject.Priority.Low));
    }

    // The hat may be destroyed by a stage's machinery.
    protected override void OnDestroyed()
    {
        Actor.OnActorDestroyed -= ActorGoes;
        look.Live()?.GameObject.SetActive(false);
    }

    /// <summary>Detaches a found hat before its wearer is destroyed, or it would hang in the air on other machines.</summary>
    void ActorGoes(Actor actor)
    {
        if (!HasFallen || !Transform.IsBelow(actor.Transform) || Get<FixedJoint>() is not { } joint) return;
        OnJointBroke(joint, 0);
        joint.Destroy();
    }

    void Fasten()
    {
        wearer = GetInParents<Actor>();
        shape.Enabled = seat.Enabled = false;
        // Without its collider the body would have the inertia of a wheel with a radius of a metre, and drag on the neck.
        body.InertiaScale = new Vector3(0.01f);
        firmFor = Grace;
    }

    void ShowFallen(bool fallen)
    {
        HasFallen = fallen;
        var (from, to) = fallen ? (head, Transform) : (Transform, head);
        if (look != null) look.Bones = Array.ConvertAll(look.Bones, bone => bone == from ? to : bone);
        FallenChanged?.Invoke();
    }
}
