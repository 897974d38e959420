using KZ.Input;
using KZ.Menu;
using static KZ.Input.RemappingMenuManager;

namespace KZ.Core.Loading;

/// <summary>Fills the names of buttons into the tips' captions: letters for a gamepad, the bound keys for a keyboard.</summary>
static class TipButtons
{
    /// <summary>The actions that each caption names, with their buttons on a gamepad.</summary>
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

    /// <summary>The text key of a caption and the button names in it, for the device that was used last.</summary>
    public static (string Caption, string[] Buttons) ForDeviceInHand(string caption)
    {
        if (PersistantButtonController.Current.Live() is not { ShownController: ControllerType.KBM }) return (caption, OnPad(caption));
        // The caption for gamepads speaks of bumpers.
        if (caption == "TIP_GRAB") caption = "TIP_GRAB_KEYS";
        // Before the first key press, no player may have the keyboard yet.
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
