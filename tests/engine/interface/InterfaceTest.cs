using KZ.Content.Interface;

namespace Tests.engine.@interface;

/// <summary>Starts an engine with fonts, an event system and devices that a test steers.</summary>
public abstract class InterfaceTest : EngineTest
{
    Hands hands = null!;

    protected InterfaceTest() => Prepare();

    protected Mouse Mouse => hands.Mouse;
    protected Keyboard Keyboard => hands.Keyboard;
    protected Gamepad Pad => hands.Pad;

    protected static EventSystem System => EventSystem.Current!;

    /// <summary>The name of the selected object, or "".</summary>
    protected static string Selected => System.Selected.Live()?.Name ?? "";

    protected void Prepare()
    {
        InterfaceContent.Register();
        hands = new Hands();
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

    protected void Push(GamepadButton button) => hands.Push(button);
    protected void Type(params Key[] keys) => hands.Type(keys);
    protected void Point(Vector2 at, MouseButtons held = MouseButtons.None, float notches = 0) => hands.Point(at, held, notches);
    protected void Click(Vector2 at, MouseButtons button = MouseButtons.Left) => hands.Click(at, button);

    /// <summary>The middle of an object on the screen.</summary>
    protected static Vector2 Middle(Component thing) => Hands.OnScreen(thing).Centre;
}
