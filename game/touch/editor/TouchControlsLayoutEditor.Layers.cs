/*
 * Builds the editor's own layers and keeps them aligned with the controls and the screen.
 * BuildLayers needs _elements to be filled, and the order in which it creates the layers matters
 * for what lies in front. UpdateSafeAreaView, ShowSelection and ShowHiddenTags read the current
 * state when called, so they must be called again after the screen, the selection or a control
 * changes. The last two place their marks with GetCanvasRect, which converts a control's rectangle
 * to the editor's coordinates.
 */
using KZ.UI;
using static KZ.MobileControls.MobileTouchControls;

namespace KZ.MobileControls;

// The layers around the controls: the dark backdrop, the safe area, the frame of the selection and the tags of hidden controls.
public sealed partial class TouchControlsLayoutEditor
{
    /// <summary>
    /// Keyed by element id and filled only in BuildLayers. ShowHiddenTags indexes it directly, so
    /// an element added to _elements later would throw there.
    /// </summary>
    readonly Dictionary<string, Label> _hiddenTags = [];
    RectArea _unsafeLeft = null!, _unsafeRight = null!, _unsafeTop = null!, _unsafeBottom = null!, _safeFrame = null!;
    Label _safeLabel = null!, _selectionLabel = null!;
    RectArea _selectionFrame = null!;
    Rect _lastSafe;
    Vector2 _lastScreen;

    static Colour UnsafeColor => new(1, 0.1f, 0.1f, 0.3f);
    static Colour SafeFrameColor => new(0.2f, 1, 0.35f, 0.9f);
    static Colour SelectionColor => new(1, 0.85f, 0.1f);

    RectArea _root => Area!;

    void BuildLayers()
    {
        // The backdrop is behind the controls, and these are behind the rest of the editor.
        var backdrop = Stretch(NewRect("Backdrop", _root));
        backdrop.GameObject.Add<Canvas>(static canvas => (canvas.OwnOrder, canvas.SortingOrder) = (true, SortingOrders.TouchEditorBackdrop));
        AddImage(backdrop, new Colour(0, 0, 0, 0.55f), takesHits: false);

        BuildSafeAreaView();

        // Transparent, but it takes hits, while the images of the other layers here do not.
        // Touches therefore land on it and reach the editor through TouchControlsEditorSurface.
        var surface = Stretch(NewRect("Surface", _root));
        AddImage(surface, Colour.Clear, takesHits: true);
        surface.GameObject.Add<TouchControlsEditorSurface>().Editor = this;

        foreach (var element in _elements)
        {
            // Anchored at the centre, so that ShowHiddenTags can assign the centre of a control's
            // rectangle as the position.
            var tag = NewRect("Hidden Tag", _root).Pin(new(0.5f), new(0.5f), default, new(200, 40));
            _hiddenTags[element.Id] = AddText(tag, T("OCULTO", "HIDDEN"), HouseStyle.SmallestText, new Colour(1, 0.35f, 0.35f), Align.Centre, bold: true);
            tag.GameObject.SetActive(false);
        }

        _selectionFrame = NewRect("Selection", _root).Pin(new(0.5f), new(0.5f), default, new(100));
        AddImage(_selectionFrame, SelectionColor, takesHits: false, MobileControlsSprites.RoundedRing(5));
        _selectionLabel = AddText(Along(NewRect("Label", _selectionFrame), 0, 6, 300, 36), "", HouseStyle.SmallestText, SelectionColor, Align.Centre, bold: true);
        _selectionFrame.GameObject.SetActive(false);
    }

    void BuildSafeAreaView()
    {
        var view = Stretch(NewRect("Safe Area View", _root));
        _unsafeLeft = Margin("Unsafe Left");
        _unsafeRight = Margin("Unsafe Right");
        _unsafeTop = Margin("Unsafe Top");
        _unsafeBottom = Margin("Unsafe Bottom");
        _safeFrame = NewRect("Safe Frame", view);
        Line(_safeFrame, new(0, 1), new(1, 1), new(0, 4));
        Line(_safeFrame, new(0, 0), new(1, 0), new(0, 4));
        Line(_safeFrame, new(0, 0), new(0, 1), new(4, 0));
        Line(_safeFrame, new(1, 0), new(1, 1), new(4, 0));
        // The text keeps 14 from the left and right edges, which is where the -28 comes from, and
        // 10 from the top.
        var label = Along(NewRect("Label", _safeFrame), 1, -10, -28, 34);
        (label.Pivot, label.AnchoredPosition) = (new(0, 1), new(14, -10));
        _safeLabel = AddText(label, "", HouseStyle.SmallestText, SafeFrameColor, Align.TopLeft);
        UpdateSafeAreaView(force: true);

        RectArea Margin(string name)
        {
            var margin = NewRect(name, view);
            AddImage(margin, UnsafeColor, takesHits: false);
            return margin;
        }
    }

    /// <summary>Marks the parts of the screen that a notch or rounded corners cover.</summary>
    void UpdateSafeAreaView(bool force)
    {
        var safe = ScreenArea.Safe;
        var screen = ScreenArea.Size;
        // Unchanged values need no new layout. BuildSafeAreaView passes force because nothing has
        // been laid out by then.
        if (!force && safe == _lastSafe && screen == _lastScreen) return;
        (_lastSafe, _lastScreen) = (safe, screen);
        // Avoids a division by zero while the screen has no size. The real size will differ from
        // the one just stored, so a later call gets past the check above.
        if (screen.X < 1 || screen.Y < 1) return;
        // Fractions of the screen serve as anchors, so the canvas scale does not matter. On a
        // screen of 2400 x 1080 with a safe area from x = 90 to 2310, least.X is 0.0375 and most.X
        // is 0.9625. The side margins take the full height, and the top and bottom ones only the
        // width between them, so the translucent red never overlaps in the corners.
        var (least, most) = (safe.Min / screen, safe.Max / screen);
        SetAnchors(_unsafeLeft, Vector2.Zero, new(least.X, 1));
        SetAnchors(_unsafeRight, new(most.X, 0), Vector2.One);
        SetAnchors(_unsafeBottom, new(least.X, 0), new(most.X, least.Y));
        SetAnchors(_unsafeTop, new(least.X, most.Y), new(most.X, 1));
        SetAnchors(_safeFrame, least, most);
        // Half a pixel of tolerance keeps rounding from being reported as a notch.
        var whole = safe.X <= 0.5f && safe.Y <= 0.5f && safe.Max.X >= screen.X - 0.5f && safe.Max.Y >= screen.Y - 0.5f;
        _safeLabel.Text = whole ? T("ZONA SEGURA (esta pantalla no tiene muescas)", "SAFE AREA (this screen has no notch)") : T("ZONA SEGURA", "SAFE AREA");
    }

    void ShowSelection()
    {
        var element = SelectedElement;
        var visible = element is not null && element.GameObject.Active;
        _selectionFrame.GameObject.SetActive(visible);
        if (!visible || !GetCanvasRect(element!.Rect, out var rect)) return;
        _selectionFrame.AnchoredPosition = rect.Centre;
        // Leaves 10 free on each side of the control. The frame must be in place before the test
        // below, which measures the label where it now lies.
        _selectionFrame.SizeDelta = rect.Size + new Vector2(20);
        // Hidden behind the window, whose texts it would show through. They name the control too.
        _selectionLabel.Enabled = !GetCanvasRect(_window, out var window) || !GetCanvasRect(_selectionLabel.Area!, out var name)
            || name.Min.X > window.Max.X || name.Max.X < window.Min.X || name.Min.Y > window.Max.Y || name.Max.Y < window.Min.Y;
    }

    void ShowHiddenTags()
    {
        foreach (var element in _elements)
        {
            var tag = _hiddenTags[element.Id];
            // A control that is hidden in the layout gets a tag only while its object is still
            // active in the editor.
            var visible = _working.Find(element.Id) is { hidden: true } && element.GameObject.Active;
            tag.GameObject.SetActive(visible);
            if (visible && GetCanvasRect(element.Rect, out var rect)) tag.Area!.AnchoredPosition = rect.Centre;
        }
    }

    /// <summary>The rectangle of a control in the editor's coordinates.</summary>
    bool GetCanvasRect(RectArea area, out Rect rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        area.GetWorldCorners(corners);
        rect = default;
        // Corners 0 and 2 are opposite ones. World positions are used as screen positions here,
        // with no camera, which holds only for a canvas drawn straight onto the screen.
        if (!_root.ScreenToLocal(corners[0].AsVector2(), null, out var least) || !_root.ScreenToLocal(corners[2].AsVector2(), null, out var most)) return false;
        rect = new Rect(least, most - least);
        return true;
    }

    /// <summary>Places a rectangle along the upper edge of its parent.</summary>
    static RectArea Along(RectArea area, float pivot, float y, float wider, float height)
    {
        // The anchors span the parent's width, so wider is added to that width. A pivot of 0 puts
        // the rectangle's lower edge at y and 1 its upper edge: the selection's label, with 0 and
        // 6, stands 6 above its frame.
        area.AnchorMin = new(0, 1);
        area.AnchorMax = new(1, 1);
        area.Pivot = new(0.5f, pivot);
        (area.AnchoredPosition, area.SizeDelta) = (new(0, y), new(wider, height));
        return area;
    }
}
