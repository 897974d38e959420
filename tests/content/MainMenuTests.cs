/*
 * Boots the game without its intro and checks the main menu: the page it opens on, how the credits
 * end, and what the camera shows beside the panel. Each test begins with Arrive, which waits for
 * the Main page; Page then tells where the menu is, and Click raises a button's event directly.
 */
using KZ.App;
using KZ.Core;
using KZ.Platform.Lobby;
using KZ.Setup;
using KZ.UI.Menu;
using Voriz;

namespace Tests.content;

/// <summary>The menu with its scenery, in a tiny picture of 4:3.</summary>
public sealed class MainMenuTests()
    : GameTest(GameStart.Options(GlobalSceneLoader.NoIntroOption) with { Offscreen = true, Width = 64, Height = 48 }, boot: false)
{
    // Null while there is no menu or no living screen, as between two scenes; the waits rely on
    // that.
    static string? Page => Find.First<MenuScreenForcer>()?._menuController.CurrentScreen.Live()?.Name;

    static void Click(string button) => Find.ByName(button)!.Get<Button>()!.Clicked.Raise();

    static void Arrive()
    {
        Window.Paused = true;
        Until(static () => GameStart.Done && Page == "Main");
    }

    [Theory]
    [InlineData(LobbyState.Game.Unknown, "Start", "Main")]
    [InlineData(LobbyState.Game.Online, "Main", "Main")]
    [InlineData(LobbyState.Game.Local, "Local", "Local")]
    public void The_menu_opens_on_the_page_that_the_player_comes_from(LobbyState.Game from, string first, string then)
    {
        Arrive();
        LobbyManager.Instance!.LobbyStates.SelfState = from;
        // The new scene brings a menu of the same type, so the test waits for this one to be gone;
        // otherwise Page could still answer for the old menu.
        var old = Find.First<MenuScreenForcer>();
        SceneLoader.LoadScene(Global.MENU_SCENE_NAME);
        Until(() => old == null && Page is not null);
        Assert.Equal(first, Page);
        // Some pages move on by themselves: after Unknown the menu opens on Start and must have
        // reached Main by now.
        Seconds(2);
        Assert.Equal(then, Page);
    }

    [Fact]
    public void Credits_that_are_through_leave_once_and_the_greeters_still_stand()
    {
        Arrive();
        Click("Credits");
        Assert.InRange(Until(static () => Page == "Main", 60), 15, 45);
        // A second pop would give Main the focus anew, and lock its input for longer.
        Assert.InRange(Until(static () => Find.ByName("Main")!.Get<BaseMenuScreen>()!.IsInputEnabled), 0.4,
            BaseMenuScreen.kInputLockTime + 0.03);
        Seconds(150);
        Assert.Equal(2,
            Actor.CachedActors.Count(static actor => actor.DrawBruiser && actor.bodyHandeler.Head.Position.Y is > 1 and < 1.3f));
    }

    [Fact]
    public void A_narrow_window_shows_the_whole_grandstand_beside_the_panel()
    {
        Arrive();
        Click("Local");
        Seconds(2);
        // Each of the eight points must lie between 0.46 and 0.94 of the view's width, and a
        // height of 1.5 above it must take up 0.155 to 0.25 of the view.
        for (var point = 0; point < 8; point++)
        {
            var feet = Find.ByName($"Point {point}")!.Transform.Position;
            Vector3 low = Camera.Main!.WorldToView(feet), high = Camera.Main.WorldToView(feet + new Vector3(0, 1.5f, 0));
            Assert.InRange(low.X, 0.46f, 0.94f);
            Assert.InRange(high.Y - low.Y, 0.155f, 0.25f);
        }
    }
}
