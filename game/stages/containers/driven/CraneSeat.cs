using Wire;

/// <summary>The seat of a crane, which tells the crane who enters its trigger, and when the driver is torn out.</summary>
public sealed class CraneSeat : Component
{
    public CraneController? craneController;

    protected override void OnTriggerEntered(Collider other)
    {
        if (NetworkServer.active) craneController.Live()?.AttachToSeat(other);
    }

    protected override void OnJointBroke(Joint joint, float force) => craneController.Live()?.RemoveFromSeat();
}
