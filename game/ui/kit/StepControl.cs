namespace KZ.UI;

/// <summary>A row with a value. Left and right change the value instead of moving the selection.</summary>
public class StepControl : Control
{
    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Up or MoveDirection.Down) base.OnMove(e);
    }
}
