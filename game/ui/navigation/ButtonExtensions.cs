namespace KZ.UI;

public static class ButtonExtensions
{
    /// <summary>Whether a control exists, is active and is enabled.</summary>
    public static bool IsButtonActive(this Control? control) => control != null && control.GameObject.Active && control.Interactable;

    /// <summary>The explicit link in a direction, whatever the navigation mode.</summary>
    public static Control? GetSelectableInDirection(this Control control, MoveDirection direction) => control.Navigation[direction];

    public static Control? GetSelectableInDirection(this Navigation navigation, MoveDirection direction) => navigation[direction];
}
