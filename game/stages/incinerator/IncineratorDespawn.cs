/// <summary>On a trigger: returns the boxes that enter to their pool.</summary>
public sealed class IncineratorDespawn : Component
{
    protected override void OnTriggerEntered(Collider other) =>
        (other.Get<IncineratorBox>().Live() ?? other.Transform.Parent.Live()?.Get<IncineratorBox>()).Live()?.RepoolNow();
}
