/*
 * Puts fingers on the touch controls and reads what arrives at the other end: the virtual gamepad,
 * the bruiser's inputs or the visibility of the controls. Places are given relative to a control
 * through At and Way, so they hold for any layout or screen size. Touches take effect only once
 * frames have run, which is why a wait stands between a finger's move and the reading. Tests that
 * loop over cases call LetGo after each, since a finger left down would spoil the next one.
 */
using KZ.App;
using KZ.MobileControls;
using KZ.Movil;
using KZ.NetworkedInput;
using KZ.Networking.Utils;
using Voriz;

namespace Tests.game.touch;

/// <summary>Stick, action pad and buttons under real fingers, and which of them there are.</summary>
public sealed class TouchControlsTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    readonly Fingers fingers = new();

    static MobileTouchControls Controls => MobileTouchControls.Instance!;

    static TouchActionButton Button(string name) => Array.Find(Controls.buttons, button => button.Name == name)!;

    /// <summary>A point of a round control, in halves of its width from the middle.</summary>
    static Vector2 At(Component control, Vector2 way)
    {
        var place = Hands.OnScreen(control);
        return place.Centre + way * place.Width / 2;
    }

    /// <summary>
    /// Degrees run counterclockwise from the right: Way(90, 0.6f) is (0, 0.6), straight up.
    /// </summary>
    static Vector2 Way(float degrees, float length) => new Vector2(MathF.Cos(degrees * Maths.ToRadians), MathF.Sin(degrees * Maths.ToRadians)) * length;

    /// <summary>The buttons that the game sees as held on the virtual pad.</summary>
    static string Held()
    {
        // The frame carries the latest touches to the virtual pad. Names follow the order of the
        // enum, hence "North East" and "East South" in the expected texts, whichever finger came
        // first.
        Frames(1);
        return string.Join(' ', Enum.GetValues<GamepadButton>().Where(static button => VirtualGamepadFeed.Device![button].Held));
    }

    static void Begin()
    {
        Play();
        Frames(2);
    }

    void LetGo()
    {
        // Lifts ten fingers whether or not they are down, then gives the release time to get
        // through to the pad.
        for (var finger = 0; finger < 10; finger++) fingers.Put(finger, null);
        Frames(4);
    }

    [Fact]
    public void The_stick_has_a_dead_middle_and_an_end()
    {
        Begin();
        var stick = Controls.stick!;
        // Each pair is the finger's way in parts of the stick's travel and the push expected. 0.1
        // lies in the dead middle and 1.7 is cut to 1. That 0.56 gives 0.5 shows that the push
        // grows from zero at the rim of the dead middle: with a rim at 0.12, (0.56 - 0.12) / 0.88
        // = 0.5.
        foreach (var (way, value) in new[] { (0.1f, 0f), (0.56f, 0.5f), (1, 1), (1.7f, 1) })
        {
            fingers.Down(At(stick, Vector2.Zero));
            // At counts in half widths, so the factor travel makes a way of 1 land where the stick
            // ends.
            fingers.Down(At(stick, Way(30, way * stick.travel)));
            // A second finger neither moves nor frees it.
            fingers.Down(At(stick, Way(200, 0.5f)), 1);
            fingers.Up(1);
            Frames(1);
            var pushed = VirtualGamepadFeed.Device!.LeftStick.Vector;
            Assert.True(Vector2.Distance(Way(30, value), pushed) < 0.01f, $"{way} gives {pushed}");
            LetGo();
            Assert.Equal(Vector2.Zero, VirtualGamepadFeed.Device.LeftStick.Vector);
        }
    }

    [Fact]
    public void A_thumb_that_stays_on_the_stick_during_a_pause_steers_on()
    {
        Begin();
        foreach (var floating in new[] { false, true })
        {
            Controls.floatingStick = floating;
            Frames(2);
            // A floating stick takes its middle from where the finger lands, so any free point
            // will do; the fixed one must be touched at its own centre.
            var middle = floating ? new Vector2(450, 300) : At(Controls.stick!, Vector2.Zero);
            fingers.Down(middle);
            fingers.Down(middle + new Vector2(0, 200));
            Frames(1);
            Assert.Equal(1, Forwards(), 3);
            // Pause and resume are tapped with finger 1, so that finger 0 never leaves the stick.
            fingers.Tap(Button("Pause"), 1);
            Seconds(0.5);
            Assert.Equal((true, 0), (KZ.UI.Menu.PauseManager.IsPaused, Forwards()));
            fingers.Tap(Find.All<Button>().Find(static button => button.Name == "PAUSE_RESUME")!, 1);
            Seconds(1);
            // Nothing has moved finger 0 since the pause, so the push must come back from a touch
            // that is merely still there.
            Assert.Equal(1, Forwards(), 3);
            LetGo();
            Assert.Equal(0, Forwards());
        }

        static float Forwards() => VirtualGamepadFeed.Device!.LeftStick.Vector.Y;
    }

    // Steps of seconds and of the finger's way in halves of the base.
    [Fact]
    public void Held_at_its_end_or_drawn_out_of_its_ring_the_stick_makes_the_bruiser_run()
    {
        Begin();
        // By time, 0.4 s at 0.6 is too short and 0.6 s is enough. Drawing back to 0.4 starts the
        // count again, so 0.4 s twice does not add up. Once running, the bruiser runs on at 0.35
        // but stops at 0.2. By ring, 1.1 does not start a run even after 2 s, while 1.2 does so at
        // once, and it lasts when the finger returns to 0.5.
        foreach (var (byArea, steps, runs) in new (bool, (double Seconds, float Way)[], bool)[]
        {
            (false, [(0.4, 0.6f)], false),
            (false, [(0.6, 0.6f)], true),
            (false, [(0.4, 0.6f), (0.1, 0.4f), (0.4, 0.6f)], false),
            (false, [(0.6, 0.6f), (0.5, 0.35f)], true),
            (false, [(0.6, 0.6f), (0.1, 0.2f)], false),
            (true, [(2, 1.1f)], false),
            (true, [(0.1, 1.2f)], true),
            (true, [(0.1, 1.2f), (0.5, 0.5f)], true),
        })
        {
            Controls.stick!.runByArea = byArea;
            fingers.Down(At(Controls.stick, Vector2.Zero));
            foreach (var (seconds, way) in steps)
            {
                fingers.Down(At(Controls.stick, Way(90, way)));
                Seconds(seconds);
            }
            var bruiser = Actor.CachedActors.Single();
            Assert.True(runs == bruiser.inputHandler!.GetDigitalInput(InputState.INPUT_RUN), $"{(byArea ? "by ring" : "by time")}: {string.Join(' ', steps)}");
            LetGo();
            Assert.False(bruiser.inputHandler.GetDigitalInput(InputState.INPUT_RUN));
        }
    }

    [Fact]
    public void Who_holds_the_stick_down_before_the_word_to_go_runs_at_once()
    {
        Begin();
        // Inputs are emptied and locked before the finger lands, so nothing from earlier can set
        // off the run.
        KZNetUtils.FlushActorInputs();
        KZNetUtils.LockActorInputs();
        fingers.Down(At(Controls.stick!, Vector2.Zero));
        fingers.Down(At(Controls.stick!, Way(90, 0.6f)));
        // Longer than the hold that starts a run, so the time must have been counted behind the
        // lock: three frames after unlocking would be too few to begin it.
        Seconds(1);
        KZNetUtils.UnlockActorInputs();
        Frames(3);
        Assert.True(Actor.CachedActors.Single().inputHandler!.GetDigitalInput(InputState.INPUT_RUN));
    }

    [Fact]
    public void The_action_pad_presses_the_buttons_in_the_fingers_direction()
    {
        Begin();
        // At 30 or 60 degrees one button is pressed, at 45 both neighbours. A length of 0.1 is too
        // near the middle to press, and 1.4 lies beyond the edge yet still counts, because the
        // finger came down inside the pad.
        foreach (var (degrees, length, held) in new (float, float, string)[]
        {
            (0, 0.1f, ""), (0, 0.5f, "East"), (30, 0.5f, "East"), (45, 0.5f, "North East"), (60, 1.4f, "North"), (180, 0.5f, "West"),
            (225, 0.5f, "South West"), (-90, 0.5f, "South"),
        })
        {
            fingers.Down(At(Controls.pad!, Vector2.Zero));
            fingers.Down(At(Controls.pad!, Way(degrees, length)));
            // Buttons that the thumb touched on the way get their last frame.
            Frames(3);
            Assert.Equal((degrees, held), (degrees, Held()));
            LetGo();
            Assert.Equal("", Held());
        }
    }

    [Fact]
    public void A_finger_slides_to_a_neighbour_but_takes_no_other_fingers_button()
    {
        Begin();
        // From, to, the button that finger 1 already holds, and the result. The letter buttons
        // pass a finger among themselves, and so do LT and RT, but A keeps it when it goes to RT
        // or Pause. With B taken, finger 0 stays on A, so both South and East are held.
        foreach (var (from, to, taken, held) in new[]
        {
            ("A", "B", "", "East"), ("X", "Y", "", "North"), ("A", "B", "B", "East South"), ("LT", "RT", "", "RightShoulder"), ("A", "RT", "", "South"),
            ("A", "Pause", "", "South"),
        })
        {
            // The other finger must land first, or the button would be free when finger 0 slides
            // over it.
            if (taken != "") fingers.Down(At(Button(taken), Vector2.Zero), 1);
            fingers.Down(At(Button(from), Vector2.Zero));
            fingers.Down(At(Button(to), Vector2.Zero));
            Frames(3);
            Assert.Equal((from, to, held), (from, to, Held()));
            LetGo();
        }
    }

    [Fact]
    public void A_tap_within_one_frame_presses_and_an_eleventh_finger_does_not()
    {
        Begin();
        var screen = new[] { new Finger(1, At(Button("X"), Vector2.Zero)) };
        fingers.Tap(Vector2.One);
        InputDevices.Touchscreen!.Queue(screen);
        // A report without fingers is the lift. Both reports wait in the queue for the same frame,
        // so the press would be lost if only the last state were read.
        InputDevices.Touchscreen.Queue();
        Frames(1);
        Assert.Equal("West", Held());
        LetGo();

        // Fingers 0 to 9 rest along the lower edge, away from the buttons; only the eleventh is on
        // X.
        for (var finger = 0; finger < 11; finger++) fingers.Put(finger, finger == 10 ? At(Button("X"), Vector2.Zero) : new Vector2(finger, 1));
        Frames(1);
        Assert.Equal("", Held());
    }

    [Fact]
    public void Each_mode_has_its_own_controls()
    {
        const string faces = "Stick Pad Y X B A", middle = "Pause Select Summon";
        // No stage is loaded yet: that counts as the menu, where nothing can be summoned.
        Arrange(zones: true, floating: true, simplified: false, editing: false);
        Assert.Equal($"{faces} LT RT Pause Select", Shown());
        Begin();
        // Zones stand in for LT and RT, and a floating stick for the fixed one. The simplified set
        // overrides both and also drops the pad and its letter buttons. While the layout is
        // edited, the full set with its zones remains.
        foreach (var (zones, floating, simplified, editing, shown) in new[]
        {
            (false, false, false, false, $"{faces} LT RT {middle}"),
            (true, false, false, false, $"LT Zone RT Zone {faces} {middle}"),
            (false, true, false, false, $"Stick Zone {faces} LT RT {middle}"),
            (true, true, true, false, $"Stick {middle} Simple Saltar Simple Manos Simple Golpe"),
            (true, true, false, true, $"Stick Zone LT Zone RT Zone {faces} {middle}"),
        })
        {
            Arrange(zones, floating, simplified, editing);
            Assert.Equal((shown, simplified), (Shown(), Controls.simpleStickZone!.GameObject.ActiveSelf));
        }
        Controls.EndEdit();
        // A control on the hidden list disappears, unless showHidden asks for it all the same.
        Controls.SetLayoutHidden(["Select"], showHidden: false);
        Assert.DoesNotContain("Select", Shown());
        Controls.SetLayoutHidden(["Select"], showHidden: true);
        Assert.Contains("Select", Shown());

        static string Shown() =>
            string.Join(' ', TouchControlElement.Collect(Controls).Where(static one => one.GameObject.ActiveSelf).Select(static one => one.Id));

        static void Arrange(bool zones, bool floating, bool simplified, bool editing)
        {
            Controls.triggerZones = zones;
            Controls.floatingStick = floating;
            Controls.simplified = simplified;
            if (editing) Controls.BeginEdit();
            else Controls.EndEdit();
            // Applies the fields at once, as Shown reads the result without a frame in between.
            Controls.RefreshModeVisibility(force: true);
        }
    }

    [Fact]
    public void The_controls_make_way_for_a_pad_in_use_and_for_whatever_lies_over_the_match()
    {
        var opacity = Controls.Get<ControlGroup>()!;
        Assert.Equal(0, opacity.Opacity);
        Begin();
        Assert.Equal((0.5f, true), (opacity.Opacity, opacity.TakesHits));

        // With SoloMando a press on the pad hides the controls and stops them from taking hits
        // until a finger touches the screen. With PantallaYMando below, the same press leaves them
        // as they are.
        KZVentanaMandos.Eleccion = KZVentanaMandos.Uso.SoloMando;
        var pad = InputDevices.Plug(new Gamepad { Description = new DeviceDescription { Interface = "Radio", Product = "Pad" } });
        Push();
        Assert.Equal((0, false), (opacity.Opacity, opacity.TakesHits));
        fingers.Tap(Vector2.One);
        Assert.Equal(0.5f, opacity.Opacity);
        KZVentanaMandos.Eleccion = KZVentanaMandos.Uso.PantallaYMando;
        Push();
        Assert.Equal(0.5f, opacity.Opacity);

        // Faded out they still feel the finger that wakes them.
        Seconds(6);
        Assert.Equal((0, true), (opacity.Opacity, opacity.TakesHits));
        // The controls are invisible here, yet this one touch must already work as Pause and not
        // merely bring them back.
        fingers.Down(At(Button("Pause"), Vector2.Zero));
        fingers.Up();
        Seconds(0.5);
        Assert.Equal((true, false), (KZ.UI.Menu.PauseManager.IsPaused, opacity.TakesHits));

        KZVentanaMandos.Eleccion = KZVentanaMandos.Uso.SoloMando;
        Push();
        Assert.False(Controls.IsVisibleNow());
        InputDevices.Pull(pad);
        Assert.True(Controls.IsVisibleNow());

        // A short press and release, with frames after each so that the pad is noticed as being in
        // use.
        void Push()
        {
            pad.Queue(default(GamepadState).With(GamepadButton.DpadDown));
            Frames(2);
            pad.Queue(default);
            Frames(2);
        }
    }
}
