namespace KZ.UI.Menu;

/// <summary>The pages of a local wireless lobby. The game has none, so it knows no roles and can only be closed.</summary>
public sealed class WirelessMenuController : MenuController
{
    public void Close() => ClearScreens();
}
