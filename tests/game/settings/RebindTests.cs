/*
 * Drives the page of button bindings with pad, keyboard and mouse, and reads the outcome from the
 * actions of each device's user. Choose opens the prompt of a line, Answer feeds it controls, and
 * Bound returns the paths in force. StartAgain replaces Hands, so devices are fetched anew after
 * it. The tests with two pads store their overrides directly through BindBoth instead of the page.
 */
using KZ.Input;
using KZ.UI;

namespace Tests.game.settings;

public sealed class RebindTests : SettingsTest
{
    const string Way = "Settings Input SETTINGS_BUTTONS";

    static bool Prompts => Find.First<ModalWindow>() != null;

    /// <summary>
    /// Cuts each path after its first slash and joins the rest with spaces, so
    /// "&lt;Gamepad&gt;/buttonEast" gives "buttonEast". A binding with an empty path still takes
    /// its place, which is why a lone second binding shows up with a leading space.
    /// </summary>
    static string Bound(InputDevice device, string action, string? group = null) => string.Join(' ', device.User!.Actions!.FindAction(action)!.Bindings
        .Where(binding => binding.IsInGroup(group ?? (device is Gamepad ? "Gamepad" : "Keyboard")))
        .Select(static binding => binding.EffectivePath.Split('/', 2)[^1]));

    static RebindTuple Line(string title) => Find.First<RebindTupleHolder>()!.TupleEntries.First(row => row.ActionName.Text == title);

    void Choose(string title, InputDevice by)
    {
        Line(title).ActionButton!.Select();
        Answer(by, by is Gamepad ? GamepadButton.South : Key.Enter);
        Assert.True(Prompts);
    }

    void Answer(InputDevice by, params object[] controls)
    {
        // A control that is neither key nor mouse button is taken for a pad button, and then the
        // device must be a Gamepad or the cast throws.
        foreach (var control in controls)
        {
            if (control is Key key) Hands.Type(key);
            else if (control is MouseButtons button) Hands.Click(new Vector2(300, 120), button);
            else Hands.Push((GamepadButton)control, (Gamepad)by);
            // Lets the next prompt appear before it is answered, as a line such as "Left, right"
            // asks twice.
            Settle();
        }
    }

    [Fact]
    public void Two_rebinds_in_a_row_both_hold_a_conflict_is_marked_and_undo_takes_them_back_for_good()
    {
        var pad = Hands.Pad;
        Press(Way);
        Choose("Jump", pad);
        Answer(pad, GamepadButton.East);
        Choose("Kick", pad);
        Answer(pad, GamepadButton.South);
        Assert.Equal(("Buttons", false, false), (Page.Name, Prompts, Asks));
        // Kick can take the south button without a mark because Jump, which has it by default, has
        // just moved to the east one.
        Assert.Equal(("buttonEast", "buttonSouth", ""), (Bound(pad, "Jump"), Bound(pad, "Kick"), Bound(pad, "Duck")));
        Assert.Equal((true, false), (Line("Headbutt").WarningMark!.Active, Line("Kick").WarningMark!.Active));
        Assert.Equal(Line("Kick").ActionButton!.GameObject, EventSystem.Current!.Selected);

        Press("SETTINGS_APPLY");
        StartAgain();
        Assert.Equal("buttonEast", Bound(pad = Hands.Pad, "Jump"));
        Press(Way);
        Choose("Jump", pad);
        Answer(pad, GamepadButton.North);
        Press("SETTINGS_UNDO");
        // Only a restart proves that undo left nothing in the saved files: Jump keeps the applied
        // east button and Lift has its north button.
        StartAgain();
        Assert.Equal(("buttonEast", "buttonNorth"), (Bound(Hands.Pad, "Jump"), Bound(Hands.Pad, "Lift")));
    }

    [Fact]
    public void Keys_and_mouse_buttons_find_their_places_and_escape_gives_up_without_leaving_the_page()
    {
        var keys = Hands.Keyboard;
        Press(Way, keys);
        Choose("Left, right", keys);
        Answer(keys, Key.J, MouseButtons.Right);
        // J replaces the first direction's key. The right button goes into the second direction's
        // place in the Mouse group, so D stays in the keyboard group.
        Assert.Equal(("j d", " rightButton"), (Bound(keys, "MoveHorizontal"), Bound(keys, "MoveHorizontal", "Mouse")));
        Assert.Equal("", Bound(keys, "GrabRight", "Mouse"));

        Press("SETTINGS_CHANGE_ALL", keys);
        // Another player can neither answer nor leave meanwhile.
        Push(GamepadButton.East);
        // The prompts follow one another: F and H for horizontal, G and T for vertical, B for
        // Jump. Escape ends the round there, keeping these answers and leaving GrabLeft on comma.
        Answer(keys, Key.F, Key.H, Key.G, Key.T, Key.B, Key.Escape);
        Assert.Equal(("Buttons", false, false), (Page.Name, Prompts, Asks));
        Assert.True(keys.User!.Actions!.FindAction("GrabLeft")!.Enabled);
        Press("SETTINGS_APPLY");
        StartAgain();
        keys = Hands.Keyboard;
        Assert.Equal(("f h", "g t", "b", "comma"),
            (Bound(keys, "MoveHorizontal"), Bound(keys, "MoveVertical"), Bound(keys, "Jump"), Bound(keys, "GrabLeft")));
    }

    [Fact]
    public void A_pulled_pad_leaves_the_prompt_open_until_escape()
    {
        Expect("onDeviceChange");
        Press(Way);
        Choose("Jump", Hands.Pad);
        InputDevices.Pull(Hands.Pad);
        Settle();
        Assert.True(Prompts);
        Answer(Hands.Keyboard, Key.Escape);
        Assert.False(Prompts);
    }

    [Theory]
    [InlineData("SETTINGS_RESET_MINE", "rightTrigger")]
    [InlineData("SETTINGS_RESET_ALL", "buttonSouth")]
    [InlineData("SETTINGS_RESET", "buttonSouth")]
    public void Pads_of_one_layout_keep_their_own_buttons_also_when_plugged_in_late_until_a_reset(string reset, string secondAfterwards)
    {
        // Resetting only the own buttons leaves the second pad on its right trigger, while the two
        // wider resets bring both pads back to the south button.
        BindBoth();
        StartAgain();
        Assert.Equal(("leftStickPress", "rightTrigger"), (Bound(Hands.Pad, "Jump"), Bound(PlugIn(), "Jump")));

        StartAgain();
        Press(reset switch { "SETTINGS_RESET_MINE" => Way, "SETTINGS_RESET_ALL" => "Settings Input", _ => "Settings" });
        Press(reset);
        // Where a reset asks first, DpadLeft moves to the answer and South gives it. Where it
        // doesn't, the change still has to be applied.
        if (Asks) Push(GamepadButton.DpadLeft);
        if (Asks) Push(GamepadButton.South);
        else Press("SETTINGS_APPLY");
        Assert.Equal("buttonSouth", Bound(Hands.Pad, "Jump"));
        StartAgain();
        Assert.Equal(("buttonSouth", secondAfterwards), (Bound(Hands.Pad, "Jump"), Bound(PlugIn(), "Jump")));
    }

    [Fact]
    public void Of_two_pads_of_one_layout_that_slept_the_first_to_wake_keeps_to_its_own_buttons()
    {
        Expect("onDeviceChange");
        var second = BindBoth();
        InputDevices.Pull(Hands.Pad);
        InputDevices.Pull(second);
        InputDevices.Plug(second);
        // Saves while the first pad is still away, to show that the second pad's bindings don't
        // replace the ones kept for the first.
        InputUserDataStorage.Current!.SaveBindings(second.User!, saveNow: true);
        InputDevices.Plug(Hands.Pad);
        Assert.Equal(("leftStickPress", "rightTrigger"), (Bound(Hands.Pad, "Jump"), Bound(second, "Jump")));
    }

    /// <summary>
    /// Gives Jump a different button on each pad and saves at once, so that a restart or a
    /// replugged pad finds both.
    /// </summary>
    Gamepad BindBoth()
    {
        var second = PlugIn();
        foreach (var (pad, path) in new[] { (Hands.Pad, "leftStickPress"), (second, "rightTrigger") })
        {
            pad.User!.Actions!.FindAction("Jump")!.Bindings[0].Override("<Gamepad>/" + path);
            InputUserDataStorage.Current!.SaveBindings(pad.User, saveNow: true);
        }
        return second;
    }

    /// <summary>
    /// Callers read the pad's User straight away, so it must have one by the time this returns.
    /// </summary>
    Gamepad PlugIn()
    {
        var pad = InputDevices.Plug(new Gamepad("second"));
        Frames(2);
        Hands.Push(GamepadButton.West, pad);
        return pad;
    }
}
