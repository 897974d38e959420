namespace Toybox;

/// <summary>A control that triggers something when it is clicked or submitted.</summary>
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
        Run(ReleaseSoon());
        Clicked.Raise();
    }

    // A pad's submit has no release: the button looks pressed for long enough to be seen.
    IEnumerator<Wait> ReleaseSoon()
    {
        yield return Wait.RealSeconds(Math.Max(Colours.Fade, 0.08f));
        IsPressed = false;
        Refresh();
    }
}
