namespace KZ.UI.Widgets;

/// <summary>Selects the button on its object whenever that is shown.</summary>
public sealed class SelectButtonOnEnable : Component
{
    Button? ourButton;

    protected override void OnEnabled() => (ourButton = ourButton.Live() ?? Get<Button>()).Live()?.Select();
}
