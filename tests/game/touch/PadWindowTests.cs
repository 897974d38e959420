/*
 * Plugs simulated pads into a phone game and checks who steers which bruiser and how the window
 * that asks about it behaves. Plug and Push feed device states frame by frame, while PlayerOf and
 * SteeredBy read the outcome from the player manager and the actors. A window ignores presses
 * right after it opens, so tests wait half a second before answering. The answer is kept in
 * Eleccion, which decides whether the pad becomes the first player or the second.
 */
using KZ.App;
using KZ.Input;
using KZ.MobileControls;
using KZ.Movil;
using KZ.NetworkedInput;
using KZ.UI;
using Tests.game.ui;
using Voriz;
using static KZ.Movil.KZVentanaMandos;

namespace Tests.game.touch;

/// <summary>The owner of a pad on a phone, and the window that asks for it.</summary>
public sealed class PadWindowTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    static EngineInputSystemManager Players => EngineInputSystemManager.Instance;

    static KZVentanaMandos? Window => Find.First<KZVentanaMandos>();

    static Gamepad Plug(string name)
    {
        var pad = InputDevices.Plug(new Gamepad { DisplayName = name, Description = new DeviceDescription { Interface = "Radio", Product = name } });
        // A newly plugged pad also presses a button once, so tests that call this start with a
        // press already made and released.
        Push(pad, GamepadButton.South);
        return pad;
    }

    static void Push(Gamepad pad, params GamepadButton[] buttons)
    {
        var state = default(GamepadState);
        // All buttons given are held together in one state; calling twice makes separate presses.
        foreach (var button in buttons) state = state.With(button);
        pad.Queue(state);
        Frames(2);
        pad.Queue(default);
        Frames(2);
    }

    /// <summary>The controller number of a pad's player; -1 when it has none.</summary>
    static int PlayerOf(Gamepad pad) => Players.GetUserIndexWithSpecificDevice(pad);

    static Actor? SteeredBy(Gamepad pad)
    {
        pad.Queue(new GamepadState { LeftStick = Vector2.UnitX });
        Frames(3);
        // Either axis counts, so it does not matter which way the stick's push is turned for the
        // actor. The result is null when the pad moves nobody.
        var steered = Actor.CachedActors.Find(static actor => actor.inputHandler!.GetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT) != 0
            || actor.inputHandler.GetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT) != 0);
        pad.Queue(default);
        Frames(3);
        return steered;
    }

    [Fact]
    public void A_pad_plugged_in_during_a_match_stops_it_for_the_question_and_takes_player_1_over()
    {
        Play();
        var bruiser = Actor.CachedActors.Single();
        var (red, blue) = (Plug("Red"), Plug("Blue"));
        // Two pads bring up one window, and neither has a player until it is answered.
        Assert.Equal((1, -1, -1), (Find.All<KZVentanaMandos>().Count, PlayerOf(red), PlayerOf(blue)));

        // Too early a press is no answer.
        var at = bruiser.bodyHandeler.Hips.Position;
        Push(red, GamepadButton.South);
        Seconds(0.5);
        // The early press leaves the window open, time stopped and the bruiser where it was.
        Assert.Equal((true, 0, at), (Abierta, Clock.Scale, bruiser.bodyHandeler.Hips.Position));
        // The button is queued directly and stays down, because Push would release it before the
        // game runs again. The later check needs it held beyond the closing of the window.
        red.Queue(default(GamepadState).With(GamepadButton.South));
        Frames(1);
        Assert.Equal((Uso.SoloMando, 0, 1), (Eleccion, PlayerOf(red), PlayerOf(blue)));
        Frames(1);
        Assert.Equal((false, 1), (Abierta, Clock.Scale));
        Seconds(0.3);
        red.Queue(default);
        Seconds(0.3);
        Assert.True(bruiser.actorState is Actor.ActorState.Stand or Actor.ActorState.Idle, "the answer was a jump, too");
        // Only one bruiser is in the match, so the second pad belongs to player 2 but steers
        // nobody.
        Assert.Equal((bruiser, null), (SteeredBy(red), SteeredBy(blue)));
    }

    [Fact]
    public void Beside_the_screen_a_pad_is_player_2_until_the_answer_changes()
    {
        var pad = Plug("Red");
        Seconds(0.5);
        // The first option is marked when the window opens, so one step down reaches the choice of
        // screen and pad.
        Push(pad, GamepadButton.DpadDown);
        Push(pad, GamepadButton.South);
        Play(players: 2);
        var first = Actor.CachedActors.Find(static actor => actor.playerControllerId == 0);
        var second = Actor.CachedActors.Find(static actor => actor.playerControllerId == 1);
        Assert.Equal((Uso.PantallaYMando, second), (Eleccion, SteeredBy(pad)));
        Assert.True(MobileTouchControls.Instance!.IsVisibleNow());

        AbrirManual();
        Seconds(0.5);
        // The mark is on the first option again, although the second had been chosen before.
        Push(pad, GamepadButton.South);
        Assert.Equal((Uso.SoloMando, first), (Eleccion, SteeredBy(pad)));

        AbrirManual();
        Seconds(0.5);
        Push(pad, GamepadButton.DpadDown, GamepadButton.South);
        // A player who lost a pad gets the next one.
        InputDevices.Pull(pad);
        // Blue takes over controller number 1, the place that Red held when it was pulled out.
        Assert.Equal(1, PlayerOf(Plug("Blue")));
    }

    [Fact]
    public void On_a_slow_phone_the_press_that_brings_the_question_is_no_answer()
    {
        var pad = InputDevices.Plug(new Gamepad { Description = new DeviceDescription { Interface = "Radio" } });
        pad.Queue(default(GamepadState).With(GamepadButton.South));
        // Two frames of one second each pass the half second of waiting, but the button has been
        // down since before the window opened and must not count.
        Frames(2, 1);
        Assert.Equal((true, Uso.SinElegir), (Abierta, Eleccion));
    }

    [Fact]
    public void The_window_is_steered_by_a_pad_and_closes_when_none_is_left()
    {
        var pad = Plug("Red");
        Seconds(0.5);
        InputDevices.Pull(pad);
        Frames(2);
        Assert.False(Abierta);

        InputDevices.Plug(pad);
        AbrirManual();
        Seconds(0.5);
        // Up from the first option leads to the last one, which only closes.
        Push(pad, GamepadButton.DpadUp);
        Push(pad, GamepadButton.South);
        Assert.Equal((false, Uso.SinElegir), (Abierta, Eleccion));

        AbrirManual();
        Seconds(0.5);
        Push(pad, GamepadButton.DpadDown, GamepadButton.South);
        Assert.Equal((false, Uso.PantallaYMando), (Abierta, Eleccion));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_window_can_be_read_and_tapped_in_every_language(bool byHand)
    {
        var pad = Plug("Red");
        var faults = new FingerWalk(() =>
        {
            // The answer is cleared before each visit, since a tap during the walk may have set
            // it.
            Eleccion = Uso.SinElegir;
            if (byHand) AbrirManual();
            else if (!Abierta) Pedir(Players, pad);
            Frames(3);
            return Window!.Transform;
        }).Faults();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Only_the_topmost_window_hears_Escape_and_the_menus_hear_pads_again_afterwards()
    {
        var hands = new Hands();
        Pair(hands.Keyboard);
        var below = new GameObject("below").Add<KZToqueFuera>();
        TopWindows.Open(below);
        AbrirManual();
        Frames(2);
        hands.Keyboard.Queue(Key.Escape);
        Frames(1);
        // The window above takes the key; in the same frame the one below must not see it, or one
        // press would close both.
        Assert.False(TopWindows.IsEscapePressed(below));
        Frames(1);
        Assert.Equal((false, true), (Abierta, TopWindows.HasInput(below)));
        hands.Keyboard.Queue();
        Frames(1);

        var actions = (KerfuffleZooInputControls)Players.GetUser(0).Actions!;
        hands.Keyboard.Queue(Key.Enter);
        Frames(1);
        // While any window is open, the menu must not receive Enter.
        Assert.False(actions.UI.Submit.Held);
        TopWindows.Close(below);
        Frames(1);
        // Enter is still down from before the window closed. Only a release and a new press, as
        // made next, may reach the menu.
        Assert.False(actions.UI.Submit.Held, "a press for the window went on to the menu");
        hands.Type();
        hands.Keyboard.Queue(Key.Enter);
        Frames(1);
        Assert.True(actions.UI.Submit.Held);
    }

    [Fact]
    public void A_pad_that_names_itself_in_two_lines_gets_one_line_in_the_file()
    {
        AbrirManual();
        var file = Path.Combine(Application.UserFolder, "mandos_diagnostico.txt");
        // The file may already hold lines, so only the growth by one is checked.
        var before = File.Exists(file) ? File.ReadAllLines(file).Length : 0;
        Plug("Red\nforged");
        var lines = File.ReadAllLines(file);
        Assert.Equal(before + 1, lines.Length);
        // The line break in the name becomes a space. Written as it is, it would let a device add
        // a line of its own to the file.
        Assert.Contains("| conectado | Red forged | layout Gamepad | interfaz Radio |", lines[^1]);
    }
}
