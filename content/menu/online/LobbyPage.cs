/*
 * Builds the lobby's page once and wires its parts together. Build makes the page, the slots, one
 * name tag for each spawn point and the inner menu, then fills a root page for the host and
 * another for clients. HostPanel returns the mode control, which Build hands to the slots as their
 * match maker. Both root pages get a member row from Members over the same tags, while
 * FurtherPages supplies the pages that the host reaches from the second button. What happens at
 * run time is left to LobbyScreen, which reads the Slots, Menu, Steering and Aside set here.
 */
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using KZ.UI.Utils;
using static KZ.Platform.Lobby.BruiserBasedSelection;

namespace KZ.Content;

/// <summary>
/// The page of a lobby: its members on the grandstand under their names, and beside them a panel for the host or one for a client.
/// </summary>
static class LobbyPage
{
    /// <summary>
    /// PanelHeight fixes where a panel's top edge lies, not how tall it is: Panel pins the top 838
    /// / 2 = 419 above the middle and gives a height of 0.
    /// </summary>
    const float PanelHeight = 838, RowHeight = 76;

    public static LobbyScreen Build(MenuController main, BruiserMenuManager stand)
    {
        var page = MenuKit.Page<LobbyScreen>(main, "Lobby", back: false);
        // LobbyScreen selects a button itself, once a player is ready, so the page must not take a
        // selection on opening.
        page._selectOnEnable = false;
        var slots = page.Slots = new GameObject("Slots", page.Transform).Add<LobbyBruiserCostumeApplicator>();
        LocalPage.Equip(slots, stand);
        page.GameObject.Add<LobbyBruiserSpawner>()._bruiserManager = stand;
        page.Steering = page.GameObject.Add<UIPlayerInputManager>();
        var countdown = page.GameObject.Add<LobbyCountdown>(static countdown => countdown.playCountdownAudio = true);

        var tags = RectArea.Create("Tags", page.Transform).Stretch(bottom: -HouseStyle.PromptStrip);
        // One tag for each spawn point, numbered from 0, so four points give carriers 0 to 3. The
        // spread runs the query here, once, and both member rows below share the resulting array
        // and its tags.
        OrderCarrier[] bars =
        [
            .. Enumerable.Range(0, stand._bruiserSpawnPoints.TotalPoints)
                .Select(point => new OrderCarrier(point, PlayerTag.Build(tags, stand, point, slots, room: null).WithName())),
        ];
        Counter(page.Transform);

        // The menu gets an object of its own with a ControlGroup, which LobbyScreen.Show looks up
        // on the menu to switch all its controls at once. Without the group that lookup gives null
        // and Show fails.
        var holder = RectArea.Create("Menu", page.Transform).Stretch(bottom: -HouseStyle.PromptStrip).GameObject;
        holder.Add<ControlGroup>();
        var menu = page.Menu = holder.Add<OnlineMenuController>();
        var (host, client) = (RootPage(menu, "Lobby host"), RootPage(menu, "Lobby client"));
        // Needs the menu and the countdown, and must come before HostPanel, whose second button
        // opens the first of these pages. That page must therefore exist, or the click fails on
        // index 0.
        var further = FurtherPages.Build(menu, countdown);
        (menu.defaultHostScreen, menu._hostScreens) = (host, [host, .. further]);
        (menu.defaultClientScreen, menu._clientScreens) = (client, [client]);

        // The member row is passed as a callback so that HostPanel can place it between the
        // buttons and the mode rows, without knowing the stand or the tags.
        slots._matchMaker = HostPanel(host, countdown, () => menu.PushScreen(further[0]), column => Members(column, stand, bars, kick: true));
        var waiting = Panel(client);
        MenuKit.Sized(MenuKit.Text(waiting, "MENU_LOBBY_HOST_CHOOSES", HouseStyle.TextSize).Fitted().Area!, height: 120);
        Members(waiting, stand, bars, kick: false);

        // The prompt and the blocking object complete the slots. Slots and page share one Aside
        // object, which starts off, so the slots listen until LobbyScreen.Show turns it on.
        LocalPage.ExitPrompt(page, slots, main, "MENU_LOBBY_EXIT_QUESTION");
        (slots._blockingObject = page.Aside = new GameObject("Aside", page.Transform)).SetActive(false);
        return page;
    }

    /// <summary>Makes a panel beside the grandstand, where the local page has its set-up.</summary>
    public static RectArea Panel(BaseMenuScreen page)
    {
        // The anchor is the middle of the left edge and the pivot is the panel's top left corner,
        // so panels of different heights line up at the top and grow downwards.
        var panel = MenuKit.Panel(page.Transform, "Panel", SidePanel.Width, 10)
            .Pin(new(0, 0.5f), new(0, 1), new(SidePanel.Margin, PanelHeight / 2), new(SidePanel.Width, 0));
        panel.Get<Column>()!.Padding = new Padding(32, 32, 28, 34);
        return panel;
    }

    /// <summary>Adds a row between two arrows.</summary>
    public static (T Control, LocalisedText Value) Row<T>(Transform column, string name, float titleShare = 0) where T : StepControl, new()
    {
        var row = MenuKit.ValueRow<T>(column, name, titleShare);
        MenuKit.Sized(row.Control.Area!, height: RowHeight);
        return row;
    }

    // Cancel belongs to the slots here, so the page has no Back.
    static BaseMenuScreen RootPage(MenuController menu, string name)
    {
        var page = MenuKit.Page(menu, name, back: false);
        page.overrideCancelString = "MENU_LOBBY_CANCEL";
        page.alwaysShow = true;
        return page;
    }

    static MenuHandlerGamemodes HostPanel(BaseMenuScreen page, LobbyCountdown countdown, Action more, Action<Transform> members)
    {
        var column = Panel(page);
        var buttons = MenuKit.Row(column, "Buttons", 18, 92);
        // Made without an action, because its action belongs to the mode control, which comes
        // further down the column and is built later. The click is attached once that control is
        // set up.
        var start = MenuKit.Button(buttons, "MENU_START", 60);
        MenuKit.Sized(start.Area!, 340, 92);
        var further = MenuKit.Button(buttons, "MENU_LOBBY_MORE", HouseStyle.TextSize, () =>
        {
            // Tested at each click, not when the page is built, so the host cannot leave for the
            // settings while a countdown runs.
            if (!countdown.CountdownActive) more();
        });
        MenuKit.Sized(further.Area!, 198, 92);
        members(column);

        var (modes, mode) = Row<MenuHandlerGamemodes>(column, "Mode");
        var (score, value) = Row<MenuHandlerWins>(column, "Score", 0.44f);
        (score.titleText, score.valueText) = (score.Caption(), value);
        var (stages, stage) = Row<MenuHandlerMaps>(column, "Stage");
        stages.mapValueText = stage;
        modes.type = MenuType.Online;
        modes.currentGamemodeText = mode;
        modes.winsSetup = score;
        modes.mapSetup = stages;
        modes.startBtn = start;
        modes.onlineCountdown = countdown;
        // The rest joins the mode control to its neighbours: it holds the wins and stage rows, the
        // start button and the countdown, so all of these must be built first.
        modes.gameModeMenuData = SetupPanel.ModeData();
        modes.ourContentHolder = buttons.GameObject;
        modes.tracker = Core.Global.Instance.Resources!.GetData<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig);
        start.Clicked.Add(modes.OnStartGame);
        return modes;
    }

    static void Members(Transform column, BruiserMenuManager stand, OrderCarrier[] bars, bool kick)
    {
        // The row is a plain StepControl with a fixed caption. The BruiserBasedSelection added to
        // it gets the tags and the stand, and kick decides whether it shows the kick prompt: true
        // for the host's panel, false for the client's.
        var (row, caption) = Row<StepControl>(column, "Members");
        caption.Code = "MENU_LOBBY_MEMBERS";
        // The names stand on dark plates, so they are tinted like text and not like the row.
        var tints = RectArea.Create("Tints", row.Transform).GameObject.Add<Control>(static control =>
            (control.Colours, control.Navigation) = (HouseStyle.TextColours, new Navigation(NavigationMode.None)));
        row.GameObject.Add<BruiserBasedSelection>(selection =>
        {
            selection._spawnOrders = bars;
            selection._bruiserOwners = stand;
            selection._selectable = tints;
            (selection._showKick, selection._showMute) = (kick, true);
            (selection._kickInputCode, selection._muteInputCode) = ("UI/Menu_Lobby_Kick", "UI/Platform_ShowInfo");
        });
    }

    static void Counter(Transform page)
    {
        // Tags and Menu reach PromptStrip below the page's own edge, and the same offset here
        // leaves the plate 16 above that lower edge.
        var plate = RectArea.Create("Counter", page).Pin(Vector2.Zero, Vector2.Zero, new(SidePanel.Margin, 16 - HouseStyle.PromptStrip), new(170, 64));
        MenuKit.AddPlate(plate, "Plate", "slot", HouseStyle.Well.WithAlpha(0.92f), 0);
        var count = MenuKit.Label(plate, "", HouseStyle.TextSize, Align.Centre);
        count.Area!.Stretch();
        plate.GameObject.Add<PlayerCounter>()._textField = count;
    }
}
