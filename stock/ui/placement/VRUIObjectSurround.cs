/// <summary>Keeps its own rectangle as a frame around another.</summary>
public sealed class VRUIObjectSurround : Component
{
    public RectArea? _selfTransform, _targetObject;

    /// <summary>How much larger than the target the frame is.</summary>
    public Vector2 _targetEffect;
    public Vector3 _targetOffset;

    /// <summary>Frames another target with the stored margin and offset; nothing happens while no target is stored.</summary>
    public void MatchObject(RectArea? target, Vector2 effect, Vector3 offset)
    {
        if (_targetObject == null || target == null || _selfTransform == null) return;
        _targetObject = target;
        var (own, theirs) = (_selfTransform.WorldScale, target.WorldScale);
        _selfTransform.Size = new Vector2(theirs.X / own.X, theirs.Y / own.Y) * (target.Size + _targetEffect);
        for (var i = 0; i < Transform.ChildCount; i++) (Transform.GetChild(i) as RectArea)?.NoticeSize();
        _selfTransform.SetPose(target.Position, target.Rotation);
        _selfTransform.LocalPosition += _targetOffset * (own.Y * theirs.Y);
    }

    protected override void OnCreated()
    {
        if (_selfTransform == null) _selfTransform = Area;
        if (_selfTransform == null) Enabled = false;
        else MatchObject(_targetObject, _targetEffect, _targetOffset);
    }

    protected override void OnFrame() => MatchObject(_targetObject, _targetEffect, _targetOffset);
}
