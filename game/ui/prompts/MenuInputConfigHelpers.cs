/*
 * Each wrapper picks the list of one kind of controller from the config and hands it to
 * GetSpriteForAction, which searches it. PersistantButtonElement.Setup calls the five wrappers and
 * stores the results, so a later change of controller needs no new search.
 */
namespace KZ.Menu;

/// <summary>Finds the button glyph of an action, or null.</summary>
public static class MenuInputConfigHelpers
{
    /// <summary>
    /// The first entry with the action wins; a missing entry and an entry without a sprite both
    /// give null.
    /// </summary>
    public static Sprite? GetSpriteForAction(InputMapActions action, MenuInputConfig config, List<InputActionMap> list) =>
        list.Find(entry => entry.key == action)?.sprite;

    public static Sprite? GetXboxSpriteForAction(InputMapActions action, MenuInputConfig config) =>
        GetSpriteForAction(action, config, config.xboxActionMap);

    public static Sprite? GetPS4SpriteForAction(InputMapActions action, MenuInputConfig config) =>
        GetSpriteForAction(action, config, config.ps4ActionMap);

    public static Sprite? GetKBMSpriteForAction(InputMapActions action, MenuInputConfig config) =>
        GetSpriteForAction(action, config, config.keyboardMouseActionMap);

    public static Sprite? GetSwitchSpriteForAction(InputMapActions action, MenuInputConfig config) =>
        GetSpriteForAction(action, config, config.switchActionMap);

    public static Sprite? GetSwitchHorizontalSpriteForAction(InputMapActions action, MenuInputConfig config) =>
        GetSpriteForAction(action, config, config.switchHorizontalActionMap);
}
