/*
 * Builds a menu with a list of pages, where each page shows a group of small widgets wired up to
 * work. Pages makes one page for each fill method, and each fill method adds its rows to the panel
 * it is given. The helpers Button, Line, Note and Swatch at the end make the common controls, so
 * that the fill methods only attach the widget and its handlers. Captured locals such as labels
 * and counters carry the results from a handler to the screen.
 */
using Costumes;
using KZ.Content;
using KZ.Content.Interface;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Widgets;
using UI.Menu.Helpers;

namespace KZ.Show;

/// <summary>The small widgets that the game's own pages do not use, each at work. The captions are their class names.</summary>
public sealed partial class WidgetsScene : GameScene
{
    const float Size = 34;

    /// <summary>
    /// Relays uses its ids 0 to 2 as indices into this, so at least three colours must stay.
    /// </summary>
    static readonly Colour[] Palette = [new(1, 0.5f, 0.45f), new(0.5f, 0.8f, 1), new(0.6f, 1, 0.55f), new(1, 0.85f, 0.3f)];

    public override string Name => "widgets";
    public override string Shows => "the stock of small widgets; -page Values|Colours|Selection|Texts|Relays|Menus|Volumes|Maps";

    public override void Build()
    {
        LightPreset.Noon.Build();
        Pages(CommandLineParser.Instance.GetValueForKey("-page"));
    }

    /// <summary>A page for each kind of widget behind a list of them; the one that is named opens at once.</summary>
    public static MenuController Pages(string? open)
    {
        var menu = MenuKit.Menu(InterfaceRoot.MenuCanvas("Widgets"));
        var list = MenuKit.Panel(MenuKit.RootPage(menu, "Kinds").Transform, "Panel", 700);
        // The method's name becomes the page's name, its caption in the list and the value for
        // "-page", so renaming a method changes all three.
        foreach (var fill in (Action<RectArea>[])[Values, Colours, Selection, Texts, Relays, Menus, Volumes, Maps])
        {
            var page = MenuKit.Page(menu, fill.Method.Name);
            // Each page is filled here at once, whether or not it is opened, so a fill method must
            // not count on its page being shown.
            fill(MenuKit.Panel(page.Transform, "Panel", 1560, 8));
            MenuKit.Button(list, page.Name, () => menu.PushScreen(page));
            // The push is handed to Later instead of being made in the loop, where the pages after
            // this one are still to be built. With null or an unknown name, nothing matches and
            // the list stays in front.
            if (page.Name == open) menu.Later(() => menu.PushScreen(page), 0);
        }
        return menu;
    }

    static void Values(RectArea panel)
    {
        var (button, title, value) = Line(panel, "BoolUI");
        var flag = button.GameObject.Add<BoolUI>(made => (made.TitleGraphic, made.BoolGraphic) = (title, value));
        // The setter links an option to the widget, so the widget needs its graphics first, which
        // the lambda above has given it.
        button.GameObject.Add<BoolSetter>().Activate(new GameModeOption("BoolUI", false, false, false, ""), flag);

        (button, title, value) = Line(panel, "LevelOption");
        button.GameObject.Add<LevelOption>(made => (made.TitleText, made.BoolText) = (title, value));

        (button, title, value) = Line(panel, "IntUI");
        var number = button.GameObject.Add<IntUI>(made => (made.TitleText, made.IntText) = (title, value));
        (number.IncreaseDirection, number.DecreaseDirection) = (MoveDirection.Right, MoveDirection.Left);
        button.GameObject.Add<IntSetter>().Activate(new GameModeOption("IntUI", 2, true, 1, 3), number);

        (button, _, value) = Line(panel, "StringUI");
        var words = button.GameObject.Add<StringUI>(made => made.StringText = value);
        (words.IncreaseDirection, words.DecreaseDirection) = (MoveDirection.Right, MoveDirection.Left);
        words.SetStringArray(["Lion", "Frog", "Shark"], 0);

        Cycling<Menu_Bool>("Menu_Bool");
        // Cycling returns the widget itself, so that a limit can still be set on it.
        Cycling<Menu_Integer>("Menu_Integer").Max = 3;

        var options = panel.GameObject.Add<GameOptions>();
        // GameOptions sits on the panel, while its two value labels come from Line and its methods
        // are called by the buttons of this row.
        var row = MenuKit.ButtonRow(panel, "GameOptions");
        (button, _, options.SpectatingLabelEnabled) = Line(row, "Spectating");
        button.Clicked.Add(options.SpectatingUIToggle);
        (button, _, options.voipUISettings) = Line(row, "Voice");
        button.Clicked.Add(options.VoipUIToggle);
        Button(row, "Save", options.Save);

        // The search takes in inactive objects, so it finds the slider even while the page is
        // hidden.
        var slider = MenuKit.SliderRow(panel, "SliderText", 0, 100, 40).GetInChildren<Slider>(inactive: true);
        Note(panel, "").GameObject.Add<SliderText>().Slider = slider;

        T Cycling<T>(string name) where T : Menu_Base, new()
        {
            var (item, left, right) = Line(panel, name);
            item.GameObject.Add<ButtonBack>();
            return item.GameObject.Add<T>(made => (made.leftText, made.rightText) = (left, right));
        }
    }

    static void Colours(RectArea panel)
    {
        var (button, swatch) = Sample("GraphicMatchSelectableColor");
        // The swatch follows the button's colour, so the button has to show its states by tint.
        button.Transition = Transition.Tint;
        swatch.GameObject.Add<GraphicMatchSelectableColor>().TargetSelectable = button;

        (button, swatch) = Sample("MultiGraphicColor");
        button.GameObject.Add<MultiGraphicColor>(made => made.selectable = button).GraphicList.Add(swatch);

        (button, swatch) = Sample("MultiGraphic");
        // The lambda reads the old Target before the assignment replaces it, so the new one joins
        // the button's own graphic and the swatch.
        button.Target = RectArea.Create("Targets", button.Transform).GameObject.Add<MultiGraphic>(made => made.targets = [button.Target!, swatch]);

        (button, swatch) = Sample("GraphicColorChildren");
        var parent = swatch.Transform.Parent!.GameObject.Add<GraphicColorChildren>(static made => made.Colour = Palette[0]);
        // The pick is random among four colours, so a click can also land on the one already
        // shown.
        button.Clicked.Add(() => parent.Colour = Dice.Shared.Pick(Palette));

        (button, swatch) = Sample("SetImageColor");
        var painter = swatch.GameObject.Add<SetImageColor>(made => made.Image = swatch);
        button.Clicked.Add(() => painter.SetColor(Palette[1]));
        // The colour set by a click lasts until the button loses the selection.
        EventTrigger.On(button.GameObject).Add(EventKind.Deselect, _ => painter.SetDefault());

        (button, swatch) = Sample("FadeGraphic");
        var fade = swatch.GameObject.Add<FadeGraphic>(made => made.Graphic = swatch);
        // The second fade starts from the callback of the first: 0.5 seconds, a pause of 0.3 and
        // another 0.5 make 1.3 in all.
        button.Clicked.Add(() => fade.Fade(false, 0.5f, callBack: () => fade.Fade(true, 0.5f, startDelay: 0.3f)));

        (button, swatch) = Sample("RandomLogoColor");
        button.Clicked.Add(swatch.GameObject.Add<RandomLogoColor>(made => (made.image, made.colors) = (swatch, Palette)).Cycle);

        (_, swatch) = Sample("RandomFillerColour");
        swatch.GameObject.Add<RandomFillerColour>(made => (made.image, made.colours) = (swatch, Palette));
        Note(panel, "BlinkText").GameObject.Add<BlinkText>().offColor = HouseStyle.Selected;

        (Button, Image) Sample(string name)
        {
            var row = MenuKit.ButtonRow(panel, name + " row");
            return (Button(row, name), Swatch(row));
        }
    }

    static void Selection(RectArea panel)
    {
        Note(panel, "ButtonSkipDisabled: left and right jump over the grey ones");
        var row = MenuKit.ButtonRow(panel, "Skipping");
        // B and C are disabled, so a move to the right from A should land on D. Get leads from the
        // added widget back to its button.
        foreach (var name in (string[])["A", "B", "C", "D"])
            Button(row, name).GameObject.Add<ButtonSkipDisabled>().Get<Button>()!.Interactable = name is "A" or "D";

        Note(panel, "SelectLastSelectable: each drawer remembers its button; Cancel goes to its first");
        // Both drawers must exist before the doors are made, as each door refers to both. Only
        // Land is active at first.
        var (land, sea) = (Drawer("Land", "Lion", "Bear"), Drawer("Sea", "Shark", "Penguin"));
        sea.GameObject.SetActive(false);
        Door(land, sea);
        Door(sea, land);

        row = MenuKit.ButtonRow(panel, "Small ones");
        var back = Button(row, "MoveDirSelectLast").GameObject.Add<MoveDirSelectLastSelectable>();
        back.SelectLastSelectable = land;
        // The widget reacts to the directions in this array, here only to Up.
        back.DirectionArray = [MoveDirection.Up];
        Button(row, "PointerEnterSelect").GameObject.Add<PointerEnterSelect>();
        var surprise = Button(panel, "SelectButtonOnEnable").GameObject.Add<SelectButtonOnEnable>();
        // Starts inactive because its widget acts on being enabled; the click on
        // PointerClickSubmit activates it.
        surprise.GameObject.SetActive(false);
        Button(row, "PointerClickSubmit", () => surprise.GameObject.SetActive(true)).GameObject.Add<PointerClickSubmit>();

        // Its BackButton is the MoveDirSelectLast button made above, and the button below refers
        // to this list in turn, which sets the order of these steps.
        var list = panel.GameObject.Add<MoveSelectedButtonTo>(made => made.BackButton = back.Get<Button>());
        var last = Button(panel, "SelectLastButtonOnMove");
        last.GameObject.Add<SelectLastButtonOnMove>(made => (made.ThisButton, made.MoveSelectedButtonTo) = (last, list));

        SelectLastSelectable Drawer(string name, params string[] animals)
        {
            var drawer = MenuKit.ButtonRow(panel, name);
            // ConvertAll makes all the buttons in order and the first becomes the default, so a
            // drawer needs at least one animal.
            var first = Array.ConvertAll(animals, animal => Button(drawer, animal))[0];
            return drawer.GameObject.Add<SelectLastSelectable>(made =>
            {
                made.DefaultSelectable = first;
                made.DefaultCancel = first;
                made.DefaultSearchDirection = MoveDirection.Right;
            });
        }

        static void Door(SelectLastSelectable from, SelectLastSelectable to) =>
            Button(from.Transform, "To the " + to.Name).GameObject.Add<ActivateMenu>(made =>
            {
                made.ThisMenu = from.GameObject;
                made.TargetMenu = to.GameObject;
                // Leaves the choice of button to the drawer's SelectLastSelectable, which
                // remembers the last one, instead of forcing the default.
                made.SelectDefaultSelection = false;
                made.SubmitOnCancel = false;
            });
    }

    static void Texts(RectArea panel)
    {
        Note(panel, "<GAME_WINNER:<COLOUR_RED>>").GameObject.Add<TextReplacer>();
        var animals = MenuKit.Dropdown(panel, "Dropdown", "Lion", "Bear", "Frog", "Shark", "Penguin", "Panda", "Fox", "Owl");
        animals.GameObject.Add<ErrorStringLocaleDropdown>()._dropdown = animals;
        var news = panel.GameObject.Add<MenuNotification>(made => made.NotificationText = Note(panel, ""));

        var target = MenuKit.Field(panel, "Target", "Momo", longest: 8);
        var keyboard = panel.GameObject.Add<TextInputMenu>(made => made._inputFeild = MenuKit.Field(panel, "TextInputMenu", ""));
        // The keyboard has a field of its own; this names the field that it types for.
        keyboard.ChangeTarget(target);
        var keys = MenuKit.ButtonRow(panel, "Keys", 12);
        foreach (var letter in "ZOLA")
        {
            // The caption stays empty because CharButton gets a label of its own, stretched over
            // the key.
            var key = Button(keys, "");
            key.GameObject.Name = "Key " + letter;
            key.GameObject.Add<CharButton>(made => made.text = Note(key.Transform, "", stretch: true)).Letter = letter;
            // A foreach variable is new in each pass, so each key keeps its own letter.
            key.Clicked.Add(() => keyboard.AddToString(letter.ToString()));
        }
        Button(keys, "Erase", keyboard.RemoveEnd);
        Button(keys, "Done", keyboard.Complete);

        var openers = MenuKit.ButtonRow(panel, "Openers");
        var row = Hidden("ConfermationModal row");
        var question = row.GameObject.Add<ConfermationModal>(made => (made.TitleText, made.BodyText) = (Note(row, ""), Note(row, "")));
        (question.OkButton, question.BackButton) = (Button(row, "Yes", question.PressedOk), Button(row, "No", question.PressedBack));
        var ask = Button(openers, "ConfermationModal");
        // The answer arrives as a bool: true from "Yes", false from "No". Tell then shows it and
        // gives the selection back to this button.
        ask.Clicked.Add(() => question.Activate(yes => Tell(ask, yes ? "Yes!" : "No."), "More cake?", null));

        var nameRow = Hidden("NameEntry row");
        var entry = nameRow.GameObject.Add<NameEntry>();
        entry.InputFieldRef = MenuKit.Field(nameRow, "Name", "");
        entry.OkButton = Button(nameRow, "OK");
        entry.BackButton = Button(nameRow, "Back");
        var rename = Button(openers, "NameEntry");
        // The target's text is read at the click, so it is what the field holds by then. Escape
        // keeps typed characters from being taken as markup in the notification.
        rename.Clicked.Add(() => entry.Activate(name => Tell(rename, "Hello, " + Markup.Escape(name)), rename.Select, target.Text));

        RectArea Hidden(string name)
        {
            var hidden = MenuKit.ButtonRow(panel, name);
            hidden.GameObject.Add<RowLinks>();
            // The row is filled after this while inactive; the dialog's Activate is what brings it
            // up.
            hidden.GameObject.SetActive(false);
            return hidden;
        }

        void Tell(Button opener, string text)
        {
            news.SendNotification(text, 1.5f, HouseStyle.Ready);
            // The selection was inside the dialog's row, so it has to be put back on a button that
            // stays visible.
            opener.Select();
        }
    }

    static void Relays(RectArea panel)
    {
        var log = Note(panel, "Each widget reports here");
        Button(panel, "SelectEvent").GameObject.Add<SelectEvent>().Selected += item => log.Text = item.Name + " is selected";

        var row = MenuKit.ButtonRow(panel, "Colours");
        // The loop has one id for all its lambdas. The one given to Add reads it during the pass;
        // the handlers use the id passed to them, since a captured one would be 3 by the time of a
        // click.
        for (ushort id = 0; id < 3; id++)
        {
            var colour = Button(row, $"ColorSelectEvent {id}").GameObject.Add<ColorSelectEvent>(made => made.ColorDatabaseUID = id);
            colour.Selected += shown => log.Colour = Palette[shown];
            colour.Submit += chosen => log.Text = $"Colour {chosen} is chosen";
            colour.Cancel += () => log.Colour = Colour.White;
        }

        var clicks = Button(panel, "OnPointClicked").GameObject.Add<OnPointClicked>();
        clicks.OnLeft.Add(_ => log.Text = "Left button");
        clicks.OnMiddle.Add(_ => log.Text = "Middle button");
        clicks.OnRight.Add(_ => log.Text = "Right button");

        // One button serves both cases: Trigger decides by the kind of input which of the two
        // lists is called.
        var device = panel.GameObject.Add<InputTypeBasedEvent>();
        device.IfController.Add(() => log.Text = "That was a gamepad");
        device.IfOther.Add(() => log.Text = "That was no gamepad");
        Button(panel, "InputTypeBasedEvent", device.Trigger);

        var inputs = 0;
        var (any, _, count) = Line(panel, "AnyInputOnClick");
        any.GameObject.Add<AnyInputOnClick>();
        any.Clicked.Add(() => count.Text = $"{++inputs} inputs");

        // The slot has to be added here, because the hat button reads Slots[0] on each click.
        var editor = panel.GameObject.Add<CostumeCustomization>(static made => made.Slots.Add(new CostumeCustomization.Slot()));
        row = MenuKit.ButtonRow(panel, "Editor");
        // Swaps 0 and -1: from 0 it gives -1 - 0 = -1, and from -1 it gives -1 + 1 = 0.
        var hat = Button(row, "Hat on or off", () => editor.Choose(editor.Slots[0], -1 - editor.Slots[0].CurrentIndex));
        Button(row, "ApplyRequirements", () => log.Text = "Applied").GameObject.Add<ApplyRequirements>(made =>
            (made.CostumeCustomization, made.DisabledButtonSelect) = (editor, hat));

        panel.GameObject.Add<ChangeProfileLabel>();
        Swatch(panel).GameObject.Add<ClientSearchingIcon>();
    }

    static Button Button(Transform parent, string caption, Action? clicked = null) => MenuKit.Button(parent, caption, Size, clicked);

    /// <summary>A button with a title on the left and a value on the right.</summary>
    static (Button Button, Label Title, Label Value) Line(Transform parent, string name)
    {
        // The button gets no caption of its own, as it would lie across the title and the value.
        var button = Button(parent, "");
        button.GameObject.Name = name;
        var (title, value) = (Note(button.Transform, name, stretch: true), Note(button.Transform, "", stretch: true));
        title.Align = Align.Left;
        value.Align = Align.Right;
        value.GameObject.Name = name + " value";
        // The look of the button is told of both labels, so that they change with its state as a
        // normal caption would.
        button.Get<ControlLook>()!.Texts.AddRange(title, value);
        return (button, title, value);
    }

    static Label Note(Transform parent, string text, bool stretch = false)
    {
        var label = MenuKit.Label(parent, text, Size, Align.Centre);
        // A stretched label fills its parent instead of taking a place in the row, so two can
        // share one button and be kept apart by their alignment.
        if (stretch) label.Area!.Stretch(30, 8, 30, 4);
        return label;
    }

    static Image Swatch(Transform parent) =>
        MenuKit.AddPlate(MenuKit.Sized(RectArea.Create("Sample", parent), 120, 60), "Swatch", "slot", Colour.White, 0);
}
