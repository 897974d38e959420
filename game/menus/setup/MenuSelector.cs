using Audio;
using KZ.Online;

namespace KZ.UI;

/// <summary>
/// Base of the rows in the match settings. Right, submit and a left click select the next value; left and a right click select the previous
/// one.
/// </summary>
public abstract class MenuSelector : StepControl, ITakesSubmit, ITakesPointerClick
{
    /// <summary>False during a countdown. Only scenes read this; the row itself ignores it.</summary>
    public bool AllowChange = true;

    /// <summary>Changes the value and plays a sound. Ignored in another machine's room, where the host decides.</summary>
    public void ChangeValue(int value)
    {
        if (KZSalaRed.EsCliente) return;
        Step(value);
        InterfaceSounds.Play(InterfaceSound.ChangeValue);
    }

    public override void OnMove(MoveEvent e)
    {
        if (e.Direction == MoveDirection.Left) Push(-1);
        else if (e.Direction == MoveDirection.Right) Push(1);
        else base.OnMove(e);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        if (e.Delta != Vector2.Zero && IsInteractable) Select();
    }

    public void OnSubmit(InterfaceEvent e) => Push(1);

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button is PointerButton.Left or PointerButton.Right) Push(e.Button == PointerButton.Left ? 1 : -1);
    }

    protected abstract void Step(int delta);

    /// <summary>Wraps an index round at both ends of a list.</summary>
    protected static int Wrapped(int index, int count) => index < 0 ? Math.Max(count - 1, 0) : index < count ? index : 0;

    void Push(int delta)
    {
        if (IsInteractable) ChangeValue(delta);
    }
}
