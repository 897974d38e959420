/// <summary>Carries a push. It listens to no contact, so by itself it does nothing.</summary>
public sealed class PushCollision : Component
{
    /// <summary>Metres a second.</summary>
    public Vector3 pushDirection;

    public void Push(Collider other) => other.Body.Live()?.Push(pushDirection, PushKind.Velocity);
}
