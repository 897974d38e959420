using KZ.Config;
using KZ.Online;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Utils;

namespace KZ.Content;

/// <summary>The main page: a column of buttons beside the gate, with room for seven.</summary>
static class MainPage
{
    const float Width = 360;

    public static void Fill(BaseMenuScreen page, MenuController menu, BaseMenuScreen local, CostumesPage costumes,
        BaseMenuScreen settings, BaseMenuScreen credits)
    {
        page.GameObject.Add<SelfStateChanger>();
        // The buttons are anchored to the middle, so that they stay beside the gate however wide the window is.
        var buttons = RectArea.Create("Buttons", page.Transform).Pin(new(0.5f, 0.5f), new(0.5f), new(-605, 0), new(Width, 0));
        MenuKit.Column(buttons, 22);
        buttons.GameObject.Add<FitContent>().Height = true;

        page.defaultSelection = Button("Local", "MENU_PLAY", HouseStyle.BigButtonSize, () => Open(local));
        // The rooms set the caption and the action of this button.
        Button("Online", "", HouseStyle.ButtonSize, null);
        Button("Costumes", "MENU_COSTUMES", HouseStyle.ButtonSize, () =>
        {
            costumes.Reserve(KZUIInputHandler.Current!.LastActiveUIPlayer);
            Open(costumes);
        });
        Button("Settings", "MENU_SETTINGS", HouseStyle.ButtonSize, () => Open(settings));
        Button("Credits", "MENU_CREDITS", HouseStyle.ButtonSize, () => Open(credits));
        Button("Quit", "MENU_QUIT", HouseStyle.ButtonSize, page.GameObject.Add<UtilityCalls>().Quit);
        Version(page.Transform);
        page.GameObject.Add<RoomPanelLink>().From = [.. buttons.GetAllInChildren<Control>(inactive: true)];

        Button Button(string name, string caption, float size, Action? clicked)
        {
            var button = MenuKit.Button(buttons, caption, size, clicked);
            button.GameObject.Name = name;
            return button;
        }

        void Open(BaseMenuScreen next)
        {
            if (!next.HasFocus) menu.PushScreen(next);
        }
    }

    static void Version(Transform page)
    {
        var version = MenuKit.Label(page, "", HouseStyle.SmallestText, Align.Left, HouseStyle.Ink.WithAlpha(0.75f));
        version.Area!.Pin(Vector2.Zero, Vector2.Zero, new Vector2(40, 20 - HouseStyle.PromptStrip), new Vector2(600, 40));
        version.GameObject.Add<KZConfigShower>();
    }
}
