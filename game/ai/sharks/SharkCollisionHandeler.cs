using Wire;

/// <summary>On a trigger of a shark: tells it what is in its mouth.</summary>
public sealed class SharkCollisionHandeler : Component
{
    public SharkActor sharkActor = null!;
    public bool isMouth;

    protected override void OnTriggerStay(Collider other)
    {
        if (!NetworkServer.active || !isMouth || other.Trigger || other.Transform.Root == Transform.Root) return;
        // It would never get anywhere with the boat in its mouth.
        if (other.Body.Live() is { Mass: > 1 } body && body.Get<InteractableObject>().Live() is not { ignoreStageHazards: true })
            sharkActor.rigidbodyInMouth = body;
    }
}
