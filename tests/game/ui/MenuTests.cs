using Tests.engine.@interface;
using KZ.Show;
using KZ.UI;

namespace Tests.game.ui;

/// <summary>A whole page, steered by one device at a time.</summary>
public sealed class MenuTests : InterfaceTest
{
    public MenuTests()
    {
        Languages.Selected = Languages.Find("en");
        MenuScene.Page();
        Frames(2);
    }

    static T Named<T>(string name) where T : class => Find.ByName(name)!.GetInChildren<T>()!;
    static InputField Field => Find.First<InputField>()!;
    static ScrollView List => Find.First<ScrollView>()!;

    /// <summary>The selected control lies in the box of the list as a whole.</summary>
    static void SeenInList()
    {
        Frames(60);
        Span<Vector3> item = stackalloc Vector3[4], box = stackalloc Vector3[4];
        ((RectArea)System.Selected!.Transform).GetWorldCorners(item);
        List.Box!.GetWorldCorners(box);
        Assert.True(item[0].Y >= box[0].Y && item[1].Y <= box[1].Y, $"{Selected} lies from {item[0].Y} to {item[1].Y} in a box from {box[0].Y} to {box[1].Y}");
    }

    [Fact]
    public void A_pad_reaches_everything()
    {
        Assert.Equal("TEST_PLAY", Selected);
        for (var i = 0; i < 4; i++) Push(GamepadButton.DpadUp);
        Assert.True(Field.IsSelected);
        Push(GamepadButton.DpadDown);
        Assert.Equal("TEST_VOLUME", Selected);
        Push(GamepadButton.DpadRight);
        Push(GamepadButton.DpadRight);
        Push(GamepadButton.DpadLeft);
        Assert.Equal(75, Named<Slider>("TEST_VOLUME").Value);
        Push(GamepadButton.DpadDown);
        Push(GamepadButton.DpadLeft);
        Assert.Equal(2, Named<Choice>("TEST_CREWS").Index);
        Push(GamepadButton.South);
        Assert.Equal(0, Named<Choice>("TEST_CREWS").Index);

        Push(GamepadButton.DpadDown);
        Push(GamepadButton.DpadRight);
        for (var i = 0; i < 12; i++) Push(GamepadButton.DpadUp);
        Assert.Equal("Stage 1", Selected);
        SeenInList();
        var reached = new HashSet<string>();
        for (var i = 0; i < 11; i++)
        {
            reached.Add(Selected);
            Push(GamepadButton.DpadDown);
        }
        Assert.Equal("Stage 12", Selected);
        Assert.DoesNotContain("Stage 3", reached);
        SeenInList();

        for (var i = 0; i < 12; i++) Push(GamepadButton.DpadUp);
        SeenInList();
        Push(GamepadButton.DpadLeft);
        // Below the last button there is nothing, although rows of the list are scrolled away down there.
        for (var i = 0; i < 5; i++) Push(GamepadButton.DpadDown);
        Assert.Equal("TEST_LEAVE", Selected);
        Push(GamepadButton.South);
        Frames(1);
        Assert.Equal("Keep playing", Selected);
        for (var i = 0; i < 4; i++) Push((GamepadButton)i);
        Assert.NotNull(System.Selected!.GetInParents<Dialog>());
        Push(GamepadButton.East);
        Assert.Equal("TEST_LEAVE", Selected);
        Assert.Null(Find.First<Dialog>());
    }

    [Fact]
    public void A_mouse_does_the_same()
    {
        var slider = Named<Slider>("TEST_VOLUME");
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectArea)slider.Handle!.Parent!).GetWorldCorners(corners);
        var (left, right) = (new Vector2(corners[0].X, (corners[0].Y + corners[1].Y) / 2), new Vector2(corners[3].X, (corners[0].Y + corners[1].Y) / 2));
        Point(left);
        Point(left + new Vector2(1, 0), MouseButtons.Left);
        Assert.Equal(1, slider.Value, 1f);
        Point(right + new Vector2(200, 0), MouseButtons.Left);
        Assert.Equal(100, slider.Value);
        Point(right + new Vector2(200, 0));

        var crews = Named<Choice>("TEST_CREWS");
        Click(Middle(crews), MouseButtons.Right);
        Assert.Equal(2, crews.Index);
        Click(Middle(crews));
        Assert.Equal(0, crews.Index);

        // The wheel and a drag move the list; the button under the drag is not pressed.
        var stage = Find.ByName("Stage 2")!.Get<Button>()!;
        var clicks = 0;
        stage.Clicked.Add(() => clicks++);
        Point(Middle(List), notches: -2);
        Frames(60);
        Assert.InRange(List.Offset.Y, 200, 230);
        Point(Middle(List), notches: 9);
        Frames(60);
        Assert.Equal(0, List.Offset.Y, 0.1f);
        var at = Middle(stage);
        Point(at, MouseButtons.Left);
        Point(at + new Vector2(0, 30), MouseButtons.Left);
        Point(at + new Vector2(0, 60), MouseButtons.Left);
        Point(at + new Vector2(0, 60));
        Assert.Equal(90, List.Offset.Y, 1f);
        Assert.Equal(0, clicks);
        List.Offset = new Vector2(0, 40);
        Frames(30);
        Assert.Equal(40, List.Offset.Y);

        Click(Middle(Find.ByName("TEST_LEAVE")!.Transform));
        Frames(1);
        Click(Middle(Find.ByName("TEST_PLAY")!.Transform));
        Assert.NotNull(Find.First<Dialog>());
        Click(Middle(Find.ByName("Leave")!.Transform));
        Assert.Null(Find.First<Dialog>());
        Assert.Equal("TEST_LEAVE", Selected);
    }

    [Fact]
    public void A_dialog_that_goes_with_its_scene_sets_the_other_pages_free()
    {
        Find.ByName("TEST_PLAY")!.KeepAcrossScenes();
        MenuKit.Dialog("Leave?", "Really?", ("Yes", null));
        Frames(1);
        Assert.False(Named<Button>("TEST_PLAY").IsInteractable);
        Scenes.Register("next", static () => { });
        Scenes.Load("next");
        Frames(2);
        Assert.True(Named<Button>("TEST_PLAY").IsInteractable);
    }

    [Fact]
    public void A_keyboard_types_without_moving_the_selection()
    {
        Field.Select();
        Frames(1);
        Assert.True(Field.IsEditing);
        Type(Key.LeftCtrl, Key.A);
        foreach (var (key, letter) in new[] { (Key.W, "W"), (Key.A, "a"), (Key.S, "s"), (Key.D, "d"), (Key.Space, " "), (Key.Digit2, "2") })
        {
            Keyboard.Queue(key);
            Keyboard.QueueText(letter);
            Frames(4);
            Keyboard.Queue();
            Frames(1);
        }
        Assert.Equal("Wasd 2", Field.Text);
        Assert.True(Field.IsEditing);

        // Held arrows move the caret; the selection stays even between two steps.
        Keyboard.Queue(Key.LeftArrow);
        Frames(40);
        Keyboard.Queue();
        Frames(1);
        Assert.True(Field.IsSelected);
        Assert.InRange(Field.Caret, 0, 4);
        Type(Key.Home);
        Type(Key.Delete);
        Type(Key.LeftShift, Key.End);
        Type(Key.LeftCtrl, Key.C);
        Assert.Equal(("asd 2", "asd 2"), (Field.Text, Clipboard.Text));
        Clipboard.Text = "a very long name\nthat does not fit 👍👍";
        Type(Key.LeftCtrl, Key.V);
        Assert.Equal("a very long namethat", Field.Text);

        // Escape ends the typing only, and the text stays.
        var ended = "";
        Field.Ended.Add(text => ended = text);
        Type(Key.Escape);
        Assert.False(Field.IsEditing);
        Assert.Equal((Field.Text, true), (ended, Field.IsSelected));

        Type(Key.DownArrow);
        Assert.Equal("TEST_VOLUME", Selected);
        Type(Key.S);
        Assert.Equal("TEST_CREWS", Selected);
        Type(Key.D);
        Assert.Equal(1, Named<Choice>("TEST_CREWS").Index);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void Every_language_fits_and_can_be_read(int width, int height)
    {
        Window.Set(width, height, false);
        var faults = new List<string>();
        foreach (var locale in Languages.Available)
        {
            Languages.Selected = locale;
            Frames(1);
            foreach (var label in Find.All<Label>())
            {
                if (label.Text == "") continue;
                var (bounds, room) = (label.TextBounds, label.Area!.Rect);
                if (bounds.Width > room.Width + 1 || bounds.Height > room.Height + 1 || label.Lines[^1].EndsWith('…')) faults.Add($"{locale.Code}: \"{label.Text}\" is cut");
                if (label.DrawnSize < HouseStyle.SmallestText) faults.Add($"{locale.Code}: \"{label.Text}\" is too small");
            }
            var page = (RectArea)Find.ByName("Page")!.Transform;
            if (page.Size.Y > ((RectArea)page.Parent!).Size.Y - 40) faults.Add($"{locale.Code}: the page is higher than the picture");
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Digits_stay_digits()
    {
        var field = MenuKit.Field(Find.ByName("Page")!.Transform, "Port", "59a99", FieldContent.Digits, 5);
        Assert.Equal("5999", field.Text);
        field.Select();
        Frames(1);
        Keyboard.QueueText("x71");
        Frames(1);
        Assert.Equal("59997", field.Text);
    }
}
