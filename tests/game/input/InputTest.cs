/*
 * Gives the input tests their fake devices and a manager that has paired them. A test calls Seat
 * once, then queues states on the devices and runs frames, or uses Hold to do both for a pad.
 * Controls reads the actions of one user.
 */
using KZ.Input;

namespace Tests.game.input;

/// <summary>Players at fake devices: keyboard and mouse for user 0, then the pads.</summary>
public abstract class InputTest : EngineTest
{
    protected Keyboard Keys { get; } = new();
    protected Mouse Mouse { get; } = new();
    protected List<Gamepad> Pads { get; } = [];
    protected EngineInputSystemManager Manager { get; set; } = null!;

    /// <summary>Plugs everything in and lets the manager pair it.</summary>
    protected void Seat(int pads, Func<int, DeviceDescription>? described = null)
    {
        // The order decides the users: keyboard and mouse share user 0, and Pads[i] goes to user i
        // + 1. Pairing takes several frames, hence the wait at the end.
        InputDevices.Add(Keys);
        InputDevices.Add(Mouse);
        for (var i = 0; i < pads; i++)
            Pads.Add(InputDevices.Plug(new Gamepad { Description = described?.Invoke(i) ?? new DeviceDescription { Product = "Pad" } }));
        Manager = new GameObject("input").Add<EngineInputSystemManager>();
        while (!Manager.HasFinishedPostAsyncLoadingActivation()) Frames(1);
    }

    protected KerfuffleZooInputControls Controls(int user) => (KerfuffleZooInputControls)Manager.GetUser(user).Actions!;

    protected static void Hold(Gamepad pad, params GamepadButton[] buttons)
    {
        // Starting from an empty state lets go of every button not named and centres the sticks.
        // Without buttons the call is a plain release.
        var state = new GamepadState();
        foreach (var button in buttons) state = state.With(button);
        pad.Queue(state);
        Frames(1);
    }
}
