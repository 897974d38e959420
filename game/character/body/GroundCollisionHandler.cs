using Wire;

namespace Voriz;

/// <summary>On a part whose ground flag counts: keeps the flag while any of its contacts is ground.</summary>
public sealed class GroundCollisionHandler : Component
{
    CollisionHandeler part = null!;

    protected override void OnAttached() => part = Get<CollisionHandeler>()!;

    protected override void OnContactStay(Contact contact)
    {
        if (!NetworkServer.active || part.IsOwn(contact.Other)) return;
        part.GroundCheck(contact);
        if (part.actor.controlHandeler.currentMovingPlatform == contact.OtherObject.Transform)
            part.actor.controlHandeler.RideOn(contact.OtherObject.Transform);
    }
}
