using Damage = InteractableObject.Damage;

namespace KZ;

/// <summary>What a blow does to a thing: a crate, a cable, a support. A punch that lands does some 1 to 6.</summary>
public static class HitDamage
{
    /// <summary>What a touch of the kind <see cref="Damage.Knockout"/> does, however soft.</summary>
    public const float Fatal = 1_000_000;

    const float MostMass = 40;

    /// <summary>The damage of a contact that has just begun; 0 when the other has no interaction record.</summary>
    public static float Of(in Contact contact) =>
        contact.Points.Length > 0 && Striker(contact) is { } record
            ? Of(record.damageModifier, record.cachedRigidbody.Live()?.Mass, Vector3.Dot(contact.Points[0].Normal, contact.RelativeVelocity))
            : 0;

    /// <param name="mass">Null for something without a body.</param>
    /// <param name="speed">Along the contact's normal.</param>
    public static float Of(Damage kind, float? mass, float speed) =>
        kind == Damage.Knockout ? Fatal : MathF.Abs(Math.Clamp(mass ?? MostMass, 0, MostMass) * speed / 1000) * FactorOf(kind);

    /// <summary>The interaction record of what has struck, or null.</summary>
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
