namespace KZ.UI;

/// <summary>A row whose value steps: moves to the left and right belong to its handlers, not to the selection.</summary>
public class StepControl : Control
{
    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Up or MoveDirection.Down) base.OnMove(e);
    }
}
