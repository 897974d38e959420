/*
 * Builds the lobby page, the room browser, a page to choose between them and four waiting pages,
 * and hands them to the forcer. The button added to the main page runs Check, which shows the
 * checking page. Its handler asks the platform for permission as it starts, and a pass raises
 * Online, which replaces that page with the choice. Creating, joining and leaving have waiting
 * pages of their own, which the forcer holds.
 */
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Menu;
using LV.CorePlatform;
using static KZ.UI.Lobby.LobbyMovementHandler;

namespace KZ.Content;

/// <summary>Builds the pages of a platform's lobby and the ways into it. The menu has them only on a platform with lobbies.</summary>
static class OnlinePages
{
    static BasePlatformManager Platform => BasePlatformManager.Instance;

    public static void Build(MenuScreenForcer forcer, BruiserMenuManager stand)
    {
        var menu = forcer._menuController;
        var main = forcer._mainScreen!;
        // Comes first, because the room browser, the choice page and the retry of a failed
        // creation all call CreateLobby on this page's menu.
        var lobby = LobbyPage.Build(menu, stand).At(MenuViews.Grandstand);
        var rooms = RoomBrowser.Build(menu, lobby.Menu.CreateLobby).At(MenuViews.Gate);

        var choice = MenuKit.Page(menu, "Lobbies", back: false).At(MenuViews.Gate);
        choice.cancelEvent.Add(Home);
        var panel = MenuKit.Panel(choice.Transform, "Panel", 860, 22);
        MenuKit.Heading(panel, "MENU_ONLINE_TITLE");
        MenuKit.Button(panel, "MENU_LOBBY_CREATE", lobby.Menu.CreateLobby);
        MenuKit.Button(panel, "MENU_LOBBY_NEARBY", () => menu.PushScreen(rooms));

        var checking = Waiting(Blocker.Checking, "MENU_LOBBY_CHECKING", "FAILED_USER_ONLINE_GENERAL_CONNECTION", retry: Check);
        checking.Handler._startEvents.Add(static () => Platform.UpdateOnlinePermistion(Platform.MainController));
        checking.Online.Add(() => menu.ChangeActiveScreen([main, choice]));
        forcer._lobbyScreen = lobby;
        forcer._lobbyMenu = lobby.Menu;
        forcer._onlineChecking = checking;
        forcer._onlineCreate = Waiting(Blocker.Created, "MENU_LOBBY_CREATING", null, retry: lobby.Menu.CreateLobby);
        forcer._onlineJoining = Waiting(Blocker.Joined, "MENU_LOBBY_JOINING", null, retry: null);
        forcer._onlineLeaving = Waiting(Blocker.Leave, "MENU_LOBBY_LEAVING", null, retry: null);

        // The main page must already have its Buttons column, or this fails on null. Index 2
        // counts from 0, so the button comes third, after Local and Online in the order of
        // MainPage.Fill.
        var button = MenuKit.Button(main.Transform.Find("Buttons")!, "MENU_ONLINE_TITLE", Check);
        button.Name = "Lobby";
        button.Transform.Index = 2;

        // Reads the page from the forcer when it runs, not when it is passed on. The checking page
        // can thus have Check as its own retry although it does not exist yet at that point.
        void Check() => menu.ChangeActiveScreen([main, forcer._onlineChecking!]);
        void Home() => menu.ChangeActiveScreen([main]);

        WaitingPage Waiting(Blocker step, string doing, string? failure, Action? retry) =>
            WaitingPage.Build(menu, step, doing, failure, retry, Home).At(MenuViews.Gate);
    }
}
