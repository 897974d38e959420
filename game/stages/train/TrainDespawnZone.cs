/// <summary>Trigger that returns a <see cref="Train"/> to its pool when a collider on the train's own object enters.</summary>
public sealed class TrainDespawnZone : Component
{
    protected override void OnTriggerEntered(Collider other) => other.Get<Train>().Live()?.RepoolNow();
}
