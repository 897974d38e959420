using KZ.UI.Menu;
using KZ.View.UI;

namespace KZ.UI;

// Menus and their pages.
public static partial class MenuKit
{
    /// <summary>Turns an object, usually a canvas, into a menu. It opens with its first page, and always keeps a selection.</summary>
    public static T Menu<T>(Transform on) where T : MenuController, new()
    {
        on.GameObject.Add<EventSystemPointDontDeselect>();
        return on.GameObject.Add<T>();
    }

    public static MenuController Menu(Transform on) => Menu<MenuController>(on);

    /// <summary>
    /// Adds a page that fills the screen above the button prompts. It links its controls for navigation, and selects the first.
    /// </summary>
    /// <param name="parent">The page's parent; by default, the menu's object.</param>
    /// <param name="back">Closes the page on Cancel. Otherwise, use <see cref="BaseMenuScreen.cancelEvent"/> or hide the prompt.</param>
    public static BaseMenuScreen Page(MenuController menu, string name, Transform? parent = null, bool back = true) =>
        Page<BaseMenuScreen>(menu, name, parent, back);

    /// <summary>Adds a page with a class of its own.</summary>
    public static T Page<T>(MenuController menu, string name, Transform? parent = null, bool back = true) where T : BaseMenuScreen, new()
    {
        var area = RectArea.Create(name, parent != null ? parent : menu.Transform).Stretch(bottom: HouseStyle.PromptStrip);
        area.GameObject.SetActive(false);
        area.GameObject.Add<SafeArea>();
        area.GameObject.Add<RowLinks>();
        var page = area.GameObject.Add<T>();
        page.overrideCancelString = "MENU_BACK";
        if (back) page.cancelEvent.Add(menu.PopScreen);
        menu.SetMenuScreens([.. menu.allMenuScreens, page]);
        if (menu.defaultScreen == null) menu.defaultScreen = page;
        return page;
    }

    /// <summary>Adds the first page of a menu, which has no Cancel prompt.</summary>
    public static BaseMenuScreen RootPage(MenuController menu, string name, Transform? parent = null)
    {
        var page = Page(menu, name, parent, back: false);
        page.ShowCancelButton = default;
        return page;
    }
}
