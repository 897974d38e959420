using KZ.Input;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Utils.Settings;
using static KZ.Input.RemappingMenuManager;

namespace KZ.Content;

/// <summary>The page of the controls, and the page on which players change their buttons.</summary>
public static class ControlsPages
{
    /// <summary>
    /// The actions that can be rebound, with the pictograms of their moves. The menus' buttons are left out, so that nobody gets locked
    /// out.
    /// </summary>
    public static (ActionToStringEntry Entry, string? Pictogram)[] Actions =>
    [
        (Entry("MoveHorizontal", "_LEFT", "_RIGHT"), "correr"), (Entry("MoveVertical", "_DOWN", "_UP"), "correr"),
        (Entry("Jump"), "saltar"), (Entry("GrabLeft"), "golpe"), (Entry("GrabRight"), "agarrar"), (Entry("Lift"), "levantar"),
        (Entry("Kick"), "patada"), (Entry("Duck"), "cabezazo"), (Entry("CameraPrev"), null), (Entry("CameraNext"), null),
        (Entry("ShowPlayerNames"), null),
    ];

    internal static (SettingsScreen Controls, SettingsScreen Buttons) Build(MenuController menu, ApplyInfo bar)
    {
        var (page, options) = SettingsScreen.Build<InputOptions>(menu, bar, "Controls", "SETTINGS_CONTROLS");
        var buttons = Buttons(menu, bar, options);
        options.vibrationOpt = page.Switch("SETTINGS_RUMBLE", options.ControllerVibrationChanged);
        options.mapOpt = page.Choice("SETTINGS_MAP", options.ControllerMapChanged, [.. ControlMaps.All.Select(static map => map.Title)]);
        options._mapImage = ControlMaps.Build(page.Transform);
        // The picture stands beside the panel: on it the labels would be too small to read.
        var beside = new Vector2(SettingsScreen.Left + SettingsScreen.Width + 16, ControlMaps.Height / 2f - SettingsScreen.Height / 2);
        options._mapImage.Area!.Pin(new(0.5f), new(0, 0.5f), beside, options._mapImage.Area.SizeDelta);
        page.PageButton("SETTINGS_BUTTONS", buttons);
        page.Button(page.Rows, "SETTINGS_RESET_ALL",
            () => SettingsPages.AskFirst("SETTINGS_RESET_ALL", "SETTINGS_RESET_ALL_HELP", () => options.ResetAllInputs(save: true)));
        return (page, buttons);
    }

    static ActionToStringEntry Entry(string action, params string[] parts) => new(action, action.ToUpperInvariant(), parts);

    static SettingsScreen Buttons(MenuController menu, ApplyInfo bar, InputOptions options)
    {
        var (page, screen) = SettingsScreen.Build<RebindScreen>(menu, bar, "Buttons", "SETTINGS_BUTTONS");
        var whose = MenuKit.Text(page.Rows, "", 32, colour: HouseStyle.Selected).Fitted();
        MenuKit.Sized(whose.Area!, height: 42);
        var below = page.Scrolling(420);
        screen.TupleHandler = page.Rows.GameObject.Add<RebindTupleHolder>();
        screen.TupleHandler.TupleEntries = [.. Enumerable.Range(0, RebindScreen.MostRows).Select(_ => Row(page))];
        var both = MenuKit.ButtonRow(below, "For all actions", 24);
        screen.RebindAllRef = page.Button(both, "SETTINGS_CHANGE_ALL", static () => { });
        page.Button(both, "SETTINGS_RESET_MINE", options.ResetPlayerInput, "SETTINGS_RESET_DONE");
        options._rebindScreen = screen;

        var remap = screen.RemapRef = page.GameObject.Add<RemappingMenuManager>();
        remap.ActionToStringList = [.. Actions.Select(static action => action.Entry)];
        (remap._modalParent, remap.defaultUIElement) = (page.Transform, page.Rows.GetChild(0).GameObject);
        remap._uiGroup = remap._hideOnModle = page.Panel.GameObject.Add<ControlGroup>();
        RebindPrompt.GiveTemplates(remap);

        page.Closing.Add(remap.CancelRebind);
        page.Opened.Add(() =>
        {
            screen.Initialise();
            var onPad = EngineInputSystemManager.Instance.TryGetUser(screen.PlayerID, out var user) && GroupOf(user) == GamepadGroup;
            whose.Bind(onPad ? "SETTINGS_WHOSE_PAD" : "SETTINGS_WHOSE_KEYS", screen.PlayerID + 1);
        });
        return page;
    }

    static RebindTuple Row(SettingsScreen page)
    {
        var button = page.Fitted(MenuKit.Button(page.Rows, "", SettingsScreen.TextSize), "SETTINGS_ACTION");
        button.Name = "Action";
        var (name, own, mouse) = (Cell(0, 0.44f, Align.Left), Cell(0.44f, 1, Align.Right), Cell(0.44f, 1, Align.Right));
        button.GameObject.Add<BindingCells>(cells => (cells.Own, cells.Mouse) = (own, mouse));
        var mark = RectArea.Create("Warning", button.Transform).Pin(new(0.44f, 0.5f), new(0.5f), new(8, 2), new(44));
        mark.GameObject.Add<Image>(static image => (image.Sprite, image.Colour) = (HouseStyle.Picture("circle"), HouseStyle.Error));
        MenuKit.Label(mark, "!", 34, Align.Centre, HouseStyle.Ink).Area!.Stretch();
        return new RebindTuple(name, own, mouse) { WarningMark = mark.GameObject };

        Label Cell(float from, float to, Align align)
        {
            var label = MenuKit.Label(button.Transform, "", 34, align).Fitted();
            label.Area!.Stretch(from == 0 ? 30 : 0, 2, from == 0 ? 0 : 30, 0);
            (label.Area.AnchorMin, label.Area.AnchorMax) = (new Vector2(from, 0), new Vector2(to, 1));
            button.Get<ControlLook>()!.Texts.Add(label);
            return label;
        }
    }

    /// <summary>Splits a row's cell between key and mouse button. A key uses the whole cell if its action has no mouse button.</summary>
    sealed class BindingCells : Component
    {
        const float Split = 0.66f;

        public Label Own = null!, Mouse = null!;

        protected override void OnLateFrame()
        {
            Own.Area!.AnchorMax = new Vector2(Mouse.Text.Length > 0 ? Split : 1, 1);
            Mouse.Area!.AnchorMin = new Vector2(Split - 0.03f, 0);
        }
    }
}
