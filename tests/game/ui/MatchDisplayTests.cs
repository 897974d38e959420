/*
 * Plays matches and checks what is drawn over them: countdown, clock, server messages, name bars
 * and the score strip. Hud reads the visible texts on canvases of the HUD's sorting order, while
 * messages and name bars are found as objects and measured against the camera. The base class
 * starts the game for a flat screen, so the tests for a headset or a phone reboot it with another
 * option first. Players are counted from 0, with the keyboard as the first and the pad as the
 * second.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.UI;
using KZ.Utils;
using KZ.View;
using static KZ.Networking.Messaging.MessageCodes;

namespace Tests.game.ui;

public sealed class MatchDisplayTests : MatchScreenTest
{
    static List<string> Hud => Seen(SortingOrders.Hud);

    [Fact]
    public void Countdown_timer_and_winner_are_seen_in_each_match_of_a_run_but_not_in_a_pause()
    {
        // The second round shows that the display works again after a return to the menu.
        for (var match = 0; match < 2; match++)
        {
            LocalGame.EnterMany(2);
            LocalGame.Start(Arena.Key, GameModeEnum.Melee, seconds: 20);
            // Each text is awaited in turn, so they must appear in this order; 00:18 is the clock
            // of a 20 second match after two seconds.
            foreach (var text in new[] { "3", "2", "1", "Go!", "00:18" }) Until(() => Hud.Contains(text));
            Pause.SetPaused(true);
            Frames(2);
            Assert.Empty(Hud);
            Pause.SetPaused(false);
            KnockOut(0);
            Until(static () => Hud.Contains("Blue wins!"));
            // Messages fade, so the alpha is set to 1 and only the colour itself is compared with
            // the crew's.
            Assert.Equal(KZNetUtils.GetCrewByID(1)!.CrewColor, Find.First<DegradingTextMessage>()!._textComp!.Colour.WithAlpha(1));
            SceneLoader.LoadMainMenuWithLoadingScreen();
            UntilMenu();
            Assert.DoesNotContain(Hud, static text => text.StartsWith("00:"));
        }
    }

    [Theory]
    [InlineData("<NO_SUCH:<a:", 1, 0, false)]
    [InlineData("\u0002<size=900><color=#", 1, 0, true)]
    [InlineData("long", 1, 0, false)]
    [InlineData("Hello", float.NaN, 0, false)]
    [InlineData("Hello", float.PositiveInfinity, 0, true)]
    [InlineData("Hello", 1, float.NaN, false)]
    [InlineData("Hello", 1, float.NaN, true)]
    [InlineData("Hello", 1, float.MaxValue, true)]
    public void A_bad_message_does_no_harm_and_goes(string text, float life, float offset, bool world)
    {
        Play();
        Seconds(2);
        // Only the text with the unknown key is expected to log an error; in the other cases none
        // is announced.
        if (text.Contains("NO_SUCH")) Expect("NO_SUCH");
        var message = new NetServerMessage(text == "long" ? new string('W', 10_000) : text, life) { offSet = new Vector3(offset), world = world };
        GameModeUtils.Broadcast(NET_SERVER_TEXT_MESSAGE, message);
        Frames(5);
        foreach (var label in Find.All<DegradingTextMessage>().Select(static shown => shown._textComp!))
            Assert.True(Maths.IsFinite(label.Transform.Position) && label.Text.Length <= 200);
        // The longest ordinary life here is one second. A life of NaN or infinity must have ended
        // by now too, or such a message would stay for good.
        Seconds(1.1);
        Assert.Null(Find.First<DegradingTextMessage>());
    }

    [Fact]
    public void Names_stand_over_the_living_while_the_button_is_held_and_stay_in_the_picture()
    {
        Melee(players: 3);
        // The third player is knocked out first, so only Blue and Red may show a name later.
        KnockOut(2);
        Assert.False(Bruiser(0).NameBar!.CanvasRef.Enabled);
        Hands.Keyboard.Queue(Key.Q);
        Seconds(1);
        var (bar, camera) = (Bruiser(0).NameBar!, Camera.Main!);
        Assert.Equal(["Blue", "Red"], Find.All<NameBarHandler>().Where(static one => one.CanvasRef.Enabled).Select(static one => one.CachedNameText!.Text).Order());
        var head = camera.WorldToView(Bruiser(0).bodyHandeler.Head.PartTransform.DrawnPosition + new Vector3(-0.1f, 0.56f, 0));
        // The bar must cover the same point of the picture as a spot just above the head, but at a
        // fixed depth of 8, so only the depth of the expected value is replaced.
        Assert.InRange(Vector3.Distance(head with { Z = 8 }, camera.WorldToView(bar.Transform.Position)), 0, 0.001f);

        // The target lies to the right of the camera and behind it, where a plain projection would
        // be of no use; the bar has to stop at 95 percent of the picture's width.
        ViewPlane.Place(bar.Transform, camera.Transform.Position + 3 * camera.Transform.Right - 5 * camera.Transform.Forward, 8);
        Assert.Equal(0.95f, camera.WorldToView(bar.Transform.Position).X, 3);
    }

    [Fact]
    public void A_name_keeps_its_place_over_a_running_bruiser_in_every_frame_between_the_steps()
    {
        Melee();
        Hands.Keyboard.Queue(Key.Q, Key.D);
        Seconds(0.3);
        for (var frame = 0; frame < 60; frame++)
        {
            // Frames this short fall between the simulation steps, so the name and the head are
            // compared by their drawn positions, which move in every frame.
            Frames(1, 1 / 144.0);
            var head = Camera.Main!.WorldToView(Bruiser(0).bodyHandeler.Head.PartTransform.DrawnPosition + new Vector3(-0.1f, 0.56f, 0));
            Assert.InRange(Vector3.Distance(head with { Z = 8 }, Camera.Main.WorldToView(Bruiser(0).NameBar!.Transform.DrawnPosition)), 0, 0.0005f);
        }
    }

    [Fact]
    public void In_a_headset_the_game_starts_without_an_error_and_is_seen_through_the_eye_alone()
    {
        Reboot("-RunVR");
        Play();
        // Single throws if a second camera carries the tag, so this also proves that the flat
        // camera is gone.
        Assert.Equal("VRCamera", Find.All<Camera>().Single(static camera => camera.GameObject.Tag == "MainCamera").Name);
    }

    [Fact]
    public void On_a_flat_screen_nothing_of_a_headset_exists()
    {
        Play();
        Assert.Null(Headsets.Runtime);
        // Inactive objects are included, so a headset part that is merely switched off would fail
        // the test as well.
        Assert.Empty(Find.All<CameraAnchor>(inactive: true));
        Assert.Null(Find.First<PeripheralMonitoring>(inactive: true));
    }

    [Fact]
    public void On_a_phone_a_long_low_message_stays_on_the_screen()
    {
        Reboot("-mobile");
        Play();
        Window.Set(1024, 768, false);
        GameModeUtils.Broadcast(NET_SERVER_TEXT_MESSAGE, new NetServerMessage("Quite a long message", 5) { offSet = new Vector3(900, -2000, 0) });
        Seconds(1);
        // The length picks out the message sent above, as other messages may be on the screen at
        // the same time.
        var shown = Hands.OnScreen(Find.All<DegradingTextMessage>().Select(static one => one._textComp!).Single(static label => label.Text.Length > 9));
        // An offset of -2000 would put the text far below the window. Two opposite corners inside
        // the safe area prove that the whole rectangle is.
        Assert.True(ScreenArea.Safe.Contains(shown.Min) && ScreenArea.Safe.Contains(shown.Max), $"{shown}");
    }

    [Fact]
    public void A_foreign_name_is_shown_without_markup_and_cut()
    {
        var platform = new NetPlatform();
        platform.SetPlatformData("7", 0, "<size=900>" + new string('W', 50), 0);
        var label = MenuKit.Label(MenuKit.Canvas("Canvas", 0), KZUtils.StringConvert(KZUtils.GetName(null, platform)), 30);
        label.Wrap = false;
        // The tag takes 10 characters and 10 letters follow, so the name is cut at 20 and the tag
        // is shown as text instead of being obeyed. Word joiners are invisible and are removed
        // before comparing.
        Assert.Equal("<size=900>WWWWWWWWWW", label.Lines.Single().Replace("\u2060", ""));
    }

    [Theory]
    [InlineData(GameModeEnum.BigFight, true)]
    [InlineData(GameModeEnum.Melee, false)]
    public void The_strip_follows_the_scores_of_modes_that_count_points(GameModeEnum mode, bool shows)
    {
        Play(mode: mode, players: 2);
        // The score is set directly. It must reach the strip within three frames in the mode that
        // counts points and appear nowhere in the other.
        KZNetUtils.SetCrewMapScore(1, 17);
        Frames(3);
        Assert.Equal(shows, Hud.Contains("17"));
    }
}
