using KZ.Core.UI;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Utils.Settings;

namespace KZ.Content;

/// <summary>
/// One page of the settings: rows on a panel at the left, a line that explains the selected row, and the buttons Apply and Undo.
/// </summary>
sealed partial class SettingsScreen : BaseMenuScreen
{
    public const float Width = 760, Height = 846, Left = -820;

    const float Margin = 28, HelpHeight = 72;

    readonly Dictionary<GameObject, string> help = [];
    MenuController menu = null!;
    ApplyInfo bar = null!;
    OptionsMenu options = null!;
    LocalisedText helpLine = null!;
    GameObject? explained;
    Action? whereTo;
    SaveWatch saves = null!;
    Locale? language;

    public RectArea Panel { get; private set; } = null!;

    /// <summary>The area to which further rows are added.</summary>
    public RectArea Rows { get; private set; } = null!;

    /// <summary>Raised when the page has got the focus, and before it loses it.</summary>
    public Bindable Opened { get; } = new();
    public Bindable Closing { get; } = new();

    /// <summary>Builds a page. Its options are a component on the object of its rows, which set it.</summary>
    public static (SettingsScreen Page, T Options) Build<T>(MenuController menu, ApplyInfo bar, string name, string heading)
        where T : OptionsMenu, new()
    {
        var page = MenuKit.Page<SettingsScreen>(menu, name, back: false);
        // The panel is anchored to the middle, so that it stays beside the gate however wide the window is.
        var panel = RectArea.Create("Panel", page.Transform).Pin(new(0.5f), new(0, 0.5f), new(Left, 0), new(Width, Height));
        MenuKit.AddPlate(panel, "Plate", "panel", HouseStyle.Panel, 0);
        MenuKit.Heading(panel, heading, 60).Area!.Pin(new(0.5f, 1), new(0.5f, 1), new(0, -18), new(Width - 4 * Margin, 76));
        var rows = RectArea.Create("Rows", panel).Stretch(Margin + 8, 2 * Margin + 2 * HelpHeight - 16, Margin + 8, 108);
        MenuKit.Column(rows, 10);
        var options = rows.GameObject.Add<T>();
        page.menu = menu;
        page.bar = bar;
        page.options = options;
        page.Panel = panel;
        page.Rows = rows;
        page.AddFoot();
        page.saves = page.GameObject.Add<SaveWatch>(saves => saves.Ended = well =>
        {
            if (page.HasFocus) page.ShowHelp(well ? "SETTINGS_APPLIED" : "SETTINGS_NOT_SAVED");
        });
        page.cancelEvent.Add(() => page.Leave(menu.PopScreen));
        options.OnAttemptQuitOldSettings.Add(page.GoOn);
        options.OnAttemptedQuitNewSettings.Add(page.AskToKeep);
        return (page, options);
    }

    /// <summary>Shows a word in the help line until another row is selected.</summary>
    public void ShowHelp(string key) => (helpLine.Code, explained) = (key, EventSystem.Current.Live()?.Selected);

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        // A page that is still fading out would keep its old state, so it is switched off first.
        GameObject.SetActive(false);
        base.OnFocusGained(controller, lastSelect);
        bar.Enabled = true;
        bar.AddOptions(options);
        explained = null;
        saves.Waiting = false;
        Opened.Raise();
    }

    public override void OnFocusLost()
    {
        Closing.Raise();
        bar.RemoveOptions(options);
        base.OnFocusLost();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!HasFocus) return;
        // A change of language resets the prompts to their default words.
        if (language != Languages.Selected)
            PersistantButtonController.Current.Live()?.UpdateButtonText(InputMapActions.Cancel, overrideCancelString);
        language = Languages.Selected;
        if (EventSystem.Current.Live()?.Selected.Live() is not { } selected || selected == explained) return;
        helpLine.Code = help.GetValueOrDefault(selected, "");
        explained = selected;
    }

    void AddFoot()
    {
        helpLine = MenuKit.Text(Panel, "", 30).Fitted();
        helpLine.Area!.Pin(new(0.5f, 0), new(0.5f, 0), new(0, Margin + HelpHeight + 8), new(Width - 2 * Margin, HelpHeight));
        var buttons = MenuKit.ButtonRow(Panel, "Answers", 24)
            .Pin(new(0.5f, 0), new(0.5f, 0), new(0, Margin + 2), new(Width - 4 * Margin, RowHeight));
        Button(buttons, "SETTINGS_APPLY", () =>
        {
            bar.Apply();
            saves.Waiting = true;
        });
        Button(buttons, "SETTINGS_UNDO", bar.Reject, "SETTINGS_UNDONE");
    }

    void Leave(Action next)
    {
        whereTo = next;
        if (HasFocus) options.QuitCheck();
    }

    void AskToKeep() => UIDirector.Current!.CreateYesNoModal("SETTINGS_KEEP_TITLE", "SETTINGS_KEEP_BODY", "SETTINGS_KEEP", "SETTINGS_UNDO",
        bar.Apply + (Action)GoOn, bar.Reject + (Action)GoOn, cancelDismisses: true);

    void GoOn()
    {
        if (!HasFocus) return;
        whereTo?.Invoke();
        bar.Enabled = menu.CurrentScreen is SettingsScreen;
    }
}
