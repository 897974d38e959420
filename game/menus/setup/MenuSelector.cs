using Audio;
using KZ.Online;

namespace KZ.UI;

/// <summary>A row of the set-up that steps round through its values: on by right, a submit or a left click, back by left or a right click.</summary>
public abstract class MenuSelector : StepControl, ITakesSubmit, ITakesPointerClick
{
    /// <summary>Off while a countdown runs. It is there for the scene to read: the row itself does not look at it.</summary>
    public bool AllowChange = true;

    /// <summary>Steps with a sound. In somebody else's room the host chooses, and nothing happens.</summary>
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

    /// <summary>An index that has left its list comes in at the other end.</summary>
    protected static int Wrapped(int index, int count) => index < 0 ? Math.Max(count - 1, 0) : index < count ? index : 0;

    void Push(int delta)
    {
        if (IsInteractable) ChangeValue(delta);
    }
}
