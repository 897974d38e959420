namespace Toybox;

/// <summary>
/// The transform of things on a canvas: a rectangle that is anchored to its parent's by two points, besides the depth, rotation and
/// scale that every transform has. Sizes are units of the canvas.
/// </summary>
public sealed class RectArea : Transform
{
    [Authored] Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), sizeDelta = new(100);

    // The point of the anchors when the area was last placed. Whatever moves the transform so moves the anchored position.
    Vector2 anchorPoint;
    Vector2 size = new(100), placedPivot = new(0.5f);

    internal LayoutLine? Line;
    internal FitContent? Fit;
    // The matrix from the area to its root canvas, as last drawn.
    internal Matrix4x4 ToCanvas = Matrix4x4.Identity;
    // Whether the area or something above it has moved since.
    internal bool PlaceStale = true;

    internal bool LayoutPending;
    internal bool WidthKnown, HeightKnown;
    internal Extent KnownWidth, KnownHeight;

    public RectArea() => Moved = () => PlaceStale = CanvasChanges.Places = true;

    /// <summary>Creates an object with a rectangle below a parent.</summary>
    public static RectArea Create(string name, Transform? parent = null) => (RectArea)new GameObject(name, parent, new RectArea()).Transform;

    /// <summary>The anchor of the lower left corner, in the parent's rectangle from 0 to 1.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Change(ref anchorMin, value); }

    /// <summary>The anchor of the upper right corner.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Change(ref anchorMax, value); }

    /// <summary>The point of the own rectangle about which the area is placed, rotated and scaled, from 0 to 1.</summary>
    public Vector2 Pivot { get => pivot; set => Change(ref pivot, value); }

    /// <summary>The size in addition to what the anchors span; that is the whole size when both anchors are one point.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Change(ref sizeDelta, value); }

    /// <summary>The position of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => new Vector2(LocalPosition.X, LocalPosition.Y) - anchorPoint;
        set
        {
            if (Sound(value)) LocalPosition = new Vector3(anchorPoint + value, LocalPosition.Z);
        }
    }

    /// <summary>The offset of the lower left corner from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - sizeDelta * pivot;
        set
        {
            if (!Sound(value)) return;
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - pivot);
        }
    }

    /// <summary>The offset of the upper right corner from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            if (!Sound(value)) return;
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * pivot;
        }
    }

    /// <summary>The width and height; writing them keeps the anchors.</summary>
    public Vector2 Size
    {
        get => size;
        set => SizeDelta = value - (anchorMax - anchorMin) * ParentRect.Size;
    }

    /// <summary>The rectangle in the area's own space.</summary>
    public Rect Rect => new(-pivot * size, size);

    /// <summary>The nearest canvas above, which draws the area; null when there is none.</summary>
    public Canvas? Canvas => GameObject.GetInParents<Canvas>(true);

    Rect ParentRect => Parent is RectArea parent ? parent.Rect : default;

    /// <summary>Covers the whole parent, except for a margin on each side.</summary>
    public RectArea Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        sizeDelta = new Vector2(-left - right, -bottom - top);
        Place(new Vector2(left, bottom) + sizeDelta * pivot);
        return this;
    }

    /// <summary>Anchors the area to one point of the parent, with a position relative to it and a size.</summary>
    public RectArea Pin(Vector2 anchor, Vector2 ownPivot, Vector2 position, Vector2 ownSize)
    {
        anchorMin = anchorMax = anchor;
        pivot = ownPivot;
        sizeDelta = ownSize;
        Place(position);
        return this;
    }

    /// <summary>
    /// Gives the corners in world space, clockwise from the lower left one; on an overlay canvas these are screen pixels.
    /// </summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = PointToWorld(new Vector3(rect.X, rect.Y, 0));
        corners[1] = PointToWorld(new Vector3(rect.X, rect.Y + rect.Height, 0));
        corners[2] = PointToWorld(new Vector3(rect.X + rect.Width, rect.Y + rect.Height, 0));
        corners[3] = PointToWorld(new Vector3(rect.X + rect.Width, rect.Y, 0));
    }

    /// <summary>
    /// Projects a point of the screen onto the area's plane. False when the camera looks along that plane or away from it.
    /// </summary>
    public bool ScreenToLocal(Vector2 screen, Camera? camera, out Vector2 local)
    {
        local = default;
        if (!Matrix4x4.Invert(WorldMatrix, out var inverse)) return false;
        var from = new Vector3(screen, 0);
        var along = Vector3.UnitZ;
        if (camera != null)
        {
            var ray = camera.ScreenToRay(screen);
            from = ray.Origin;
            along = ray.Direction;
        }
        var start = Vector3.Transform(from, inverse);
        var way = Vector3.TransformNormal(along, inverse);
        if (MathF.Abs(way.Z) < 1e-9f) return false;
        var distance = -start.Z / way.Z;
        if (camera != null && distance < 0) return false;
        var point = start + way * distance;
        local = new Vector2(point.X, point.Y);
        return float.IsFinite(point.X + point.Y);
    }

    /// <summary>Whether a point of the screen is on the rectangle.</summary>
    public bool ContainsScreen(Vector2 screen, Camera? camera) => ScreenToLocal(screen, camera, out var local) && Rect.Contains(local);

    /// <summary>Tells the object's components that the rectangle has another size. The area itself does so whenever that happens.</summary>
    public void NoticeSize()
    {
        var components = GameObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.Facts.RectangleChanged && component.Running) SafeCall.Run(component, static c => c.TellRectangleChanged());
        }
    }

    /// <summary>Places the area along one axis of its parent, counted from the left or the top.</summary>
    internal void PlaceAlong(bool vertical, float start, float length)
    {
        var anchored = AnchoredPosition;
        if (vertical)
        {
            anchorMin.Y = anchorMax.Y = 1;
            sizeDelta.Y = length;
            anchored.Y = -start - length * (1 - pivot.Y);
        }
        else
        {
            anchorMin.X = anchorMax.X = 0;
            sizeDelta.X = length;
            anchored.X = start + length * pivot.X;
        }
        Place(anchored);
    }

    /// <summary>Sets the size of a root canvas, which nothing else decides.</summary>
    internal void SetCanvasSize(Vector2 canvasSize)
    {
        anchorMin = anchorMax = pivot = new Vector2(0.5f);
        sizeDelta = canvasSize;
        Place(AnchoredPosition);
    }

    protected override void OnEnabled() => VisibilityChanged();

    protected override void OnDisabled() => VisibilityChanged();

    protected override void CopiedFrom(Component source)
    {
        var original = (RectArea)source;
        anchorPoint = original.anchorPoint;
        (size, placedPivot) = (original.size, original.placedPivot);
    }

    internal override Transform NewOfKind() => new RectArea();

    internal override void ParentChanged(bool keptWorld)
    {
        // When the world pose is kept, the area stays where it is, and only its anchors change.
        var anchored = AnchoredPosition;
        if (keptWorld) anchored += anchorPoint - AnchorPointIn(ParentRect);
        Place(anchored);
        VisibilityChanged();
    }

    internal override void ChildrenChanged()
    {
        CanvasChanges.Order = true;
        Layout.Mark(this);
    }

    void VisibilityChanged()
    {
        CanvasChanges.Order = true;
        if (Parent is RectArea parent) Layout.Mark(parent);
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value || !Sound(value)) return;
        var anchored = AnchoredPosition;
        field = value;
        Place(anchored);
    }

    bool Sound(Vector2 value)
    {
        if (float.IsFinite(value.X) && float.IsFinite(value.Y)) return true;
        Log.Warning($"{value} is no size or place; the area keeps its own.", this);
        return false;
    }

    Vector2 AnchorPointIn(Rect parent) => parent.Min + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Place(Vector2 anchored)
    {
        var parent = ParentRect;
        var was = new Rect(-placedPivot * size, size);
        placedPivot = pivot;
        anchorPoint = AnchorPointIn(parent);
        size = (anchorMax - anchorMin) * parent.Size + sizeDelta;
        LocalPosition = new Vector3(anchorPoint + anchored, LocalPosition.Z);
        if (Rect == was) return;

        for (var i = 0; i < ChildCount; i++)
            if (GetChild(i) is RectArea child) child.Place(child.AnchoredPosition);
        CanvasChanges.Places = true;
        Layout.Resized(this, size.X != was.Width);
        if (size != was.Size) NoticeSize();
    }
}
