using KZ.Menu;
using KZ.Platform.Utils;
using static KZ.Input.ModalManager;

namespace KZ.Input;

/// <summary>Lets a player rebind the game's actions, a single one or all in a row.</summary>
public sealed partial class RemappingMenuManager : Component
{
    /// <summary>An action that players can rebind.</summary>
    /// <param name="ActionPath">The action's path in a player's <see cref="ActionSet"/>.</param>
    /// <param name="StringKey">The end of the text key that follows "INPUT_ACTION_".</param>
    /// <param name="CompositeParts">For an action of several controls: what each part adds to the text key.</param>
    /// <param name="shouldSkip">Platforms on which a rebind of all actions leaves this one out, unless it is the first.</param>
    public readonly record struct ActionToStringEntry(
        string ActionPath, string StringKey, IReadOnlyList<string> CompositeParts, PlatformBools shouldSkip = default,
        IReadOnlyList<string>? AllowedMatchingInputActionPaths = null, IReadOnlyList<string>? DisallowedInputs = null);

    /// <summary>The actions, in the order in which a rebind of all asks for them.</summary>
    public List<ActionToStringEntry> ActionToStringList = [];

    /// <summary>The page below an open window: the first group is disabled, the second hidden.</summary>
    public ControlGroup? _uiGroup, _hideOnModle;

    public Transform? _modalParent;
    public GameObject? defaultUIElement;
    public Template? modalWindow_NoButtons_Prefab, modalWindow_Okay_Prefab, modalWindow_ConfirmCancel_Prefab;
    public readonly Bindable OnCancelEvent = new();

    ModalManager? modalManager;
    GameObject? lastSelection;
    Action? onCompleteAction;
    bool m_JustEnteredMenu, initialized, isMenuEnabled;
    int m_CurrentEntry = -1, m_CurrentPlayerID = -1;

    public ModalManager? Modal => modalManager;

    public void SetMenuState(bool enabled)
    {
        if (enabled == isMenuEnabled) return;
        if (enabled) Select(defaultUIElement);
        else EventSystem.Current.Live()?.Select(null);
        isMenuEnabled = enabled;
    }

    public void CloseMenu()
    {
        if (initialized) SetMenuState(false);
    }

    public void OnMenuEntered()
    {
        m_JustEnteredMenu = defaultUIElement != null;
        Select(defaultUIElement);
    }

    /// <summary>Prompts a player for every action in turn, until the list ends or Escape is pressed, and saves the bindings.</summary>
    public void SetSelectedPlayer(int playerID, Action? onComplete = null)
    {
        if (!initialized) return;
        // Otherwise the end of a rebind in progress would count for the new one.
        CancelRebind();
        onCompleteAction = onComplete;
        lastSelection = EventSystem.Current.Live()?.Selected;
        (m_CurrentEntry, m_CurrentPlayerID) = (0, playerID);
        RebindEntry();
    }

    public void OpenModalWithMessage(string deviceKey, string actionKey) =>
        modalManager?.OpenModal(ModalType.NoButtons, $"<REMAP_PRESS_TO_ASSIGN:<{deviceKey}>:<{actionKey}>>");

    public void CloseModal() => modalManager?.CloseModal();

    public void OnCancel()
    {
        SavePlayer();
        OnCancelEvent.Raise();
    }

    public void OnRemappingFinished()
    {
        RunCompleteAction();
        if (initialized) Select(lastSelection);
    }

    protected override void OnStarted()
    {
        if (InputUserDataStorage.Current == null) Log.Error("You must assign Input User Data Storage!");
        else if (defaultUIElement == null) Log.Error("You must assign a Default UI Element!");
        else if (modalWindow_NoButtons_Prefab == null || modalWindow_Okay_Prefab == null || modalWindow_ConfirmCancel_Prefab == null)
            Log.Error("You must assign modal window prefabs!");
        else
        {
            (ModalType, Template)[] windows =
            [
                (ModalType.NoButtons, modalWindow_NoButtons_Prefab), (ModalType.Okay, modalWindow_Okay_Prefab),
                (ModalType.ConfirmCancel, modalWindow_ConfirmCancel_Prefab),
            ];
            modalManager = new ModalManager(_modalParent, _uiGroup, windows, ShowUI, HideUI);
            SetMenuState(true);
            initialized = true;
        }
    }

    protected override void OnFrame()
    {
        if (m_JustEnteredMenu) Select(defaultUIElement);
        m_JustEnteredMenu = false;
    }

    protected override void OnDisabled() => CancelRebind();

    static void Select(GameObject? element)
    {
        if (element != null && element.Active) EventSystem.Current.Live()?.Select(element);
    }

    void ShowUI(bool hideButtons)
    {
        if (_hideOnModle == null) return;
        _hideOnModle.Opacity = 0;
        _hideOnModle.Interactive = false;
        if (hideButtons) PersistantButtonController.Current.Live()?.HideMainButtons();
    }

    void HideUI()
    {
        if (_hideOnModle == null) return;
        _hideOnModle.Opacity = 1;
        _hideOnModle.Interactive = true;
        PersistantButtonController.Current.Live()?.ShowMainButtons();
    }

    void RebindEntry()
    {
        if (m_CurrentEntry >= ActionToStringList.Count)
        {
            EndRebinding();
            return;
        }
        var entry = ActionToStringList[m_CurrentEntry];
        EngineInputSystemManager.Instance.TryGetUser(m_CurrentPlayerID, out var user);
        if (user.Actions?.FindAction(entry.ActionPath) is { } action)
        {
            BeginInteractiveRebind(m_CurrentPlayerID, user, action, entry, action.FindBinding(GroupOf(user)), 0,
                entry.CompositeParts.Count > 0, NextEntry, EndRebinding);
            return;
        }
        LogLV.LogFormatW("Action {0} not found! Continuing Anyway..", entry.ActionPath);
        NextEntry();
    }

    void NextEntry()
    {
        do m_CurrentEntry++;
        while (m_CurrentEntry < ActionToStringList.Count && ActionToStringList[m_CurrentEntry].shouldSkip.Value);
        RebindEntry();
    }

    void EndRebinding()
    {
        RunCompleteAction();
        SavePlayer();
        m_CurrentEntry = -1;
    }

    void RunCompleteAction()
    {
        var action = onCompleteAction;
        onCompleteAction = null;
        action?.Invoke();
    }

    void SavePlayer() => InputUserDataStorage.Current.Live()?.SaveBindings(m_CurrentPlayerID, saveNow: true);
}
