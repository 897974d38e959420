namespace KZ.Stages.Vents;

/// <summary>The wind of a fan: it keeps to its box, and falls off with the squared distance from a centre.</summary>
/// <remarks>
/// The length of the push that it starts with is its strength at the centre; from then on the push only steers and scales it.
/// </remarks>
public sealed class VariablePushForce : PushVolume
{
    /// <summary>Where it is strongest, and a point as far away as it reaches.</summary>
    public GameObject _forceCentre = null!, _forceTip = null!;

    public float _minimumForceMagnitude = 0.1f;

    Transform _cachedFcT = null!;
    float _cachedSqMaxDistance, _cachedForceMagnitude;

    protected override void OnStarted()
    {
        // First, since a volume that starts inactive starts without a push.
        _cachedForceMagnitude = pushDirection.Length();
        targetPushForce = pushDirection = Maths.Direction(WorldPush);
        _cachedFcT = _forceCentre.Transform;
        _cachedSqMaxDistance = Vector3.DistanceSquared(_cachedFcT.Position, _forceTip.Transform.Position);
        base.OnStarted();
    }

    protected override void ApplyForce(Body body, Transform t, PushVolumeClient? client)
    {
        if (!Box.Intersects(new Bounds(t.Position, Vector3.Zero))) return;
        var left = 1 - Math.Clamp(Vector3.DistanceSquared(t.Position, _cachedFcT.Position) / _cachedSqMaxDistance, 0, 1);
        body.Push(pushDirection * Math.Max(_cachedForceMagnitude * left, _minimumForceMagnitude), PushKind.Velocity);
    }
}
