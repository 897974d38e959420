/*
 * Assembles the local page and connects its parts, which then run by themselves. Build makes the
 * stand first, because the slots, the cheer and the player tags all refer to it, and then the two
 * side panels, the exit question and the notices. LocalScreen reads Slots, Steering, Setup and
 * Cups when it is created, so Build must fill them all. Equip and ExitPrompt take their page's
 * parts as parameters, so that another page with slots can use them.
 */
using KZ.Online;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>The page on which players join, dress and choose a match: the panel on the left, their bruisers on the grandstand.</summary>
static class LocalPage
{
    /// <summary>The distance that things over the grandstand keep from the picture's right edge.</summary>
    public const float Edge = 30;

    /// <param name="reels">The places of the bruisers: the front row from the left, then the back row.</param>
    public static LocalScreen Build(RectArea canvas, MenuController main, IReadOnlyList<Transform> reels)
    {
        var page = MenuKit.Page<LocalScreen>(main, "Local", canvas, back: false);
        // LocalScreen chooses the selection itself in Refresh, and clears it while nobody is
        // ready.
        page._selectOnEnable = false;
        // LocalScreen shows this text on the accept prompt until somebody is ready, then goes back
        // to the usual one.
        page.overrideAcceptString = "MENU_READY";
        var stand = Stand(reels);

        var slots = page.Slots = new GameObject("Slots", page.Transform).Add<LocalBruiserCostumeApplicator>();
        Equip(slots, stand);
        // The slots may ask to leave while another screen is in front; popping then would close
        // that screen instead of this page.
        slots.Exit.Add(() =>
        {
            if (page.HasFocus) main.PopScreen();
        });
        page.Steering = page.GameObject.Add<UIPlayerInputManager>();
        page.GameObject.Add<GrandstandCheer>().Stand = stand;

        var room = page.GameObject.Add<RoomLayout>(layout => layout.Page = page);
        // The negative inset stretches the tags' area down over the strip with the button prompts.
        var tags = RectArea.Create("Tags", page.Transform).Stretch(bottom: -HouseStyle.PromptStrip);
        // Each tag gets the index of its reel, so the order of reels decides which tag belongs to
        // which place.
        for (var point = 0; point < reels.Count; point++) PlayerTag.Build(tags, stand, point, slots, room);
        page.Setup = SetupPanel.Build(page);
        page.Cups = CupsPanel.Build(page);
        // ExitPrompt sets slots._blockingObject, which the link below reads, and the link also
        // needs the finished Setup panel. Keep this order.
        ExitPrompt(page, slots, main, "MENU_EXIT_QUESTION");
        page.GameObject.Add<RoomPanelLink>(link =>
            (link.From, link.Cover) = ([.. page.Setup.First.Transform.Parent!.GetAllInChildren<Control>(inactive: true)], slots._blockingObject));
        room.Over = [page.Setup.Digit, page.Cups.Digit, Notices(canvas)];
        return page;
    }

    /// <summary>Gives the slots of a page their buttons and their grandstand.</summary>
    public static void Equip(SteppedCostumeApplicator slots, BruiserMenuManager stand)
    {
        (slots._joinButton, slots._leaveButton) = (Button("UI/Submit"), Button("UI/Cancel"));
        (slots._colourNext, slots._colourPrev) = (Button("UI/ColourChangeUp"), Button("UI/ColourChangeDown"));
        slots._bruiserManager = stand;

        static InputMap Button(string action) => new(action, InputMap.ButtonStyle.button);
    }

    /// <summary>Places an area across the part of the picture that the panel leaves free, at a share of its height.</summary>
    public static RectArea OverTheStand(this RectArea area, float height, float size)
    {
        // Both anchors end up at one height, so the insets of minus half the size give the area
        // its thickness: a size of 110 reaches 55 above and 55 below the line. The anchors are set
        // after Stretch so that theirs are the values that remain.
        area.Stretch(left: SidePanel.Right, bottom: -size / 2, right: Edge, top: -size / 2);
        (area.AnchorMin, area.AnchorMax) = (new Vector2(0, height), new Vector2(1, height));
        return area;
    }

    static BruiserMenuManager Stand(IReadOnlyList<Transform> reels)
    {
        var node = new GameObject("Menu bruisers");
        var points = node.Add<BruiserMenuSpawner>(spawner => spawner._spawnPoint = [.. reels]);
        var stand = node.Add<BruiserMenuManager>(manager =>
        {
            manager._bruiserSpawnPoints = points;
            // The numbers are indices of spawn points and go up to 7, so the page needs at least
            // eight reels. The last two entries reuse places from the first two: 1 and 5, then 2
            // and 6.
            manager._spawnOrder = [new(0, 4, 1, 5), new(3, 7, 2, 6), new(1, 5), new(2, 6)];
        });
        // The state must share the very points and manager made above, so it is added last.
        node.Add<BruiserMenuState>(state => (state._bruiserSpawnPoints, state._bruiserManager) = (points, stand));
        return stand;
    }

    static RectArea Notices(RectArea canvas)
    {
        // The line hangs on the canvas and not on the page, so it does not depend on the page's
        // object being active.
        var line = MenuKit.Label(canvas, "", HouseStyle.TextSize, Align.Centre).Fitted();
        line.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(4));
        line.Area!.OverTheStand(0.93f, 110).GameObject.Add<LobbyAudio>();
        line.GameObject.Add<NotificationTicker>(ticker => (ticker.tickerText, ticker.errorTextColor) = (line, HouseStyle.Error));
        return line.Area!;
    }

    /// <summary>Adds the question that the slots ask before their page is left.</summary>
    public static void ExitPrompt(BaseMenuScreen page, BruiserCostumeApplicatorBase slots, MenuController main, string question)
    {
        // The question has a menu controller of its own, so opening and closing it leaves the main
        // menu's screens alone.
        var menu = slots._MC = MenuKit.Area("Exit menu", page.Transform).GameObject.Add<MenuController>();
        menu._startOnDefault = false;
        var prompt = slots._ExitPrompt = MenuKit.Page(menu, "Exit prompt", back: false);
        prompt.alwaysShow = true;
        prompt.Area!.Stretch();
        slots._blockingObject = prompt.GameObject;

        RectArea.Create("Shade", prompt.Transform).Stretch(bottom: -HouseStyle.PromptStrip).GameObject.Add<Image>().Colour =
            HouseStyle.Well.WithAlpha(0.6f);
        var panel = MenuKit.Panel(prompt.Transform, "Question", 980, 36);
        panel.GameObject.Add<PopIn>();
        MenuKit.Heading(panel, question, 76);
        var answers = MenuKit.ButtonRow(panel, "Answers");
        slots.LeaveAnswer = MenuKit.Button(answers, "MENU_EXIT_LEAVE", slots.ConfirmExit);
        slots.StayAnswer = MenuKit.Button(answers, "MENU_EXIT_STAY", slots.ConfirmStay);
        // Cancel counts as staying, so a player cannot leave by dismissing the question.
        prompt.cancelEvent.Add(slots.ConfirmStay);
        // Once the question is answered, its own menu is emptied and the main menu makes the page
        // active again. Build's Exit handler depends on that focus.
        slots.ExitAnswered.Add(() =>
        {
            menu.ClearScreens();
            main.ChangeActiveScreen(page);
        });
    }
}
