/// <summary>Scrolls a horizontal list so that the selected card is visible. Scrolling by hand is left alone.</summary>
public sealed class FocusScrollRectOnSelectableHorizontal : Component
{
    public ScrollView ScrollRect = null!;

    /// <summary>The visible part of the list.</summary>
    public RectArea ScrollRectTransform = null!;

    public Scrollbar? ScrollbarComp;
    public float ScrollLerpMultiplier = 10;

    /// <summary>Additional space on both sides of the selected card.</summary>
    public float Margin;

    /// <summary>
    /// Controls that already have their handlers. Setup runs again after each populating or resize,
    /// and Add returns false for a known control, so none gets its handler twice. The scrollbar is
    /// entered here too.
    /// </summary>
    readonly HashSet<Control> _Selectables = [];
    /// <summary>
    /// The X that OnFrame moves the content towards. It is negative once the list is scrolled to
    /// the right.
    /// </summary>
    float _TargetScollPos;
    /// <summary>
    /// True while the scrollbar is selected, so that OnFrame doesn't pull the content away from it.
    /// </summary>
    bool _IgnoreTargetPos;

    RectArea Content => ScrollRect.Content!;

    public void SetupSelectables()
    {
        foreach (var control in GetAllInChildren<Control>())
        {
            if (control != ScrollbarComp && _Selectables.Add(control))
                EventTrigger.On(control.GameObject).Add(EventKind.Select, _ => SelectableSelected(control));
        }
        _TargetScollPos = 0;
    }

    public void SetupScrollbarEvents()
    {
        _TargetScollPos = 0;
        if (ScrollbarComp == null || !_Selectables.Add(ScrollbarComp)) return;
        var trigger = EventTrigger.On(ScrollbarComp.GameObject);
        trigger.Add(EventKind.Select, _ => ScrollbarSelected());
        trigger.Add(EventKind.Deselect, _ => ScrollbarDeselected());
    }

    public void SelectableSelected(Control selectable) => MoveToShowItem(selectable.Area!);

    public void MoveToShowItem(RectArea item)
    {
        Layout.Settle();
        var seen = MathF.Abs(Content.AnchoredPosition.X);
        var width = ScrollRectTransform.Size.X;
        var start = item.AnchoredPosition.X + item.Rect.X - Margin;
        // The margin counts on both sides. With a view 500 wide scrolled by 100, a card from 560
        // to 660 and a margin of 10, start is 550 and end 670. As 670 > 600, the target becomes
        // 500 - 670 = -170. A card that is already in view leaves the target as it was.
        var end = start + item.Size.X + 2 * Margin;
        if (start < seen) _TargetScollPos = -start;
        else if (end > seen + width) _TargetScollPos = width - end;
    }

    public void ScrollbarSelected() => _IgnoreTargetPos = true;

    public void ScrollbarDeselected()
    {
        _IgnoreTargetPos = false;
        KeepPosition();
    }

    protected override void OnStarted()
    {
        PlaylistMenuHandler.OnPlaylistsPopulated += SetupSelectables;
        ScrollRect.Scrolled.Add(KeepPosition);
        OnRectangleChanged();
    }

    protected override void OnFrame()
    {
        var place = Content.AnchoredPosition;
        if (_IgnoreTargetPos || MathF.Abs(_TargetScollPos - place.X) < 0.05f) return;
        // At a multiplier of 10 and 60 frames a second, each frame covers a sixth of the remaining
        // way. The clamp keeps a long frame from overshooting.
        Content.AnchoredPosition = place with { X = float.Lerp(place.X, _TargetScollPos, Math.Clamp(Clock.Delta * ScrollLerpMultiplier, 0, 1)) };
    }

    protected override void OnRectangleChanged()
    {
        SetupSelectables();
        SetupScrollbarEvents();
    }

    protected override void OnDestroyed() => PlaylistMenuHandler.OnPlaylistsPopulated -= SetupSelectables;

    /// <summary>
    /// Makes the current place the target, which leaves OnFrame no distance to cover.
    /// </summary>
    void KeepPosition() => _TargetScollPos = Content.AnchoredPosition.X;
}
