namespace KZ.Input;

// Rebinding: waits for a control, binds it, and removes it from the other actions.
public sealed partial class RemappingMenuManager
{
    public const string GamepadGroup = "Gamepad", KeyboardGroup = "Keyboard", MouseGroup = "Mouse";

    public delegate void OnRebindComplete();
    public delegate void OnRebindCancelled();

    Rebinding? m_RebindOperation;

    /// <summary>The action's overrides from before the rebind.</summary>
    string?[] m_CachedActionBindings = [];

    /// <summary>The action that the prompt asks for, or asked for last.</summary>
    public ActionToStringEntry Prompted { get; private set; }

    /// <summary>The binding group that a user can change: that of the gamepad, or that of the keyboard.</summary>
    public static string GroupOf(InputUser user) => user.Devices is [Gamepad, ..] ? GamepadGroup : KeyboardGroup;

    /// <summary>
    /// Prompts for a control for one binding or, with all composite parts, for each part from there on. Completes at once when the user has
    /// no device or the action no such binding.
    /// </summary>
    public void BeginInteractiveRebind(int playerID, InputUser user, InputAction action, ActionToStringEntry entry, int bindingIndex,
        int compositeIndex, bool allCompositeParts, OnRebindComplete? completed, OnRebindCancelled? cancelled)
    {
        CancelRebind();
        m_CurrentPlayerID = playerID;
        if (user.Devices.Count == 0 || bindingIndex < 0 || bindingIndex >= action.Bindings.Count)
        {
            completed?.Invoke();
            return;
        }
        m_CachedActionBindings = [.. action.Bindings.Select(static binding => binding.OverridePath)];
        Prompted = entry;
        // Decided once for all parts, since the gamepad may be disconnected between them.
        var onPad = GroupOf(user) == GamepadGroup;
        action.Disable();
        Ask();

        void Ask()
        {
            var part = allCompositeParts ? entry.CompositeParts.ElementAtOrDefault(compositeIndex) : "";
            OpenModalWithMessage(onPad ? "REMAP_ELEMENT_UNKNOWN" : "REMAP_ELEMENT_KEYBOARD_MOUSE", "INPUT_ACTION_" + entry.StringKey + part);
            string[] kinds = onPad ? ["<Gamepad>"] : ["<Keyboard>", "<Mouse>"];
            m_RebindOperation = Rebinding.Start(action.Bindings[bindingIndex], kinds, Answered, () =>
            {
                Finish();
                cancelled?.Invoke();
            });
        }

        void Answered()
        {
            CorrectBindings(action, bindingIndex, compositeIndex);
            if (allCompositeParts && action.Bindings.ElementAtOrDefault(bindingIndex + 1) is { Whole: not null })
            {
                (bindingIndex, compositeIndex) = (bindingIndex + 1, compositeIndex + 1);
                Ask();
                return;
            }
            Finish();
            completed?.Invoke();
        }

        void Finish()
        {
            m_RebindOperation = null;
            action.Enable();
            CloseModal();
        }
    }

    /// <summary>Cancels a rebind that is waiting for a control, as Escape does.</summary>
    public void CancelRebind() => m_RebindOperation?.Cancel();

    /// <summary>Moves a mouse button from the keyboard's binding to the mouse's, and removes the control from every other action.</summary>
    void CorrectBindings(InputAction action, int bindingIndex, int compositeIndex)
    {
        var binding = action.Bindings[bindingIndex];
        var path = binding.EffectivePath;
        if (binding.Groups == KeyboardGroup && path.Contains(MouseGroup) && action.FindBinding(MouseGroup) is >= 0 and var mouse)
        {
            binding.Override(m_CachedActionBindings[bindingIndex]);
            action.Bindings[mouse + compositeIndex].Override(path);
        }
        foreach (var entry in ActionToStringList)
        {
            if (action.Map.Set.FindAction(entry.ActionPath) is not { } other || other.Id == action.Id) continue;
            foreach (var rival in other.Bindings.Where(rival => rival.EffectivePath == path))
            {
                other.Disable();
                rival.Override("");
                other.Enable();
            }
        }
    }
}
