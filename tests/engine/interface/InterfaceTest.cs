using KZ.Content.Interface;

namespace Tests.engine.@interface;

/// <summary>Starts an engine with fonts, an event system and devices that a test steers.</summary>
public abstract class InterfaceTest : EngineTest
{
    protected readonly Mouse Mouse = new();
    protected readonly Keyboard Keyboard = new();
    protected Gamepad Pad = null!;

    protected InterfaceTest() => Prepare();

    protected static EventSystem System => EventSystem.Current!;

    /// <summary>The name of the selected object, or "".</summary>
    protected static string Selected => System.Selected.Live()?.Name ?? "";

    protected void Prepare()
    {
        InterfaceContent.Register();
        InputDevices.Add(Mouse);
        InputDevices.Add(Keyboard);
        Pad = InputDevices.Plug(new Gamepad("pad"));
    }

    protected static RectArea Page()
    {
        var events = new GameObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardModule>();
        var area = RectArea.Create("Canvas");
        area.GameObject.Add<Canvas>();
        area.GameObject.Add<HitTester>();
        return area;
    }

    /// <summary>A rectangle in the canvas by its lower left corner, with a picture that takes hits.</summary>
    protected static T Place<T>(Transform parent, string name, float x, float y, float width = 100, float height = 40) where T : Component, new()
    {
        var area = RectArea.Create(name, parent).Pin(Vector2.Zero, Vector2.Zero, new Vector2(x, y), new Vector2(width, height));
        area.GameObject.Add<Image>();
        return area.GameObject.Add<T>();
    }

    /// <summary>Presses a button of the pad and lets it go.</summary>
    protected void Push(GamepadButton button)
    {
        Pad.Queue(default(GamepadState).With(button));
        Frames(1);
        Pad.Queue(default);
        Frames(1);
    }

    /// <summary>Holds the mouse at a point for a frame.</summary>
    protected void Point(Vector2 at, MouseButtons held = MouseButtons.None, float notches = 0)
    {
        Mouse.Queue(at, held, default, new Vector2(0, notches * Mouse.Notch));
        Frames(1);
    }

    protected void Click(Vector2 at, MouseButtons button = MouseButtons.Left)
    {
        Point(at);
        Point(at, button);
        Point(at);
    }

    /// <summary>The middle of an object on the screen.</summary>
    protected static Vector2 Middle(Component thing)
    {
        var at = thing.Area!.PointToWorld(new Vector3(thing.Area.Rect.Centre, 0));
        return new Vector2(at.X, at.Y);
    }

    /// <summary>Presses keys and lets them go.</summary>
    protected void Type(params Key[] keys)
    {
        Keyboard.Queue(keys);
        Frames(1);
        Keyboard.Queue();
        Frames(1);
    }
}
