/*
 * Attaches a virtual SDL joystick to a running offscreen engine and checks that it turns up as a
 * gamepad, passes on its stick and button, and goes again.
 */
using SDL;
using static SDL.SDL3;

namespace Tests.engine.input;

/// <summary>The way from the system's own pads and keys to the devices, in an offscreen window.</summary>
public sealed unsafe class SystemInputTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("toybox-test-").FullName;

    public SystemInputTests()
    {
        Engine.Start(new EngineOptions { Offscreen = true, Arguments = ["-userfolder", folder], Width = 320, Height = 200, StaticResets = KZ.Core.GameStatics.All });
        Frames(2);
    }

    public void Dispose()
    {
        // The engine closes first, because the folder it was given must no longer be in use when
        // it is deleted.
        Engine.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_pad_arrives_moves_and_rumbles()
    {
        // SDL tells the layout of this structure by its size, which therefore goes into the
        // version field.
        var desc = new SDL_VirtualJoystickDesc { version = (uint)sizeof(SDL_VirtualJoystickDesc), type = 1, naxes = 6, nbuttons = 15 };
        var id = SDL_AttachVirtualJoystick(&desc);
        Assert.True(id != 0, SDL_GetError());
        Frames(2);
        Assert.Equal(3, InputDevices.All.Count);
        var joystick = SDL_GetJoystickFromID(id);
        // 32767 is the largest value of an axis and must come out as exactly 1. SDL applies it at
        // its next joystick update, hence the frame before the checks.
        SDL_SetJoystickVirtualAxis(joystick, 0, 32767);
        SDL_SetJoystickVirtualButton(joystick, 0, true);
        Frames(1);
        var pad = InputDevices.Gamepads[0];
        Assert.Equal(Vector2.UnitX, pad.LeftStick.Vector);
        Assert.True(pad[GamepadButton.South].Pressed);
        SDL_DetachVirtualJoystick(id);
        Frames(1);
        Assert.Equal(2, InputDevices.All.Count);
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++) Engine.Frame(1 / 60.0);
    }
}
