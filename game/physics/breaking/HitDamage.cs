using Damage = InteractableObject.Damage;

namespace KZ;

/// <summary>The damage that a blow does to things such as crates, cables and supports. A punch that lands does 1 to 6.</summary>
public static class HitDamage
{
    /// <summary>The damage of any contact of the kind <see cref="Damage.Knockout"/>.</summary>
    public const float Fatal = 1_000_000;

    const float MostMass = 40;

    /// <summary>The damage of a contact that has just begun. 0 when the other object has no interaction record.</summary>
    public static float Of(in Contact contact) =>
        contact.Points.Length > 0 && Striker(contact) is { } record
            ? Of(record.damageModifier, record.cachedRigidbody.Live()?.Mass, Vector3.Dot(contact.Points[0].Normal, contact.RelativeVelocity))
            : 0;

    /// <param name="mass">The mass of the striking body, or null without one.</param>
    /// <param name="speed">The speed along the normal of the contact.</param>
    public static float Of(Damage kind, float? mass, float speed) =>
        kind == Damage.Knockout ? Fatal : MathF.Abs(Math.Clamp(mass ?? MostMass, 0, MostMass) * speed / 1000) * FactorOf(kind);

    /// <summary>The interaction record of the striking object, or null.</summary>
    public static InteractableObjectData? Striker(in Contact contact) => InteractableObjectData.GetFromTransform(contact.OtherObject.Transform);

    static float FactorOf(Damage kind) => kind switch
    {
        Damage.Ignore => 0,
        Damage.Object => 10,
        Damage.Punch => 50,
        Damage.Headbutt => 100,
        Damage.Kick or Damage.DivingKick => 150,
        Damage.DivingHeadbutt => 200,
        _ => 1,
    };
}
