/*
 * Steers the menu with pad, keyboard, mouse and touch and checks the current page, the selection,
 * the option values and the input prompts. Tests begin on the Options page with TEST_PLAY
 * selected, and some push a page of three buttons made by NewPage or the second of the menu's own
 * screens. Pages form a stack: PushScreen covers the current one, PopScreen or a cancel returns to
 * it. Settle is called where a page change has to be finished before the next input or check.
 */
using KZ.Menu;
using KZ.UI;
using KZ.UI.Menu;

namespace Tests.game.ui;

public sealed class MenuTests : ScreenTest
{
    /// <summary>
    /// Builds a page with buttons named after it, such as A1 to A3, but does not show it, so a test
    /// can still change its links or events before pushing it.
    /// </summary>
    BaseMenuScreen NewPage(string name)
    {
        var page = MenuKit.Page(Menu, name);
        var panel = MenuKit.Panel(page.Transform, "Panel", 600);
        for (var i = 1; i <= 3; i++) MenuKit.Button(panel, $"{name}{i}");
        return page;
    }

    [Fact]
    public void Each_cancel_pops_one_page_back_to_its_selection()
    {
        foreach (var name in new[] { "A", "B" })
        {
            Menu.PushScreen(NewPage(name));
            // Up from the first button wraps round to the third, which gives each page a selection
            // that differs from its default.
            Hands.Push(GamepadButton.DpadUp);
            // Locked for its first moment.
            Hands.Push(GamepadButton.East);
            Settle();
            Assert.Equal((name, name + "3"), (Page, Selected));
        }
        // The covered page is inactive and its buttons cannot be found; its selection must be
        // remembered all the same.
        Assert.Null(Find.ByName("A1"));
        Hands.Push(GamepadButton.East);
        Settle();
        Assert.Equal(("A", "A3"), (Page, Selected));
        Hands.Type(Key.Escape);
        Settle();
        // A cancel on Options would open a dialog, so the absence of one shows that a single
        // Escape did not act on two pages.
        Assert.Equal(("Options", "TEST_PLAY", false), (Page, Selected, Director.ShowingModal));
    }

    [Fact]
    public void A_page_that_comes_back_while_it_fades_stays()
    {
        Menu.PushScreen(NewPage("A"));
        // After two frames the first page is still fading out. Its return must stop that fade, or
        // it would end up current but invisible.
        Frames(2);
        Menu.PopScreen();
        Settle();
        Assert.Equal(1, Menu.CurrentScreen!.Get<ControlGroup>()!.Opacity);
        Assert.Equal("TEST_PLAY", Selected);
    }

    [Fact]
    public void The_search_for_a_selection_ends_in_a_ring_that_misses_its_start()
    {
        var page = NewPage("A");
        var buttons = page.GetAllInChildren<Button>(inactive: true);
        for (var i = 0; i < 3; i++)
        {
            // The links run 0 to 1, 1 to 2 and 2 back to 1, so the ring never comes back to button
            // 0. A search that stopped only at its start would run forever while all three are
            // inactive.
            buttons[i].Navigation = new Navigation(NavigationMode.Explicit, Down: buttons[i % 2 + 1]);
            buttons[i].GameObject.SetActive(false);
        }
        page.defaultSelection = buttons[0];
        Menu.PushScreen(page);
        Assert.Equal("", Selected);
        buttons[2].GameObject.SetActive(true);
        // With the third button active, the search from the default one goes 0, 1, 2 and ends
        // there.
        page.SelectDefault(false);
        Assert.Equal("A3", Selected);
    }

    [Fact]
    public void A_cancel_handler_first_selects_the_back_button_and_then_presses_it()
    {
        var page = NewPage("A");
        // The page's own reaction to cancel is taken away, so that only the handler added below
        // can lead back.
        page.cancelEvent.RemoveAll();
        var back = page.GetAllInChildren<Button>(inactive: true)[2];
        back.Clicked.Add(Menu.PopScreen);
        page.GameObject.Add<SubUICancelHandler>().cancelSelection = back;
        Menu.PushScreen(page);
        Hands.Push(GamepadButton.East);
        Assert.Equal(("A", "A3"), (Page, Selected));
        Hands.Push(GamepadButton.East);
        Assert.Equal("Options", Page);
    }

    [Fact]
    public void Only_allowed_players_steer_and_from_the_next_frame_on()
    {
        // Only player 0, the keyboard, is allowed, so the pad of player 1 must not move the
        // selection.
        Input.AllowedInputPlayerID = [0];
        Hands.Push(GamepadButton.DpadRight);
        Assert.Equal("TEST_PLAY", Selected);

        // The press that makes a player ready does not also press a button.
        KZUIInputHandler.ActionsOf(1)!.Submit.Performed += _ => Input.AllowedInputPlayerID = [1, 12, -1];
        Hands.Push(GamepadButton.South);
        // Player 0 is no longer in the list, so Enter has no effect; only the next South press
        // opens the page.
        Hands.Type(Key.Enter);
        Assert.Equal("Options", Page);
        Hands.Push(GamepadButton.South);
        Assert.Equal(("Stages", 1), (Page, Input.LastActiveUIPlayer));
    }

    [Theory]
    [InlineData(false, 55)]
    [InlineData(true, 65)]
    public void A_held_stick_repeats_unless_it_moves_once_a_push(bool once, int volume)
    {
        Input.moveOncePerAxisPress = once;
        Named<Control>("TEST_VOLUME").Select();
        // The stick is pushed left once and held for the whole second. A single step leaves the
        // volume at 65, repeated ones bring it down to 55.
        Hands.Pad.Queue(new GamepadState { LeftStick = -Vector2.UnitX });
        Seconds(1);
        Assert.Equal(volume, Named<IntSliderOptionHandler>("TEST_VOLUME").GetValue());
    }

    [Fact]
    public void Only_a_mouse_that_moves_selects()
    {
        Hands.Point(Hands.OnScreen(Named<Control>("TEST_RUMBLE")).Centre);
        Assert.Equal("TEST_RUMBLE", Selected);
        Menu.PushScreen(Menu.allMenuScreens[1]);
        Settle();
        // Makes sure that a usable control really lies under the resting pointer. Without it, the
        // check of the selection below would prove nothing.
        Assert.Contains(Control.All, static control => control.IsHovered && control.IsInteractable && !control.IsSelected);
        Assert.Equal("TEST_STAGE:1", Selected);
    }

    [Fact]
    public void A_slow_click_at_the_rim_counts_although_the_control_shrinks()
    {
        var crews = Named<IntOptionHandler>("TEST_CREWS");
        // The outline is measured before the press, because the control shrinks while it is held.
        var (before, plate) = (crews.GetValue(), Hands.OnScreen(crews));
        // Two pixels inside the left edge, a point that the shrunken control may no longer cover
        // when the button is released.
        var rim = plate.Centre with { X = plate.X + 2 };
        Hands.Point(rim);
        Hands.Point(rim, MouseButtons.Left);
        Seconds(0.3);
        Hands.Point(rim);
        Assert.NotEqual(before, crews.GetValue());
    }

    [Fact]
    public void The_mouse_steps_values_both_ways_and_drags_the_slider()
    {
        var crews = Named<IntOptionHandler>("TEST_CREWS");
        Hands.Click(crews, MouseButtons.Right);
        Assert.Equal(2, crews.GetValue());
        Hands.Click(crews.Transform.Find("Value/Arrow Left")!);
        Assert.Equal(1, crews.GetValue());
        Hands.Click(crews.locValueField!);
        Assert.Equal("4", crews.locValueField!.text);

        var track = Hands.OnScreen(Named<Slider>("TEST_VOLUME"));
        Hands.Point(track.Centre, MouseButtons.Left);
        // The pointer goes 200 beyond the corner of the track with the button still down; the
        // slider must keep following and stop at 100.
        Hands.Point(track.Max + new Vector2(200), MouseButtons.Left);
        Assert.Equal(100, Named<IntSliderOptionHandler>("TEST_VOLUME").GetValue());
    }

    [Fact]
    public void A_list_scrolls_by_wheel_and_drag_without_pressing_its_buttons()
    {
        Hands.Push(GamepadButton.South);
        Settle();
        var list = Find.First<ScrollView>()!;
        var at = Hands.OnScreen(Named<Button>("TEST_STAGE:2")).Centre;
        // The button stays down over three points, which makes this a drag; the release comes in
        // the next call, on the last point.
        foreach (var way in new[] { 0, 30, 60 }) Hands.Point(at + new Vector2(0, way), MouseButtons.Left);
        Hands.Point(at + new Vector2(0, 60));
        // 60 on the screen count as 90 in the list's own units. The release happens over the list,
        // but after a drag it must not press a stage's button.
        Assert.Equal(90, list.Offset.Y, 1f);
        Assert.Equal("Stages", Page);
        // Nine notches are more than enough to get back, so the offset must stop at the top and
        // not go below zero.
        Hands.Point(at, notches: 9);
        Seconds(1);
        Assert.Equal(0, list.Offset.Y, 0.1f);
    }

    [Fact]
    public void Typing_neither_moves_nor_submits()
    {
        var field = Find.First<InputField>()!;
        field.Select();
        // Selects the whole text, so that the first letter typed replaces it.
        Hands.Type(Key.LeftCtrl, Key.A);
        // These keys would move the selection or submit if the field were not being edited. Each
        // one arrives both as text and as a key press, as on a real keyboard.
        foreach (var (key, letter) in new[] { (Key.W, "W"), (Key.A, "a"), (Key.S, "s"), (Key.Space, " "), (Key.D, "d") })
        {
            Hands.Keyboard.QueueText(letter);
            Hands.Type(key);
        }
        Assert.Equal(("Was d", true), (field.Text, field.IsEditing));

        // Escape ends the typing only.
        Hands.Type(Key.Escape);
        Assert.Equal((false, true, false), (field.IsEditing, field.IsSelected, Director.ShowingModal));
        // The field is still selected but no longer edited, so S steers again and moves down.
        Hands.Type(Key.S);
        Assert.Equal("TEST_VOLUME", Selected);
    }

    [Fact]
    public void A_finger_that_vanishes_lets_go_without_a_click()
    {
        var screen = new Touchscreen();
        InputDevices.Add(screen);
        var play = Named<Button>("TEST_PLAY");
        screen.Queue(new Finger(3, Hands.OnScreen(play).Centre));
        Frames(2);
        Assert.True(play.IsPressed);
        // The finger never lifts; its device disappears. The button must be released, but without
        // the click that a lifted finger would cause.
        InputDevices.Remove(screen);
        Frames(2);
        Assert.Equal((false, "Options"), (play.IsPressed, Page));
    }

    [Fact]
    public void A_page_behind_the_loading_screen_shows_no_prompts_and_takes_no_press()
    {
        LoadScreen.ShowLoadingScreen();
        Until(static () => LoadScreen.LoadScreenActive);
        // The page becomes the current one behind the loading screen, but its prompts must not
        // appear until the screen has gone.
        Menu.PushScreen(Menu.allMenuScreens[1]);
        Settle();
        Hands.Push(GamepadButton.South);
        Assert.Equal(("Stages", null), (Page, Find.ByName("Prompt Accept")));
        LoadScreen.HideLoadingScreen();
        Until(static () => LoadScreen.IsClear);
        Hands.Click(Named<Image>("Prompt Accept"));
        Assert.Equal("Options", Page);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_steady_frame_with_a_page_allocates_nothing(bool underDialog)
    {
        // On Options the cancel button opens a dialog, which is the second case.
        if (underDialog) Hands.Push(GamepadButton.East);
        Hands.Point(ScreenArea.Size / 2);
        // Lets transitions end first, so that only steady frames are measured. The static lambda
        // captures nothing and so adds no allocation of its own.
        Seconds(2);
        Assert.Equal(0, Allocated(static () => Frames(30)));
    }

    [Fact]
    public void Prompts_are_counted_and_come_back_after_being_covered()
    {
        Prompts.ShowButton(InputMapActions.Change_Crew);
        Prompts.ShowButton(InputMapActions.Change_Crew);
        // Shown twice and released once, the prompt still has one user and must stay.
        Prompts.UnuseButton(InputMapActions.Change_Crew);
        // Hides the prompts but keeps their counts, so the refresh can bring back exactly those
        // still in use. The last release then takes the count to zero.
        Prompts.HideAllButtons(clearActives: false);
        Assert.Empty(Prompts.CurrentlyShownInputs);
        Prompts.RefreshHiddenButtons();
        Assert.Equal([InputMapActions.Accept, InputMapActions.Cancel, InputMapActions.Change_Crew], Prompts.CurrentlyShownInputs);
        Prompts.UnuseButton(InputMapActions.Change_Crew);
        Assert.DoesNotContain(InputMapActions.Change_Crew, Prompts.CurrentlyShownInputs);
    }

    [Fact]
    public void Clicks_on_the_prompts_submit_and_cancel()
    {
        Hands.Click(Named<Image>("Prompt Accept"));
        Assert.Equal("Stages", Page);
        Settle();
        Hands.Click(Named<Image>("Prompt Cancel"));
        Assert.Equal("Options", Page);
    }

    [Fact]
    public void Glyphs_follow_the_device_in_hand_and_words_the_language()
    {
        var shaped = InputDevices.Plug(new DualShockGamepad());
        var glyphs = new HashSet<Sprite>();
        foreach (var use in new Action[] { () => Hands.Type(Key.P), () => Hands.Push(GamepadButton.North), () => Hands.Push(GamepadButton.North, shaped) })
        {
            use();
            // Add returns false for a glyph already in the set, so the keyboard and the two kinds
            // of pad must each show a different one.
            Assert.True(glyphs.Add(Prompts.GlyphOf(InputMapActions.Accept)!));
        }
        var config = Prompts.tracker!;
        // Sorted, each set must equal the full list of actions, so a missing entry fails and so
        // does a doubled one.
        Assert.All([config.xboxActionMap, config.ps4ActionMap, config.keyboardMouseActionMap],
            static set => Assert.Equal(Enum.GetValues<InputMapActions>(), set.Select(static entry => entry.key).Order()));

        Languages.Selected = Languages.Find("de-DE");
        // Prompts show their word in capitals, buttons as it stands in the language table.
        Assert.Equal(Languages.Text("MENU_ACCEPT").ToUpperInvariant(), Named<Label>("Prompt Accept").Text);
        Assert.Equal(Languages.Text("TEST_PLAY"), Named<Label>("TEST_PLAY").Text);
    }

    [Fact]
    public void Prompts_name_a_key_as_the_players_keyboard_does()
    {
        Hands.Type(Key.P);
        Hands.Keyboard[Key.M].DisplayName = "wide";
        // The new name counts only once the keyboard has announced it. The glyph must then grow
        // with the longer word, to more than 1.3 times the width of the other one.
        Hands.Keyboard.TellRenamed();
        Assert.True(Width(InputMapActions.Kick_Bruiser) > 1.3f * Width(InputMapActions.Toggle_Public_Private));

        static float Width(InputMapActions action) => Prompts.GlyphOf(action)!.Size.X;
    }
}
