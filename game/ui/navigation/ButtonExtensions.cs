namespace KZ.UI;

public static class ButtonExtensions
{
    /// <summary>The control exists, its object is active and its own switch is on.</summary>
    public static bool IsButtonActive(this Control? control) => control != null && control.GameObject.Active && control.Interactable;

    /// <summary>The explicit link in a direction, whatever the mode.</summary>
    public static Control? GetSelectableInDirection(this Control control, MoveDirection direction) => control.Navigation[direction];

    public static Control? GetSelectableInDirection(this Navigation navigation, MoveDirection direction) => navigation[direction];
}
