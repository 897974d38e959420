namespace KZ.UI.Widgets;

/// <summary>A move in some directions goes to the control that another panel remembers.</summary>
public sealed class MoveDirSelectLastSelectable : Component, ITakesMove
{
    public SelectLastSelectable SelectLastSelectable = null!;
    public MoveDirection[] DirectionArray = [];

    public void OnMove(MoveEvent e)
    {
        foreach (var direction in DirectionArray)
            if (direction == e.Direction) SelectLastSelectable.Select();
    }
}
