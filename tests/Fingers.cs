using SDL;
using static SDL.SDL3;

namespace Tests;

/// <summary>Ten fingers that a test moves; each gesture runs the frames that it takes. With a window they come as the system's own events.</summary>
public sealed unsafe class Fingers
{
    readonly Dictionary<int, Vector2> down = [];

    /// <summary>The frames of the gestures; at 30 a second the game is as slow as on a weak phone.</summary>
    public double FrameLength { get; init; } = 1 / 60.0;

    /// <summary>Puts a finger down or moves it.</summary>
    public void Down(Vector2 at, int finger = 0)
    {
        Put(finger, at);
        Engine.Frame(FrameLength);
    }

    public void Up(int finger = 0)
    {
        Put(finger, null);
        Engine.Frame(FrameLength);
    }

    public void Tap(Vector2 at, int finger = 0)
    {
        Down(at, finger);
        Up(finger);
    }

    public void Tap(Component thing, int finger = 0) => Tap(Hands.OnScreen(thing).Centre, finger);

    /// <summary>Draws a finger from one point to another, and lifts it there.</summary>
    public void Drag(Vector2 from, Vector2 to, int finger = 0)
    {
        Down(from, finger);
        for (var i = 1; i <= 10; i++) Down(Vector2.Lerp(from, to, i / 10f), finger);
        Up(finger);
    }

    /// <summary>Has a finger at a point, or lifted, from the next frame on.</summary>
    public void Put(int finger, Vector2? at)
    {
        var held = down.TryGetValue(finger, out var was);
        if (at is null && !held || at == was && held) return;
        if (at is null) down.Remove(finger);
        else down[finger] = at.Value;
        if (!Application.CanDraw)
        {
            if (InputDevices.Touchscreen is null) InputDevices.Add(new Touchscreen());
            InputDevices.Touchscreen!.Queue([.. down.Select(static held => new Finger(held.Key + 1, held.Value))]);
            return;
        }
        var share = (at ?? was) / ScreenArea.Size;
        var type = at is null ? SDL_EventType.SDL_EVENT_FINGER_UP : held ? SDL_EventType.SDL_EVENT_FINGER_MOTION : SDL_EventType.SDL_EVENT_FINGER_DOWN;
        var e = new SDL_Event { tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)(finger + 1), x = share.X, y = 1 - share.Y } };
        SDL_PushEvent(&e);
    }
}
