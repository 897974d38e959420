namespace Toybox;

/// <summary>How a move finds the next control.</summary>
public enum NavigationMode { None, Explicit, Automatic }

/// <summary>The controls that moves reach from a control. The four links can be read in every mode.</summary>
public readonly record struct Navigation(
    NavigationMode Mode, Control? Left = null, Control? Up = null, Control? Right = null, Control? Down = null)
{
    /// <summary>The link in a direction, whatever the mode.</summary>
    public Control? this[MoveDirection direction] => direction switch
    {
        MoveDirection.Left => Left,
        MoveDirection.Up => Up,
        MoveDirection.Right => Right,
        MoveDirection.Down => Down,
        _ => null,
    };
}
