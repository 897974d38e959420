using KZ.Input;
using KZ.UI.Utils.Settings;
using static KZ.Input.RemappingMenuManager;

namespace KZ.UI;

/// <summary>
/// Lists a player's bindings and lets the player change them. Every change is saved at once; rejecting saves the old bindings again.
/// </summary>
/// <remarks>
/// The page's object is disabled during a prompt, so the <see cref="RemappingMenuManager"/> and the prompt's parent must be outside it.
/// </remarks>
public sealed class RebindScreen : OptionsMenu
{
    public const int MostRows = 15;

    public delegate void InputBindAction(string action);

    /// <summary>Replaces the displayed name of a control on one kind of device.</summary>
    public readonly record struct MappingDisplayNameEntry(string deviceLayout, string controlPath, string displayString);

    public readonly List<MappingDisplayNameEntry> m_MappingDisplayNameCorrections =
        [new("DualShock4GamepadHID", "rightTriggerButton", "R2"), new("DualShock4GamepadHID", "leftTriggerButton", "L2")];

    public RemappingMenuManager? RemapRef;
    public Button? RebindAllRef;
    public RebindTupleHolder? TupleHandler;

    int playerID = -1;
    string? _initActionOverridesJson;
    GameObject? selectedBefore;

    public int PlayerID => playerID;

    InputUser User => EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.TryGetUser(playerID, out var user)
        ? user
        : InputUser.None;

    /// <summary>Opens the list for the player who used the menu last, and remembers the bindings.</summary>
    public void Initialise()
    {
        if (KZUIInputHandler.Current == null || RemapRef == null || RebindAllRef == null) return;
        playerID = KZUIInputHandler.Current.LastActiveUIPlayer;
        RemapRef.OnMenuEntered();
        RebindAllRef.Clicked.RemoveAll();
        RebindAllRef.Clicked.Add(() =>
        {
            RemapRef.SetMenuState(true);
            RemapRef.SetSelectedPlayer(playerID, () =>
            {
                RegenList();
                RemapRef.OnRemappingFinished();
            });
        });
        ReinitialiseAfterSave();
    }

    /// <summary>Remembers the current bindings as the ones to restore. The list stays with its player, whoever has pressed Apply.</summary>
    public void ReinitialiseAfterSave()
    {
        RegenList();
        _initActionOverridesJson = GetUserActions()?.SaveOverrides();
    }

    public KerfuffleZooInputControls? GetUserActions() => User.Actions as KerfuffleZooInputControls;

    public void RegenList()
    {
        ClearOldListings();
        AddNewListings();
    }

    public void ClearOldListings()
    {
        for (var row = 0; row < MostRows; row++) TupleHandler.Live()?.SetTuple(row, "", "", "", "", null);
    }

    public void AddNewListings()
    {
        if (RemapRef == null || TupleHandler == null || GetUserActions() is not { } actions) return;
        var group = GroupOf(User);
        var row = 0;
        foreach (var entry in RemapRef.ActionToStringList)
        {
            if (actions.FindAction(entry.ActionPath) is not { } action) continue;
            var own = action.FindBinding(group);
            var mouse = group == KeyboardGroup ? action.FindBinding(MouseGroup) : -1;
            TupleHandler.SetTuple(row, entry.StringKey, GetActionBindingDisplayString(action, entry, own),
                GetActionBindingDisplayString(action, entry, mouse), "", RebindAnAction);
            TupleHandler.Warn(row++, Parts(entry).Any(part => !IsBound(action, own, part) && !IsBound(action, mouse, part)));
        }

        static bool IsBound(InputAction action, int first, int part) => first >= 0 && action.Bindings[first + part].EffectivePath != "";
    }

    /// <summary>The names of the controls of a binding, with those of a composite separated by slashes.</summary>
    public string GetActionBindingDisplayString(InputAction action, ActionToStringEntry entry, int bindingIndex)
    {
        if (bindingIndex < 0) return "";
        var text = string.Join('/', Parts(entry).Select(part =>
        {
            if (action.FindControl(bindingIndex + part) is not { } control) return "";
            var named = (control.Device.Layout, control.LocalPath);
            return m_MappingDisplayNameCorrections.Find(one => (one.deviceLayout, one.controlPath) == named).displayString ?? ControlNames.Of(control);
        }));
        return entry.CompositeParts.Count > 0 && text == "/" ? "" : text;
    }

    public void RebindAnAction(string actionName)
    {
        if (!GameObject.ActiveSelf || RemapRef == null) return;
        var entry = RemapRef.ActionToStringList.Find(one => one.StringKey == actionName);
        selectedBefore = EventSystem.Current.Live()?.Selected;
        if (GetUserActions()?.FindAction(entry.ActionPath ?? "") is not { } action)
        {
            LogLV.LogFormatW("Action {0} not found! Continuing Anyway..", entry.ActionPath);
            OnRebindComplete();
            return;
        }
        // Otherwise disabling the page would undo earlier changes.
        PreventReset();
        GameObject.SetActive(false);
        RemapRef.BeginInteractiveRebind(playerID, User, action, entry, action.FindBinding(GroupOf(User)), 0,
            entry.CompositeParts.Count > 0, OnRebindComplete, OnRebindCancelled);
    }

    public void OnRebindComplete()
    {
        Save();
        OnRebindCancelled();
    }

    // Refreshes the list even so: part of a composite may have been bound before Escape was pressed.
    public void OnRebindCancelled()
    {
        RegenList();
        GameObject.SetActive(true);
        if (selectedBefore != null && selectedBefore.Active) EventSystem.Current.Live()?.Select(selectedBefore);
    }

    public override void SetupSettings() { }

    public override void ApplySettings()
    {
        _preventReset = true;
        Save();
        ReinitialiseAfterSave();
    }

    public override void RejectSettings()
    {
        if (_initActionOverridesJson is not null) GetUserActions()?.LoadOverrides(_initActionOverridesJson);
        Save();
        ReinitialiseAfterSave();
    }

    public override bool HaveSettingsChanged() => GetUserActions()?.SaveOverrides() != _initActionOverridesJson;

    static IEnumerable<int> Parts(ActionToStringEntry entry) => Enumerable.Range(0, Math.Max(entry.CompositeParts.Count, 1));

    void Save() => InputUserDataStorage.Current.Live()?.SaveBindings(playerID, saveNow: true);
}
