namespace KZ.UI.Widgets;

/// <summary>Turns Cancel on a selected button into its second kind of click. The page does not get that Cancel.</summary>
public sealed class ButtonBack : Component, ITakesCancel
{
    /// <summary>The one on this object unless set.</summary>
    public Button? button;

    public Bindable onAlternateClick { get; } = new();

    public void AlternatePress()
    {
        if (button != null && button.ActiveAndEnabled && button.IsInteractable) onAlternateClick.Raise();
    }

    public void OnCancel(InterfaceEvent e) => AlternatePress();

    protected override void OnStarted() => button = button.Live() ?? Get<Button>();
}
