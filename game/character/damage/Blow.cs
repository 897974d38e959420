using static InteractableObject;

namespace Voriz;

/// <summary>The effects of one kind of damage on the bruiser that is hit, besides the plain impact.</summary>
/// <param name="Harm">The factor on the impact.</param>
/// <param name="Push">
/// The speed that the hit part gains away from the blow. It also decides which parts are hit next, and so the damage: <c>bench feel</c>
/// measures both.
/// </param>
/// <param name="Aside">The speed that the part gains in a fixed direction of the world.</param>
/// <param name="Rumble">How strongly the pad vibrates.</param>
/// <param name="Staggers">Whether the hit takes half of the bruiser's strength for a second.</param>
readonly record struct Blow(
    float Harm, float Push = 0, Vector3 Aside = default, float Rumble = 0,
    float RumbleTime = CollisionHandeler.DAMAGE_HAPTIC_DURATION, bool Staggers = false)
{
    static readonly Vector3 Up = new(0, 10, 0);

    /// <summary>The blows, in the order of the kinds of damage.</summary>
    static readonly Blow[] Kinds =
    [
        /* Ignore */ new(0),
        /* Default */ new(1),
        /* Object */ new(20, 5, Rumble: 0.3f),
        /* Punch */ new(70, 25, Up, 0.6f),
        /* Kick */ new(140, 20, Up, 0.8f),
        /* DivingKick */ new(140, 25, Up, 0.8f, Staggers: true),
        /* Headbutt */ new(80, 20, Up, 0.7f, Staggers: true),
        /* DivingHeadbutt */ new(200, 30, Up, 0.7f, Staggers: true),
        /* Knockout */ new(0, 10, default, 1, 0.4f),
        /* Special_Road */ new(2, 1, new Vector3(40, 0, 0), 0.2f, 0.85f, true),
        /* Special_Train */ new(2, 20, new Vector3(0, 0, -20), 0.2f, 0.85f, true),
        /* DamageVolume */ new(1, 10),
        /* Critter */ new(2, 10, Rumble: 0.3f),
        /* CritterAttack */ new(40, 30, Up, 0.6f),
    ];

    /// <summary>The highest speed to which traffic pushes a bruiser aside.</summary>
    const float FastestTraffic = 20;

    public static Blow Of(Damage kind) => Kinds[(int)((uint)kind < Kinds.Length ? kind : Damage.DamageVolume)];

    /// <summary>The change of velocity of the hit part.</summary>
    public static Vector3 PushOf(Damage kind, Vector3 normal, float punchForce)
    {
        var blow = Of(kind);
        var push = normal * blow.Push * (kind == Damage.Punch ? punchForce : 1) + blow.Aside;
        var traffic = kind is Damage.Special_Road or Damage.Special_Train;
        return traffic && push.Length() > FastestTraffic ? Vector3.Normalize(push) * FastestTraffic : push;
    }
}
