using KZ.Game.Gameplay;
using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

/// <summary>The rig of a bruiser: its parts and what its hands hold. Subclasses tune the bodies of one kind of template.</summary>
public partial class BodyHandeler : Component
{
    /// <summary>The parts with a body that others see: head to right foot, then the ball.</summary>
    static readonly BodyEnum[] Physical = [.. Enumerable.Range((int)BodyEnum.Head, 19).Select(static part => (BodyEnum)part)];

    /// <summary>The bruiser's root object.</summary>
    public Transform localTransform = null!;
    public Actor actor = null!;

    /// <summary>This bruiser's own copies of the skin's materials.</summary>
    public Material? headMaterial, bodyMaterial;

    readonly BodyPart[] parts = new BodyPart[(int)BodyEnum.CameraTarget + 1];
    readonly GrabSlot left = new(), right = new();
    Vector3 _headBaseScale = Vector3.One, _bodyBaseScale = Vector3.One;

    public delegate void ToggleRendererHandler();

    /// <summary>Every part with a renderer listens, of every bruiser.</summary>
    public static event ToggleRendererHandler? OnToggleRenderers;

    /// <summary>The parts are found and tuned.</summary>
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

    /// <summary>What a hand holds.</summary>
    public GrabSlot Grab(Side side) => side == Side.Left ? left : right;

    /// <summary>Whether a foot, the ball or the belly lies on something flat enough.</summary>
    public bool TouchesGround => IsDown(LeftLeg) || IsDown(RightLeg) || IsDown(Ball) || IsDown(Waist);

    /// <summary>Whether a hand holds on to something that can bear the bruiser, also by way of so many others.</summary>
    public bool IsBorne(int others = 3) => Footholds.Bears(left, others) || Footholds.Bears(right, others);

    /// <summary>Whether a hand holds the sleeper to whom a collider belongs, and nothing bears that sleeper.</summary>
    public bool HoldsAloft(Collider part) => IsAloft(left, part) || IsAloft(right, part);

    static bool IsAloft(GrabSlot hand, Collider part) => hand.Interactable?.actor.Live() is { IsLimp: true } sleeper
        && part.Transform.IsBelow(sleeper.Transform) && !Footholds.Bears(hand);

    static bool IsDown(BodyPart part) => part.PartCollisionHandeler!.partOnGround;

    public void ResetLeftGrab() => left.Release();
    public void ResetRightGrab() => right.Release();

    /// <summary>The record of a part; the chest for a value that names no part.</summary>
    public BodyPart EnumToBodyPart(BodyEnum part) =>
        part is >= BodyEnum.Head and <= BodyEnum.CameraTarget ? parts[(int)part] : Chest;

    /// <summary>The part, head to right foot, to which a body belongs.</summary>
    public BodyEnum PartToEnum(Body body)
    {
        for (var part = BodyEnum.Head; part <= BodyEnum.RightFoot; part++)
            if (parts[(int)part].PartRigidbody == body) return part;
        return BodyEnum.Any;
    }

    /// <summary>The part whose object this is, or null.</summary>
    public BodyPart? GetBodyPart(Transform transform) => TransformToBodyPartMap.GetValueOrDefault(transform);

    public Body[] GetAllRigidbodies() => Array.ConvertAll(Physical, part => parts[(int)part].PartRigidbody!);
    public Transform[] GetAllTransforms() => Array.ConvertAll(Physical, part => parts[(int)part].PartTransform);

    /// <summary>As the bodies; null for the feet, which are mere weights.</summary>
    public Collider?[] GetAllColliders() => Array.ConvertAll(Physical, part => parts[(int)part].PartCollider);

    /// <summary>The interaction records of head to right foot; null for the feet.</summary>
    public InteractableObjectData?[] GetAllInteractables() =>
        Array.ConvertAll(Physical[..^1], part => parts[(int)part].PartInteractable);

    /// <summary>Flips the renderer of every part of every bruiser: skins go, plain shapes come, and back.</summary>
    public static void ToggleRenderers() => OnToggleRenderers?.Invoke();

    /// <summary>Colours the skin of head and body.</summary>
    public virtual void SetSkinColor(Colour _color) { }

    /// <summary>Gives head and body the sizes that the game mode asks for.</summary>
    public void ApplyGameplayModifiers()
    {
        var body = GameplayModifiers.bodyScaleMul;
        if (Head is { Found: true }) Head.PartTransform.LocalScale = _headBaseScale * GameplayModifiers.headScaleMul * body;
        Transform.LocalScale = _bodyBaseScale * body;
    }

    /// <summary>A living body never rests: it must feel the smallest push. A corpse may sleep and then costs nothing.</summary>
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
