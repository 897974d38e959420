using KZ.UI.Menu;
using KZ.View.UI;

namespace KZ.UI;

// Menus and their pages.
public static partial class MenuKit
{
    /// <summary>Makes an object, usually a canvas, a menu: it opens on its first page and keeps a selection.</summary>
    public static T Menu<T>(Transform on) where T : MenuController, new()
    {
        on.GameObject.Add<EventSystemPointDontDeselect>();
        return on.GameObject.Add<T>();
    }

    public static MenuController Menu(Transform on) => Menu<MenuController>(on);

    /// <summary>A page that covers the picture above the prompts. It links its controls by their rows and selects the first.</summary>
    /// <param name="parent">Where it lies; the menu's own object unless given.</param>
    /// <param name="back">Cancel pops the page. Without it, bind <see cref="BaseMenuScreen.cancelEvent"/> or hide the prompt.</param>
    public static BaseMenuScreen Page(MenuController menu, string name, Transform? parent = null, bool back = true) =>
        Page<BaseMenuScreen>(menu, name, parent, back);

    /// <summary>The same for a page with a class of its own.</summary>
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

    /// <summary>A page that nothing lies behind: it has no Cancel prompt.</summary>
    public static BaseMenuScreen RootPage(MenuController menu, string name, Transform? parent = null)
    {
        var page = Page(menu, name, parent, back: false);
        page.ShowCancelButton = default;
        return page;
    }
}
