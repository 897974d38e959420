using Skein.Environment.Fracturing;
using Wire;

namespace KZ;

/// <summary>Lets thrown things and thrown bruisers break a pane. Speed alone cannot tell them: a runner's hands swing faster.</summary>
/// <remarks>It must come before the fracture sync on its object, which is switched off with the break.</remarks>
public sealed class ThrownThrough : Component
{
    const float SpeedKept = 0.65f;

    /// <summary>Straight into the pane, in metres a second: a toy, any part of a limp bruiser, and the head or trunk of one who is awake.</summary>
    public float ToySpeed = 5, SleeperSpeed = 3.5f, BruiserSpeed = 6.5f;

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || contact.Points.Length == 0 || contact.OtherBody == null) return;
        var (point, normal, _) = contact.Points[0];
        var speed = Vector3.Dot(contact.RelativeVelocity, normal);
        if (speed < SleeperSpeed || !IsThrown(contact, speed)) return;
        // The step has bounced it off what is no longer there.
        contact.OtherBody.Velocity = (contact.Own.Body.Live()?.Velocity ?? default) + contact.RelativeVelocity * SpeedKept;
        Get<NetFractureSync>().Live()?.Break(point, speed);
    }

    bool IsThrown(in Contact contact, float speed)
    {
        if (contact.OtherBody!.GetInParents<Voriz.Actor>() is not { } bruiser)
            return speed >= ToySpeed && HitDamage.Striker(contact) is { damageModifier: not InteractableObject.Damage.Ignore };
        if (bruiser.IsLimp) return true;
        var rig = bruiser.bodyHandeler;
        var part = contact.OtherBody;
        return speed >= BruiserSpeed && (part == rig.Head.PartRigidbody || part == rig.Chest.PartRigidbody || part == rig.Hips.PartRigidbody);
    }
}
