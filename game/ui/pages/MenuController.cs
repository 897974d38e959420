using Audio;
using LV.CorePlatform;

namespace KZ.UI.Menu;

/// <summary>A menu: the page that has the focus, and the stack of pages that led to it.</summary>
public class MenuController : Component
{
    /// <summary>Opens the default page at the start, unless another one is open.</summary>
    public bool _startOnDefault = true;

    /// <summary>The first page. It is also opened when the stack is empty.</summary>
    public BaseMenuScreen? defaultScreen;

    /// <summary>The pages that <see cref="ChangeActiveScreen(BaseMenuScreen)"/> accepts.</summary>
    public BaseMenuScreen[] allMenuScreens = [];

    protected readonly List<BaseMenuScreen> _activeQueue = [];
    protected BaseMenuScreen? currentScreen;

    EventSystem? _eventSystemRef;

    public BaseMenuScreen? CurrentScreen => currentScreen.Live();

    public EventSystem? EventSystemRef
    {
        get => _eventSystemRef != null ? _eventSystemRef : _eventSystemRef = EventSystem.Current;
        set => _eventSystemRef = value;
    }

    public void SetMenuScreens(params BaseMenuScreen[] screens) => allMenuScreens = screens;

    /// <summary>Opens a page of this menu without changing the stack.</summary>
    public void ChangeActiveScreen(BaseMenuScreen? screen)
    {
        if (screen != null && allMenuScreens.Contains(screen)) ActivateScreen(screen, lastSelect: false);
        else LogLV.LogFormatW("[MENU] Attempted to set active screen that is not present in the screen list");
    }

    /// <summary>Opens the last page of a list, with the others on the stack.</summary>
    public void ChangeActiveScreen(List<BaseMenuScreen> screens)
    {
        _activeQueue.Clear();
        _activeQueue.AddRange(screens);
        Pop();
    }

    public virtual void PushScreen(BaseMenuScreen? screen)
    {
        if (currentScreen != null) _activeQueue.Add(currentScreen);
        InterfaceSounds.Play(InterfaceSound.PageForward);
        ActivateScreen(screen, lastSelect: false);
    }

    /// <summary>Returns to the previous page and its selection.</summary>
    public virtual void PopScreen()
    {
        if (_activeQueue.Count > 0) InterfaceSounds.Play(InterfaceSound.PageBack);
        Pop();
    }

    /// <summary>Closes pages until a certain one has the focus or the stack is empty.</summary>
    public void ReturnTo(BaseMenuScreen? screen)
    {
        while (currentScreen != screen && _activeQueue.Count > 0) Pop();
    }

    public void ClearScreens()
    {
        DeactivateScreen();
        _activeQueue.Clear();
        currentScreen = null;
    }

    public void SelectActiveScreenButton(bool lastSelection) => currentScreen.Live()?.SelectDefault(lastSelection);
    public void UpdateLastSelected() => currentScreen.Live()?.UpdateLastSelected();
    public void SetActiveSelection(Control? selectable) => currentScreen.Live()?.Select(selectable);
    public void Deselect() => SetActiveSelection(null);

    protected void ActivateScreen(BaseMenuScreen? screen, bool lastSelect)
    {
        DeactivateScreen();
        currentScreen = screen;
        if (screen != null) screen.OnFocusGained(this, lastSelect);
    }

    protected void DeactivateScreen() => currentScreen.Live()?.OnFocusLost();

    protected override void OnEnabled()
    {
        if (currentScreen != null) ChangeActiveScreen(currentScreen);
    }

    protected override void OnStarted()
    {
        _eventSystemRef = EventSystem.Current;
        if (currentScreen == null && _startOnDefault) ChangeActiveScreen(defaultScreen);
    }

    void Pop()
    {
        var screen = defaultScreen;
        if (_activeQueue.Count > 0)
        {
            screen = _activeQueue[^1];
            _activeQueue.RemoveAt(_activeQueue.Count - 1);
        }
        if (BasePlatformManager.Instance.Live() is not { MainUserID: < 0 }) ActivateScreen(screen, lastSelect: true);
    }
}
