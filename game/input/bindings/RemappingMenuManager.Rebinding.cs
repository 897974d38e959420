namespace KZ.Input;

// Waiting for one control, and what follows from it for the other bindings.
public sealed partial class RemappingMenuManager
{
    public const string GamepadGroup = "Gamepad", KeyboardGroup = "Keyboard", MouseGroup = "Mouse";

    public delegate void OnRebindComplete();
    public delegate void OnRebindCancelled();

    Rebinding? m_RebindOperation;

    /// <summary>The overrides that the action had when its rebind began.</summary>
    string?[] m_CachedActionBindings = [];

    /// <summary>The action that the prompt asks for, or last did.</summary>
    public ActionToStringEntry Prompted { get; private set; }

    /// <summary>The group of bindings that a user changes.</summary>
    public static string GroupOf(InputUser user) => user.Devices is [Gamepad, ..] ? GamepadGroup : KeyboardGroup;

    /// <summary>Prompts for a binding, or for each part of a composite from there on. Without a device or binding it is done at once.</summary>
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
        // Once for all parts: the pad may be pulled between them.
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

    /// <summary>Gives up a rebind that still waits, as Escape does.</summary>
    public void CancelRebind() => m_RebindOperation?.Cancel();

    /// <summary>Moves a mouse button to the action's place for one, and takes the control from every other listed action.</summary>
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
