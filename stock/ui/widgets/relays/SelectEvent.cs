namespace KZ.UI.Widgets;

/// <summary>Tells when its object is selected.</summary>
public sealed class SelectEvent : Component, ITakesSelect
{
    public delegate void ItemSelected(GameObject item);

    public event ItemSelected? Selected;

    public void OnSelect(InterfaceEvent e) => Selected?.Invoke(GameObject);
}
