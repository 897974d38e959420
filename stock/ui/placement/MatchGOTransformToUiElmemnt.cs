/// <summary>Keeps an object of the world, seen by one camera, over an element of the interface, seen by another.</summary>
public sealed class MatchGOTransformToUiElmemnt : Component
{
    public Camera SourceCamera = null!, TargetCamera = null!;
    public RectArea MatchPos = null!;
    public CanvasScaler MatchScale = null!;
    public GameObject TargetGameObject = null!;

    /// <summary>In the element's own units.</summary>
    public float YOffset = -5;

    Vector2 _lastAnchoredPos;
    float _lastScalerHeight, _zOffset;

    protected override void OnCreated()
    {
        _zOffset = TargetGameObject.Transform.Position.Z;
        Place();
    }

    protected override void OnStep()
    {
        if (MatchScale.Area!.Size.Y != _lastScalerHeight || Vector2.DistanceSquared(MatchPos.AnchoredPosition, _lastAnchoredPos) >= 1e-10f)
            Place();
    }

    void Place()
    {
        (_lastScalerHeight, _lastAnchoredPos) = (MatchScale.Area!.Size.Y, MatchPos.AnchoredPosition);
        // On a canvas taller than its reference everything is smaller, so the object steps back.
        var depth = MathF.Abs(_zOffset) * Math.Max(1, _lastScalerHeight / MatchScale.Reference.Y);
        var seen = SourceCamera.WorldToView(MatchPos.PointToWorld(new Vector3(MatchPos.Rect.Centre.X, YOffset, 0)));
        TargetGameObject.Transform.Position = TargetCamera.ViewToWorld(seen with { Z = depth });
    }
}
