namespace KZ.UI.CoinScreen;

/// <summary>The scores between two games; it shows nothing yet.</summary>
public sealed class CoinScreenHandler : Component
{
    public void Hide() { }
}
