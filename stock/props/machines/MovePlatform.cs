using Skein.StateSync;

/// <summary>A kinematic platform that rises after a delay, up to a given height.</summary>
public sealed class MovePlatform : Component
{
    public float delay;

    /// <summary>Height at which the platform stops.</summary>
    public float targetPosition;

    public float speed;
    public Body? thisRigidbody;
    public bool go;

    public void Go() => go = true;

    protected override void OnStarted() => Later(Go, delay);

    protected override void OnStep()
    {
        if (!go || GameObject.FollowsServer()) return;
        if (thisRigidbody == null) thisRigidbody = Get<Body>();
        else if (Transform.Position.Y < targetPosition) thisRigidbody.MoveTo(thisRigidbody.Position + Vector3.UnitY * (speed * Clock.Step));
    }
}
