/*
 * Runs the game without its menu in headset mode and checks where the viewer stands, what the eye
 * renders and how missing devices are reported. Devices are simulated by replacing
 * StandInDevice.Facts, and input comes from hands; Lose combines both to take a device away or
 * give it back. Many tests save the eye's culling mask first and compare it at the end, since
 * alerts, loading screens and the pause all replace it for a time and must restore it. The static
 * properties look up the current anchors, eye and alert at each use.
 */
using KZ.App;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Messaging;
using KZ.Networking.Messaging.Messages;
using KZ.Show;
using KZ.Utils;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;
using KZ.VRGUI;
using LV.CorePlatform;

namespace Tests.game.ui;

/// <summary>The whole game as in a headset, with the stand-in on the head and a pad in the hands.</summary>
public sealed class HeadsetTests : GameTest
{
    static readonly HeadsetDevice Headset = new("Headset", "Maker", true), Tracker = new("Tracker", "Maker", false);

    readonly Hands hands;

    /// <summary>
    /// The hands exist before the game has finished starting, and the language is set only after
    /// that. It has to be English because the alert texts are compared word for word.
    /// </summary>
    public HeadsetTests() : base(GameStart.WithoutMenu("-headless", "-RunVR"), boot: false)
    {
        hands = new Hands();
        Until(static () => GameStart.Done);
        Languages.Selected = Languages.Find("en");
    }

    static CameraAnchors Anchors => ViewController.Instance!.Anchors!;
    static string Place => Anchors.Current!.Name;
    /// <summary>
    /// Looked up each time because a scene load brings another eye; a camera kept in a variable
    /// would be the old one.
    /// </summary>
    static Camera Eye => ViewController.PlayersCamera!;
    static PeripheralHandler Alert => PeripheralHandler.Instance!;

    [Fact]
    public void The_camera_buttons_lead_round_the_stages_anchors_behind_a_blink()
    {
        Play(mode: GameModeEnum.Melee, players: 2);
        var blink = Eye.Get<BlinkFade>()!;
        var seen = new List<string> { Place };
        // Three steps to the right lead round the three anchors back to the first, and one to the
        // left goes from there to the last.
        foreach (var button in (GamepadButton[])[GamepadButton.DpadRight, GamepadButton.DpadRight, GamepadButton.DpadRight, GamepadButton.DpadLeft])
        {
            var (from, darkest) = (Eye.Transform.Position, 0f);
            hands.Push(button);
            for (var frame = 0; frame < 40; frame++)
            {
                Frames(1);
                darkest = Math.Max(darkest, blink.Amount);
                // Each change of position, not just the first, must happen while the picture is at
                // least 95 percent dark; from is moved along so that a second jump in the same
                // blink is checked as well.
                if (Eye.Transform.Position == from) continue;
                Assert.InRange(blink.Amount, 0.95f, 1);
                from = Eye.Transform.Position;
            }
            // The blink must have closed fully at some point and be entirely open again after the
            // 40 frames.
            Assert.Equal((1, 0), (darkest, blink.Amount));
            seen.Add(Place);
        }
        Assert.Equal(["Anchor 1", "Anchor 2", "Anchor 3", "Anchor 1", "Anchor 3"], seen);
    }

    [Fact]
    public void A_loading_screen_parks_the_viewer_and_brings_them_back_or_to_where_they_asked_to_go_or_to_the_new_stage()
    {
        Play();
        // The stage has three anchors in a ring, so the one before the first is the third.
        var (second, third) = (Anchors.Current!.NextAnchor!, Anchors.Current.PreviousAnchor!);
        Anchors.HardSelectAnchor(second);
        Frames(2);
        var eye = Eye.Transform.Position;

        Cover();
        // The current anchor becomes the default one, yet the eye itself does not move.
        Assert.Equal(("Default Camera Anchor", eye), (Place, Eye.Transform.Position));
        // A plain step while parked has no lasting effect; the viewer returns to Anchor 2.
        Anchors.Next();
        Uncover();
        Assert.Equal("Anchor 2", Place);

        Cover();
        // A request for a certain anchor is accepted behind the loading screen but carried out
        // only when it lifts, so the place stays the default one until then.
        Assert.True(Anchors.ChangeToAnchor(third));
        Assert.Equal("Default Camera Anchor", Place);
        Uncover();
        Assert.Equal("Anchor 3", Place);

        Cover();
        SceneLoader.LoadScene("Ring");
        Until(static () => Scenes.Active.Name == "Ring");
        Uncover();
        // Both stages have an Anchor 1, so the scene's name is needed to prove that the viewer is
        // on the new one.
        Assert.Equal(("Anchor 1", "Ring"), (Place, Anchors.Current.GameObject.Scene!.Name));

        // Returns only when the loading screen is up and its fade is over, so that what the test
        // does next happens wholly behind it.
        void Cover()
        {
            LoadScreen.ShowLoadingScreen();
            Until(static () => LoadScreen is { LoadScreenActive: true, ShowFadeActive: false });
        }

        void Uncover()
        {
            LoadScreen.HideLoadingScreen();
            Until(static () => LoadScreen.IsClear);
        }
    }

    [Fact]
    public void Names_and_messages_of_the_stage_can_be_read_from_every_anchor()
    {
        Play(mode: GameModeEnum.Melee, players: 2);
        // The message stands in the world and lives 60 seconds, far longer than the walk round the
        // anchors takes.
        GameModeUtils.Broadcast(MessageCodes.NET_SERVER_TEXT_MESSAGE, new NetServerMessage("All toys down!", Vector3.Zero, 60));
        // Q goes down and is not released, because names show only while it is held.
        hands.Keyboard.Queue(Key.Q);
        for (var i = 0; i < 3; i++)
        {
            Anchors.HardSelectAnchor(Anchors.Current!.NextAnchor);
            Seconds(0.2);
            // Sizes are shares of the picture's height: in a picture 1000 high the message must
            // measure 150 to 400 and a name 30 to 50.
            Assert.InRange(Hands.OnScreen(Find.All<DegradingTextMessage>().Single(static one => one.InWorld)._textComp!).Height / Eye.Height, 0.15, 0.4);
            foreach (var bar in Find.All<NameBarHandler>().Where(static bar => bar.CanvasRef.Enabled))
                Assert.InRange(Hands.OnScreen(bar.Plate!).Height / Eye.Height, 0.03, 0.05);
        }
    }

    [Fact]
    public void An_anchor_that_is_switched_off_sends_the_viewer_on_and_drops_out_of_the_chain()
    {
        Play();
        var ring = new[] { Anchors.Current!, Anchors.Current!.NextAnchor!, Anchors.Current!.PreviousAnchor! };
        // The two anchors lead to different places, so the end can tell two rules apart: a viewer
        // standing on the lost anchor goes to its fallthrough, ring[1], while the anchor before it
        // links to its own fallback, ring[2].
        var shaky = new GameObject("Shaky").Add<DisableableCameraAnchor>(made => made._fallthrough = ring[1]);
        var before = new GameObject("Before").Add<DisableableCameraAnchor>(made =>
            (made.NextAnchorRef, made._fallbackNextAnchor) = (shaky, [ring[2]]));
        Assert.Equal(shaky, before.NextAnchor);
        Anchors.HardSelectAnchor(shaky);
        shaky.GameObject.SetActive(false);
        Seconds(0.6);
        Assert.Equal((ring[1], ring[2]), (Anchors.Current!, before.NextAnchor!));
    }

    [Theory]
    [InlineData("controller", "A controller has lost its connection")]
    [InlineData("tracker", "The headset's tracker has gone")]
    [InlineData("headset", "The headset has gone")]
    [InlineData("wearer", "Put the headset back on")]
    [InlineData("focus", "")]
    public void Whatever_a_headset_lacks_is_said_in_place_of_the_game_until_it_is_back(string lost, string message)
    {
        Play();
        var mask = Eye.Mask;
        Lose(lost, true);
        Seconds(1);
        Assert.StartsWith(message, Alert.AlertUIRef!.Text);
        // The eye must render the alert's layer and nothing else, which hides the game behind the
        // message.
        Assert.Equal((true, 1 << PeripheralHandler.Layer, true), (Alert.AlertActive, Eye.Mask, Alert._uiRoot.Enabled));

        Lose(lost, false);
        Seconds(1);
        Assert.Equal((false, mask, false, ""), (Alert.AlertActive, Eye.Mask, Alert._uiRoot.Enabled, Alert.AlertUIRef.Text));
        Assert.Equal(0, Eye.Get<PeripheralFade>()!.Amount);
    }

    [Fact]
    public void An_alert_under_which_a_loading_screen_or_a_new_scene_comes_up_leaves_the_picture_whole()
    {
        Play();
        var mask = Eye.Mask;
        Lose("headset", true);
        // The short wait lets the loading screen arrive while the alert has only just begun.
        Seconds(0.1);
        LoadScreen.ShowLoadingScreen();
        Until(static () => LoadScreen.LoadScreenActive);
        Seconds(1);
        // The loading screen takes precedence: the alert steps back, its fade is cleared and the
        // mask is the loading screen's. The headset is still missing, so the alert returns as soon
        // as the screen has gone.
        Assert.Equal((false, LoadScreen.loadScreenCullMask, 0), (Alert.AlertActive, Eye.Mask, Eye.Get<PeripheralFade>()!.Amount));
        LoadScreen.HideLoadingScreen();
        Until(static () => Alert.AlertActive);

        // Another scene brings a new eye, which copies the last one.
        Scenes.Register("Other", static () => { });
        Scenes.Load("Other");
        Seconds(0.5);
        Assert.Equal(1 << PeripheralHandler.Layer, Eye.Mask);
        Lose("headset", false);
        Seconds(1);
        // The new eye copied a mask that showed only the alert. The mask from before the alert
        // must have been remembered apart from the eye, or the world would stay hidden here.
        Assert.Equal(mask, Eye.Mask);
    }

    [Fact]
    public void A_headset_that_tracks_itself_needs_no_tracker_and_a_monitor_that_is_off_answers_only_for_all()
    {
        var monitor = Find.First<PeripheralMonitoring>()!;
        // Only the name differs from the device used below, and no tracker is listed in either
        // case, so the name alone decides whether one is needed.
        StandInDevice.Facts = new DeviceFacts { Headsets = [Headset with { Name = "Oculus Quest 2" }] };
        Assert.True(monitor.trackerPresent);
        StandInDevice.Facts = new DeviceFacts { Headsets = [Headset] };
        Assert.False(monitor.trackerPresent);
        monitor.Enabled = false;
        // Switched off, the monitor answers the question for all devices with false, but a
        // question for a single one throws.
        Assert.False(monitor.allPresent);
        Assert.Throws<InvalidOperationException>(() => monitor.hmdPresent);
    }

    [Fact]
    public void The_mouse_turns_the_head_and_recentring_makes_its_direction_forward()
    {
        hands.Mouse.Queue(default, moved: new Vector2(500, 0));
        Frames(1);
        // For a turn about the vertical axis this component is the sine of half the angle, so the
        // range allows about 23 to 128 degrees.
        Assert.InRange(Headsets.Runtime!.Head.Rotation.Y, 0.2f, 0.9f);
        Headsets.Recentre();
        Assert.Equal(Quaternion.Identity, Headsets.Runtime.Head.Rotation);
        // A neck ends before it is over.
        hands.Mouse.Queue(default, moved: new Vector2(0, 1e6f));
        Frames(1);
        // The height of the forward direction is the sine of the pitch: 0.9 is about 64 degrees
        // and 0.999 about 87, so even a huge movement stops short of straight up.
        Assert.InRange(Vector3.Transform(Vector3.UnitZ, Headsets.Runtime.Head.Rotation).Y, 0.9f, 0.999f);
    }

    [Theory]
    [InlineData("headset", "WaitToCentreCamera Finished")]
    [InlineData("headset tracker", "Finished Finished")]
    [InlineData("", "WaitToStart WaitToStart")]
    public void The_splash_waits_for_a_button_and_then_for_a_look_ahead_if_no_tracker_knows_where_that_is(string devices, string states)
    {
        StandInDevice.Facts = new DeviceFacts
        {
            Headsets = [.. devices.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static one => one == "headset" ? Headset : Tracker)],
        };
        SplashscreenIntro splash = null!;
        Scenes.Register("Splash", () => splash = HeadsetScene.Splash());
        Scenes.Load("Splash");
        Seconds(1);
        hands.Push(GamepadButton.South);
        // A press during the intro must not skip it.
        Assert.Equal(SplashscreenIntro.SplashscreenStates.Intro, splash.State);
        Seconds(1.5);
        var seen = new List<SplashscreenIntro.SplashscreenStates>();
        // The state is noted after each press. A headset alone goes to WaitToCentreCamera and then
        // Finished, one with a tracker finishes on the first press, and without devices both
        // presses leave WaitToStart.
        for (var press = 0; press < 2; press++)
        {
            hands.Push(GamepadButton.South);
            Seconds(2);
            seen.Add(splash.State);
        }
        Assert.Equal(states, string.Join(' ', seen));
    }

    [Fact]
    public void The_headsets_pause_shows_only_its_own_layer_and_gives_the_world_back()
    {
        PauseController pause = null!;
        Scenes.Register("Pause", () => pause = HeadsetScene.Pause());
        Scenes.Load("Pause");
        Seconds(0.5);
        var mask = Eye.Mask;
        hands.Type(Key.Escape);
        Seconds(0.6);
        // While paused the eye renders the pause layer alone; the second Escape must bring back
        // exactly the mask saved before the first.
        Assert.Equal((true, Layers.Mask("LayerPause"), true), (pause.IsPaused, Eye.Mask, pause.menu.Active));
        hands.Type(Key.Escape);
        Seconds(0.6);
        Assert.Equal((false, mask, false), (pause.IsPaused, Eye.Mask, pause.menu.Active));
    }

    /// <summary>
    /// Takes one thing away or gives it back, depending on lost. Facts is replaced as a whole, so
    /// each list has to name every device that is still there, not just the one that changes.
    /// </summary>
    void Lose(string what, bool lost)
    {
        var monitor = Find.First<PeripheralMonitoring>()!;
        switch (what)
        {
            case "controller" when lost: InputDevices.Pull(hands.Pad); break;
            case "controller": InputDevices.Plug(hands.Pad); break;
            case "tracker": StandInDevice.Facts = new DeviceFacts { Headsets = lost ? [Headset] : [Headset, Tracker] }; break;
            case "headset": StandInDevice.Facts = new DeviceFacts { Headsets = lost ? [Tracker] : [Headset, Tracker] }; break;
            // The override stays on after the first call, so giving the headset back means
            // reporting a wearer, not returning to the real reading.
            case "wearer": (monitor.useFakeUserPresent, monitor.fakeUserPresent) = (true, !lost); break;
            case "focus": PlatformEvents.PlatformGamePause(lost); break;
        }
    }
}
