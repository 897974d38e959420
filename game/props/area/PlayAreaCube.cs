namespace KZ.Game.PlayArea;

/// <summary>Box-shaped play area along the world axes. Its size follows the object's scale at the moment of enabling.</summary>
public class PlayAreaCube : Component, IPlayArea
{
    public Vector3 _centre;
    public Vector3 _range = new(0.5f);
    Vector3 _activeScale, _activeCentre;

    public bool InArea(Vector3 point) => PlayAreaCache.Inside(point, _activeCentre, _activeScale);

    public void UpdateArea()
    {
        var scale = Transform.WorldScale;
        _activeScale = _range * scale;
        _activeCentre = _centre * scale + Transform.Position;
    }

    protected override void OnEnabled()
    {
        UpdateArea();
        PlayAreaCache.RegisterArea(this);
    }

    protected override void OnDisabled() => PlayAreaCache.DeregisterArea(this);
}
