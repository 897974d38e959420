using Wire;

namespace Voriz;

/// <summary>Lies on a hand and tries to grab for as long as the hand touches something, not only at the first contact.</summary>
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
