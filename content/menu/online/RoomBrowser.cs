/*
 * Builds the list of nearby lobbies as a menu within a page. The outer page belongs to the main
 * menu and carries a WirelessModeMenuController, whose one inner page holds the rooms and the
 * buttons. Cancel and the back button both close the inner menu, and its exit event pops the outer
 * page.
 */
using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>The page that lists a platform's lobbies nearby.</summary>
static class RoomBrowser
{
    public static BaseMenuScreen Build(MenuController main, Action create)
    {
        var frame = MenuKit.Page(main, "Room browser", back: false);
        frame.alwaysShow = true;
        frame._selectOnEnable = false;
        var menu = MenuKit.Area("Menu", frame.Transform).Stretch(bottom: -HouseStyle.PromptStrip).GameObject.Add<WirelessModeMenuController>();
        menu._exit.Add(main.PopScreen);
        var page = MenuKit.Page(menu, "Rooms", back: false);
        page.cancelEvent.Add(menu.Close);

        var panel = MenuKit.Panel(page.Transform, "Panel", 1060, 20);
        MenuKit.Heading(panel, "MENU_LOBBY_NEARBY");
        // ToList creates the rooms at once, so they stand in the panel above the buttons added
        // later. The searching text is laid over the first of them, so ROOM_COUNT must be at least
        // 1.
        var rooms = Enumerable.Range(0, WirelessModeMenuController.ROOM_COUNT).Select(index => Room(panel, menu, index)).ToList();
        menu._searchingText = MenuKit.Text(rooms[0].Transform, "MENU_LOBBY_SEARCHING", HouseStyle.TextSize).Fitted();
        menu._searchingText.Area!.Stretch(30, 8, 30, 4);

        var buttons = MenuKit.ButtonRow(panel, "Buttons");
        menu._createButton = MenuKit.Button(buttons, "MENU_LOBBY_CREATE", HouseStyle.TextSize, create);
        // The back button is the only control that is always there.
        page.defaultSelection = MenuKit.Button(buttons, "MENU_BACK", HouseStyle.TextSize, menu.Close);
        return frame;
    }

    static Button Room(RectArea panel, WirelessModeMenuController menu, int index)
    {
        var room = MenuKit.Button(panel, "", HouseStyle.TextSize, () => menu.JoinLobby(index));
        room.Name = $"Room{index}";
        // Starts without a caption or a count, so it cannot be pressed until something enables it.
        room.Interactable = false;
        // The caption stops 180 short of the right edge and the count ends 40 short of it, which
        // leaves 140 for the number.
        room.Caption().Area!.Stretch(40, 8, 180, 14);
        var players = MenuKit.Label(room.Transform, "", HouseStyle.TextSize, Align.Right);
        players.Name = $"Player{index}";
        players.Area!.Stretch(30, 8, 40, 4);
        room.Get<ControlLook>()!.Texts.Add(players);
        return room;
    }
}
