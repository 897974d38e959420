namespace KZ.UI;

/// <summary>Steps the slider on a row to the left and right. A row with a handler that steps by itself goes without.</summary>
public sealed class SliderSteps : Component, ITakesMove
{
    public Slider? Slider { get; set; }
    public float Step { get; set; }

    public void OnMove(MoveEvent e)
    {
        if (Slider == null || Get<Control>() is { IsInteractable: false }) return;
        if (e.Direction is MoveDirection.Left or MoveDirection.Right) Slider.Value += e.Direction == MoveDirection.Left ? -Step : Step;
    }
}
