/*
 * Selection events paint the listed graphics at once, while a check in each frame repaints them
 * only when the control's interactable flag differs from the one last seen.
 */
namespace KZ.UI.Widgets;

/// <summary>Colours several graphics after a control's state, without a fade.</summary>
public sealed class MultiGraphicColor : Component, ITakesSelect, ITakesDeselect
{
    public Control selectable = null!;
    public readonly List<Graphic> GraphicList = [];

    bool _interactable;

    public void OnSelect(InterfaceEvent e) => Paint(selectable.Colours.Highlighted);
    public void OnDeselect(InterfaceEvent e) => Paint(selectable.Colours.Normal);

    protected override void OnStarted() => _interactable = selectable.Interactable;

    protected override void OnFrame()
    {
        // An empty list returns before the flag is stored, so graphics added later still get a
        // change that came while there were none.
        if (GraphicList.Count == 0 || _interactable == selectable.Interactable) return;
        _interactable = selectable.Interactable;
        Paint(_interactable ? selectable.Colours.Normal : selectable.Colours.Disabled);
    }

    void Paint(Colour colour)
    {
        foreach (var graphic in GraphicList) graphic.Colour = colour * selectable.Colours.Multiplier;
    }
}
