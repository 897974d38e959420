using Wire;

namespace Voriz;

/// <summary>Lies on a part that can stand on the ground, and keeps its ground flag for as long as any of its contacts is ground.</summary>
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
