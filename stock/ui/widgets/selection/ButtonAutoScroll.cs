namespace KZ.Core.UI.Misc;

/// <summary>On a control of a list: scrolls the list so that the control is in view when it is selected.</summary>
public sealed class ButtonAutoScroll : Component, ITakesSelect
{
    /// <summary>The visible box, and the list that moves in it.</summary>
    public RectArea viewport = null!, contents = null!;

    /// <summary>Stands for the control's height and pivot.</summary>
    public RectArea otherEffecter = null!;

    public void OnSelect(InterfaceEvent e)
    {
        var (height, pivot) = (otherEffecter.Size.Y, otherEffecter.Pivot.Y);
        var (at, place) = (Transform.LocalPosition.Y, contents.LocalPosition);
        var (top, bottom) = (-at - height * (1 - pivot), height * pivot - at - viewport.SizeDelta.Y);
        if (place.Y > top) contents.LocalPosition = new Vector3(place.X, top, 0);
        else if (place.Y < bottom) contents.LocalPosition = new Vector3(place.X, bottom, 0);
    }
}
