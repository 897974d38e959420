using Audio;
using KZ.Core;
using KZ.Data.Loading;
using KZ.Game.PlayArea;
using Skein.StateSync.Syncs;
using Voriz;
using Wire;

namespace KZ.Objetos;

/// <summary>
/// A shield. It is a prop until a player comes near, and then a part of the player's right forearm that strikes and guards.
/// </summary>
/// <remarks>The server decides everything. The outer side of the shield is -z.</remarks>
public sealed partial class KZEscudoCapitan : NetworkBehaviour
{
    /// <summary>The key of the built-in template, which is also the name of its object.</summary>
    public const string TemplateKey = "KZ Escudo";

    /// <summary>The horizontal and vertical distances within which a player's chest picks up the shield.</summary>
    const float Reach = 1.3f, ReachHeight = 1.5f;

    /// <summary>
    /// The seconds after a drop in which the shield passes through its last carrier, and in which that one cannot pick it up.
    /// </summary>
    const float PassesThrough = 0.4f, Refused = 1.5f;

    /// <summary>The inertia of the forearm with the shield, in kg m².</summary>
    const float ArmInertia = 0.15f;

    /// <summary>The number of steps without vertical movement after which the shield counts as lying on something.</summary>
    const int StepsToRest = 25;

    static readonly List<KZEscudoCapitan> Loose = [], Carried = [];

    Body body = null!;
    Collider shape = null!;
    Actor? lastCarrier;
    Collider[] ignored = [];
    Vector3 bareInertiaScale;
    double droppedAt;
    (Vector3 Position, Quaternion Rotation) home;

    // Whether the respawn position has ground. Shown by the shield resting there, or being picked up.
    bool homeHasGround;
    bool isLost;
    int levelSteps, homesTried;

    /// <summary>Whether each change of carrier and phase is logged.</summary>
    public static bool Registro { get; set; }

    /// <summary>The shields that nobody carries.</summary>
    public static IReadOnlyList<KZEscudoCapitan> Sueltos => Loose;

    public Actor? Portador { get; private set; }

    static Template? ShieldTemplate => KZContenidoBuild.Escudo ? BuiltIn.Get<Template>(TemplateKey) : null;

    /// <summary>Creates a shield. If it leaves the stage, it respawns at the same place. Null when the build has no shield.</summary>
    /// <remarks>Where that place has no ground, the shield respawns at a spawn point.</remarks>
    public static KZEscudoCapitan? Crear(Vector3 posicion, Quaternion rotacion)
    {
        if (ShieldTemplate.Live()?.Instantiate(posicion, rotacion) is not { } made) return null;
        if (NetworkServer.active) NetworkServer.Spawn(made);
        return made.Get<KZEscudoCapitan>();
    }

    public static bool Lleva(Actor? actor, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out KZEscudoCapitan? escudo)
    {
        foreach (var carried in Carried)
        {
            escudo = carried;
            if (carried.Portador == actor) return true;
        }
        escudo = null;
        return false;
    }

    /// <summary>Whether an object below a bruiser belongs to a shield, and so not to its body or costume.</summary>
    public static bool Owns(Component piece) => piece.GetInParents<KZEscudoCapitan>(inactive: true) != null;

    protected override void OnAttached()
    {
        body = Get<Body>()!;
        shape = Get<Collider>()!;
        home = (Transform.Position, Transform.Rotation);
    }

    protected override void OnEnabled()
    {
        (Portador != null ? Carried : Loose).Add(this);
        Actor.OnActorDestroyed += OnCarrierDestroyed;
    }

    protected override void OnDisabled()
    {
        Loose.Remove(this);
        Carried.Remove(this);
        Actor.OnActorDestroyed -= OnCarrierDestroyed;
    }

    protected override void OnStep()
    {
        if (ignored.Length > 0 && Portador == null && Clock.Now > droppedAt + PassesThrough) Ignore([]);
        if (!NetworkServer.active) FollowHost();
        else if (Portador == null) UpdateLoose();
        else if (!CanCarry(Portador)) Drop();
    }

    void UpdateLoose()
    {
        levelSteps = MathF.Abs(body.Velocity.Y) < 0.5f ? levelSteps + 1 : 0;
        homeHasGround |= levelSteps >= StepsToRest;
        if (isLost || PlayAreaCache.InPlayArea(Transform.Position) is null) Respawn();
        else if (NearestTaker().Live() is { } taker) PickUp(taker);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (NetworkServer.active && Portador == null && other.GameObject.Layer == Layers.Find("Kill Volume")) isLost = true;
    }

    static bool CanCarry(Actor actor) => !actor.IsLimp && actor.ControlledBy == Actor.ControlledTypes.Human;

    Actor? NearestTaker()
    {
        Actor? taker = null;
        var nearest = Reach;
        foreach (var actor in Actor.CachedActors)
        {
            if (!CanCarry(actor) || actor.bodyHandeler.rightGrabJoint != null || Lleva(actor, out _)) continue;
            if (actor == lastCarrier && Clock.Now < droppedAt + Refused) continue;
            var offset = actor.bodyHandeler.Chest.Position - Transform.Position;
            var level = (offset with { Y = 0 }).Length();
            if (level <= nearest && MathF.Abs(offset.Y) <= ReachHeight) (taker, nearest) = (actor, level);
        }
        return taker;
    }

    void PickUp(Actor taker)
    {
        Grips.Release(GameObject);
        Attach(taker);
        // Resets a punch that is cut short here. Its damage would stay on the hand.
        taker.movementHandeler.ArmActionPunchResetting(MovementHandeler.Side.Right);
        SetSyncVar(taker.netId.Value, ref carrierId, StateBit);
        heldFor = 0;
        tapping = false;
        lastLift = double.NegativeInfinity;
        homeHasGround = true;
        LogChange("recogido");
    }

    void Drop()
    {
        var outwards = Maths.Direction(-Transform.Forward with { Y = 0 });
        LogChange("soltado");
        SetPhase(Fase.Nada);
        Detach();
        SetSyncVar(0u, ref carrierId, StateBit);
        (body.Velocity, body.Spin) = (outwards * 1.2f + Vector3.UnitY * 3, Vector3.Cross(outwards, Vector3.UnitY) * 5);
    }

    /// <summary>Drops the shield before its carrier is destroyed together with everything below it.</summary>
    void OnCarrierDestroyed(Actor actor)
    {
        if (!ReferenceEquals(actor, Portador)) return;
        if (NetworkServer.active) Drop();
        else Detach();
    }

    void Respawn()
    {
        Grips.Release(GameObject);
        // The shield was created over the void, or its floor has gone. Spawn points have ground.
        if (!homeHasGround && NetworkManager.startPositions is { Count: > 0 } starts)
            home.Position = starts[homesTried++ % starts.Count].Position + Vector3.UnitY;
        isLost = false;
        homeHasGround = false;
        levelSteps = 0;
        body.Teleport(home.Position, home.Rotation);
        body.Velocity = body.Spin = Vector3.Zero;
    }

    void Attach(Actor carrier)
    {
        Portador = carrier;
        Ignore([.. carrier.GetAllInChildren<Collider>()]);
        SetLoose(false);
        // The collider of the shield would make the arm droop and turn slowly. So the centre of mass stays, and the inertia grows only a
        // little.
        var forearm = carrier.bodyHandeler.RightForarm.PartRigidbody!;
        var centre = forearm.CentreOfMass;
        // Half-way between the outside and the end of the arm, the shield is upright beside a standing carrier, and in front when the arm
        // is raised.
        var outer = Vector3.Normalize(new Vector3(1, -1, 0));
        Transform.SetParent(forearm.Transform, keepWorld: false);
        Transform.LocalPosition = new Vector3(0, -0.115f, 0) + outer * 0.135f;
        Transform.LocalRotation = Maths.LookRotation(-outer, new Vector3(1, 1, 0));
        (forearm.CentreOfMass, bareInertiaScale) = (centre, forearm.InertiaScale);
        forearm.InertiaScale *= new Vector3(ArmInertia) / forearm.Inertia;
    }

    void Detach()
    {
        if (Portador != null) Rig.RightForarm.PartRigidbody!.InertiaScale = bareInertiaScale;
        lastCarrier = Portador;
        Portador = null;
        droppedAt = Clock.Now;
        Transform.SetParent(null);
        Transform.LocalScale = Vector3.One;
        SetLoose(true);
    }

    /// <summary>Switches between prop and part of the arm. Without its own body, the collider belongs to that of the forearm.</summary>
    void SetLoose(bool loose)
    {
        (loose ? Carried : Loose).Remove(this);
        (loose ? Loose : Carried).Add(this);
        foreach (var part in GetAll<Component>())
            if (part is Body or InteractableObject or SimpleBuoyancy or PhysicAudioEmitter or RigidbodySync) part.Enabled = loose;
        Get<RigidbodySync>().Live()?.BlitzBuffer();
    }

    void Ignore(Collider[] colliders)
    {
        foreach (var collider in ignored)
            if (collider != null) Physics.Ignore(shape, collider, false);
        foreach (var collider in ignored = colliders) Physics.Ignore(shape, collider);
    }

    void LogChange(string what)
    {
        if (Registro) Log.Info($"[Escudo] {Portador.Live()?.Name}: {what}");
    }

    /// <summary>Registers the template on all machines, since a shield can appear on any stage.</summary>
    internal static void RegisterTemplate() => NetObjectRegistery.Register(ShieldTemplate);

    internal static void ResetStatics()
    {
        Loose.Clear();
        Carried.Clear();
        Registro = GuardiaAntiguaPrueba = false;
    }
}
