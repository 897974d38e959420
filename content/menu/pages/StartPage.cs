using KZ.Setup;
using KZ.UI;
using KZ.UI.Menu;
using KZ.View;

namespace KZ.Content;

/// <summary>
/// The page at the start: a progress bar under the title until the player's saved data is loaded, and in a headset the intro.
/// </summary>
static class StartPage
{
    public static BaseMenuScreen Build(MenuController menu, BaseMenuScreen main)
    {
        var page = MenuKit.RootPage(menu, "Start");
        page.ShowConfirmButton = page._selectOnEnable = false;
        var loader = page.GameObject.Add<StartupLoader>();
        loader._loadType = StartupLoader.LoadType.Load;
        loader._runOnLobbySetup = true;
        loader._loadBar = Bar(page.Transform);
        var splash = VRUtils.IsVR && GlobalSceneLoader.ShowsIntro ? HeadsetSplash.Build(page.Transform) : null;
        // The loader may finish while this page is still getting the focus.
        loader.PassedEvent.Add(() => menu.Run(MoveOn()));
        return page;

        IEnumerator<Wait> MoveOn()
        {
            yield return Wait.NextFrame;
            if (splash != null) yield return Wait.For(HeadsetSplash.Watch(splash));
            if (page.HasFocus) menu.ChangeActiveScreen(main);
        }
    }

    static Slider Bar(Transform page)
    {
        var track = RectArea.Create("Progress", page).Pin(new Vector2(0.5f, 0), new Vector2(0.5f), Vector2.Zero, new Vector2(640, 36));
        MenuKit.AddPlate(track, "Track", "slot", HouseStyle.Well, -6);
        var way = RectArea.Create("Way", track).Stretch(36, 0, 0, 0);
        var fill = MenuKit.AddPlate(way, "Fill", "slot", HouseStyle.Selected, 0);
        fill.Area!.OffsetMin = new Vector2(-36, 0);
        return track.GameObject.Add<Slider>(slider =>
        {
            slider.Interactable = false;
            slider.Transition = Transition.None;
            slider.Navigation = new Navigation(NavigationMode.None);
            slider.FillArea = fill.Area;
        });
    }
}
