using Skein.Environment.Fracturing;
using Wire;

namespace KZ;

/// <summary>
/// Breaks a pane when something or somebody is thrown at it. Speed alone doesn't tell that, as a runner's hands swing faster.
/// </summary>
/// <remarks>Must be added before the fracture sync of the object, which is disabled by the break.</remarks>
public sealed class ThrownThrough : Component
{
    const float SpeedKept = 0.65f;

    /// <summary>
    /// The least speeds at right angles to the pane: for a toy, for any part of a limp bruiser, and for head or trunk of an awake one.
    /// </summary>
    public float ToySpeed = 5, SleeperSpeed = 3.5f, BruiserSpeed = 6.5f;

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || contact.Points.Length == 0 || contact.OtherBody == null) return;
        var (point, normal, _) = contact.Points[0];
        var speed = Vector3.Dot(contact.RelativeVelocity, normal);
        if (speed < SleeperSpeed || !IsThrown(contact, speed)) return;
        // The physics step has bounced the body off a pane that is now gone, so it gets back most of its speed.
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
