namespace KZ.Game.PlayArea;

/// <summary>
/// Spherical play area. Its radius is the length of the range along all three scaled axes, so 1.7 times the range at scale 1.
/// </summary>
public class PlayAreaSphere : Component, IPlayArea
{
    public Vector3 _centre;
    public float _range = 1;
    float _activeRange = 1;
    Vector3 _activeCentre;

    public bool InArea(Vector3 point) => Vector3.DistanceSquared(point, _activeCentre) <= _activeRange;

    public void UpdateArea()
    {
        var scale = Transform.WorldScale;
        _activeRange = (_range * scale).LengthSquared();
        _activeCentre = _centre * scale + Transform.Position;
    }

    protected override void OnEnabled()
    {
        UpdateArea();
        PlayAreaCache.RegisterArea(this);
    }

    protected override void OnDisabled() => PlayAreaCache.DeregisterArea(this);
}
