
namespace Voriz;

/// <summary>One part of a bruiser: its object and what hangs on it, and the pushes that the movement is written in.</summary>
public sealed class BodyPart
{
    public readonly Transform PartTransform;
    public readonly Body? PartRigidbody;
    public readonly Collider? PartCollider;
    public readonly InteractableObjectData? PartInteractable;
    public readonly CollisionHandeler? PartCollisionHandeler;

    public BodyPart(Transform transform)
    {
        PartTransform = transform;
        PartRigidbody = transform.Get<Body>();
        PartCollider = transform.Get<Collider>();
        PartInteractable = InteractableObjectData.GetFromTransform(transform);
        PartCollisionHandeler = transform.Get<CollisionHandeler>();
    }

    public Vector3 Position => PartTransform.Position;
    public Vector3 Forward => PartTransform.Forward;
    public Vector3 Up => PartTransform.Up;
    public Vector3 Right => PartTransform.Right;

    /// <summary>Changes the velocity at once, whatever the mass.</summary>
    public void Push(Vector3 change) => PartRigidbody!.Push(change, PushKind.Velocity);

    /// <summary>Changes the momentum.</summary>
    public void Impulse(Vector3 impulse) => PartRigidbody!.Push(impulse, PushKind.Impulse);

    /// <summary>Acts for this step.</summary>
    public void Force(Vector3 force) => PartRigidbody!.Push(force);

    /// <summary>Changes the spin at once.</summary>
    public void Turn(Vector3 change) => PartRigidbody!.Twist(change, PushKind.Velocity);

    /// <summary>Sets what the part does to whoever it hits.</summary>
    public void Deals(InteractableObject.Damage damage)
    {
        if (PartInteractable is not null) PartInteractable.damageModifier = damage;
    }
}
