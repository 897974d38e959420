using KZ.Environment.Breakable;
using KZ.Game.Gameplay;
using Skein.Environment.Fracturing;
using Voriz;
using static InteractableObject;

namespace KZ.Objetos;

// The blows that the shield deals, and those that it blocks.
partial class KZEscudoCapitan
{
    /// <summary>The damage of a strike, which equals two punches.</summary>
    const float Harm = 40;

    /// <summary>The damage of a bare fist to an object, and its speed.</summary>
    const float FistDamage = 13, FistSpeed = 50;

    const float LaunchSpeed = 8;

    /// <summary>The radius in which a strike hits, and the distance of its centre in front of the shield.</summary>
    const float StrikeRadius = 0.42f, StrikeLead = 0.25f;

    /// <summary>The mass above which objects are launched more slowly.</summary>
    const float HeaviestLaunched = 50;

    /// <summary>The angle to each side, in degrees, within which the guard protects head and trunk.</summary>
    const float GuardAngle = 60;

    const float SlowestClang = 4;

    /// <summary>The bruisers and bodies that the current strike has hit.</summary>
    readonly List<Component> struck = [];
    readonly Collider[] found = new Collider[48];

    /// <summary>The velocity that the last victim was launched with.</summary>
    public Vector3 UltimoLanzamiento { get; private set; }

    int AllButBruisers => Physics.SeenLayers & ~(1 << Portador!.GameObject.Layer);

    /// <summary>
    /// Whether the shield blocks a contact of its carrier, which then does no damage: one with the shield itself, or a guarded blow.
    /// </summary>
    /// <remarks>The head is wider than the shield, so the guard also protects head and trunk against everything from the front.</remarks>
    public bool Takes(in Contact contact, InteractableObjectData other)
    {
        // A fist swings round the side of the shield, so the position of its owner counts.
        var from = other.actor != null ? other.actor.bodyHandeler.Chest.Position : other.cachedTransform.Position;
        var blow = other.damageModifier is >= Damage.Object and <= Damage.DivingHeadbutt or Damage.CritterAttack;
        var guarded = blow && contact.Points.Length > 0 && contact.Points[0].Position.Y > Rig.Hips.Position.Y && Guards(from);
        if (!guarded && contact.Own != shape) return false;
        if (contact.RelativeVelocity.Length() > (blow ? 1 : SlowestClang)) Clang();
        return true;
    }

    bool Guards(Vector3 from) =>
        FaseActual == Fase.Bloqueo && Maths.Angle(Level(from - Rig.Chest.Position, -FrenteAtaque), FrenteAtaque) < GuardAngle;

    void FindVictims(Vector3 direction)
    {
        var count = Physics.OverlapSphere(Transform.Position + Level(direction, FrenteAtaque) * StrikeLead, StrikeRadius, found);
        foreach (var collider in found.AsSpan(0, count))
        {
            if (collider.GetInParents<Actor>() is not { } victim) Hit(collider);
            else if (victim != Portador && !IsWalledOff(victim) && IsFirstHit(victim)) Hit(victim);
        }
        Array.Clear(found, 0, count);
    }

    /// <summary>Whether a wall protects a victim. The overlap query reaches through thin walls, and loose objects give no cover.</summary>
    bool IsWalledOff(Actor victim) =>
        Physics.Line(Rig.Head.Position, victim.bodyHandeler.Head.Position, out var hit, AllButBruisers)
        && hit.Collider.Body.Live() is null or { Kinematic: true };

    bool IsFirstHit(Component target)
    {
        if (struck.Contains(target)) return false;
        struck.Add(target);
        return true;
    }

    void Hit(Actor victim)
    {
        Clang();
        var launch = LaunchAt(victim.bodyHandeler.Chest.Position);
        if (Lleva(victim, out var other) && other.Guards(Rig.Chest.Position))
        {
            victim.bodyHandeler.PushAll(launch / 2);
            return;
        }
        var harm = Harm * GameplayModifiers.punchStrengthMul * Portador!.punchDamageModifer;
        victim.statusHandeler.AddDamage(Damage.Punch, harm, Rig.RightForarm.PartTransform.GameObject);
        victim.statusHandeler.NoteHit(Transform.Position);
        victim.bodyHandeler.SetVelocity(UltimoLanzamiento = launch);
        victim.inputHandler.Live()?.SetVibration(1, 0, CollisionHandeler.DAMAGE_HAPTIC_DURATION);
    }

    /// <summary>Launches a loose object, and damages a breakable one so that it takes two blows where a fist would break it.</summary>
    void Hit(Collider thing)
    {
        if (thing.Body.Live() is { Kinematic: false } loose && IsFirstHit(loose))
        {
            loose.Push(LaunchAt(loose.Position) * Math.Min(HeaviestLaunched / loose.Mass, 1), PushKind.Velocity);
            Clang();
        }
        if (thing.GetInParents<ObjectHealth>() is { } health && IsFirstHit(health))
        {
            health.Damage(2 * Math.Min(FistDamage, health.MaxHealth * health.MostPerHit), Portador);
            Clang();
        }
        if (thing.GetInParents<NetFractureSync>() is { FractureRequiredForce: <= FistSpeed } brittle)
            brittle.Break(Transform.Position, FistSpeed);
    }

    Vector3 LaunchAt(Vector3 target)
    {
        var (away, along) = Move.Launch;
        return Maths.Direction(Level(target - Rig.Chest.Position, FrenteAtaque) * away + Aim(along)) * LaunchSpeed;
    }
}
