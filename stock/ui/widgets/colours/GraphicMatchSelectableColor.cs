/*
 * Mirrors a control's state colours on a separate graphic. OnStarted hooks the handlers to the
 * control's events, and they call Show, which leads through FadeTo to a direct change or a Fade
 * routine. Interactability is polled in OnFrame. OnCreated stores the graphic's colour, which
 * comes back when the component is disabled or the control does not tint.
 */
namespace KZ.UI.Widgets;

/// <summary>Gives one more graphic the tint of a control, with the control's own fade.</summary>
public sealed class GraphicMatchSelectableColor : Component
{
    const float RevertTime = 0.05f;

    public Control TargetSelectable = null!;

    /// <summary>The one on this object unless set.</summary>
    public Graphic Graphic = null!;

    Colour _graphicOrigColor;
    bool _interactable, _selected;

    ControlColours Colours => TargetSelectable.Colours;

    public void OnInteractableChange()
    {
        if (IsTinted()) FadeTo(_interactable ? Colours.Normal : Colours.Disabled);
    }

    public void OnSelect(InterfaceEvent e)
    {
        _selected = true;
        Show(Colours.Highlighted);
    }

    public void OnDeselect(InterfaceEvent e)
    {
        _selected = false;
        Show(Colours.Normal);
    }

    public void OnPinterEnter(InterfaceEvent e) => Show(Colours.Highlighted);

    public void OnPointerExit(InterfaceEvent e)
    {
        // A selected control stays highlighted when the pointer leaves.
        if (!_selected) Show(Colours.Normal);
    }

    public void OnSubmit(InterfaceEvent e) => Show(Colours.Pressed, revert: true);

    protected override void OnCreated()
    {
        if (Graphic == null) Graphic = Get<Graphic>()!;
        _graphicOrigColor = Graphic.Colour;
    }

    protected override void OnStarted()
    {
        var trigger = EventTrigger.On(TargetSelectable.GameObject);
        trigger.Add(EventKind.Select, OnSelect);
        trigger.Add(EventKind.PointerEnter, OnPinterEnter);
        trigger.Add(EventKind.PointerExit, OnPointerExit);
        trigger.Add(EventKind.PointerClick, OnSubmit);
        trigger.Add(EventKind.Deselect, OnDeselect);
        trigger.Add(EventKind.Submit, OnSubmit);
        _interactable = TargetSelectable.Interactable;
        // Beside an interactable control the graphic starts in its own colour; only a disabled
        // control tints it at once.
        if (!_interactable) OnInteractableChange();
    }

    protected override void OnFrame()
    {
        if (_interactable == TargetSelectable.Interactable) return;
        _interactable = TargetSelectable.Interactable;
        OnInteractableChange();
    }

    protected override void OnDisabled()
    {
        StopAll();
        Graphic.Colour = _graphicOrigColor;
    }

    /// <summary>A control that does not tint leaves the graphic as it was made.</summary>
    bool IsTinted()
    {
        if (TargetSelectable.Transition != Transition.Tint) Graphic.Colour = _graphicOrigColor;
        return TargetSelectable.Transition == Transition.Tint;
    }

    void Show(Colour colour, bool revert = false)
    {
        // IsTinted must run first: for a control that does not tint it also restores the stored
        // colour, even while that control is disabled.
        if (IsTinted() && _interactable) FadeTo(colour, revert);
    }

    void FadeTo(Colour colour, bool revert = false)
    {
        // Two routines must not write the same colour, so a running fade ends first.
        StopAll();
        if (Colours.Fade <= 0) Graphic.Colour = colour * Colours.Multiplier;
        else if (ActiveAndEnabled) Run(Fade(colour * Colours.Multiplier, revert));
    }

    IEnumerator<Wait> Fade(Colour target, bool revert)
    {
        // Starting from the colour now shown lets a fade that was cut short continue without a
        // jump.
        var start = Graphic.Colour;
        for (var total = 0f; Graphic.Colour != target;)
        {
            total += Clock.Delta;
            // With a Fade of 0.1 and frames of 0.04 the shares are 0.4, 0.8 and 1; the cap
            // prevents overshooting the target.
            Graphic.Colour = start + (target - start) * Math.Min(total / Colours.Fade, 1);
            yield return Wait.NextFrame;
        }
        if (!revert) yield break;
        // A press holds its colour for RevertTime, then fades back to the colour it started from.
        yield return RevertTime;
        yield return Wait.For(Fade(start, revert: false));
    }
}
