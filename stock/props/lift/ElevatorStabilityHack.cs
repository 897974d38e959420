using Voriz;

/// <summary>Trigger that links the hips of a bruiser to two bodies, by joints that leave every axis free.</summary>
public sealed class ElevatorStabilityHack : Component
{
    public Body? elevatorA, elevatorB;

    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Transform.Root.GameObject.Get<Actor>().Live() is not { initialized: true } bruiser) return;

        var hips = bruiser.bodyHandeler.Hips.PartTransform.GameObject;
        if (hips.Get<ConfigurableJoint>() != null) return;

        hips.Add<ConfigurableJoint>(link => link.Connected = elevatorA);
        hips.Add<ConfigurableJoint>(link => link.Connected = elevatorB);
    }
}
