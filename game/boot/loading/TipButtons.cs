using KZ.Input;
using KZ.Menu;
using static KZ.Input.RemappingMenuManager;

namespace KZ.Core.Loading;

/// <summary>What the captions of the tips call the buttons: a pad's by their letters, and keys as they are bound.</summary>
static class TipButtons
{
    /// <summary>By caption, the actions that it names, and their buttons on a pad.</summary>
    [KeptOnReset("a table")]
    static readonly Dictionary<string, (string Action, string OnPad)[]> Named = new()
    {
        ["TIP_GRAB_KEYS"] = [("GrabLeft", "LB"), ("GrabRight", "RB")],
        ["TIP_PUNCH"] = [("GrabLeft", "LB"), ("GrabRight", "RB")],
        ["TIP_LIFT"] = [("Lift", "Y")],
        ["TIP_KICK"] = [("Kick", "X")],
        ["TIP_FLYING_KICK"] = [("Kick", "X")],
        ["TIP_HEADBUTT"] = [("Duck", "B")],
        ["TIP_CRAWL"] = [("Duck", "B")],
    };

    public static string[] OnPad(string caption) => [.. Of(caption).Select(static one => one.OnPad)];

    /// <summary>The text key of a caption for the device that was used last, and the buttons that it names.</summary>
    public static (string Caption, string[] Buttons) ForDeviceInHand(string caption)
    {
        if (PersistantButtonController.Current.Live() is not { ShownController: ControllerType.KBM }) return (caption, OnPad(caption));
        // For pads it says "bumpers".
        if (caption == "TIP_GRAB") caption = "TIP_GRAB_KEYS";
        // Before the first press the keyboard may have no player yet.
        var own = InputDevices.Keyboard?.User?.Actions;
        using var usual = own is null ? new KerfuffleZooInputControls() : null;
        return (caption, [.. Of(caption).Select(one => KeyOf((own ?? usual)!.FindAction($"Player/{one.Action}")!))]);
    }

    static (string Action, string OnPad)[] Of(string caption) => Named.GetValueOrDefault(caption, []);

    static string KeyOf(InputAction action)
    {
        foreach (var group in (ReadOnlySpan<string>)[KeyboardGroup, MouseGroup])
            if (action.FindBinding(group) is >= 0 and var own && action.Bindings[own].EffectivePath != "") return $"[{ControlNames.Of(action, own)}]";
        return "[?]";
    }
}
