namespace KZ.UI.Menu;

/// <summary>The pages of an online lobby. The game has none, so it knows no roles and can only be closed.</summary>
public sealed class OnlineMenuController : MenuController
{
    public void Close() => ClearScreens();
}
