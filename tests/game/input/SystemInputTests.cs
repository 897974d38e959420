/*
 * Drives the engine with SDL's own virtual pads and pushed events, so the whole path from system
 * to player is tested. Attach and Press work the pad, Push queues an event, and Frames lets the
 * engine take in what has come. Rumble travels the other way: SDL calls Rumble, which leaves the
 * strengths in motors.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KZ.Input;
using SDL;
using static SDL.SDL3;

namespace Tests.game.input;

/// <summary>The whole way from the system's pads and keys to the players, in an offscreen window.</summary>
public sealed unsafe class SystemInputTests() : EngineTest(new EngineOptions { Offscreen = true, Width = 320, Height = 200 })
{
    // Static because the native callback has no test instance to write to.
    static (ushort Low, ushort High) motors;

    [Fact]
    public void A_pad_joins_steers_rumbles_and_finds_back_to_its_player()
    {
        var manager = new GameObject("input").Add<EngineInputSystemManager>();
        Frames(5);
        Assert.Equal(["Keyboard", "Mouse"], InputDevices.All.Select(static device => device.Name));

        var pad = Attach();
        Frames(2);
        // The pad is known by now but has not been pressed, so user 0 is still the only one.
        Assert.Equal(1, manager.GetNumUsers());
        Press(pad, true);
        Frames(1);
        var player = ((KerfuffleZooInputControls)manager.GetUser(1).Actions!).Player;
        Assert.True(player.Jump.PerformedNow);
        SDL_SetJoystickVirtualAxis(SDL_GetJoystickFromID(pad), 1, short.MinValue);
        Frames(1);
        // SDL counts the axis downwards, so its lowest value is full up and reads 1.
        Assert.Equal((0f, 1f), (player.MoveHorizontal.Value, player.MoveVertical.Value));
        // 6000 of 32767 is about 0.18, small enough to be treated as a stick at rest.
        SDL_SetJoystickVirtualAxis(SDL_GetJoystickFromID(pad), 1, 6000);
        Frames(1);
        Assert.Equal(0, player.MoveVertical.Value);

        // A tap between two frames is not lost.
        Press(pad, false);
        // Makes SDL notice the release before the button goes down again. Without it the button
        // would end as it began and no tap would be seen.
        SDL_UpdateJoysticks();
        Press(pad, true);
        Frames(1);
        Assert.True(player.Jump.PerformedNow && player.Jump.Held);

        manager.SetVibration(manager.GetUser(1), 0.5f, 1, 0.2f);
        // Eleven frames are 0.183 seconds, so the rumble of 0.2 still runs; thirteen are 0.217.
        // Half strength is 65535 / 2, cut to 32767.
        Frames(11);
        Assert.Equal((32767, ushort.MaxValue), motors);
        Frames(2);
        Assert.Equal((0, 0), motors);

        SDL_DetachVirtualJoystick(pad);
        Frames(1);
        Assert.False(player.Jump.Held);
        var again = Attach();
        Frames(2);
        Press(again, true);
        Frames(1);
        // SDL gives the returning pad a new ID, so it must be recognised by its description. The
        // number of users stays at two.
        Assert.NotEqual(pad, again);
        Assert.True(player.Jump.PerformedNow);
        Assert.Equal(2, manager.GetNumUsers());
        SDL_DetachVirtualJoystick(again);
    }

    [Fact]
    public void Keys_text_mouse_and_fingers_arrive_and_end_with_the_focus()
    {
        Frames(1);
        var typed = "";
        TextEntry.Stroke += stroke => typed += stroke.Text;
        TextEntry.Begin();
        Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_F5, down = true } });
        // The event carries only a pointer and is read later, in Frames. That works after the
        // fixed block because a UTF-8 literal is constant data that does not move.
        fixed (byte* text = "ñ"u8) Push(new SDL_Event { text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text } });
        Push(new SDL_Event { button = new SDL_MouseButtonEvent { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 3, down = true, x = 20, y = 50 } });
        Push(new SDL_Event { tfinger = new SDL_TouchFingerEvent { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)77, x = 0.5f, y = 0.25f } });
        Frames(1);
        Assert.Equal("ñ", typed);
        Assert.True(InputDevices.Keyboard![Key.F5].Pressed);
        Assert.Equal((new Vector2(20, 150), true), (InputDevices.Mouse!.Position, InputDevices.Mouse.RightButton.Held));
        // Finger positions come as fractions of the window, from the top: 0.5 × 320 = 160 and (1 -
        // 0.25) × 200 = 150.
        Assert.Equal((new Vector2(160, 150), true), (InputDevices.Touchscreen!.PrimaryTouch.Position, InputDevices.Touchscreen.PrimaryTouch.Pressed));

        Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Frames(1);
        // No key, button or finger was let go by an event, so only the loss of focus can have
        // brought the devices to rest.
        Assert.All(InputDevices.All, static device => Assert.True(device.AtRest));
    }

    static SDL_JoystickID Attach()
    {
        var description = new SDL_VirtualJoystickDesc { version = (uint)sizeof(SDL_VirtualJoystickDesc), type = 1, naxes = 6, nbuttons = 15, Rumble = &Rumble };
        return SDL_AttachVirtualJoystick(&description);
    }

    // SDL finds a joystick by ID only once it has been opened, so frames must run between Attach
    // and the first Press.
    static void Press(SDL_JoystickID pad, bool down) => SDL_SetJoystickVirtualButton(SDL_GetJoystickFromID(pad), 0, down);

    static void Push(SDL_Event e) => SDL_PushEvent(&e);

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++) Engine.Frame(1 / 60.0);
    }

    // SDL calls this through a plain C function pointer, hence the attribute and the calling
    // convention. Returning true reports that the rumble was accepted.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Rumble(nint data, ushort low, ushort high)
    {
        motors = (low, high);
        return true;
    }
}
