/*
 * Each click raises one of three events with true; a button that is neither left nor middle counts
 * as right.
 */
namespace KZ.UI.Widgets;

/// <summary>Raises one event for each mouse button.</summary>
public sealed class OnPointClicked : Component, ITakesPointerClick
{
    public readonly Bindable<bool> OnLeft = new(), OnMiddle = new(), OnRight = new();

    public void OnPointerClick(PointerEvent e) =>
        (e.Button switch { PointerButton.Left => OnLeft, PointerButton.Middle => OnMiddle, _ => OnRight }).Raise(true);
}
