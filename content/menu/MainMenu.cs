/*
 * Builds the whole menu scene in one call: first the set and camera, then the pages on one canvas,
 * each tied to a camera view by At. The pages are then registered with the menu, and a forcer gets
 * those to open with and return to. Online pages are added only if a live platform offers lobbies.
 */
using KZ.Content.Interface;
using KZ.UI;
using KZ.UI.Menu;
using KZ.View;

namespace KZ.Content;

/// <summary>The menu's scene: a toy zoo on the nursery floor, and the pages, between whose views the camera glides.</summary>
public static class MainMenu
{
    public static void Build()
    {
        // Both are filled inside the BuildSet callback and passed on by value below, so the set
        // must be built before the local and costumes pages.
        Transform[] reels = [];
        UI.Bruisers.BruiserMenuSpawner turntable = null!;
        Stage.BuildSet("Menu", set =>
        {
            reels = Grandstand.Build(set.Light(ZooScenery.Light));
            turntable = FittingCorner.Build(set);
            set.VisualOnly(() => ZooScenery.Build(set));
        });
        MenuCamera.Build(MenuViews.Title);
        new GameObject("Interactions").Add<InteractableObjectManager>();

        var canvas = InterfaceRoot.MenuCanvas("Main menu");
        var menu = MenuKit.Menu(canvas);
        // Made empty because the start page needs it as a target; Fill completes it once the pages
        // it leads to exist.
        var main = MenuKit.RootPage(menu, "Main").At(MenuViews.Gate);
        var start = StartPage.Build(menu, main).At(MenuViews.Title);
        var local = LocalPage.Build(canvas, menu, reels).At(MenuViews.Grandstand);
        var credits = CreditsPage.Build(menu).At(MenuViews.Pond);
        var costumes = CostumesPage.Build(menu, turntable).At(MenuViews.Fitting);
        var settings = Array.ConvertAll(SettingsPages.Build(menu), static page => page.At(MenuViews.Preview));
        MainPage.Fill(main, menu, local, costumes, settings[0], credits);

        menu.SetMenuScreens([start, main, local, costumes, credits, .. settings]);
        (menu.defaultScreen, menu._startOnDefault) = (main, false);
        canvas.GameObject.Add<MenuFocusDisabler>().menuGroupRefs = [canvas.GameObject.Add<ControlGroup>()];
        canvas.GameObject.Add<MenuScreenForcer>(forcer =>
        {
            forcer._menuController = menu;
            forcer._startupScreen = start;
            forcer._mainScreen = main;
            forcer._localReturn = [main, local];
            if (LV.CorePlatform.BasePlatformManager.Instance.Live() is { HasLobbies: true }) OnlinePages.Build(forcer, local.Slots._bruiserManager!);
        });
        if (DevelopmentTestServer.Enabled) TestServerPanel.Build();
    }

    /// <summary>
    /// Returns the page in its own type, so calls chain and members such as Slots stay within
    /// reach. The page must already have its parent, since in VR the search for a shared anchor
    /// runs through that parent's children.
    /// </summary>
    internal static T At<T>(this T page, MenuView view) where T : BaseMenuScreen
    {
        page.cameraTarget = new GameObject(page.GameObject.Name + " view");
        page.cameraTarget.Transform.SetPose(view.At, view.Rotation);
        page.cameraOffset = view.Offset;
        if (VRUtils.IsVR) page._vrAnchorPoint = AnchorAt(view, page);
        return page;
    }

    /// <summary>The headset's anchor for a view. Pages with the same view share one.</summary>
    static CameraAnchor AnchorAt(MenuView view, BaseMenuScreen page)
    {
        // AddAnchor places anchors at this same sum, so an exact comparison finds them. The
        // settings pages show it: the first adds an anchor for their view, and the others reuse
        // it. Rotation is not compared.
        var place = view.At + view.Offset;
        foreach (var other in page.Transform.Parent!.GameObject.GetAllInChildren<BaseMenuScreen>(inactive: true))
            if (other._vrAnchorPoint.Live() is { } known && known.Transform.Position == place) return known;
        return MenuCamera.AddAnchor(page.Name + " anchor", view);
    }
}
