/*
 * Lays a developer window over a button that fills the canvas and counts which of the two gets
 * each click. Hold queues one state of the mouse and runs two frames; Click is made of three
 * Holds: arrive, press, let go. The mouse counts y from the bottom and the window from the top, so
 * in a picture 200 high the mouse's y 150 is the window's y 50.
 */
using Tests.engine.graphics;
using KZ.Content.Interface;

namespace Tests.engine.@interface;

public sealed class DeveloperGuiTests : PictureTest
{
    public DeveloperGuiTests() : base(300, 200) { }

    [Fact]
    public void A_developer_window_keeps_its_clicks_from_the_menu_below()
    {
        InterfaceContent.Register();
        var mouse = InputDevices.Mouse ?? new Mouse();
        InputDevices.Add(mouse);
        var events = new GameObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardModule>();
        var canvas = RectArea.Create("Canvas");
        canvas.GameObject.Add<Canvas>();
        canvas.GameObject.Add<HitTester>();
        var below = RectArea.Create("Below", canvas).Stretch();
        below.GameObject.Add<Image>();
        var (clicks, presses) = (0, 0);
        below.GameObject.Add<Button>().Clicked.Add(() => clicks++);

        Click(150, 100);
        Assert.Equal((1, 0), (clicks, presses));

        var place = new Rect(50, 40, 200, 120);
        // Window returns the rectangle after dragging, and storing it in place carries the move
        // into the next frame.
        void Window() => place = DeveloperGui.Window(7, "Tools", place, () =>
        {
            if (DeveloperGui.Button("Press", 180, 80)) presses++;
        });
        DeveloperGui.Drawing += Window;
        // The window must have been drawn once before the mouse can meet it.
        Draw();
        // Dragged by its title; pixels count from the upper left there.
        Hold(150, 150);
        Hold(150, 150, MouseButtons.Left);
        // Twenty to the right and ten down on the screen, so the corner goes from (50, 40) to (70,
        // 50).
        Hold(170, 140, MouseButtons.Left);
        Hold(170, 140);
        Assert.Equal((70, 50), (place.X, place.Y));
        Click(160, 100);
        Assert.Equal((1, 1), (clicks, presses));
        // Outside the window, so the button below gets the click again.
        Click(10, 10);
        Assert.Equal((2, 1), (clicks, presses));

        // Both conversions of the local function give equal delegates, so this removes the one
        // added above.
        DeveloperGui.Drawing -= Window;
        Draw();
        Click(160, 100);
        Assert.Equal((3, 1), (clicks, presses));
        Assert.Empty(Complaints);

        void Hold(float x, float y, MouseButtons held = MouseButtons.None)
        {
            mouse.Queue(new Vector2(x, y), held);
            Engine.Frame(0.02);
            Engine.Frame(0.02);
        }

        void Click(float x, float y)
        {
            Hold(x, y);
            Hold(x, y, MouseButtons.Left);
            Hold(x, y);
        }
    }
}
