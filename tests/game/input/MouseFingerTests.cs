/*
 * Sends mouse events through SDL's queue to an engine started with -mobile and looks at the
 * touches that come out. Press and Move build the events, Send pushes one and runs a frame, and
 * Down lists where fingers rest.
 */
using SDL;
using static SDL.SDL3;

namespace Tests.game.input;

/// <summary>On a phone's screen in a window, the mouse stands in for two fingers.</summary>
public sealed unsafe class MouseFingerTests() : EngineTest(new EngineOptions { Offscreen = true, Width = 320, Height = 200, Arguments = ["-mobile"] })
{
    // Sorting by X makes the comparison independent of the slots the fingers take.
    static IEnumerable<Vector2> Down => InputDevices.Touchscreen!.Touches.Where(static touch => touch.Held).Select(static touch => touch.Position).OrderBy(static at => at.X);

    static void Press(int button, bool down, float x)
    {
        var type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        Send(new SDL_Event { button = new SDL_MouseButtonEvent { type = type, button = (byte)button, down = down, x = x, y = 50 } });
    }

    static void Move(float x) => Send(new SDL_Event { motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x, y = 50 } });

    static void Send(SDL_Event e)
    {
        SDL_PushEvent(&e);
        Frames(1);
        // Checked after every event: the buttons must show up as fingers only, never as mouse
        // buttons too.
        Assert.False(InputDevices.Mouse!.LeftButton.Held || InputDevices.Mouse.RightButton.Held);
    }

    [Fact]
    public void The_left_button_is_a_finger_and_that_of_the_right_stays_until_the_next_click()
    {
        Assert.NotNull(InputDevices.Touchscreen);
        Press(3, true, 10);
        Move(30);
        Press(3, false, 30);
        Move(90);
        Press(1, true, 90);
        Move(100);
        // The right finger was dragged from 10 to 30 and stayed there on release, so the move to
        // 90 left it alone. Y is measured from the bottom: 200 - 50 = 150.
        Assert.Equal([new(30, 150), new(100, 150)], Down);
        Press(1, false, 100);
        Assert.Equal([new(30, 150)], Down);
        // A second right click takes the resting finger away and leaves none behind.
        Press(3, true, 100);
        Press(3, false, 100);
        Assert.Empty(Down);

        Press(3, true, 10);
        Press(3, false, 10);
        Send(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        Assert.Empty(Down);
    }
}
