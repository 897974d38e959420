using KZ.Content.Interface;
using KZ.UI;
using KZ.UI.Widgets;

namespace KZ.Content;

/// <summary>A panel over its page. While it is open nothing else can be controlled; afterwards the selection returns.</summary>
sealed class Popup : Component, ITakesCancel
{
    /// <summary>The effect of Cancel. By default it closes the panel.</summary>
    public Action? Cancelled;

    public RectArea Panel = null!;

    GameObject? selectedBefore;
    ControlGroup? covered;

    /// <summary>Makes a popup in the middle of a darkened picture.</summary>
    public static Popup InTheMiddle(Transform page, string name, float width, float spacing = 30)
    {
        var popup = Root(page, name);
        popup.Panel = Modals.ShadeAndPanel(popup.Area!, width, spacing);
        return popup;
    }

    /// <summary>Makes a popup over the page's own panel, so that the model stays in view.</summary>
    public static Popup Beside(Transform page, string name)
    {
        var popup = Root(page, name);
        popup.Panel = CostumesPage.Panel(popup.Transform, 14);
        popup.Panel.GameObject.Add<PopIn>().From = 0.94f;
        popup.covered = page.Find("Panel").Live()?.GameObject.Get<ControlGroup>();
        return popup;
    }

    /// <summary>Makes a question with Yes and No.</summary>
    public static ConfermationModal Question(Transform page)
    {
        var popup = InTheMiddle(page, "Question", 1040);
        var question = popup.GameObject.Add<ConfermationModal>();
        question.TitleText = MenuKit.Title(popup.Panel, "", 64).Fitted();
        MenuKit.Sized(question.TitleText.Area!, height: 84);
        question.BodyText = MenuKit.Label(popup.Panel, "", HouseStyle.TextSize, Align.Centre);
        question.BodyText.Markup = false;
        var answers = MenuKit.ButtonRow(popup.Panel, "Answers");
        (question.OkButton, question.BackButton) = (Modals.Answer(answers, "YES"), Modals.Answer(answers, "NO"));
        question.OkButton.Clicked.Add(question.PressedOk);
        question.BackButton.Clicked.Add(popup.Cancelled = question.PressedBack);
        return question;
    }

    /// <summary>Makes a text field, with a keyboard on the screen for players with a gamepad.</summary>
    public static NameEntry Typing(Transform page, string title, string caption, int longest, bool withSpace)
    {
        var popup = InTheMiddle(page, "Typing", 1240, 12);
        MenuKit.Heading(popup.Panel, title, 56);
        var entry = popup.GameObject.Add<NameEntry>();
        var field = entry.InputFieldRef = MenuKit.Field(popup.Panel, caption, "", longest: longest);
        field.Changed.Add(entry.GetName);
        // Enter confirms at once, so that a player with a keyboard need not use the one on the screen.
        EventTrigger.On(field.GameObject).Add(EventKind.Submit, _ => entry.ReturnName());

        var keys = popup.GameObject.Add<TextInputMenu>(keys => keys.targetFeild = keys._inputFeild = field);
        ScreenKeys.Add(popup.Panel, character =>
        {
            entry.DropSuggestion();
            keys.AddToString(character);
        }, keys.RemoveEnd, withSpace);
        var answers = MenuKit.ButtonRow(popup.Panel, "Answers");
        (entry.OkButton, entry.BackButton) = (Modals.Answer(answers, "OK"), Modals.Answer(answers, "MENU_CANCEL"));
        popup.Cancelled = entry.PressedBack;
        return entry;
    }

    public static void CloseAll(Component page)
    {
        foreach (var popup in page.GetAllInChildren<Popup>(inactive: true)) popup.Close();
    }

    public void Open(Control? first = null)
    {
        GameObject.SetActive(true);
        first.Live()?.Select();
    }

    public void Close() => GameObject.SetActive(false);

    public void OnCancel(InterfaceEvent e) => (Cancelled ?? Close)();

    protected override void OnEnabled()
    {
        selectedBefore = EventSystem.Current.Live()?.Selected;
        if (covered != null) covered.Opacity = 0;
        OnFrame();
    }

    // Claims the input in each frame, since a dialog of the director may have taken it and gone.
    protected override void OnFrame()
    {
        if (KZUIInputHandler.Current.Live() is { } input && input.Dialog == null) input.Dialog = GameObject;
    }

    protected override void OnDisabled()
    {
        if (covered != null) covered.Opacity = 1;
        if (KZUIInputHandler.Current.Live() is { } input && ReferenceEquals(input.Dialog, GameObject)) input.Dialog = null;
        if (EventSystem.Current.Live() is { } events && events.Selected == null) events.Select(selectedBefore.Live());
    }

    static Popup Root(Transform page, string name)
    {
        var root = MenuKit.Area(name, page).GameObject;
        root.SetActive(false);
        root.Add<RowLinks>();
        return root.Add<Popup>();
    }
}
