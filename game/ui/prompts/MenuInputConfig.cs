namespace KZ.Menu;

/// <summary>The button glyph of an action.</summary>
public sealed record InputActionMap(InputMapActions key, Sprite? sprite);

/// <summary>The button glyphs of all actions, with a list for each kind of controller.</summary>
public sealed class MenuInputConfig : Asset
{
    public List<InputActionMap> ps4ActionMap = [], xboxActionMap = [], switchActionMap = [], switchHorizontalActionMap = [];
    public List<InputActionMap> keyboardMouseActionMap = [];
}
