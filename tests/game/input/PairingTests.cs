/*
 * Covers which user each device belongs to, from the first pairing through unplugging, returning,
 * moving and late joining. Devices come from InputDevices, while the manager hands them to users
 * over several frames, so tests run frames until it reports that it has finished. Detection of any
 * input and rumble, which also go by user, are tested here too.
 */
using KZ.Input;

namespace Tests.game.input;

public class PairingTests : InputTest
{
    /// <summary>
    /// Each number is the user of the device at the same place, and -1 means unpaired. A further
    /// keyboard joins user 0 if that user already has keyboard and mouse, but two keyboards without
    /// a mouse get a user each.
    /// </summary>
    [Theory]
    [InlineData("Keyboard Mouse Gamepad Gamepad", "0 0 1 2")]
    [InlineData("Mouse Keyboard Gamepad", "0 0 1")]
    [InlineData("Keyboard Mouse Gamepad Keyboard", "0 0 1 0")]
    [InlineData("Keyboard Keyboard Gamepad", "0 1 2")]
    [InlineData("Gamepad Touchscreen Joystick", "0 -1 1")]
    public void Keyboard_and_mouse_share_a_player_and_each_pad_gets_its_own(string devices, string users)
    {
        foreach (var name in devices.Split(' ')) InputDevices.Add(Make(name));
        Manager = new GameObject("input").Add<EngineInputSystemManager>();
        var frames = 0;
        for (; !Manager.HasFinishedPostAsyncLoadingActivation(); frames++) Frames(1);
        Assert.Equal(users, string.Join(' ', InputDevices.All.Select(Manager.GetUserIndexWithSpecificDevice)));
        // Pairing handles one device per frame and needs one more to finish. Four paired devices
        // take 5 frames; the touchscreen gets no user and costs none.
        Assert.Equal(InputDevices.All.Count(static device => device.User is not null) + 1, frames);
    }

    [Fact]
    public void A_second_pairing_leaves_paired_devices_with_their_players()
    {
        Seat(2);
        Manager.BeginPostAsyncLoadingActivation();
        while (!Manager.HasFinishedPostAsyncLoadingActivation()) Frames(1);
        Assert.Equal([0, 0, 1, 2], InputDevices.All.Select(Manager.GetUserIndexWithSpecificDevice));
    }

    [Fact]
    public void A_device_that_leaves_during_the_first_pairing_is_passed_over()
    {
        InputDevices.Add(Keys);
        var pads = new[] { InputDevices.Plug(new Gamepad()), InputDevices.Plug(new Gamepad()) };
        Manager = new GameObject("input").Add<EngineInputSystemManager>();
        Frames(1);
        // The pad leaves while pairing is still under way and before its turn. The other pad then
        // gets user 1, so no number is wasted on the missing one.
        InputDevices.Pull(pads[0]);
        Frames(3);
        Assert.Equal((1, -1), (Manager.GetUserIndexWithSpecificDevice(pads[1]), Manager.GetUserIndexWithSpecificDevice(pads[0])));
    }

    [Fact]
    public void A_new_pad_joins_with_its_first_press_and_takes_the_place_of_one_that_is_away()
    {
        Seat(2);
        // The pad already belongs to user 1, so adding it again must change nothing: users 0 to 2
        // are taken and 3 is the next free number.
        Manager.AddDevice(Pads[0], 1, false);
        Assert.Equal((3, 3), (Manager.FirstInputlessUser(false), Manager.FirstInputlessUser(true)));
        InputDevices.Pull(Pads[1]);
        // With false, user 2 counts as free because its pad is away. With true, that place is kept
        // and the answer stays 3.
        Assert.Equal((2, 3), (Manager.FirstInputlessUser(false), Manager.FirstInputlessUser(true)));

        var spare = InputDevices.Plug(new Gamepad { Description = new DeviceDescription { Product = "Another" } });
        Frames(1);
        // Being plugged in is not enough. A pad of another model waits among the unpaired until a
        // button is pressed.
        Assert.Null(spare.User);
        Assert.Equal([spare], InputDevices.Unpaired);
        Hold(spare, GamepadButton.South);
        // The press that brings the pad in is not swallowed but already performs Jump in the same
        // frame.
        Assert.True(Controls(2).Player.Jump.PerformedNow);
        Assert.Same(spare, Manager.GetLastDetectedInputDevice());
        Assert.Equal(2, Manager.GetLastDetectedInputUserIndex());

        InputDevices.Plug(Pads[1]);
        // The returning pad goes back to its user although another took its place, and from then
        // on both steer that player.
        Assert.Equal([spare, Pads[1]], Manager.GetUser(2).Devices);
        Hold(Pads[1], GamepadButton.West);
        Assert.True(Controls(2).Player.Kick.PerformedNow);
    }

    // Letters are serial numbers, digits are ports. The users are those of the pads that come back, in their order.
    [Theory]
    [InlineData("A B", "B A", "2 1")]
    [InlineData("A B", "C A", "-1 1")]
    [InlineData("1 2", "1 2", "1 2")]
    [InlineData("1 2", "3 1", "2 1")]
    [InlineData("- -", "- -", "2 1")]
    public void Returning_pads_are_known_by_serial_number_then_port_then_model(string before, string after, string users)
    {
        // A pad with an unknown serial number stays out, as C does. An unknown port does not rule
        // a pad out: 3 still gets user 2 by its model. Pads that are all alike get user 2 first,
        // then user 1.
        Seat(2, i => Describe(before.Split(' ')[i]));
        foreach (var pad in Pads) InputDevices.Pull(pad);
        // The query runs only while the string is joined, so each pad is plugged in and its user
        // read before the next one comes. Going through it twice would plug in more pads.
        var back = after.Split(' ').Select(static mark => InputDevices.Plug(new Gamepad { Description = Describe(mark) }));
        Assert.Equal(users, string.Join(' ', back.Select(static pad => pad.User?.Id ?? -1)));

        // A dash is neither letter nor digit and leaves both fields empty, so only the product
        // name can match.
        static DeviceDescription Describe(string mark) =>
            new() { Product = "Pad", Serial = char.IsLetter(mark[0]) ? mark : "", Port = char.IsDigit(mark[0]) ? mark : "" };
    }

    [Fact]
    public void Adding_a_device_creates_missing_users_and_raises_one_event()
    {
        Seat(0);
        var told = new List<InputUser>();
        Manager.OnNewUserDelegate += told.Add;
        var pads = new[] { InputDevices.Plug(new Gamepad()), InputDevices.Plug(new Gamepad()) };
        // Only user 0 exists so far. Asking for user 3 creates those in between as well, but the
        // event tells of user 3 alone. Adding to user 1 afterwards raises nothing.
        Manager.AddDevice(pads[0], 3, false);
        Manager.AddDevice(pads[1], 1, false);
        Assert.Equal([Manager.GetUser(3)], told);
        // The index counts users that own such a device, in order of their numbers: user 1 is 0
        // and user 3 is 1. An index beyond the last yields InputUser.None.
        Assert.Equal([0, 1], new[] { 1, 3 }.Select(user => Manager.GetUserDeviceTypeIndex(Manager.GetUser(user), "Gamepad")));
        Assert.Same(Manager.GetUser(3), Manager.FindUserWithDeviceTypeIndex("Gamepad", 1));
        Assert.Same(InputUser.None, Manager.FindUserWithDeviceTypeIndex("Gamepad", 2));
        Assert.False(Manager.GetUser(4).Valid);
        Assert.Equal(2, Complaints.Count());
    }

    [Fact]
    public void Players_exchange_their_devices()
    {
        Seat(1);
        Assert.True(Manager.MoveDevices(0, 1));
        Assert.Equal([Pads[0]], Manager.GetUser(0).Devices);
        Assert.Equal([Keys, Mouse], Manager.GetUser(1).Devices);
        // User 3 does not exist yet and is created to receive the pad. It has nothing to give in
        // return, so user 0 ends up empty.
        Assert.True(Manager.MoveDevices(0, 3));
        Assert.Equal([0, 2, 0, 1], Enumerable.Range(0, 4).Select(user => Manager.GetUser(user).Devices.Count));
    }

    [Fact]
    public void Any_input_is_detected_only_in_the_frame_in_which_it_begins()
    {
        Seat(1);
        var told = "";
        Pads[0].Queue(new GamepadState().With(GamepadButton.North));
        Pads[0].Queue(default);
        Follow(3);
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0.6f, 0.2f) });
        Follow(2);
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0.6f, 0.5f) });
        Follow(3);
        // Of eight frames, the first has the tap and the sixth the stick. At (0.6, 0.2) the
        // stick's length is 0.63 and does not count; at (0.6, 0.5) it is 0.78 and does.
        Assert.Equal("x......".Insert(5, "x"), told);
        // Asked for one user, the answer stays true while the stick is held over, two frames after
        // the input began.
        Assert.True(Manager.AnyInputDetectedFromUser(Manager.GetUser(1)));
        Assert.False(Manager.AnyInputDetectedFromUser(Manager.GetUser(0)));

        void Follow(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Frames(1);
                told += Manager.AnyInputDetected() ? 'x' : '.';
            }
        }
    }

    [Fact]
    public void Rumble_ends_by_the_game_clock_and_with_its_switch()
    {
        Seat(1);
        var user = Manager.GetUser(1);
        Manager.SetVibration(user, 0.3f, 0.7f, 0.2f);
        // Nine frames make 0.18 seconds, short of the 0.2 asked for. Two more make 0.22, and the
        // motors must have stopped.
        Frames(9, 0.02);
        Assert.Equal(new Vector2(0.3f, 0.7f), Pads[0].Motors);
        Frames(2, 0.02);
        Assert.Equal(Vector2.Zero, Pads[0].Motors);

        Manager.SetVibration(user, 1, 1, 9);
        Manager.SetVibrationEnabled(false, true);
        // A request made while rumble is off is dropped. Switching it on again gives 0.5 and 1 of
        // its own, not the 1 and 1 asked for here.
        Manager.SetVibration(user, 1, 1, 9);
        Assert.Equal(Vector2.Zero, Pads[0].Motors);
        Manager.SetVibrationEnabled(true, true);
        Assert.Equal(new Vector2(0.5f, 1), Pads[0].Motors);
    }

    static InputDevice Make(string name) => name switch
    {
        "Keyboard" => new Keyboard(),
        "Mouse" => new Mouse(),
        "Touchscreen" => new Touchscreen(),
        "Joystick" => new Joystick(),
        _ => new Gamepad(),
    };
}
