/// <summary>On a trigger: pushes every body inside, once for each of its colliders.</summary>
public sealed class TrainPush : Component
{
    public Vector3 direction;

    /// <summary>Newtons.</summary>
    public float force;

    protected override void OnTriggerStay(Collider other) => other.Body.Live()?.Push(direction * force);
}
