namespace Toybox;

/// <summary>A control that does something when it is clicked or submitted.</summary>
public class Button : Control, ITakesPointerClick, ITakesSubmit
{
    /// <summary>Raised by a left click and by a submit; code may raise it too.</summary>
    public Bindable Clicked { get; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left && IsInteractable) Clicked.Raise();
    }

    public virtual void OnSubmit(InterfaceEvent e)
    {
        if (!IsInteractable) return;
        IsPressed = true;
        Refresh();
        Run(LetGo());
        Clicked.Raise();
    }

    // A pad has no moment of letting go: the button shows the press for as long as it takes to see it.
    IEnumerator<Wait> LetGo()
    {
        yield return Wait.RealSeconds(Math.Max(Colours.Fade, 0.08f));
        IsPressed = false;
        Refresh();
    }
}
