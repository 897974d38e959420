using KZ.UI;

namespace Costumes;

/// <summary>A row of the costume editor, with events for being selected, pushed in a direction, and pressed.</summary>
public sealed class ControllerButtons : StepControl, ITakesSubmit, ITakesPointerClick
{
    public event Action<MoveDirection>? Change;
    public event Action? Selected, Pressed;

    public override void OnMove(MoveEvent e)
    {
        Change?.Invoke(e.Direction);
        base.OnMove(e);
    }

    public override void OnSelect(InterfaceEvent e)
    {
        base.OnSelect(e);
        Selected?.Invoke();
    }

    public void OnSubmit(InterfaceEvent e) => Pressed?.Invoke();

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Pressed?.Invoke();
    }
}
