/*
 * Builds three pages that take a lobby into a game: a first page with two buttons, a quick match
 * and a connection by address. The buttons push the other pages onto the menu's stack, and
 * cancelling pops them again. The last two share the lobby's countdown, so each page's cancel also
 * stops it and sets the lobby back to idle.
 */
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using KZ.UI.Online;

namespace KZ.Content;

/// <summary>The other ways from a lobby into a game, for its host only: a quick match, and a typed address.</summary>
static class FurtherPages
{
    /// <summary>The pages; the first leads to the others.</summary>
    public static BaseMenuScreen[] Build(OnlineMenuController menu, LobbyCountdown countdown)
    {
        // All three must exist before the buttons are made, because the first page's buttons push
        // the other two.
        var (more, quick, direct) = (Page("More"), Page("Quick match"), Page("Direct connect"));
        var panel = LobbyPage.Panel(more);
        MenuKit.Button(panel, "MENU_LOBBY_QUICK", () => menu.PushScreen(quick));
        MenuKit.Button(panel, "MENU_LOBBY_DIRECT", () => menu.PushScreen(direct));
        QuickMatch(quick, countdown);
        DirectConnect(direct, countdown);
        return [more, quick, direct];

        BaseMenuScreen Page(string name)
        {
            var page = MenuKit.Page(menu, name, back: false);
            page.alwaysShow = true;
            // Undoes a start before leaving. The countdown stops first, then the message is
            // emptied for the whole lobby, and the idle state is set before UpdateLobbyState is
            // called so that the call finds it. Popping comes last.
            page.cancelEvent.Add(() =>
            {
                countdown.StopCountdown();
                NotificationTicker.Instance.Live()?.ShowMessage("", isError: false, hideAfter: 0, broadcastToLobby: true);
                var lobby = LobbyManager.Instance!.LobbyStates;
                lobby.CurrentState = LobbyState.SetStates.LobbyIdle;
                lobby.UpdateLobbyState();
                menu.PopScreen();
            });
            return page;
        }
    }

    /// <summary>
    /// The applicator holds the chosen mode and the player limit. The mode row changes it, the
    /// texts read from it, and the start button begins its countdown.
    /// </summary>
    static void QuickMatch(BaseMenuScreen page, LobbyCountdown countdown)
    {
        var settings = page.GameObject.Add<BasicOnlineApplicator>();
        settings._countdownHandler = countdown;
        settings._gameModes = [new(GameModeEnum.Melee, 8), new(GameModeEnum.CrewMelee, 8), new(GameModeEnum.Football, 8), new(GameModeEnum.Waves, 4)];

        var panel = LobbyPage.Panel(page);
        MenuKit.Heading(panel, "MENU_LOBBY_QUICK", 60);
        var (row, mode) = LobbyPage.Row<StepControl>(panel, "Mode");
        row.GameObject.Add<OnlineBasicSettingButtonHandler>()._gameApplicator = settings;
        var players = MenuKit.Text(panel, "", HouseStyle.SmallTextSize).Fitted();
        MenuKit.Sized(players.Area!, height: 60);
        MenuKit.Button(panel, "MENU_START", 60, settings.BeginCountdown);
        settings.OnSettingChanged += _ => Show();
        // The event only tells of later changes, so the first texts are filled in by hand.
        Show();

        void Show() => (mode.Code, players.Code) = (settings.EnumMode.GetDescription(), $"MENU_LOBBY_UP_TO:{settings.MaxPlayers}");
    }

    static void DirectConnect(BaseMenuScreen page, LobbyCountdown countdown)
    {
        // The panel lies low enough to leave the news ticker its line.
        var panel = MenuKit.Panel(page.Transform, "Panel", 1060, 10).Pin(new(0.5f, 0), new(0.5f, 0), new(0, 6), new(1060, 0));
        panel.Get<Column>()!.Padding = new Padding(48, 48, 30, 34);
        var form = page.GameObject.Add<DirectConnectScript>(form => form._countdown = countdown);
        // Marks the field that the on-screen keys write to. It begins as the address and becomes
        // whichever field was last left; the lambdas share this variable, so they see the change.
        var typed = form.ConnectIPInputField = MenuKit.Field(panel, "MENU_LOBBY_ADDRESS", "", longest: 64);
        form.ConnectPortInputField = MenuKit.Field(panel, "MENU_LOBBY_PORT", "", FieldContent.Digits, longest: 5);
        foreach (var field in (InputField[])[typed, form.ConnectPortInputField])
            field.Ended.Add(_ => typed = field);
        // The delete key drops the last character: "12" becomes "1". With an empty field the
        // length would be -1, which a range does not accept, so it is held at 0.
        ScreenKeys.Add(panel, text => typed.Text += text, () => typed.Text = typed.Text[..Math.Max(0, typed.Text.Length - 1)]);
        page.defaultSelection = MenuKit.Button(panel, "MENU_LOBBY_DIRECT", HouseStyle.TextSize, form.StartDirectConnecting);
    }
}
