namespace KZ.MobileControls;

// Selects, moves and resizes the controls by finger and mouse wheel.
public sealed partial class TouchControlsLayoutEditor
{
    /// <summary>Squared lengths below this count as 0.</summary>
    const float Nothing = 1e-10f;

    const float WheelStep = 0.05f;

    int _dragPointer = TouchPointerUtility.None;
    Vector2 _lastDragLocal;
    bool _pinching;
    float _pinchStartDistance, _pinchStartScale;

    public void OnSurfaceDown(PointerEvent e)
    {
        if (_dragPointer != TouchPointerUtility.None) return;
        var element = HitTest(e.Position);
        Select(element);
        if (element is null || !ScreenToParentLocal(element, e.Position, out var local)) return;
        (_lastDragLocal, _dragPointer) = (local, e.Id);
    }

    public void OnSurfaceDrag(PointerEvent e)
    {
        if (e.Id != _dragPointer || SelectedElement is not { } element) return;
        if (!ScreenToParentLocal(element, e.Position, out var local)) return;
        var way = local - _lastDragLocal;
        _lastDragLocal = local;
        // During a pinch the finger changes the size, so it must not move the control as well.
        if (!_pinching) MoveSelected(way);
    }

    public void OnSurfaceUp(PointerEvent e)
    {
        if (e.Id == _dragPointer) _dragPointer = TouchPointerUtility.None;
    }

    /// <summary>The frontmost control at a screen position.</summary>
    public TouchControlElement? HitTest(Vector2 screen) => _elements.FindLast(element =>
        element.Rect != null && element.GameObject.Active && element.Rect.ContainsScreen(screen, null));

    public static bool ScreenToParentLocal(TouchControlElement element, Vector2 screen, out Vector2 local)
    {
        local = default;
        return element.Rect.Parent is RectArea parent && parent.ScreenToLocal(screen, null, out local);
    }

    /// <summary>Selects a control, or none, and opens the page with its options.</summary>
    public void Select(TouchControlElement? element)
    {
        _selectedId = element?.Id;
        if (element is not null && _pestana != 0) (_pestana, _ayuda) = (0, null);
        RefreshPanel();
    }

    /// <summary>Selects the control that an option has shown, or deselects a control that it has hidden.</summary>
    public void SelectModeElement(string? id)
    {
        if (id is not null) _selectedId = id;
        else if (SelectedElement is { GameObject.Active: false }) _selectedId = null;
    }

    /// <summary>Moves the selected control together with its group. Its centre stays inside the parent.</summary>
    public void MoveSelected(Vector2 delta)
    {
        if (SelectedElement is not { } element || SelectedData is not { } data || delta.LengthSquared() < Nothing) return;
        Shift(delta);
        var back = ClampCorrection(element.Rect);
        if (back.LengthSquared() >= Nothing) Shift(back);

        void Shift(Vector2 way)
        {
            data.position += way;
            foreach (var area in element.GroupedRects)
                if (_working.Find(area.Name) is { } companion && companion != data) companion.position += way;
            ApplyWorking();
        }
    }

    /// <summary>The movement that brings the centre of a rectangle back into its parent.</summary>
    public static Vector2 ClampCorrection(RectArea area)
    {
        if (area.Parent is not RectArea parent) return Vector2.Zero;
        var middle = parent.PointToLocal(area.PointToWorld(new Vector3(area.Rect.Centre, 0))).AsVector2();
        return Vector2.Clamp(middle, parent.Rect.Min, parent.Rect.Max) - middle;
    }

    void Pinch()
    {
        Vector2 first = default, second = default;
        var count = 0;
        if (InputDevices.Touchscreen is { } screen)
            for (var i = 0; i < screen.Touches.Count; i++)
            {
                if (!screen.Touches[i].Held) continue;
                if (count == 0) first = screen.Touches[i].Position;
                else if (count == 1) second = screen.Touches[i].Position;
                count++;
            }
        if (count < 2 || SelectedData is not { } data)
        {
            _pinching = false;
            return;
        }
        var distance = Math.Max(Vector2.Distance(first, second), 1);
        if (!_pinching)
        {
            _pinching = true;
            _pinchStartDistance = distance;
            _pinchStartScale = data.scale;
            return;
        }
        var scale = TouchControlsLayout.Within(distance * _pinchStartScale / _pinchStartDistance, TouchControlsLayout.MinScale, TouchControlsLayout.MaxScale);
        if (!MobileTouchControls.AlmostEqual(scale, data.scale)) ChangeSelected(changed => changed.scale = scale);
    }

    void Wheel()
    {
        if (InputDevices.Mouse is not { } mouse || MathF.Abs(mouse.Wheel.Y) <= 0.01f) return;
        var step = mouse.Wheel.Y > 0 ? WheelStep : -WheelStep;
        ChangeSelected(data => data.scale = TouchControlsLayout.Within(data.scale + step, TouchControlsLayout.MinScale, TouchControlsLayout.MaxScale));
    }
}
