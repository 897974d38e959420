namespace KZ.UI.Widgets;

/// <summary>Cancel on this control selects another one, if that is showing.</summary>
public sealed class OnCancelSelect : Component, ITakesCancel
{
    public Control? Selectable;

    public void OnCancel(InterfaceEvent e)
    {
        if (Selectable != null && Selectable.GameObject.Active) Selectable.Select();
    }
}
