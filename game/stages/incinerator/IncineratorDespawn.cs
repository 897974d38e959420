/// <summary>Trigger that returns an <see cref="IncineratorBox"/> to its pool.</summary>
public sealed class IncineratorDespawn : Component
{
    protected override void OnTriggerEntered(Collider other) =>
        (other.Get<IncineratorBox>().Live() ?? other.Transform.Parent.Live()?.Get<IncineratorBox>()).Live()?.RepoolNow();
}
