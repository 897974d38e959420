namespace KZ.UI.Menu;

/// <summary>A second stack inside one screen of another menu. It starts at its root whenever it is switched on.</summary>
public class SubMenuController : MenuController
{
    /// <summary>The menu that takes over when this one closes.</summary>
    public MenuController? _headMenuController;

    public void GoToRoot()
    {
        ReturnTo(defaultScreen);
        ChangeActiveScreen(currentScreen != null ? currentScreen : defaultScreen);
    }

    public void Close()
    {
        ClearScreens();
        if (_headMenuController != null) _headMenuController.PopScreen();
    }

    protected override void OnEnabled() => GoToRoot();

    protected override void OnStarted()
    {
        EventSystemRef = EventSystem.Current;
        GoToRoot();
    }
}
