namespace Tests;

/// <summary>A mouse, a keyboard and a pad that a test steers; each gesture runs the frames that it takes.</summary>
public sealed class Hands
{
    public Hands()
    {
        InputDevices.Add(Mouse);
        InputDevices.Add(Keyboard);
        Pad = InputDevices.Plug(new Gamepad("pad"));
    }

    public Mouse Mouse { get; } = new();
    public Keyboard Keyboard { get; } = new();
    public Gamepad Pad { get; }

    /// <summary>Presses a button of a pad, the own one unless given, and lets it go.</summary>
    public void Push(GamepadButton button, Gamepad? pad = null)
    {
        (pad ?? Pad).Queue(default(GamepadState).With(button));
        Frame();
        (pad ?? Pad).Queue(default);
        Frame();
    }

    /// <summary>Presses keys and lets them go.</summary>
    public void Type(params Key[] keys)
    {
        Keyboard.Queue(keys);
        Frame();
        Keyboard.Queue();
        Frame();
    }

    /// <summary>Holds the mouse at a point for a frame.</summary>
    public void Point(Vector2 at, MouseButtons held = MouseButtons.None, float notches = 0)
    {
        Mouse.Queue(at, held, default, new Vector2(0, notches * Mouse.Notch));
        Frame();
    }

    public void Click(Vector2 at, MouseButtons button = MouseButtons.Left)
    {
        Point(at);
        Point(at, button);
        Point(at);
    }

    public void Click(Component thing, MouseButtons button = MouseButtons.Left) => Click(OnScreen(thing).Centre, button);

    /// <summary>The pixels that an object of a canvas covers, or a part of it in its own space.</summary>
    public static Rect OnScreen(Component thing, Rect? part = null)
    {
        var area = thing.Area!;
        var rect = part ?? area.Rect;
        var (a, b) = (Pixel(rect.Min), Pixel(rect.Max));
        return new Rect(Vector2.Min(a, b), Vector2.Abs(b - a));

        Vector2 Pixel(Vector2 local)
        {
            var world = area.PointToWorld(new Vector3(local, 0));
            return (area.Canvas!.Eye.Live() is { } eye ? eye.WorldToScreen(world) : world).AsVector2();
        }
    }

    static void Frame() => Engine.Frame(1 / 60.0);
}
