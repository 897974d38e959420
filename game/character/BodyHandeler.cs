/*
 * Gathers the parts of a bruiser's rig into one array indexed by BodyEnum, from which the named
 * properties, the Arm and Leg tuples and the GetAll arrays read. Setup fills that array by
 * searching the hierarchy for the object names, then tunes bodies, colliders and collision
 * handlers, and only then applies the gameplay scales; until it has run, the entries are null. The
 * two grab slots live beside the parts and change during play, while the parts stay the same after
 * Setup. Later changes of the gameplay modifiers arrive through an event and touch nothing but the
 * scales.
 */
using KZ.Game.Gameplay;
using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

/// <summary>The rig of a bruiser: its parts, what its hands hold, and how its bodies are tuned.</summary>
public sealed class BodyHandeler : Component
{
    /// <summary>The objects of the parts on the template, in the order of <see cref="BodyEnum"/>.</summary>
    static readonly string[] ObjectNames =
    [
        "", "", "actor_head_collider", "actor_chest_collider", "actor_waist_collider", "actor_stomach_collider",
        "actor_hips_collider", "actor_crotch_collider",
        "actor_leftArm_collider", "actor_leftForarm_collider", "actor_leftHand_collider",
        "actor_leftThigh_collider", "actor_leftLeg_collider", "actor_leftFoot_helper",
        "actor_rightArm_collider", "actor_rightForarm_collider", "actor_rightHand_collider",
        "actor_rightThigh_collider", "actor_rightLeg_collider", "actor_rightFoot_helper",
        "actor_ball_collider", "actor_spring_helper", "actor_head_skinnedMesh", "actor_body_skinnedMesh",
        "helper_agent", "helper_camera_target",
    ];

    /// <summary>The parts with a body that others see: head to right foot, then the ball.</summary>
    static readonly BodyEnum[] Physical = [.. Enumerable.Range((int)BodyEnum.Head, 19).Select(static part => (BodyEnum)part)];

    /// <summary>Neighbours that would only rub against each other. The ball, inside the hips' reach, ignores them all.</summary>
    static readonly (BodyEnum, BodyEnum[])[] Neighbours =
    [
        (BodyEnum.Chest, [BodyEnum.Head, BodyEnum.LeftArm, BodyEnum.LeftForarm, BodyEnum.RightArm, BodyEnum.RightForarm,
            BodyEnum.Stomach, BodyEnum.Waist, BodyEnum.Crotch]),
        (BodyEnum.Waist, [BodyEnum.Stomach, BodyEnum.Crotch]),
        (BodyEnum.Stomach, [BodyEnum.Crotch]),
        (BodyEnum.Hips, [BodyEnum.Chest, BodyEnum.Waist, BodyEnum.Stomach, BodyEnum.Crotch,
            BodyEnum.LeftThigh, BodyEnum.LeftLeg, BodyEnum.RightThigh, BodyEnum.RightLeg]),
        (BodyEnum.LeftForarm, [BodyEnum.LeftArm, BodyEnum.LeftHand]),
        (BodyEnum.LeftArm, [BodyEnum.LeftHand]),
        (BodyEnum.RightForarm, [BodyEnum.RightArm, BodyEnum.RightHand]),
        (BodyEnum.RightArm, [BodyEnum.RightHand]),
        (BodyEnum.LeftThigh, [BodyEnum.Stomach, BodyEnum.Crotch, BodyEnum.LeftLeg]),
        (BodyEnum.RightThigh, [BodyEnum.Stomach, BodyEnum.Crotch, BodyEnum.RightLeg]),
    ];

    public Actor actor { get; private set; } = null!;

    /// <summary>
    /// As long as ObjectNames, so that a BodyEnum value is a direct index. Entries 0 and 1, Any and
    /// Root, have empty names because Setup fills them without a search.
    /// </summary>
    readonly BodyPart[] parts = new BodyPart[ObjectNames.Length];
    /// <summary>
    /// The slots are never replaced: letting go empties the same object, so a reference from Grab
    /// stays valid and shows the hand's present state.
    /// </summary>
    readonly GrabSlot left = new(), right = new();
    /// <summary>
    /// Local scales as Setup found them, before any modifier; every later scaling starts from
    /// these.
    /// </summary>
    Vector3 headBaseScale, bodyBaseScale;

    /// <summary>
    /// Filled by Setup with head to camera target. The bruiser's own transform is not a key, so
    /// GetBodyPart gives null for it although Root has a record.
    /// </summary>
    public Dictionary<Transform, BodyPart> TransformToBodyPartMap { get; } = [];

    public BodyPart Root => parts[(int)BodyEnum.Root];
    public BodyPart Head => parts[(int)BodyEnum.Head];
    public BodyPart Chest => parts[(int)BodyEnum.Chest];
    public BodyPart Waist => parts[(int)BodyEnum.Waist];
    public BodyPart Stomach => parts[(int)BodyEnum.Stomach];
    public BodyPart Hips => parts[(int)BodyEnum.Hips];
    public BodyPart Crotch => parts[(int)BodyEnum.Crotch];
    public BodyPart LeftArm => parts[(int)BodyEnum.LeftArm];
    public BodyPart LeftForarm => parts[(int)BodyEnum.LeftForarm];
    public BodyPart LeftHand => parts[(int)BodyEnum.LeftHand];
    public BodyPart LeftThigh => parts[(int)BodyEnum.LeftThigh];
    public BodyPart LeftLeg => parts[(int)BodyEnum.LeftLeg];
    public BodyPart LeftFoot => parts[(int)BodyEnum.LeftFoot];
    public BodyPart RightArm => parts[(int)BodyEnum.RightArm];
    public BodyPart RightForarm => parts[(int)BodyEnum.RightForarm];
    public BodyPart RightHand => parts[(int)BodyEnum.RightHand];
    public BodyPart RightThigh => parts[(int)BodyEnum.RightThigh];
    public BodyPart RightLeg => parts[(int)BodyEnum.RightLeg];
    public BodyPart RightFoot => parts[(int)BodyEnum.RightFoot];
    public BodyPart Ball => parts[(int)BodyEnum.Ball];
    public BodyPart Spring => parts[(int)BodyEnum.Spring];
    public BodyPart MeshHead => parts[(int)BodyEnum.MeshHead];
    public BodyPart MeshBody => parts[(int)BodyEnum.MeshBody];
    public BodyPart Agent => parts[(int)BodyEnum.Agent];
    public BodyPart CameraTarget => parts[(int)BodyEnum.CameraTarget];

    /// <summary>
    /// To learn whether a hand holds something, test its joint. The body alone does not tell: it is
    /// null for an empty hand and also for one that holds on to fixed ground.
    /// </summary>
    public Joint? leftGrabJoint => left.Joint;
    public Joint? rightGrabJoint => right.Joint;
    public Body? leftGrabRigidbody => left.Rigidbody;
    public Body? rightGrabRigidbody => right.Rigidbody;

    public (BodyPart Upper, BodyPart Fore, BodyPart Hand) Arm(Side side) =>
        side == Side.Left ? (LeftArm, LeftForarm, LeftHand) : (RightArm, RightForarm, RightHand);

    public (BodyPart Thigh, BodyPart Lower, BodyPart Foot) Leg(Side side) =>
        side == Side.Left ? (LeftThigh, LeftLeg, LeftFoot) : (RightThigh, RightLeg, RightFoot);

    /// <summary>The parts that can deal a blow of their own.</summary>
    public IEnumerable<BodyPart> Striking => parts[(int)BodyEnum.Head..(int)BodyEnum.Ball];

    /// <summary>What a hand holds.</summary>
    public GrabSlot Grab(Side side) => side == Side.Left ? left : right;

    /// <summary>
    /// Destroys the joint and clears body, interaction record and slipping time together; the other
    /// hand keeps its hold.
    /// </summary>
    public void ResetLeftGrab() => left.Release();
    public void ResetRightGrab() => right.Release();

    /// <summary>The record of a part; the chest for whatever names none.</summary>
    public BodyPart EnumToBodyPart(BodyEnum part) =>
        part is >= BodyEnum.Head and <= BodyEnum.CameraTarget ? parts[(int)part] : Chest;

    /// <summary>The part, head to right foot, to which a body belongs.</summary>
    public BodyEnum PartToEnum(Body body)
    {
        // Compares by body, one part after the other. The ball and the spring lie beyond the right
        // foot, so their bodies give Any, just as a stranger's body does.
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
            if (parts[(int)part].PartRigidbody == body) return part;
        return BodyEnum.Any;
    }

    /// <summary>The part whose object this is, or none.</summary>
    public BodyPart? GetBodyPart(Transform transform) => TransformToBodyPartMap.GetValueOrDefault(transform);

    /// <summary>
    /// A new array on each call. Entry 0 is the head, so an index here is the BodyEnum value less
    /// 2: the hips, 6, stand at 4 and the ball, 20, at 18. Transforms and colliders follow the same
    /// order and can be read side by side with it.
    /// </summary>
    public Body[] GetAllRigidbodies() => Array.ConvertAll(Physical, part => parts[(int)part].PartRigidbody!);
    public Transform[] GetAllTransforms() => Array.ConvertAll(Physical, part => parts[(int)part].PartTransform);

    /// <summary>As the bodies; none for the feet, which are mere weights.</summary>
    public Collider?[] GetAllColliders() => Array.ConvertAll(Physical, part => parts[(int)part].PartCollider);

    /// <summary>The interaction records of head to right foot; none for the feet.</summary>
    public InteractableObjectData?[] GetAllInteractables() => Array.ConvertAll(Physical[..^1], part => parts[(int)part].PartInteractable);

    /// <summary>Finds the parts and tunes them; once, on every peer.</summary>
    public void Setup(Actor owner)
    {
        // A second run would compound: inertia would be multiplied by ten again, and scales
        // already modified would be taken for the base.
        actor = owner;
        // Any and Root share one record, that of the bruiser's own object. EnumToBodyPart still
        // answers both with the chest, since its range begins at the head.
        parts[(int)BodyEnum.Any] = parts[(int)BodyEnum.Root] = new BodyPart(Transform);
        for (var part = BodyEnum.Head; part <= BodyEnum.CameraTarget; part++)
        {
            var found = Transform.FindDeep(ObjectNames[(int)part]);
            // Stops at the first missing name, so that a broken template fails here with that name
            // and not later on a null entry.
            if (found == null) throw new InvalidOperationException($"[BodyPart] Couldn't find transform: {ObjectNames[(int)part]}");
            // The record looks up body, collider and handlers in its constructor and keeps them in
            // readonly fields, so components added to the object afterwards do not show in it.
            TransformToBodyPartMap[found] = parts[(int)part] = new BodyPart(found);
        }
        // These three steps read the records, so they must follow the loop.
        SetupRigidbodys();
        SetupColliders();
        SetupCollisionHandelers();
        (headBaseScale, bodyBaseScale) = (Head.PartTransform.LocalScale, Transform.LocalScale);
        // Must come after the base scales are stored; otherwise the modifiers would become part of
        // the base.
        ApplyGameplayModifiers();
    }

    protected override void OnCreated() => GameplayModifiers.OnModifiersUpdate += ApplyGameplayModifiers;

    /// <summary>
    /// Undoes the subscription of OnCreated; without it the event would keep calling into a
    /// destroyed bruiser.
    /// </summary>
    protected override void OnDestroyed() => GameplayModifiers.OnModifiersUpdate -= ApplyGameplayModifiers;

    void SetupRigidbodys()
    {
        // Goes one further than Physical and takes in the spring. Each of these parts must have a
        // body, or the loop fails on null.
        for (var part = BodyEnum.Head; part <= BodyEnum.Spring; part++)
        {
            var body = parts[(int)part].PartRigidbody!;
            body.Drag = body.SpinDrag = 1.6f;
            body.SpinLimit = 20;
            // The springs that hold the body up are only calm with sluggish parts.
            body.InertiaScale *= 10;
            body.NeverSleeps = true;
        }
    }

    void SetupColliders()
    {
        // Each pair stands in the table once, under either of its two parts. Pairs that are not
        // listed still collide, such as a hand with the head.
        foreach (var (one, others) in Neighbours)
            foreach (var other in others) Ignore(one, other);
        foreach (var part in Physical)
            if (part != BodyEnum.Ball) Ignore(BodyEnum.Ball, part);

        // A pair in which either part has no collider is passed over, which is how the feet get
        // through the ball's loop.
        void Ignore(BodyEnum one, BodyEnum other)
        {
            if (parts[(int)one].PartCollider is { } a && parts[(int)other].PartCollider is { } b) Physics.Ignore(a, b);
        }
    }

    void SetupCollisionHandelers()
    {
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
        {
            if (parts[(int)part].PartCollisionHandeler is not { } handler) continue;
            // The order of the cases matters: the head is taken first, so the second case covers
            // chest to crotch. Hands and lower legs count as Foot, while the foot parts themselves
            // fall through to Limb with upper arms, forearms and thighs.
            handler.partType = part switch
            {
                BodyEnum.Head => CollisionHandeler.PartType.Head,
                <= BodyEnum.Crotch => CollisionHandeler.PartType.Body,
                BodyEnum.LeftHand or BodyEnum.RightHand or BodyEnum.LeftLeg or BodyEnum.RightLeg => CollisionHandeler.PartType.Foot,
                _ => CollisionHandeler.PartType.Limb,
            };
        }
    }

    /// <summary>
    /// Needs the head and the base scales from Setup. It multiplies the bases, not the present
    /// scales, so calls do not add up: a body factor of 2 and then 3 ends at 3 times the base, not
    /// 6. The body factor also enters the head's own local scale: head 1.5 with body 2 gives 3
    /// times its base.
    /// </summary>
    void ApplyGameplayModifiers()
    {
        Head.PartTransform.LocalScale = headBaseScale * GameplayModifiers.headScaleMul * GameplayModifiers.bodyScaleMul;
        Transform.LocalScale = bodyBaseScale * GameplayModifiers.bodyScaleMul;
    }
}
