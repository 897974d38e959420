namespace KZ.View.UI;

/// <summary>
/// Keeps rectangles inside its own rectangle and apart from each other. They must have anchors and pivots at the lower left.
/// </summary>
public sealed class BoundUIController : UIController
{
    /// <summary>The elements. Those earlier in the list are moved first.</summary>
    public readonly List<RectArea> registeredUIElements = [];

    /// <summary>The smallest distance from the edges and between two elements.</summary>
    public int pixelSafeZoneHorizontal = 5, pixelSafeZoneVertical = 5;

    /// <summary>Aligns a moved element with the left edge of the element that it makes room for.</summary>
    public bool snapOnCollision = true;

    /// <summary>The upper right limit for the elements.</summary>
    public Vector2 caches;

    /// <summary>Position and lower left corner of the element that was checked last, for debugging.</summary>
    public Vector4 debug;

    Vector2 Margin => new(pixelSafeZoneHorizontal, pixelSafeZoneVertical);

    public void AddUIElement(RectArea element)
    {
        element.SetParent(Transform);
        registeredUIElements.Add(element);
    }

    public void RemoveUIElement(RectArea element) => registeredUIElements.Remove(element);
    public void FlushElements() => registeredUIElements.Clear();

    protected override void OnCreated()
    {
        caches = Area!.Size - Margin;
        foreach (var element in GetAllInChildren<RectArea>())
            if (element != Area) AddUIElement(element);
    }

    protected override void OnLateFrame()
    {
        MatchCameraLocation();
        registeredUIElements.RemoveAll(static element => element == null);
        foreach (var element in registeredUIElements) KeepInside(element);
        foreach (var element in registeredUIElements) KeepApart(element);
    }

    static Rect BoundsOf(RectArea element) => new(element.Rect.Min + element.AnchoredPosition, element.Size);

    void KeepInside(RectArea element)
    {
        var bounds = BoundsOf(element);
        element.AnchoredPosition = Vector2.Max(Margin, Vector2.Min(bounds.Min, caches - bounds.Size));
    }

    void KeepApart(RectArea element)
    {
        var own = BoundsOf(element);
        var margin = Margin;
        debug = new Vector4(element.AnchoredPosition, own.X, own.Y);
        foreach (var neighbour in registeredUIElements)
        {
            var other = BoundsOf(neighbour);
            var near = Vector2.LessThanAll(other.Min, own.Max + margin) && Vector2.GreaterThanAll(other.Max, own.Min - margin);
            if (neighbour == element || !near) continue;
            var y = other.Centre.Y >= own.Centre.Y ? other.Y - own.Height - margin.Y : other.Max.Y + margin.Y;
            own = own with { X = snapOnCollision ? other.X : own.X, Y = y };
        }
        element.AnchoredPosition = own.Min;
    }
}
