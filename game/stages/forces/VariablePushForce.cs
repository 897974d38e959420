namespace KZ.Stages.Vents;

/// <summary>Wind of a fan: limited to the volume's box, and falling off with the squared distance from a centre.</summary>
/// <remarks>
/// The initial length of the push is the strength at the centre. Afterwards the push is a direction whose length scales that strength.
/// </remarks>
public sealed class VariablePushForce : PushVolume
{
    /// <summary>The centre, where the wind is strongest, and a point at the end of its reach.</summary>
    public GameObject _forceCentre = null!, _forceTip = null!;

    public float _minimumForceMagnitude = 0.1f;

    Transform _cachedFcT = null!;
    float _cachedSqMaxDistance, _cachedForceMagnitude;

    protected override void OnStarted()
    {
        // Comes before the base call, which zeroes the push of a volume that starts inactive.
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
