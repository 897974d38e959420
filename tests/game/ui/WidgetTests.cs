/*
 * Drives the menu widgets with a pad and a mouse and checks the texts, selection and callbacks
 * that follow. A test opens one page of the widgets' scene with Open, selects a control by name,
 * sends presses through Press or hands, and reads the outcome from labels or from the selected
 * object. The constructor must first wait until the game has started, and the language is fixed
 * because expected texts are compared word for word.
 */
using KZ.App;
using KZ.Show;
using KZ.UI.Widgets;

namespace Tests.game.ui;

public sealed class WidgetTests : GameTest
{
    readonly Hands hands;

    public WidgetTests() : base(GameStart.WithoutMenu("-headless"), boot: false)
    {
        hands = new Hands();
        Until(static () => GameStart.Done);
        Languages.Selected = Languages.Find("en");
    }

    /// <summary>
    /// Fails with an exception when nothing is selected, so a lost selection cannot pass for an
    /// empty name.
    /// </summary>
    static string Selected => EventSystem.Current!.Selected!.Name;

    static T Named<T>(string name) where T : class => Find.ByName(name)!.Get<T>()!;

    // A is Accept, B is Cancel, the arrows are moves and R is a right click.
    [Theory]
    [InlineData("BoolUI", "AA", "On Off")]
    [InlineData("LevelOption", "AA", "On Off")]
    [InlineData("IntUI", "A><R", "3 1 3 2")]
    [InlineData("StringUI", "<>AR", "Shark Lion Frog Lion")]
    [InlineData("Menu_Bool", "AB", "OFF ON")]
    [InlineData("Menu_Integer", "BAA", "3 0 1")]
    public void Value_widgets_step_and_wrap(string widget, string presses, string shown)
    {
        Open("Values");
        Named<Button>(widget).Select();
        // Select is lazy and Join draws one item at a time, so each label is read right after its
        // own press. For IntUI, "A><R" goes from 2 up to 3, wraps to 1, wraps back to 3, and the
        // right click steps down to 2.
        Assert.Equal(shown, string.Join(' ', presses.Select(press =>
        {
            // The right click has to be caught here, since Press would take R for a move to the
            // right.
            if (press == 'R') hands.Click(Named<Button>(widget), MouseButtons.Right);
            else Press(press.ToString());
            return Named<Label>(widget + " value").Text;
        })));
    }

    // From the third of eight, of which five show.
    [Theory]
    [InlineData("AvvvvvvA", "Owl")]
    [InlineData("AvB", "")]
    [InlineData("AA", "")]
    public void A_dropdown_tells_only_a_new_choice_and_keeps_its_Cancel_from_the_page(string presses, string told)
    {
        var (dropdown, heard) = OpenDropdown();
        // This has its own mapping because Press knows no move down.
        foreach (var press in presses) hands.Push(press switch { 'A' => GamepadButton.South, 'B' => GamepadButton.East, _ => GamepadButton.DpadDown });
        Seconds(0.8);
        // With nothing told, the caption must still read "Frog", the option at index 2 that
        // OpenDropdown has set. This holds both for a Cancel and for choosing the same option
        // again.
        Assert.Equal((told, told == "" ? "Frog" : told), (string.Concat(heard), dropdown.Caption!.Text));
        Assert.Equal((false, "Dropdown"), (dropdown.IsOpen, Selected));
    }

    [Fact]
    public void A_dropdowns_list_takes_the_clicks_over_the_page_and_closes_on_one_beside_it_or_with_its_page()
    {
        var (dropdown, heard) = OpenDropdown();
        hands.Click(dropdown);
        hands.Click(Named<Button>("Shark"));
        hands.Click(dropdown);
        Assert.True(dropdown.IsOpen);
        // A click beside the list closes it without a choice, so "Shark" remains the only thing
        // heard.
        hands.Click(new Vector2(5, 300));
        Assert.Equal(("Shark", false, "Dropdown"), (string.Concat(heard), dropdown.IsOpen, Selected));

        hands.Click(dropdown);
        // The list is open when its page goes, and must close with it.
        Find.First<KZ.UI.Menu.MenuController>()!.PopScreen();
        Seconds(0.8);
        Assert.Equal((false, "Values"), (dropdown.IsOpen, Selected));
    }

    (Dropdown, List<string> Heard) OpenDropdown()
    {
        Open("Texts");
        var (dropdown, heard) = (Named<Dropdown>("Dropdown"), new List<string>());
        // The value is set before the listener is added, so that heard holds only what the test
        // itself chooses.
        dropdown.Value = 2;
        dropdown.Changed.Add(index => heard.Add(dropdown.Options[index]));
        return (dropdown, heard);
    }

    [Fact]
    public void Moves_skip_grey_controls_and_a_panel_remembers_its_selection()
    {
        Open("Selection");
        Named<Button>("A").Select();
        Press(">");
        Assert.Equal("D", Selected);

        var land = Named<SelectLastSelectable>("Land");
        Named<Button>("Bear").Select();
        Named<Button>("A").Select();
        // Selecting the panel passes the selection on to Bear, the last one selected in it,
        // although A was selected in between.
        land.Select();
        Assert.Equal("Bear", Selected);
        Press(">A");
        Assert.Equal("Shark", Selected);
        Assert.False(land.GameObject.Active);
    }

    [Fact]
    public void The_search_for_a_usable_control_ends_in_a_ring_that_misses_its_start()
    {
        var grey = Enumerable.Range(0, 3).Select(static _ => RectArea.Create("Grey").GameObject.Add<Button>(static b => b.Interactable = false)).ToArray();
        // The links run 0 to 1, 1 to 2 and 2 back to 1. A search that stopped only on meeting its
        // start again would circle between 1 and 2 for ever.
        for (var i = 0; i < 3; i++) grey[i].Navigation = new Navigation(NavigationMode.Explicit, Down: grey[i % 2 + 1]);
        Assert.Null(SelectLastSelectable.FindNextActiveSelectable(grey[0], MoveDirection.Down));
    }

    [Fact]
    public void The_on_screen_keyboard_keeps_the_limit_and_dialogs_give_their_answers()
    {
        Open("Texts");
        Named<Button>("Key Z").Select();
        // Six presses on Z and one on the key to its left leave only four Zs: what goes beyond the
        // limit is dropped, whichever key it comes from.
        Press("AAAAAA<A");
        Assert.Equal("MomoZZZZ", Find.First<TextInputMenu>()!.targetFeild!.Text);

        var news = Find.First<MenuNotification>()!.NotificationText;
        Named<Button>("ConfermationModal").Select();
        Press("A>A>AA");
        Assert.Equal("No.", news.Text);
        // Without further input the greeting follows "No.", so messages take turns instead of
        // replacing each other.
        Seconds(1.5);
        Assert.Equal("Hello, MomoZZZZ", news.Text);
    }

    [Fact]
    public void A_notifier_that_was_hidden_in_mid_message_shows_the_next_one()
    {
        Open("Texts");
        var notifier = Find.First<MenuNotification>()!;
        notifier.SendNotification("first", 5);
        notifier.GameObject.SetActive(false);
        notifier.GameObject.SetActive(true);
        // The first message had 5 s to run. Hiding the notifier must end it, or the second would
        // have to wait its turn.
        notifier.SendNotification("second", 1);
        Assert.Equal("second", notifier.NotificationText.Text);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(2, 1, 3)]
    public void A_fade_reaches_its_target_and_calls_back_once(float duration, float delay, float takes)
    {
        Open("Colours");
        var fade = Find.First<FadeGraphic>()!;
        var calls = 0;
        fade.Fade(false, duration, delay, callBack: () => calls++);
        // The time taken is the delay plus the duration, 1 + 2 = 3 s. With both at zero the
        // callback still comes, at once.
        Assert.Equal(takes, Until(() => calls > 0), 0.1);
        // Leaves time for a wrong second call to show up in the count.
        Seconds(0.2);
        Assert.Equal((1, Colour.White.WithAlpha(0)), (calls, fade.Graphic.Colour));
    }

    [Fact]
    public void The_apply_button_is_grey_until_an_item_is_chosen()
    {
        Open("Relays");
        Assert.False(Named<Button>("ApplyRequirements").Interactable);
        hands.Click(Named<Button>("Hat on or off"));
        Assert.True(Named<Button>("ApplyRequirements").Interactable);
    }

    [Fact]
    public void Menu_helpers_scroll_to_the_selection_count_moves_and_holds_and_open_a_menu_from_outside()
    {
        Open("Menus");
        var list = (RectArea)Find.ByName("Lion")!.Transform.Parent!;
        // Adds the list's own scroll position to the button's place in it, which gives the height
        // at which the button appears. Both ranges can hold only if the list has scrolled.
        float Top(string name) => list.LocalPosition.Y + Named<Button>(name).Transform.LocalPosition.Y;
        Named<Button>("Panda").Select();
        Assert.InRange(Top("Panda"), -220, -150);
        Named<Button>("Bear").Select();
        Assert.InRange(Top("Bear"), -40, -30);

        Named<Button>("ButtonMoveEventEffector").Select();
        Press("<>>");
        // The two moves to the right count; a net count would begin with 1 and a total with 3.
        Assert.StartsWith("2 ", Named<Label>("ButtonMoveEventEffector value").Text);

        // At once, after 0.5 s, and then in ever shorter gaps: 0.4 s, 0.32 s.
        Named<Button>("ButtonMoveHoldEventEffect").Select();
        hands.Pad.Queue(new GamepadState { LeftStick = new Vector2(0.9f, 0) });
        Seconds(0.4);
        // A stick that eases back to 0.55 still holds the move. Over the 1.3 s in all, the steps
        // fall at 0, 0.5, 0.9 and 1.22 s, which makes four.
        hands.Pad.Queue(new GamepadState { LeftStick = new Vector2(0.55f, 0) });
        Seconds(0.9);
        Assert.StartsWith("4,", Named<Label>("ButtonMoveHoldEventEffect value").Text);
        hands.Pad.Queue(default);
        Seconds(0.1);
        // After a release, 0.55 is too little to begin a new move, so the count stays at four.
        hands.Pad.Queue(new GamepadState { LeftStick = new Vector2(0.55f, 0) });
        Seconds(0.5);
        Assert.StartsWith("4,", Named<Label>("ButtonMoveHoldEventEffect value").Text);
        hands.Pad.Queue(default);

        Named<Button>("SubMenuForceSelector").Select();
        Press("A");
        Assert.Equal("One pad", Selected);
        // A choice in the opened menu brings the selection back to the button that opened it.
        Press(">A");
        Assert.Equal("SubMenuForceSelector", Selected);
    }

    // In a scene's recipe, as every page is built.
    static void Open(string page)
    {
        Scenes.Register("Widgets", () => WidgetsScene.Pages(page));
        Scenes.Load("Widgets");
        // Lets the scene load and the page open, so that callers can press at once.
        Seconds(1.5);
    }

    /// <summary>
    /// Any character other than A, B and &lt; is a move to the right, so a new symbol needs its own
    /// case.
    /// </summary>
    void Press(string presses)
    {
        foreach (var press in presses)
            hands.Push(press switch
            {
                'A' => GamepadButton.South,
                'B' => GamepadButton.East,
                '<' => GamepadButton.DpadLeft,
                _ => GamepadButton.DpadRight,
            });
    }
}
