/// <summary>Holds a push for others to apply. Reacts to no contact by itself.</summary>
public sealed class PushCollision : Component
{
    /// <summary>Change of velocity in metres a second.</summary>
    public Vector3 pushDirection;

    public void Push(Collider other) => other.Body.Live()?.Push(pushDirection, PushKind.Velocity);
}
