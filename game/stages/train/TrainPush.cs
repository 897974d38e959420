/// <summary>Trigger that pushes every body inside, once for each of its colliders.</summary>
public sealed class TrainPush : Component
{
    public Vector3 direction;

    /// <summary>Strength of the push in newtons.</summary>
    public float force;

    protected override void OnTriggerStay(Collider other) => other.Body.Live()?.Push(direction * force);
}
