using Skein.Environment.Fracturing;
using Wire;

namespace KZ;

/// <summary>Lets thrown things and thrown bruisers break a pane. Speed alone cannot tell them: a runner's hands swing faster.</summary>
/// <remarks>It must come before the fracture sync on its object, which is switched off with the break.</remarks>
public sealed class ThrownThrough : Component
{
    const float SpeedKept = 0.65f;

    /// <summary>Straight into the pane, in metres a second: a toy, a limp bruiser, and one who is awake and may only have jumped.</summary>
    public float ToySpeed = 5, SleeperSpeed = 3.5f, BruiserSpeed = 6.5f;

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || contact.Points.Length == 0 || contact.OtherBody == null) return;
        var (point, normal, _) = contact.Points[0];
        var speed = Vector3.Dot(contact.RelativeVelocity, normal);
        if (speed < SleeperSpeed || !IsThrown(contact, normal, speed)) return;
        // The step has bounced it off what is no longer there.
        contact.OtherBody.Velocity = (contact.Own.Body.Live()?.Velocity ?? default) + contact.RelativeVelocity * SpeedKept;
        Get<NetFractureSync>().Live()?.Break(point, speed);
    }

    bool IsThrown(in Contact contact, Vector3 inwards, float speed)
    {
        if (contact.OtherBody!.GetInParents<Voriz.Actor>() is not { } bruiser)
            return speed >= ToySpeed && HitDamage.Striker(contact) is { damageModifier: not InteractableObject.Damage.Ignore };
        // The part that touches first has been stopped; the others still fly.
        var (momentum, mass) = (contact.RelativeVelocity * contact.OtherBody.Mass, contact.OtherBody.Mass);
        var own = contact.Own.Body.Live()?.Velocity ?? default;
        foreach (var part in bruiser.bodyHandeler.GetAllRigidbodies())
            if (part != contact.OtherBody) (momentum, mass) = (momentum + (part.Velocity - own) * part.Mass, mass + part.Mass);
        return Vector3.Dot(momentum / mass, inwards) >= (bruiser.IsLimp ? SleeperSpeed : BruiserSpeed);
    }
}
