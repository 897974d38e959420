/*
 * Checks that input from simulated devices reaches the right actions with the right phases, values
 * and owners. Input is queued on a keyboard, mouse or pad and works when frames run; the tests
 * then read the state of an action, or a record kept by a Triggered handler. After Seat,
 * Controls(0) answers to keyboard and mouse and Controls(1) to Pads[0]. The table test needs no
 * seats: it makes its own controls, plugs in the devices and moves their controls one at a time.
 */
using KZ.Input;

namespace Tests.game.input;

public class ActionTests : InputTest
{
    // The actions of each control; a control that is missing here does nothing.
    const string Table = """
        buttonSouth      Player/Jump UI/Costume_Tint UI/Submit UI/SystemMessengerGamepadA
        buttonWest       Player/Kick UI/Costume_Reset UI/Invite_Friend
        buttonEast       Player/Duck UI/Cancel UI/SwitchCostume_Tint UI/SystemMessengerGamepadB
        buttonNorth      Player/Lift UI/Main_User_Change UI/SwitchCostume_Reset UI/Toggle_Public_Private
        leftShoulder     Player/GrabLeft Player/PrevSpectator UI/ColourChangeDown
        rightShoulder    Player/GrabRight Player/NextSpectator UI/ColourChangeUp
        start            Player/Pause
        select           UI/Costume_Reset UI/Menu_Lobby_Kick
        systemButton     UI/SystemButton
        leftTrigger      UI/ShowPlayerNames
        leftStickPress   UI/Platform_ShowInfo
        rightStickPress  UI/DebugGUIColor
        dpad/up          UI/Navigate
        dpad/down        UI/Navigate
        dpad/left        Player/CameraPrev UI/Navigate
        dpad/right       Player/CameraNext UI/Navigate
        leftStick/left   Player/MoveHorizontal UI/Navigate
        leftStick/right  Player/MoveHorizontal UI/Navigate
        leftStick/up     Player/MoveVertical UI/Navigate
        leftStick/down   Player/MoveVertical UI/Navigate
        rightStick/left  UI/RotateBruiser
        rightStick/right UI/RotateBruiser
        space            Player/Jump UI/Costume_Tint UI/Submit UI/SystemMessengerKeyboardA
        enter            UI/Submit
        escape           UI/Cancel UI/SystemButton UI/SystemMessengerKeyboardB
        m                Player/Kick UI/Costume_Reset UI/Menu_Lobby_Kick
        leftCtrl         Player/Duck
        leftShift        Player/Lift
        comma            Player/GrabLeft Player/PrevSpectator UI/ColourChangeDown
        period           Player/GrabRight Player/NextSpectator UI/ColourChangeUp
        leftArrow        Player/CameraPrev UI/Navigate
        rightArrow       Player/CameraNext UI/Navigate
        upArrow          UI/Navigate
        downArrow        UI/Navigate
        a                Player/MoveHorizontal UI/Navigate
        d                Player/MoveHorizontal UI/Navigate
        w                Player/MoveVertical UI/Navigate
        s                Player/MoveVertical UI/Navigate
        c                Player/CycleTrackingType
        q                UI/ShowPlayerNames
        i                UI/Invite_Friend UI/Main_User_Change
        o                UI/Toggle_Public_Private
        9                UI/DebugGUIColor
        leftButton       Player/GrabLeft UI/Click
        rightButton      Player/GrabRight UI/RightClick
        middleButton     UI/MiddleClick
        scroll           UI/ScrollWheel
        position         UI/Point
        """;

    [Fact]
    public void Every_control_does_exactly_its_actions()
    {
        using var controls = new KerfuffleZooInputControls();
        // These counts fix the size of both maps, so an action or binding that is added or lost
        // fails here before the table is tried.
        Assert.Equal((14, 50), (controls.Player.Get().Actions.Count, controls.Player.Get().Bindings.Count));
        Assert.Equal((33, 73), (controls.UI.Get().Actions.Count, controls.UI.Get().Bindings.Count));
        // 50 + 73 bindings, 14 + 33 actions and 2 maps make 172 ids. Distinct leaves that many
        // only if no id is used twice, not even by a binding and an action.
        Assert.Equal(123 + 47 + 2, controls.Bindings.Select(static b => b.Id).Concat(controls.Actions.Select(static a => a.Id))
            .Concat(controls.Maps.Select(static m => m.Id)).Distinct().Count());

        // The first word of a row is the control's path within its device, the rest are its
        // actions. These must stand in ordinal order, because they are compared as one string with
        // the joined SortedSet below.
        var expected = Table.Split('\n').Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .ToDictionary(static words => words[0], static words => words[1..]);
        var fired = new SortedSet<string>(StringComparer.Ordinal);
        // Any phase counts, and the set keeps an action that starts and performs in the same frame
        // from being listed twice.
        foreach (var map in controls.Maps) map.Triggered += context => fired.Add(context.Action.ToString());
        controls.Enable();
        InputDevices.Add(Keys);
        InputDevices.Add(Mouse);
        var pad = InputDevices.Plug(new Gamepad());

        foreach (var button in Enum.GetValues<GamepadButton>()) Check(pad[button], () => pad.Queue(new GamepadState().With(button)), () => pad.Queue(default));
        // Each half of a stick is a control of its own, with its own row in the table, so the
        // sticks are pushed fully one way at a time.
        foreach (var (half, way) in new[] { ("left", -Vector2.UnitX), ("right", Vector2.UnitX), ("down", -Vector2.UnitY), ("up", Vector2.UnitY) })
        {
            Check(pad.Find($"leftStick/{half}")!, () => pad.Queue(new GamepadState { LeftStick = way }), () => pad.Queue(default));
            Check(pad.Find($"rightStick/{half}")!, () => pad.Queue(new GamepadState { RightStick = way }), () => pad.Queue(default));
        }
        for (var key = Key.A; key <= Key.Menu; key++) Check(Keys[key], () => Keys.Queue(key), () => Keys.Queue());
        // The buttons are single bits, so doubling leads from one to the next and the logarithm
        // gives the index: value 4 has logarithm 2 and is Controls[5]. The position stays at its
        // default meanwhile, or UI/Point would fire as well.
        for (var button = MouseButtons.Left; button <= MouseButtons.Forward; button = (MouseButtons)((int)button * 2))
            Check(Mouse.Controls[3 + (int)Math.Log2((int)button)], () => Mouse.Queue(default, button), () => Mouse.Queue(default));
        Check(Mouse.Find("scroll")!, () => Mouse.Queue(default, turned: new Vector2(0, Mouse.Notch)), static () => { });
        Check(Mouse.Find("position")!, () => Mouse.Queue(new Vector2(3, 4)), static () => { });
        // Check takes away the row of each control that it tries, so a row left over names a
        // control that was never met.
        Assert.Empty(expected);

        // A control without a row must fire nothing. Its path stands on both sides of the
        // comparison, so that a failure tells which control it was. Letting go can fire cancels;
        // the frame after it and the Clear keep them out of the next control's record.
        void Check(InputControl control, Action move, Action rest)
        {
            move();
            Frames(1);
            expected.Remove(control.LocalPath, out var actions);
            Assert.Equal((control.LocalPath, string.Join(' ', actions ?? [])), (control.LocalPath, string.Join(' ', fired)));
            rest();
            Frames(1);
            fired.Clear();
        }
    }

    // Each letter is 0.05 s: x pressed, . not. Then s, p and c: started, performed and canceled.
    [Theory]
    [InlineData("xx", "spc", "sc")]
    [InlineData("xx..xx", "spcspc", "sp")]
    [InlineData("xxxxxxxx", "spc", "sc")]
    [InlineData("xx..xxxxxxxx", "spcspc", "sc")]
    [InlineData("xx..................xx", "spcspc", "scsc")]
    [InlineData("x.x.x.x", "spcspcspcspc", "spsp")]
    public void Jump_reports_presses_and_double_taps_side_by_side(string timeline, string presses, string taps)
    {
        // In xx..xx both taps last 0.1 s with 0.1 s between them, and the second completes the
        // pair. Eight letters, 0.4 s, are too long for a tap. A gap of eighteen, 0.9 s, is too
        // long for a pair, so the first tap is canceled and the second starts anew. Four quick
        // presses make two pairs. Press reports each press whatever becomes of the taps.
        Seat(1);
        // Both entries must exist from the start, as += reads the old text first and a missing key
        // would throw.
        var told = new Dictionary<Interaction, string> { [Interaction.Press] = "", [Interaction.MultiTap] = "" };
        Controls(1).Player.Get().Triggered += context => told[context.Interaction] += "spc"[(int)context.Phase];
        // Twenty more empty letters are 1 s, in which a tap that still waits for its second runs
        // out.
        foreach (var step in timeline + new string('.', 20))
        {
            Pads[0].Queue(new GamepadState().With(GamepadButton.South, step == 'x'));
            Frames(1, 0.05);
        }
        Assert.Equal(presses, told[Interaction.Press]);
        Assert.Equal(taps, told[Interaction.MultiTap]);
    }

    [Fact]
    public void The_strongest_control_holds_an_action_and_the_last_one_ends_it()
    {
        Seat(0);
        var told = "";
        var grab = Controls(0).Player.GrabLeft;
        grab.Map.Triggered += context => told += context.Action == grab ? "spc"[(int)context.Phase] : "";
        // Comma and the left button both do GrabLeft. Comma goes down first and up last while the
        // button is still held, so the three events of this one frame must give a start and a
        // perform but no cancel.
        Keys.Queue(Key.Comma);
        Mouse.Queue(default, MouseButtons.Left);
        Keys.Queue();
        Frames(1);
        Assert.Equal("sp", told);
        Mouse.Queue(default);
        Frames(1);
        Assert.Equal("spc", told);

        // A pulls to -1 and D to 1; held together they come to 0.
        Keys.Queue(Key.A, Key.D);
        Frames(1);
        Assert.Equal(0, Controls(0).Player.MoveHorizontal.Value);
        // D gives Navigate its horizontal half and the arrow its vertical one. The result is (1,
        // 1), not shortened to a length of 1.
        Keys.Queue(Key.D, Key.UpArrow);
        Frames(1);
        Assert.Equal(1, Controls(0).Player.MoveHorizontal.Value);
        Assert.Equal(Vector2.One, Controls(0).UI.Navigate.Vector);
    }

    [Fact]
    public void Half_pushed_sticks_and_triggers_keep_their_strength()
    {
        Seat(1);
        var (player, ui) = (Controls(1).Player, Controls(1).UI);
        // A push of 0.29 moves the player as it stands but is 0 for Navigate, which has a dead
        // zone across; its upward 0.2 goes through unchanged.
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0.29f, 0.2f), LeftTrigger = 0.49f });
        Frames(1);
        Assert.Equal((0.29f, new Vector2(0, 0.2f), false), (player.MoveHorizontal.Value, ui.Navigate.Vector, ui.ShowPlayerNames.Held));
        // The expected value fits a dead zone that ends at 0.3, with the rest stretched to the
        // full range: (0.65 - 0.3) / (1 - 0.3) = 0.5. Rounding removes the float error. For the
        // trigger 0.5 is a press, where 0.49 was not.
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(-0.65f, 0), LeftTrigger = 0.5f });
        Frames(1);
        Assert.Equal((-0.5f, true), (MathF.Round(ui.Navigate.Vector.X, 4), ui.ShowPlayerNames.Held));
        // Pressing and letting go have different thresholds: a trigger pressed at 0.5 is still
        // held at 0.4 and is released by 0.37. A finger that trembles around 0.5 thus does not
        // press again and again.
        Pads[0].Queue(new GamepadState { LeftTrigger = 0.4f });
        Frames(1);
        Assert.Equal((0f, true), (player.MoveHorizontal.Value, ui.ShowPlayerNames.Held));
        Pads[0].Queue(new GamepadState { LeftTrigger = 0.37f });
        Frames(1);
        Assert.False(ui.ShowPlayerNames.Held);
    }

    [Fact]
    public void A_control_held_before_enabling_triggers_only_once_it_changes()
    {
        Seat(2);
        var controls = Controls(1);
        Hold(Pads[0], GamepadButton.South);
        // Disabling drops Jump although the button is still down, and enabling does not take it up
        // again. The button has to go up and down once more before it performs.
        controls.Player.Jump.Disable();
        Assert.False(controls.Player.Jump.Held);
        controls.Player.Jump.Enable();
        Frames(1);
        Assert.False(controls.Player.Jump.Held);
        Hold(Pads[0]);
        Hold(Pads[0], GamepadButton.South);
        Assert.True(controls.Player.Jump.PerformedNow);

        // Another device joins: what the first one holds goes on, what the new one holds is not heard yet.
        Hold(Pads[1], GamepadButton.West);
        Manager.AddDevice(Pads[1], 1, false);
        Assert.Equal((true, false), (controls.Player.Jump.Held, controls.Player.Kick.Held));
        // The second pad was seated with user 2; giving it to user 1 takes it away there, so that
        // one press does not act for two players.
        Assert.Empty(Manager.GetUser(2).Devices);
    }

    [Theory]
    [InlineData("Jump", "Player/Jump")]
    [InlineData("UI/Submit", "UI/Submit")]
    [InlineData("Right Punch / Grab", null)]
    [InlineData("Menu/Submit", null)]
    public void Actions_are_found_by_name_and_id(string name, string? found)
    {
        // An action is found by its bare name, by map and name, or by the text of its id. What is
        // not found is null, or an ArgumentException when throwIfNotFound asks for one.
        using var controls = new KerfuffleZooInputControls();
        Assert.Equal(found, controls.FindAction(name)?.ToString());
        Assert.Same(controls.UI.Submit, controls.FindAction(controls.UI.Submit.Id.ToString()));
        if (found is null) Assert.Throws<ArgumentException>(() => controls.FindAction(name, throwIfNotFound: true));
    }
}
