namespace KZ.UI.Bruisers;

/// <summary>An input of a selection screen: the name or path of an action, and how to read it.</summary>
public readonly record struct InputMap(string code, InputMap.ButtonStyle style)
{
    public enum ButtonStyle { button, axis_pos, axis_neg, none }
}
