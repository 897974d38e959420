namespace KZ.Input;

/// <summary>
/// Names of controls as players know them: what is printed on a button or, where nothing is, a short word in the player's language.
/// </summary>
public static class ControlNames
{
    /// <summary>Controls that have a word. Its text key is "CONTROL_" and the control's name in upper case.</summary>
    [KeptOnReset("a table")]
    internal static readonly string[] Translated =
    [
        "leftStick", "rightStick", "dpad", "space", "leftShift", "rightShift", "leftCtrl", "rightCtrl", "leftAlt", "rightAlt",
        "leftButton", "rightButton", "middleButton", "backButton", "forwardButton",
    ];

    /// <summary>
    /// The name of the control that a binding uses on the player's own device; empty when none of the player's devices has it.
    /// </summary>
    public static string Of(InputAction action, int binding) => action.FindControl(binding) is { } control ? Of(control) : "";

    public static string Of(InputControl control)
    {
        var own = Translated.Contains(control.Name) ? Languages.Text("CONTROL_" + control.Name.ToUpperInvariant()) : control.DisplayName;
        return control.Parent is { } whole ? $"{Of(whole)} {own}" : own;
    }
}
