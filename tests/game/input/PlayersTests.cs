/*
 * Seats eight pads beside the keyboard and checks that each reaches only its own user, also after
 * one is unplugged and returns. The tests collect what callbacks tell in a list and compare it
 * with the whole expected sequence, so order and number of calls matter as well.
 */
namespace Tests.game.input;

public class PlayersTests : InputTest
{
    [Fact]
    public void Each_of_eight_pads_steers_its_own_player()
    {
        Seat(8);
        var jumps = new List<int>();
        for (var user = 0; user <= 8; user++)
        {
            // The callback needs a copy of its own. The loop variable is shared by all passes and
            // would read 9 by the time anyone jumps.
            var number = user;
            Controls(user).Player.Jump.Performed += _ => jumps.Add(number);
        }
        // Adding a pad for user 10 also creates user 9, who has no device and must stay still at
        // the end.
        Manager.AddDevice(new Gamepad("away"), 10, false);

        // Every pad gets its own deflection, so a mix-up shows: Pads[2] sends (0.3, -0.3), which
        // only user 3 may read. User 0 stays at zero.
        for (var i = 0; i < 8; i++) Pads[i].Queue(new GamepadState { LeftStick = new Vector2(0.1f * (i + 1), -0.1f * (i + 1)) });
        Frames(1);
        Assert.Equal(new Vector2[9].Select((_, i) => new Vector2(0.1f * i, -0.1f * i)),
            Enumerable.Range(0, 9).Select(user => new Vector2(Controls(user).Player.MoveHorizontal.Value, Controls(user).Player.MoveVertical.Value)));

        foreach (var pad in Pads) Hold(pad, GamepadButton.South);
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], jumps);
        Keys.Queue(Key.Space);
        Frames(1);
        Assert.Equal(0, jumps[^1]);
        Assert.False(Controls(9).Player.Jump.Held);
    }

    [Fact]
    public void An_unplugged_pad_releases_its_buttons_and_reconnects_to_its_player()
    {
        Seat(8);
        var told = new List<string>();
        Manager.OnControllerDisconnectedDelegate += (ref InputDevice device, int user) => told.Add($"out {device.Name} {user} {device.Present}");
        Manager.OnControllerReconnectedDelegate += (ref InputDevice device, int user) => told.Add($"in {device.Name} {user} {device.User!.Devices.Count}");
        foreach (var pad in Pads) pad.Queue(new GamepadState { LeftStick = Vector2.UnitX }.With(GamepadButton.South));
        Frames(1);

        var pulled = Pads[3];
        Controls(4).Player.Jump.Performed += context => told.Add($"{context.Interaction}");
        // South is let go first so that the next Hold performs Jump anew. The state queued after
        // it only brings back the stick and performs nothing, as South stays down.
        Hold(pulled);
        Hold(pulled, GamepadButton.South);
        pulled.Queue(new GamepadState { LeftStick = Vector2.UnitX }.With(GamepadButton.South));
        Frames(1);
        pulled.Rumble(1, 1);
        InputDevices.Pull(pulled);
        // No frame runs between Pull and these checks, so unplugging itself must release the
        // button and the stick of user 4.
        Assert.Equal(Enumerable.Range(1, 8).Select(static user => user != 4), Enumerable.Range(1, 8).Select(user => Controls(user).Player.Jump.Held));
        Assert.Equal(Enumerable.Range(1, 8).Select(static user => user == 4 ? 0f : 1), Enumerable.Range(1, 8).Select(user => Controls(user).Player.MoveHorizontal.Value));

        // A new pad with the same description is recognised, and Plug hands back the old object.
        // Its rumble from before is gone.
        Assert.Same(pulled, InputDevices.Plug(new Gamepad { Description = pulled.Description }));
        Assert.Equal(Vector2.Zero, pulled.Motors);
        Hold(pulled, GamepadButton.South);
        Assert.True(Controls(4).Player.Jump.PerformedNow);
        Assert.Equal(9, Manager.GetNumUsers());
        // The pad is already absent when its leaving is told, and already back among its user's
        // devices when its return is told.
        Assert.Equal(["Press", $"out {pulled.Name} 4 False", $"in {pulled.Name} 4 1", "Press"], told);
    }
}
