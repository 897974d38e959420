/*
 * Boots the whole game with its menu in headset mode and follows one session from the menu through
 * two matches to another stage. The menu part compares the eye and the canvas with the anchor of
 * each page. The later part tracks the controls overlay, whose state carries over from one step to
 * the next, so the order of the steps matters.
 */
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.UI.Menu;
using KZ.View.Controllers;

namespace Tests.game.ui;

public sealed class HeadsetMenuTests() : GameTest(GameStart.Options("-headless", "-RunVR"))
{
    [Fact]
    public void A_page_stands_before_its_own_anchor_and_a_stage_begins_with_the_controls_before_the_viewer()
    {
        var menu = Find.First<MenuController>()!;
        Until(() => menu.CurrentScreen.Live()?.Name == "Main");
        foreach (var page in (string[])["Credits", "Picture", "Sound"])
        {
            menu.PushScreen(menu.allMenuScreens.First(one => one.Name == page));
            Seconds(1);
            var (eye, canvas) = (ViewController.PlayersCamera!, menu.Get<Canvas>()!);
            Assert.Equal(menu.CurrentScreen!._vrAnchorPoint!.Transform.Position, eye.Transform.Position);
            // In view coordinates 0.5, 0.5 is the middle of the picture, so the canvas has to hang
            // straight ahead at a distance of 2.5.
            Assert.InRange(Vector3.Distance(new(0.5f, 0.5f, 2.5f), eye.WorldToView(canvas.Transform.Position)), 0, 0.001f);
        }

        var overlay = Find.First<ControlOverlayController>()!;
        LocalGame.Start(Arena.Key);
        UntilRound();
        Seconds(0.3);
        Assert.True(overlay.ControlOverlayRef.GameObject.Active);
        PauseManager.Instance!.SetPaused(true);
        Seconds(0.5);
        Assert.False(overlay.ControlOverlayRef.GameObject.Active);
        PauseManager.Instance.SetPaused(false);
        Seconds(0.5);
        // The overlay was hidden by the pause but not dismissed, so it returns with its dismiss
        // button selected.
        Assert.Equal(overlay.ControlOverlayDismiss.GameObject, EventSystem.Current!.Selected);

        SceneLoader.LoadMainMenuWithLoadingScreen();
        Until(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME && LoadScreen.IsClear);
        Assert.False(overlay.ControlOverlayRef.GameObject.Active);
        LocalGame.Start(Arena.Key);
        UntilRound();
        Seconds(0.3);
        overlay.ControlOverlayDismiss.Clicked.Raise();
        Assert.False(overlay.ControlOverlayRef.GameObject.Active);

        SceneLoader.LoadScene("Ring");
        Until(static () => Scenes.Active.Name == "Ring");
        Seconds(1);
        // Once dismissed, the overlay must stay away on the next stage too.
        Assert.False(overlay.ControlOverlayRef.GameObject.Active);
    }
}
