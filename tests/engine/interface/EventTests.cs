/*
 * Drives a page of controls with a gamepad, a mouse and fingers and checks which object hears
 * which event, in what order, and what ends up selected or clicked. Listen hangs a handler on an
 * object that adds a line to a shared list. Heard compares that list with the expected lines and
 * empties it, so each call covers what came since the one before. Where a test counts clicks, it
 * does so apart from the events, because an event may arrive without causing a click.
 */
namespace Tests.engine.@interface;

/// <summary>The receivers of interface events, their order, and whether an event counts as used.</summary>
public sealed class EventTests : InterfaceTest
{
    readonly List<string> heard = [];

    /// <summary>Writes down the kinds that reach an object, after letting somebody act on them.</summary>
    void Listen(Component thing, EventKind[] kinds, Action<EventKind, InterfaceEvent>? act = null)
    {
        foreach (var kind in kinds)
            EventTrigger.On(thing.GameObject).Add(kind, e =>
            {
                // Goes before the line is written, so the line shows the state of Used that the
                // action leaves, and whatever the action sets off at once is written first.
                act?.Invoke(kind, e);
                heard.Add($"{thing.GameObject.Name} {kind}{(e.Used ? " used" : "")}");
            });
    }

    void Heard(params string[] expected)
    {
        Assert.Equal(expected, heard);
        heard.Clear();
    }

    static readonly EventKind[] Steering = [EventKind.Move, EventKind.Submit, EventKind.Cancel, EventKind.Select, EventKind.Deselect];
    static readonly EventKind[] Pointing = [EventKind.PointerEnter, EventKind.PointerExit, EventKind.PointerDown, EventKind.PointerUp, EventKind.PointerClick];
    static readonly EventKind[] Dragging = [EventKind.DragPossible, EventKind.Drag, EventKind.EndDrag, EventKind.Drop];

    [Fact]
    public void Moves_and_submits_reach_the_selected_object_and_count_as_used()
    {
        var page = Page();
        var upper = Place<Button>(page, "Upper", 100, 200);
        var lower = Place<Button>(page, "Lower", 100, 100);
        var clicks = 0;
        upper.Clicked.Add(() => clicks++);
        Listen(upper, Steering);
        Listen(lower, Steering);
        upper.Select();
        Heard("Upper Select");

        Push(GamepadButton.DpadDown);
        // The button changes the selection while it handles the move, so both selection events are
        // written before the move that caused them.
        Heard("Upper Deselect", "Lower Select", "Upper Move used");
        Push(GamepadButton.DpadUp);
        Heard("Lower Deselect", "Upper Select", "Lower Move used");
        Push(GamepadButton.South);
        Assert.Equal(1, clicks);
        Heard("Upper Submit used");

        // A greyed button does nothing, but its screen's Accept must not act in its place.
        upper.Interactable = false;
        Assert.Equal("Upper", Selected);
        Push(GamepadButton.South);
        Assert.Equal(1, clicks);
        Heard("Upper Submit used");

        upper.GameObject.SetActive(false);
        Assert.Equal("", Selected);
    }

    [Fact]
    public void A_handler_may_leave_a_cancel_to_its_screen()
    {
        var page = Page();
        var button = Place<Button>(page, "Button", 100, 100);
        Listen(button, [EventKind.Cancel], static (_, e) => e.Used = false);
        var e = new InterfaceEvent(System);
        // The result says whether the object has a receiver for this kind, and Used whether the
        // event was taken. The handler gives it back, so the first is true and the second false;
        // Drop has no receiver at all.
        Assert.True(Events.Send(button.GameObject, EventKind.Cancel, e));
        Assert.False(e.Used);
        Assert.False(Events.Send(button.GameObject, EventKind.Drop, e));
    }

    [Fact]
    public void Selections_inside_select_handlers_follow_and_end_after_fifty()
    {
        var page = Page();
        var first = Place<Button>(page, "First", 100, 300);
        var second = Place<Button>(page, "Second", 100, 200);
        var third = Place<Button>(page, "Third", 100, 100);
        Listen(first, [EventKind.Select, EventKind.Deselect], (kind, _) =>
        {
            // Asks for another selection while the first is still being announced.
            if (kind == EventKind.Select) second.Select();
        });
        Listen(second, [EventKind.Select, EventKind.Deselect]);
        first.Select();
        // The inner request waits until the handler is done. If it ran at once, "First Deselect"
        // would stand before "First Select".
        Heard("First Select", "First Deselect", "Second Select");
        // Already selected, so nothing is sent; the next check hears just the loss of the
        // selection.
        second.Select();
        System.Select(null);
        Heard("Second Deselect");

        EventTrigger.On(second.GameObject).Add(EventKind.Select, _ => third.Select());
        EventTrigger.On(third.GameObject).Add(EventKind.Select, _ => second.Select());
        // Second and third now hand the selection to each other without end. The call has to
        // return, with one complaint.
        third.Select();
        Assert.Single(Complaints);
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(6, false)]
    public void Explicit_moves_pass_over_greyed_neighbours_for_six_links(int greyed, bool reaches)
    {
        var page = Page();
        // The two extra buttons are the usable ends. With 5 greyed, B6 is the sixth link from B0
        // and is reached; with 6, B7 would be the seventh and the selection stays on B0.
        var buttons = Enumerable.Range(0, greyed + 2).Select(i => Place<Button>(page, $"B{i}", 10 + i * 110, 100)).ToArray();
        for (var i = 0; i < buttons.Length; i++)
        {
            // The last button links back to the first, so the chain has no open end that could
            // stop the search.
            buttons[i].Navigation = new Navigation(NavigationMode.Explicit, Right: buttons[(i + 1) % buttons.Length]);
            buttons[i].Interactable = i == 0 || i == buttons.Length - 1;
        }
        // B2 is one of the greyed ones, and the search has to follow its link even when the object
        // is off.
        buttons[2].GameObject.SetActive(false);
        buttons[0].Select();
        Push(GamepadButton.DpadRight);
        Assert.Equal(reaches ? buttons[^1].GameObject.Name : "B0", Selected);
    }

    [Fact]
    public void Automatic_moves_take_the_nearest_usable_control_on_that_side()
    {
        var page = Page();
        var start = Place<Button>(page, "Start", 400, 300);
        // Three controls stand nearer on the right than the one expected, and each is ruled out in
        // its own way: greyed, in a group that is not interactive, or without navigation.
        Place<Button>(page, "Greyed", 520, 300).Interactable = false;
        var off = Place<Button>(page, "Off", 640, 300);
        off.GameObject.Add<ControlGroup>().Interactive = false;
        Place<Button>(page, "Unlinked", 700, 300).Navigation = new Navigation(NavigationMode.None);
        Place<Button>(page, "Right", 900, 290);
        Place<Button>(page, "Below", 380, 100, 300);
        // Lies to the right and below, so it competes in both directions: farther off the line
        // than Right, and much farther sideways than Below.
        Place<Button>(page, "BelowAside", 900, 200);
        start.Select();
        Push(GamepadButton.DpadRight);
        Assert.Equal("Right", Selected);
        start.Select();
        Push(GamepadButton.DpadDown);
        Assert.Equal("Below", Selected);
        start.Select();
        Push(GamepadButton.DpadUp);
        // Nothing lies above, so the selection stays where it was.
        Assert.Equal("Start", Selected);
    }

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_object_and_names_its_button()
    {
        var page = Page();
        var one = Place<Button>(page, "One", 100, 100);
        var two = Place<Button>(page, "Two", 300, 100);
        var clicks = 0;
        one.Clicked.Add(() => clicks++);
        var buttons = new List<PointerButton>();
        // Hears the click event of any button, while Clicked counts what the control itself takes
        // for a click.
        EventTrigger.On(one.GameObject).Add(EventKind.PointerClick, e => buttons.Add(((PointerEvent)e).Button));
        Listen(one, Pointing);
        Listen(two, Pointing);

        Click(Middle(one));
        Heard("One PointerEnter", "One PointerDown", "One PointerUp", "One PointerClick");
        Assert.Equal("One", Selected);

        // Away and let go: the press ends, nothing is clicked.
        Point(Middle(one), MouseButtons.Left);
        Point(Middle(two), MouseButtons.Left);
        Point(Middle(two));
        // The release goes to the object that was pressed, not to the one now under the pointer.
        Heard("One PointerDown", "One PointerExit", "Two PointerEnter", "One PointerUp");

        // So does the loss of the window.
        Point(Middle(two), MouseButtons.Left);
        // The pointer stays on the same object, so a plain release here would be a click; without
        // focus, the press ends with PointerUp alone.
        Application.Focused = false;
        Point(Middle(two));
        Application.Focused = true;
        Heard("Two PointerDown", "Two PointerUp");

        Click(Middle(one), MouseButtons.Right);
        Assert.Equal([PointerButton.Left, PointerButton.Right], buttons);
        // The right button sent its event but did not set off the control, so the count is still
        // 1.
        Assert.Equal(1, clicks);

        // Empty ground, and a press there clears the selection.
        Click(new Vector2(1000, 600));
        Assert.Equal("", Selected);
    }

    [Fact]
    public void Enter_and_exit_run_along_the_ancestors_up_to_the_common_one()
    {
        var page = Page();
        var box = Place<HitBox>(page, "Box", 100, 100, 500, 300);
        var left = Place<HitBox>(box.Transform, "Left", 10, 10);
        var right = Place<HitBox>(box.Transform, "Right", 300, 10);
        foreach (var thing in new[] { box, left, right }) Listen(thing, [EventKind.PointerEnter, EventKind.PointerExit]);
        Point(Middle(left));
        Point(Middle(right));
        Point(new Vector2(1000, 600));
        // Enter runs from the child up to the box. Going from Left to Right sends the box nothing,
        // as it contains both, and it hears its exit when the pointer leaves them altogether.
        Heard("Left PointerEnter", "Box PointerEnter", "Left PointerExit", "Right PointerEnter", "Right PointerExit", "Box PointerExit");
    }

    [Fact]
    public void A_list_scrolls_without_pressing_its_buttons()
    {
        var page = Page();
        var list = Place<HitBox>(page, "List", 100, 100, 400, 400);
        var button = Place<Button>(list.Transform, "Button", 50, 200);
        var target = Place<HitBox>(page, "Target", 700, 100, 200, 200);
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        // The button listens to no drag event, so a drag that starts on it goes to the list, its
        // nearest ancestor that does.
        Listen(list, Dragging);
        Listen(button, [EventKind.PointerDown, EventKind.PointerUp, EventKind.PointerClick]);
        Listen(target, Dragging);
        var from = Middle(button);

        Point(from);
        Point(from, MouseButtons.Left);
        // Five pixels are too few for a drag, so letting go still clicks.
        Point(from + new Vector2(0, 5), MouseButtons.Left);
        Point(from + new Vector2(0, 5));
        Heard("Button PointerDown", "List DragPossible", "Button PointerUp", "Button PointerClick");
        Assert.Equal(1, clicks);

        Point(from, MouseButtons.Left);
        // Twenty pixels are enough. The button gets its PointerUp at once and loses the click,
        // then the list hears the drag.
        Point(from + new Vector2(0, 20), MouseButtons.Left);
        Point(Middle(target), MouseButtons.Left);
        Point(Middle(target));
        // The drop reaches the object under the pointer before the list learns that its drag has
        // ended.
        Heard("Button PointerDown", "List DragPossible", "Button PointerUp", "List Drag", "List Drag", "Target Drop", "List EndDrag");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Two_fingers_press_two_buttons()
    {
        var page = Page();
        var one = Place<Button>(page, "One", 100, 100);
        var two = Place<Button>(page, "Two", 300, 100);
        var clicks = new List<string>();
        one.Clicked.Add(() => clicks.Add("One"));
        two.Clicked.Add(() => clicks.Add("Two"));
        var screen = new Touchscreen();
        InputDevices.Add(screen);
        screen.Queue(new Finger(7, Middle(one)));
        Frames(1);
        // Queue takes the fingers that are down now, so the first one is named again to keep it
        // pressed.
        screen.Queue(new Finger(7, Middle(one)), new Finger(9, Middle(two)));
        Frames(1);
        Assert.Equal((ControlState.Pressed, ControlState.Pressed), (one.State, two.State));
        // Finger 7 is missing from the list, which lifts it and clicks One while Two is still
        // held.
        screen.Queue(new Finger(9, Middle(two)));
        Frames(1);
        screen.Queue();
        Frames(1);
        Assert.Equal(["One", "Two"], clicks);
        Assert.Equal(ControlState.Selected, two.State);
    }

    [Theory]
    [InlineData(CanvasMode.Camera)]
    [InlineData(CanvasMode.World)]
    public void Pointers_hit_camera_and_world_canvases_through_their_camera(CanvasMode mode)
    {
        var page = Page();
        var camera = new GameObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        // The camera stands aside and looks at an angle, so a hit test that ignored its view would
        // miss the buttons.
        camera.Transform.Position = new Vector3(3, 1, -2);
        camera.Transform.LookAt(new Vector3(0, 0, 5));
        (page.Get<Canvas>()!.Camera, page.Get<Canvas>()!.Mode) = (camera, mode);
        if (mode == CanvasMode.World)
        {
            page.Size = new Vector2(1280, 720);
            // 1280 by 720 at 0.005 is 6.4 by 3.6 units, turned about two axes so that the page
            // does not face the camera squarely.
            page.LocalScale = new Vector3(0.005f);
            page.Position = new Vector3(0, 0, 5);
            page.EulerAngles = new Vector3(0, 30, 10);
        }
        // One frame with the new mode and camera, before the buttons are placed and points are
        // taken from them.
        Frames(1);
        var left = Place<Button>(page, "Left", 300, 300);
        var right = Place<Button>(page, "Right", 600, 300);
        left.Select();
        // Navigation has to go by the page's own right, which is not quite the right of the world
        // or of the screen.
        Push(GamepadButton.DpadRight);
        Assert.Equal("Right", Selected);
        var at = camera.WorldToScreen(left.Area!.PointToWorld(new Vector3(left.Area.Rect.Centre, 0)));
        Click(new Vector2(at.X, at.Y));
        Assert.Equal("Left", Selected);
        // Five units beyond the corner is a near miss. It must hit nothing, which clears the
        // selection.
        at = camera.WorldToScreen(right.Area!.PointToWorld(new Vector3(right.Area.Rect.Max + new Vector2(5), 0)));
        Click(new Vector2(at.X, at.Y));
        Assert.Equal("", Selected);
    }

    [Fact]
    public void A_hit_query_gives_the_topmost_canvas_first_and_skips_what_is_hidden()
    {
        var page = Page();
        var lower = Place<Button>(page, "Lower", 100, 100, 300, 300);
        // Spans x 350 to 550, while its parent ends at 400, so (450, 150) is on the child alone.
        var inner = Place<HitBox>(lower.Transform, "Inner", 250, 0, 200, 100);
        // Invisible, and still expected as a hit further down.
        inner.Colour = Colour.Clear;
        var above = RectArea.Create("Above");
        above.GameObject.Add<Canvas>().SortingOrder = 5;
        var cover = Place<HitBox>(above, "Cover", 100, 100, 60, 300);

        // The upper canvas already covers this point but has no HitTester yet, so it takes no part
        // in the search.
        Assert.Equal("Lower", Under(130, 200));
        above.GameObject.Add<HitTester>();
        Assert.Equal("Cover", Under(130, 200));
        // A group that takes no hits lets the pointer through to the canvas below.
        cover.GameObject.Add<ControlGroup>().TakesHits = false;
        Assert.Equal("Lower", Under(130, 200));
        Assert.Equal("Inner", Under(450, 150));
        // The clip cuts the child off at x 400 for hits as well as for drawing.
        lower.GameObject.Add<Clip>();
        Assert.Equal("", Under(450, 150));
        above.GameObject.SetActive(false);
        page.Get<Canvas>()!.Enabled = false;
        Assert.Equal("", Under(130, 200));

        // Gives the name of the first hit, the topmost one, or an empty string when nothing is
        // hit.
        static string Under(float x, float y)
        {
            var hits = new List<Hit>();
            System.FindHits(new Vector2(x, y), hits);
            return hits.Count > 0 ? hits[0].Object.Name : "";
        }
    }
}
