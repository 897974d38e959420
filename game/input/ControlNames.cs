namespace KZ.Input;

/// <summary>What players call a control: what is printed on it or, where that is nothing, a short word in their language.</summary>
public static class ControlNames
{
    /// <summary>The controls that have a word, each under "CONTROL_" and its name in upper case.</summary>
    [KeptOnReset("a table")]
    internal static readonly string[] Spoken =
    [
        "leftStick", "rightStick", "dpad", "space", "leftShift", "rightShift", "leftCtrl", "rightCtrl", "leftAlt", "rightAlt",
        "leftButton", "rightButton", "middleButton", "backButton", "forwardButton",
    ];

    /// <summary>The name of a binding's control as it is on the player's own device; empty when none of them has it.</summary>
    public static string Of(InputAction action, int binding) => action.FindControl(binding) is { } control ? Of(control) : "";

    public static string Of(InputControl control)
    {
        var own = Spoken.Contains(control.Name) ? Languages.Text("CONTROL_" + control.Name.ToUpperInvariant()) : control.DisplayName;
        return control.Parent is { } whole ? $"{Of(whole)} {own}" : own;
    }
}
