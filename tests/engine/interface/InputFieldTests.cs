/*
 * Drives a text field through queued keys, typed text and the clipboard, each test starting from
 * Typing, which builds a field on a fresh page, selects it and runs one frame.
 */
using KZ.UI;

namespace Tests.engine.@interface;

public sealed class InputFieldTests : InterfaceTest
{
    static InputField Typing(string text, FieldContent content, int longest)
    {
        var field = MenuKit.Field(MenuKit.Panel(Page(), "Panel", 1000), "Field", text, content, longest);
        field.Select();
        Frames(1);
        return field;
    }

    [Fact]
    public void A_field_edits_with_caret_keys_and_clipboard_within_its_limit()
    {
        var field = Typing("Wasd 2", FieldContent.Plain, 20);
        // Held arrows move the caret; the selection stays even between two steps.
        Keyboard.Queue(Key.LeftArrow);
        Frames(40);
        Type();
        Assert.True(field.IsSelected);
        Assert.InRange(field.Caret, 0, 4);
        Type(Key.Home);
        Type(Key.Delete);
        Type(Key.LeftShift, Key.End);
        Type(Key.LeftCtrl, Key.C);
        Assert.Equal(("asd 2", "asd 2"), (field.Text, Clipboard.Text));
        // The paste replaces the text that Shift and End selected. The line break is dropped, and
        // 16 + 4 letters and spaces fill the limit of 20, so the emoji find no room.
        Clipboard.Text = "a very long name\nthat does not fit 👍👍";
        Type(Key.LeftCtrl, Key.V);
        Assert.Equal("a very long namethat", field.Text);

        var ended = "";
        field.Ended.Add(text => ended = text);
        Type(Key.Escape);
        Assert.Equal((false, "a very long namethat"), (field.IsEditing, ended));
    }

    [Fact]
    public void A_field_for_digits_drops_everything_else()
    {
        var field = Typing("59a99", FieldContent.Digits, 5);
        Assert.Equal("5999", field.Text);
        // Without the a, four of the five places are taken: x is refused, 7 gets the last place
        // and 1 comes too late.
        Keyboard.QueueText("x71");
        Frames(1);
        Assert.Equal("59997", field.Text);
    }
}
