/*
 * Checks how raw device states become control values. A test queues states, which take effect only
 * when Frames runs the next frame, then reads the controls, the mouse totals or an action set.
 * Most tests call Seat first, because it plugs in the shared devices and waits until the manager
 * has paired them.
 */
using KZ.Input;

namespace Tests.game.input;

public class DeviceTests : InputTest
{
    [Fact]
    public void Queued_device_states_apply_in_order_and_invalid_values_do_no_harm()
    {
        Seat(1);
        var pad = Pads[0];
        // Bad numbers are put right as the state is applied. NaN becomes 0, a stick at 7 is cut to
        // 1, and both the infinite trigger and the one at -3 read 0.
        pad.Queue(new GamepadState { LeftStick = new Vector2(float.NaN, 7), LeftTrigger = float.PositiveInfinity, RightTrigger = -3 });
        Frames(1);
        Assert.Equal((new Vector2(0, 1), 0f, 0f), (pad.LeftStick.Vector, pad.LeftTrigger.Value, pad.RightTrigger.Value));
        // This pad was never plugged in, so its input must neither throw nor reach anyone.
        new Gamepad("stranger").Queue(new GamepadState().With(GamepadButton.South));

        pad.Queue(new GamepadState().With(GamepadButton.South));
        pad.Queue(default);
        Frames(1);
        var south = pad[GamepadButton.South];
        // Both queued states are applied within one frame. Pressed and Released are therefore true
        // together, while Held tells only the last state.
        Assert.Equal((true, true, false), (south.Pressed, south.Released, south.Held));
        Frames(1);
        Assert.Equal((false, false, true), (south.Pressed, south.Released, pad.AtRest));

        // Input queued before the pad was unplugged is void.
        pad.Queue(new GamepadState().With(GamepadButton.South));
        InputDevices.Pull(pad);
        InputDevices.Plug(pad);
        Frames(1);
        Assert.True(pad.AtRest);
    }

    [Fact]
    public void Mouse_motion_adds_up_for_one_frame()
    {
        Seat(0);
        // Position takes the last value, but motion and wheel are summed: (1, 2) and (3, 0) give
        // (4, 2), and two notches give 240.
        Mouse.Queue(new Vector2(10, 20), moved: new Vector2(1, 2), turned: new Vector2(0, Mouse.Notch));
        Mouse.Queue(new Vector2(13, 20), moved: new Vector2(3, 0), turned: new Vector2(0, Mouse.Notch));
        Frames(1);
        Assert.Equal((new Vector2(13, 20), new Vector2(4, 2), new Vector2(0, 240)), (Mouse.Position, Mouse.Motion, Mouse.Wheel));
        Assert.Equal(new Vector2(0, 240), Controls(0).UI.ScrollWheel.Vector);
        Frames(1);
        Assert.Equal((new Vector2(13, 20), Vector2.Zero, Vector2.Zero), (Mouse.Position, Mouse.Motion, Controls(0).UI.ScrollWheel.Vector));
    }

    [Fact]
    public void Touches_keep_their_slots()
    {
        var screen = new Touchscreen();
        InputDevices.Add(screen);
        screen.Queue(new Finger(7, Vector2.One), new Finger(8, Vector2.Zero));
        Frames(1);
        Assert.Equal((7, 8, 7), (screen.Touches[0].Id, screen.Touches[1].Id, screen.PrimaryTouch.Id));
        // Finger 7 is missing here and so counts as lifted, yet it keeps slot 0 for this frame.
        // Finger 8 stays in slot 1, and the new finger 9 takes slot 2 instead of the one being
        // freed.
        screen.Queue(new Finger(8, new Vector2(4, 4)));
        screen.Queue(new Finger(8, new Vector2(4, 5)), new Finger(9, Vector2.One));
        Frames(1);
        Assert.Equal((true, 7), (screen.Touches[0].Released, screen.Touches[0].Id));
        Assert.Equal((true, new Vector2(4, 5)), (screen.Touches[1].Held, screen.Touches[1].Position));
        Assert.Equal((true, 9), (screen.Touches[2].Pressed, screen.Touches[2].Id));
        // The primary touch does not pass to finger 8, although that one is still down.
        Assert.False(screen.PrimaryTouch.Held);
    }

    [Fact]
    public void The_any_button_callback_fires_once()
    {
        Seat(1);
        var told = new List<string>();
        InputDevices.OnNextPress(control => told.Add(control.Path));
        // The stick comes first but is no button, so F8 takes the callback. East arrives in the
        // same frame, when the callback is already used up.
        Pads[0].Queue(new GamepadState { LeftStick = Vector2.One });
        Keys.Queue(Key.F8);
        Hold(Pads[0], GamepadButton.East);
        Assert.Equal(["/Keyboard/f8"], told);
        Assert.Same(Pads[0], InputDevices.LastGamepad);
        Keys.Queue(Key.A);
        Frames(1);
        Assert.Equal((-1f, 0f), (InputDevices.Horizontal, InputDevices.Vertical));
    }

    [Fact]
    public void An_action_set_without_a_user_receives_every_device()
    {
        Seat(1);
        using var controls = new KerfuffleZooInputControls();
        controls.Enable();
        Hold(Pads[0], GamepadButton.South);
        Assert.True(controls.Player.Jump.Held);
        // Narrowing the devices releases Jump at once, with no frame in between, though South is
        // still down.
        controls.Devices = [Keys];
        Assert.False(controls.Player.Jump.Held);
        var late = InputDevices.Plug(new Gamepad("late"));
        // Null means every device again, including the pad plugged in while the set was limited to
        // the keyboard.
        controls.Devices = null;
        Hold(late, GamepadButton.West);
        Assert.True(controls.Player.Kick.Held);
        controls.BindingMask = "Keyboard";
        // Letting go first makes the next West a new press, so only the mask can keep Kick from
        // being held.
        Hold(late);
        Hold(late, GamepadButton.West);
        Assert.False(controls.Player.Kick.Held);
    }
}
