namespace KZ.UI.Widgets;

/// <summary>A click with any mouse button clicks a button, interactable or not.</summary>
public sealed class PointerClickSubmit : Component, ITakesPointerClick
{
    /// <summary>The one on this object unless set.</summary>
    public Button? ThisButton;

    public void OnPointerClick(PointerEvent e) => ThisButton.Live()?.Clicked.Raise();

    protected override void OnCreated() => ThisButton = ThisButton.Live() ?? Get<Button>();
}
