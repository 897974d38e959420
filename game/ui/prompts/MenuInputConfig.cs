namespace KZ.Menu;

/// <summary>The glyph of an action in one set.</summary>
public sealed record InputActionMap(InputMapActions key, Sprite? sprite);

/// <summary>The glyphs of all prompts, one list a set.</summary>
public sealed class MenuInputConfig : Asset
{
    public List<InputActionMap> ps4ActionMap = [], xboxActionMap = [], switchActionMap = [], switchHorizontalActionMap = [];
    public List<InputActionMap> keyboardMouseActionMap = [];
}
