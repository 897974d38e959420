/*
 * Edits the layout of the touch controls with simulated fingers and checks what is shown, stored
 * and restored. Most tests open the editor, drag, pinch or press buttons by caption, and compare
 * either positions on the screen or Now, the whole layout written as JSON. Others store a prepared
 * text under the layout's preference key and reboot, which makes the game load it. The last group
 * walks through the editor's tabs and languages and gathers all faults before failing.
 */
using KZ.App;
using KZ.Core;
using KZ.MobileControls;
using KZ.UI;
using Tests.game.ui;

namespace Tests.game.touch;

/// <summary>How a player arranges the touch controls, and what is kept of it.</summary>
public sealed class LayoutTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    readonly Fingers fingers = new();

    static MobileTouchControls Controls => MobileTouchControls.Instance!;
    static TouchControlsLayoutEditor Editor => Find.First<TouchControlsLayoutEditor>()!;

    /// <summary>The layout as it would be stored.</summary>
    static string Now => Json.Write(TouchControlsLayout.Capture(Controls));

    static RectArea Control(string id) => Element(id).Rect;
    /// <summary>
    /// Collects afresh on each call, so it still works after a reboot has replaced the controls; an
    /// unknown or doubled id throws.
    /// </summary>
    static TouchControlElement Element(string id) => TouchControlElement.Collect(Controls).Single(element => element.Id == id);
    static Vector2 At(string id) => Hands.OnScreen(Control(id)).Centre;

    void Open()
    {
        TouchControlsLayoutEditor.Open();
        Frames(2);
    }

    void Press(string button)
    {
        // Finds buttons by their visible caption, so the names used in the tests depend on the
        // language that is set.
        fingers.Tap(Editor.GetAllInChildren<Button>().First(known => known.GetInChildren<Label>().Live()?.Text == button));
        Frames(2);
    }

    [Fact]
    public void A_control_that_was_moved_pinched_dyed_and_hidden_is_so_after_a_restart()
    {
        Open();
        var (headbutt, pad) = (At("B"), At("Pad"));
        fingers.Drag(headbutt, headbutt + new Vector2(-60, 40));
        Assert.True(Vector2.Distance(headbutt + new Vector2(-60, 40), At("B")) < 1.5f);

        // The second finger only pinches.
        fingers.Down(At("B"), 0);
        fingers.Down(At("B") + new Vector2(100, 0), 1);
        // The fingers are 100 apart and then 150, so the scale becomes 150 / 100 = 1.5.
        fingers.Down(At("B") + new Vector2(150, 0), 1);
        fingers.Up(1);
        fingers.Up(0);
        Assert.Equal(1.5f, Element("B").Scale, 2);

        var swatches = Editor.GetAllInChildren<Button>().FindAll(static button => button.Name == "Swatch");
        fingers.Tap(swatches[6]);
        Press("Hide");
        // A hidden control has to stay visible while editing, or it could not be chosen and
        // brought back. It goes away only after saving.
        Assert.True(Control("B").GameObject.Active, "the editor shows what is hidden");

        // The buttons go along with their pad.
        var jump = At("A");
        fingers.Drag(pad, pad + new Vector2(0, 30));
        Assert.True(Vector2.Distance(jump + new Vector2(0, 30), At("A")) < 1.5f);
        Press("Save");
        Assert.Equal((false, false, false), (TouchControlsLayoutEditor.IsOpen, Controls.IsEditing, TopWindows.HasInput(Controls)));
        Assert.False(Control("B").GameObject.Active);
        // Taken after saving and compared after the reboot, so it covers every stored property and
        // not just the ones changed here.
        var saved = Now;

        Reboot();
        Frames(3);
        Assert.Equal(saved, Now);
        Assert.Equal((true, 1.5f, TouchControlsLayoutEditor.Palette[6]), (Controls.IsLayoutHidden("B"), MathF.Round(Element("B").Scale, 2), Element("B").ColorXbox));

        Open();
        Press("Reset all");
        Press("Save");
        // Positions return to those read before the first drag, although the changed layout had
        // been saved and loaded in between.
        Assert.Equal((false, headbutt, pad), (Controls.IsLayoutHidden("B"), At("B"), At("Pad")));
    }

    [Theory]
    [InlineData("the button")]
    [InlineData("Escape")]
    [InlineData("its end")]
    public void Whatever_ends_the_editor_without_saving_puts_the_layout_back(string how)
    {
        var hands = new Hands();
        var before = Now;
        Open();
        Assert.Equal(1, GlobalCamera.Current!.BlurTarget);
        fingers.Drag(At("Stick"), At("Stick") + new Vector2(50, 50));
        Press("LOOK");
        Press("ADVANCED");
        // Makes sure there is something to undo; otherwise the comparison at the end would prove
        // nothing.
        Assert.NotEqual(before, Now);
        if (how == "Escape") hands.Type(Key.Escape);
        else if (how == "the button") Press("Cancel");
        else Editor.GameObject.Destroy();
        Assert.Equal((before, false, false, 0), (Now, TouchControlsLayoutEditor.IsOpen, Controls.IsEditing, GlobalCamera.Current.BlurTarget));
        // Nothing may be stored either, or the discarded changes could come back at the next
        // start.
        Assert.False(Preferences.Has(TouchControlsLayout.PrefsKey));
    }

    /// <summary>
    /// Text that cannot be read as a layout gives a warning. An object whose elements are null or
    /// absent is passed over silently, and its other values are not applied: an opacity of 0.3
    /// leaves the usual layout as it was.
    /// </summary>
    [Theory]
    [InlineData("{", true)]
    [InlineData("""{"elements":7}""", true)]
    [InlineData("""{"globalOpacity":"much"}""", true)]
    [InlineData("""{"elements":null}""", false)]
    [InlineData("""{"globalOpacity":0.3,"simplified":true}""", false)]
    [InlineData("7", true)]
    public void A_damaged_layout_gives_one_warning_and_the_usual_one(string text, bool warns)
    {
        var usual = Now;
        Preferences.Set(TouchControlsLayout.PrefsKey, text);
        Reboot();
        Frames(3);
        Assert.Equal(usual, Now);
        Assert.Equal(warns ? 1 : 0, Complaints.Count(static line => line.StartsWith("[MobileControls]")));
    }

    /// <summary>
    /// 1e39 is beyond the range of a float, whose largest value is about 3.4e38, while -1e30 fits
    /// but is far outside any sensible scale or position.
    /// </summary>
    [Theory]
    [InlineData("1e39", "1e39")]
    [InlineData("-1e30", "-1e30")]
    [InlineData("\"NaN\"", "0")]
    public void Absurd_numbers_crash_nothing_and_a_reset_brings_every_control_back(string number, string place)
    {
        var usual = Now;
        // Single braces belong to the JSON and double ones insert values. ID is replaced by each
        // control's id further down; the lower-case key is not touched, because Replace heeds
        // case.
        var element = $$"""{"id":"ID","position":{"x":{{place}},"y":{{place}}},"scale":{{number}},"opacity":{{number}},"color":{"r":{{place}}},"colorXbox":{"g":{{place}}},"hidden":true}""";
        var ids = TouchControlElement.Collect(Controls).ConvertAll(static control => control.Id);
        Preferences.Set(TouchControlsLayout.PrefsKey, $$"""
            {"version":2,"globalOpacity":{{number}},"zoneFeedback":7,"style":-3,"triggerZones":true,"floatingStick":true,
             "elements":[null,{"id":null},{{string.Join(',', ids.Select(id => element.Replace("ID", id)))}}]}
            """);
        Reboot();
        Play();
        Seconds(0.5);
        // Unknown choices fall back, 7 to None and -3 to 0, while opacity and scale are held
        // within their ranges.
        Assert.Equal((MobileTouchControls.ZoneFeedback.None, 0), (Controls.zoneFeedback, Controls.controlStyle));
        Assert.InRange(Controls.globalOpacity, 0.2f, 1);
        Assert.All(TouchControlElement.Collect(Controls), static control => Assert.InRange(control.Scale, 0.4f, 2.5f));

        Open();
        Press("Reset all");
        Press("Save");
        Frames(2);
        // Comparing the whole layout shows that the reset also undoes the options, not only the
        // places of the controls.
        Assert.Equal(usual, Now);
    }

    [Fact]
    public void Every_option_explains_itself_in_every_language()
    {
        Controls.triggerZones = true;
        var faults = new SortedSet<string>();
        foreach (var locale in Languages.Available)
        {
            Languages.Selected = locale;
            Open();
            Editor.Select(Element("Pad"));
            for (var tab = 0; tab < 3; tab++)
            {
                Editor.CambiarPestana(tab);
                Frames(1);
                foreach (var arrow in Editor.GetAllInChildren<Button>().FindAll(static button => button.GetInChildren<Label>().Live()?.Text == ">>"))
                {
                    // The list was made before any click, so an arrow that was destroyed or hidden
                    // since then is passed over.
                    if (arrow == null || !arrow.ActiveAndEnabled) continue;
                    for (var step = 0; step < 3; step++)
                    {
                        // Three clicks per arrow show several values of an option, and the texts
                        // are checked after each one.
                        arrow.Clicked.Raise();
                        Frames(1);
                        foreach (var fault in TextCheck.Faults(Editor.Transform)) faults.Add($"{locale.Code}: {fault}");
                    }
                }
            }
            // The next language starts with a newly opened editor, so this one has to be closed
            // first.
            Editor.CancelAndClose();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Pinching_with_both_fingers_does_not_move_a_control_when_one_is_lifted()
    {
        Open();
        var at = At("B");
        fingers.Down(at, 0);
        fingers.Down(at + new Vector2(100, 0), 1);
        // Finger 0 moves 60 to the left while both are down, which only widens the pinch from 100
        // to 160. After finger 1 is lifted, finger 0 goes 20 down, and only that moves the
        // control: it ends at (0, -20) from its start.
        fingers.Down(at - new Vector2(60, 0), 0);
        fingers.Up(1);
        fingers.Down(at - new Vector2(60, 20), 0);
        fingers.Up(0);
        Assert.True(Vector2.Distance(at - new Vector2(0, 20), At("B")) < 1.5f, $"it went from {at} to {At("B")}");
    }

    [Fact]
    public void A_controls_middle_stays_on_the_screen()
    {
        Open();
        fingers.Drag(At("Pad"), At("Pad") + new Vector2(5000, -5000));
        // The drag goes far past the lower right corner, and the centre stops exactly there, at
        // full width and height 0.
        Assert.Equal(new Vector2(ScreenArea.Size.X, 0), At("Pad"));
    }

    [Theory]
    [InlineData(0, null, false)]
    [InlineData(0, "A", false)]
    [InlineData(0, "Simple Golpe", true)]
    [InlineData(1, null, true)]
    [InlineData(2, null, false)]
    public void The_editor_can_be_read_and_tapped_in_every_language(int tab, string? selected, bool simplified)
    {
        Controls.simplified = simplified;
        Controls.triggerZones = true;
        var faults = new FingerWalk(() =>
        {
            // The walk can ask for the editor again, so one that is still open is closed first and
            // each visit starts from the same state.
            if (TouchControlsLayoutEditor.IsOpen) Editor.CancelAndClose();
            TouchControlsLayoutEditor.Open();
            if (selected is not null) Editor.Select(Element(selected));
            Editor.ChangeSelected(static data => data.scale = 1.1f);
            Editor.CambiarPestana(tab);
            Frames(2);
            return Editor.Transform;
        }, static button => button.GetInChildren<Label>().Live()?.Text.StartsWith("<u>") == true
            || button.Transform.Find("Ring").Live()?.Get<Image>() is { Enabled: true }).Faults();
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(400)));
    }
}
