using KZ.Core;
using KZ.Input;
using KZ.MobileControls;
using KZ.UI;

namespace KZ.Menu;

/// <summary>
/// The button prompts of all menus. Pages show them by action. A prompt stays visible until all of its users have released it.
/// </summary>
public sealed partial class PersistantButtonController : Component
{
    public sealed record ElementContainer(InputMapActions action, PersistantButtonElement element);

    public Canvas? _uiCanvas;
    public Transform? standardButtonParent, customButtonParent, systemButtonParent, customButtonParentLeft;

    /// <summary>The prompts in the order of their creation.</summary>
    public readonly List<ElementContainer> buttons = [];

    /// <summary>The button glyphs; null until they are loaded.</summary>
    public MenuInputConfig? tracker;

    InputDevice? m_LastDetectedDevice;
    ControllerType _controllerType;
    bool _showingSystemButtons, covered;

    /// <summary>The prompts of the global object, or null.</summary>
    public static PersistantButtonController? Current => Global.HasInstance ? Global.Instance.buttonController.Live() : null;

    public List<InputMapActions> CurrentlyShownInputs =>
        [.. buttons.Where(static entry => entry.element.GameObject.ActiveSelf).Select(static entry => entry.action)];

    /// <summary>The set of glyphs, which follows the device that was used last.</summary>
    public ControllerType ShownController
    {
        get => _controllerType;
        set
        {
            if (_controllerType == value) return;
            _controllerType = value;
            foreach (var entry in buttons) entry.element.SetSprite(value);
        }
    }

    /// <summary>Shows the answers of a platform dialog instead of all other prompts.</summary>
    public bool ShowSystemButtons
    {
        get => _showingSystemButtons;
        set
        {
            if (_showingSystemButtons == value) return;
            _showingSystemButtons = value;
            ShowGroups();
        }
    }

    /// <summary>The current glyph of an action, for use outside the prompts.</summary>
    public Sprite? GlyphOf(InputMapActions action)
    {
        foreach (var entry in buttons)
            if (entry.action == action) return entry.element.image.Sprite;
        return null;
    }

    /// <summary>Shows a prompt and counts one more user of it.</summary>
    public void ShowButton(InputMapActions action) => ForEach(action, Show);

    /// <summary>Counts one user of a prompt less, and hides it after the last.</summary>
    public void UnuseButton(InputMapActions action) => ForEach(action, static element => element.ActiveCounter--);

    /// <summary>Hides a prompt whatever its number of users, and removes its click action.</summary>
    public void HideButton(InputMapActions action) => ForEach(action, Hide);

    public void UpdateButtonText(InputMapActions action, string? text, bool upperCase = true, bool shouldLocalise = true) =>
        ForEach(action, element => element.UpdateText(text, upperCase, shouldLocalise));

    public void SetButtonCallback(InputMapActions action) => SetButtonCallback(action, GetCallbackForAction(action));
    public void SetButtonCallback(InputMapActions action, Action? callback) => ForEach(action, element => element.AddCallback(callback));
    public void RemoveButtonCallback(InputMapActions action, Action? callback) =>
        ForEach(action, element => element.RemoveCallback(callback));
    public void RemoveButtonCallbacks(InputMapActions action) => ForEach(action, static element => element.RemoveCallbacks());

    /// <summary>The default action for a click: Accept submits, and Cancel cancels.</summary>
    public Action? GetCallbackForAction(InputMapActions action) => KZUIInputHandler.Current.Live() is not { } input ? null : action switch
    {
        InputMapActions.Accept => input.ForceClick,
        InputMapActions.Cancel => input.ForceCancel,
        _ => null,
    };

    public void ShowAllButtons() => buttons.ForEach(entry => Show(entry.element));

    /// <summary>
    /// Hides all prompts. Unless the user counts are cleared, <see cref="RefreshHiddenButtons"/> shows those that are still in use.
    /// </summary>
    public void HideAllButtons(bool clearActives = true)
    {
        foreach (var entry in buttons)
        {
            if (clearActives) Hide(entry.element);
            else entry.element.GameObject.SetActive(false);
        }
    }

    public void RefreshHiddenButtons() =>
        buttons.ForEach(static entry => entry.element.GameObject.SetActive(entry.element.ActiveCounter > 0));

    /// <summary>Hides the prompts of menus behind the loading screen, including those of pages that open in the meantime.</summary>
    public void Cover()
    {
        covered = true;
        ShowGroups();
    }

    public void Uncover()
    {
        covered = false;
        ShowGroups();
        RefreshHiddenButtons();
    }

    public void ShowMainButtons()
    {
        ShowButton(InputMapActions.Accept);
        ShowButton(InputMapActions.Cancel);
    }

    public void HideMainButtons()
    {
        HideButton(InputMapActions.Accept);
        HideButton(InputMapActions.Cancel);
    }

    /// <summary>Hides all prompts except Accept and Cancel and removes their click actions. Their user counts are kept.</summary>
    public void HideAllCustomButtons()
    {
        foreach (var (action, element) in buttons)
        {
            if (action is InputMapActions.Accept or InputMapActions.Cancel) continue;
            element.GameObject.SetActive(false);
            element.RemoveCallbacks();
        }
    }

    /// <summary>Gives every prompt its default text.</summary>
    public void OnLanguageChanged() => buttons.ForEach(static entry => entry.element.UpdateText(null, true, true));

    public void OnLanguageChanged(Locale locale) => OnLanguageChanged();

    protected override void OnStarted() => ShownController = ControllerType.Xbox;

    protected override void OnFrame()
    {
        if (!EngineInputSystemManager.HasInstance) return;
        m_LastDetectedDevice = EngineInputSystemManager.Instance.GetLastDetectedInputDevice();
        ShownController = m_LastDetectedDevice switch
        {
            // No device has been used yet.
            null => InputDevices.Gamepads.Count > 0 || MobileTouchControls.CurrentStyle >= 0 ? ControllerType.Xbox : ControllerType.KBM,
            // The touch controls have the letters of a gamepad.
            PointingDevice when MobileTouchControls.CurrentStyle >= 0 => ControllerType.Xbox,
            Keyboard or Mouse => ControllerType.KBM,
            DualShockGamepad => ControllerType.PS4,
            Gamepad => ControllerType.Xbox,
            _ => _controllerType,
        };
    }

    void ShowGroups()
    {
        if (systemButtonParent != null) systemButtonParent.GameObject.SetActive(_showingSystemButtons);
        foreach (var group in (ReadOnlySpan<Transform?>)[standardButtonParent, customButtonParent, customButtonParentLeft])
            if (group != null) group.GameObject.SetActive(!_showingSystemButtons && !covered);
    }

    void Show(PersistantButtonElement element)
    {
        element.ActiveCounter++;
        element.AddCallback(GetCallbackForAction(element.ourAction));
    }

    static void Hide(PersistantButtonElement element)
    {
        element.ActiveCounter = 0;
        element.RemoveCallbacks();
    }

    void ForEach(InputMapActions action, Action<PersistantButtonElement> change)
    {
        foreach (var entry in buttons)
            if (entry.action == action) change(entry.element);
    }
}
