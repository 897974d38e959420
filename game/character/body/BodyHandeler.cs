using KZ.Game.Gameplay;
using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

/// <summary>The rig of a bruiser: its parts, and the things in its hands. Subclasses tune the bodies for one kind of template.</summary>
public partial class BodyHandeler : Component
{
    /// <summary>The parts that have a body, except for the spring.</summary>
    static readonly BodyEnum[] Physical = [.. Enumerable.Range((int)BodyEnum.Head, 19).Select(static part => (BodyEnum)part)];

    /// <summary>The bruiser's root object.</summary>
    public Transform localTransform = null!;
    public Actor actor = null!;

    /// <summary>The materials of the skin, which are this bruiser's own copies.</summary>
    public Material? headMaterial, bodyMaterial;

    readonly BodyPart[] parts = new BodyPart[(int)BodyEnum.CameraTarget + 1];
    readonly GrabSlot left = new(), right = new();
    Vector3 _headBaseScale = Vector3.One, _bodyBaseScale = Vector3.One;

    public delegate void ToggleRendererHandler();

    /// <summary>Raised to show or hide the renderers of all parts of all bruisers.</summary>
    public static event ToggleRendererHandler? OnToggleRenderers;

    /// <summary>Whether the parts have been found and tuned.</summary>
    public bool hasSetup { get; private set; }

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

    public Joint? leftGrabJoint => left.Joint;
    public Transform? leftGrabTransform => left.Transform;
    public Collider? leftGrabCollider => left.Collider;
    public Body? leftGrabRigidbody => left.Rigidbody;
    public InteractableObjectData? leftGrabInteractable => left.Interactable;

    public Joint? rightGrabJoint => right.Joint;
    public Transform? rightGrabTransform => right.Transform;
    public Collider? rightGrabCollider => right.Collider;
    public Body? rightGrabRigidbody => right.Rigidbody;
    public InteractableObjectData? rightGrabInteractable => right.Interactable;

    public (BodyPart Upper, BodyPart Fore, BodyPart Hand) Arm(Side side) =>
        side == Side.Left ? (LeftArm, LeftForarm, LeftHand) : (RightArm, RightForarm, RightHand);

    public (BodyPart Thigh, BodyPart Lower, BodyPart Foot) Leg(Side side) =>
        side == Side.Left ? (LeftThigh, LeftLeg, LeftFoot) : (RightThigh, RightLeg, RightFoot);

    /// <summary>The parts that can deal a blow of their own.</summary>
    public IEnumerable<BodyPart> Striking => parts[(int)BodyEnum.Head..(int)BodyEnum.Ball];

    /// <summary>The grip of a hand.</summary>
    public GrabSlot Grab(Side side) => side == Side.Left ? left : right;

    /// <summary>Whether a foot, the ball or the waist touches ground that is flat enough.</summary>
    public bool TouchesGround => IsDown(LeftLeg) || IsDown(RightLeg) || IsDown(Ball) || IsDown(Waist);

    /// <summary>Whether the belly touches such ground.</summary>
    public bool LiesOnBelly => IsDown(Stomach);

    /// <summary>Whether a hand holds something that can bear the bruiser, also through a chain of other bruisers.</summary>
    public bool CanHang(int others = 3) => Footholds.CanHangFrom(left, others) || Footholds.CanHangFrom(right, others);

    /// <summary>Whether a collider belongs to a limp bruiser that a hand of this one holds, and that nothing bears.</summary>
    public bool HoldsAloft(Collider part) => IsAloft(left, part) || IsAloft(right, part);

    static bool IsAloft(GrabSlot hand, Collider part) => hand.Interactable?.actor.Live() is { IsLimp: true } sleeper
        && part.Transform.IsBelow(sleeper.Transform) && !Footholds.CanHangFrom(hand);

    static bool IsDown(BodyPart part) => part.PartCollisionHandeler!.partOnGround;

    public void ResetLeftGrab() => left.Release();
    public void ResetRightGrab() => right.Release();

    /// <summary>The record of a part. A value that names no part gives the chest.</summary>
    public BodyPart EnumToBodyPart(BodyEnum part) =>
        part is >= BodyEnum.Head and <= BodyEnum.CameraTarget ? parts[(int)part] : Chest;

    /// <summary>The part that a body belongs to, from the head to the right foot.</summary>
    public BodyEnum PartToEnum(Body body)
    {
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
            if (parts[(int)part].PartRigidbody == body) return part;
        return BodyEnum.Any;
    }

    /// <summary>The part of a transform, or null.</summary>
    public BodyPart? GetBodyPart(Transform transform) => TransformToBodyPartMap.GetValueOrDefault(transform);

    public Body[] GetAllRigidbodies() => Array.ConvertAll(Physical, part => parts[(int)part].PartRigidbody!);
    public Transform[] GetAllTransforms() => Array.ConvertAll(Physical, part => parts[(int)part].PartTransform);

    /// <summary>The colliders in the order of the bodies. Null for the feet, which are mere weights.</summary>
    public Collider?[] GetAllColliders() => Array.ConvertAll(Physical, part => parts[(int)part].PartCollider);

    /// <summary>The interaction records from the head to the right foot. Null for the feet.</summary>
    public InteractableObjectData?[] GetAllInteractables() =>
        Array.ConvertAll(Physical[..^1], part => parts[(int)part].PartInteractable);

    /// <summary>Swaps the skin of every bruiser for its plain collision shapes, or back.</summary>
    public static void ToggleRenderers() => OnToggleRenderers?.Invoke();

    /// <summary>Colours the skin of head and body.</summary>
    public virtual void SetSkinColor(Colour _color) { }

    /// <summary>Applies the sizes of head and body that the game mode sets.</summary>
    public void ApplyGameplayModifiers()
    {
        var body = GameplayModifiers.bodyScaleMul;
        if (Head is { Found: true }) Head.PartTransform.LocalScale = _headBaseScale * GameplayModifiers.headScaleMul * body;
        Transform.LocalScale = _bodyBaseScale * body;
    }

    /// <summary>
    /// Lets the bodies fall asleep in the simulation, which saves time for corpses. The living must feel the smallest push.
    /// </summary>
    internal void AllowSleep(bool allowed)
    {
        foreach (var body in Bodies()) body.NeverSleeps = !allowed;
    }

    protected override void OnCreated()
    {
        if (Head is { Found: true }) _headBaseScale = Head.PartTransform.LocalScale;
        _bodyBaseScale = Transform.LocalScale;
        GameplayModifiers.OnModifiersUpdate += ApplyGameplayModifiers;
        ApplyGameplayModifiers();
    }

    protected override void OnDestroyed()
    {
        GameplayModifiers.OnModifiersUpdate -= ApplyGameplayModifiers;
        foreach (var part in parts) part?.UnregisterCallbacks();
        DestroyMaterials();
    }

    internal static void ResetStatics()
    {
        OnToggleRenderers = null;
        (SolverIterations, SolverVelocityIterations) = (UsualIterations, UsualVelocityIterations);
    }
}
