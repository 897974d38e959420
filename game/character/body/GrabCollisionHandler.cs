using Wire;

namespace Voriz;

/// <summary>On a hand: tries to grab in every step while the hand touches something, not only at the first touch.</summary>
public sealed class GrabCollisionHandler : Component
{
    CollisionHandeler hand = null!;

    protected override void OnAttached() => hand = Get<CollisionHandeler>()!;

    protected override void OnContactStay(Contact contact)
    {
        if (!NetworkServer.active || hand.IsOwn(contact.Other)) return;
        if (InteractableObjectManager.GetInstance(false).Live() is not { } registry) return;
        var touched = registry.GetInteractableObjectFromTransform(contact.OtherObject.Transform, InteractableObjectSearchType.Grabbable);
        if (touched is not null) CollisionHandeler.GrabCheck(hand.actor, Transform, touched, contact);
    }
}
