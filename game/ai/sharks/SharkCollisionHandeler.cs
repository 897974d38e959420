using Wire;

/// <summary>Lies on a trigger of a shark, and reports the bodies in its mouth.</summary>
public sealed class SharkCollisionHandeler : Component
{
    public SharkActor sharkActor = null!;
    public bool isMouth;

    protected override void OnTriggerStay(Collider other)
    {
        if (!NetworkServer.active || !isMouth || other.Trigger || other.Transform.Root == Transform.Root) return;
        // Boats are left out: with one in its mouth the shark would get nowhere.
        if (other.Body.Live() is { Mass: > 1 } body && body.Get<InteractableObject>().Live() is not { ignoreStageHazards: true })
            sharkActor.rigidbodyInMouth = body;
    }
}
