/*
 * Builds the kiosk's menu in one call: scenery, camera, canvas and two pages that share one
 * DemoSetup. The first page's loader has to pass before a press counts, and that press starts the
 * demo logic. Whichever of the set-up's start events fires swaps the pages and deals the seats out
 * in one or two rows. The second page then hands the start of the match back to the same set-up.
 */
using KZ.Config;
using KZ.Content.Interface;
using KZ.Gamemodes;
using KZ.Input;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>
/// The kiosk's menu: the zoo's gate, a page that invites passers-by and a page on which players join. It leads to no other menu.
/// </summary>
static class DemoMenu
{
    const int Slots = 8;

    public static void Build()
    {
        Stage.BuildSet("Menu", static set => set.Light(ZooScenery.Light).VisualOnly(() => ZooScenery.Build(set)));
        MenuCamera.Build(MenuViews.Title);
        new GameObject("Interactions").Add<InteractableObjectManager>();

        var canvas = InterfaceRoot.MenuCanvas("Demo");
        var setup = canvas.GameObject.Add<DemoSetup>(static setup =>
        {
            setup.selectedConfig =
                KZConfigLoader.CreateRotationConfig([Arena.Key, Ring.Key, Billboard.Key], GameModeEnum.Melee, 3, random: false, 300, 0);
            setup.players = [.. Enumerable.Range(0, Slots).Select(static _ => new DemoSetup.PlayerInfo())];
            setup._customeSetup = true;
            setup._maxTeams = 2;
            setup._editTeams = true;
        });
        var attract = Attract(canvas, setup);
        var (join, wells, buttons) = Join(canvas, setup);
        setup._bigStart.Add(() => Open(rows: 2));
        setup._customeStart.Add(() => Open(rows: 1));
        setup._nonecustomeStart.Add(() => Open(rows: 1));

        void Open(int rows)
        {
            attract.SetActive(false);
            // Seat deals out the children present at the call, so the page is switched on first
            // and the buttons must exist by then.
            join.SetActive(true);
            // Only the number of joinable slots is kept, and Seat shows that many children from
            // the front, so the slots that can join must be the lowest ones.
            var seats = Enumerable.Range(0, Slots).Count(setup.CanJoin);
            Seat(wells, seats, rows);
            Seat(buttons, seats, rows);
        }
    }

    static GameObject Attract(RectArea canvas, DemoSetup setup)
    {
        var page = MenuKit.Area("Attract", canvas).GameObject;
        // After a match this page stays off: it would reset the lobby, and send everybody home.
        page.SetActive(LobbyManager.Instance.Live()?.LobbyStates.SelfState != LobbyState.Game.Local);
        var invitation = Plate(page.Transform, "Invitation", 900);
        MenuKit.Heading(invitation, "DEMO_PRESS", 72);
        var loader = page.Add<StartupLoader>(static loader => (loader._loadType, loader._runOnLobbySetup) = (StartupLoader.LoadType.Load, true));
        // Input is awaited only once loading has passed. The wait runs on the set-up, which sits
        // on the canvas, so it does not hang on this page, which Open switches off.
        loader.PassedEvent.Add(() =>
        {
            loader.Enabled = false;
            setup.Run(AwaitPress());
        });
        return page;

        IEnumerator<Wait> AwaitPress()
        {
            // The loaded set-up has restored the slots' last colours, so the players' own are applied again.
            setup.ApplyPlayerTracker();
            // Both tests must hold in the same check, so a press made while a dialog is up does
            // not end the wait. Having no input handler counts as having no dialog.
            yield return Wait.Until(static () =>
                EngineInputSystemManager.Instance.AnyInputDetected() && KZUIInputHandler.Current.Live() is not { UnderDialog: true });
            setup.StartDemoLogic(force: false);
        }
    }

    static (GameObject Page, Transform Wells, Transform Buttons) Join(RectArea canvas, DemoSetup setup)
    {
        var page = MenuKit.Area("Join", canvas).GameObject;
        page.SetActive(false);
        var panel = Plate(page.Transform, "Players", 1400);
        var seats = MenuKit.Sized(RectArea.Create("Seats", panel), height: 230);
        // Open seats both areas with the same numbers, so a button falls in the same cell as the
        // well of its slot.
        var (wells, buttons) = (MenuKit.Area("Free", seats), MenuKit.Area("Taken", seats));
        for (var slot = 0; slot < Slots; slot++)
        {
            var well = RectArea.Create("Well", wells);
            MenuKit.AddPlate(well, "Plate", "slot", HouseStyle.Well, 0);
            MenuKit.Text(well, "DEMO_PRESS", 32).Fitted().Area!.Stretch(24, 8, 24, 8);
        }
        MenuKit.Text(panel, "DEMO_COLOUR", 36);
        MenuKit.Text(panel, "DEMO_START", 48, colour: HouseStyle.Selected);
        page.Add<DemoCostumeApplicator>(players =>
        {
            players._setupManager = setup;
            players._buttonHolder = buttons;
            players._buttonBase = new Template("Player", PlayerButton);
            players._costumeColourUp = "Player/GrabRight";
            players._costumeColourDown = "Player/GrabLeft";
            players._pulseKey = "UI/Submit";
            players._startGameOnSpace.Add(setup.StartDemo);
        });
        return (page, wells, buttons);
    }

    static RectArea Plate(Transform page, string name, float width)
    {
        var panel = MenuKit.Panel(page, name, width, spacing: 10);
        return panel.Pin(new(0.5f, 0), new(0.5f, 0), new(0, 24), panel.SizeDelta);
    }

    static GameObject PlayerButton()
    {
        var area = RectArea.Create("Player");
        var plate = MenuKit.AddPlate(area, "Plate", "slot", Colour.White, 0);
        plate.TakesHits = true;
        area.GameObject.Add<Button>(button => (button.Target, button.Navigation) = (plate, new Navigation(NavigationMode.None)));
        var label = MenuKit.Label(area, "", 52, Align.Centre).Fitted();
        label.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(4));
        label.Area!.Stretch(20, 8, 20, 8);
        return area.GameObject;
    }

    /// <summary>Deals the first children of an area out over its rows. The others get no room.</summary>
    static void Seat(Transform holder, int seats, int rows)
    {
        // Rounds up: 5 seats in 2 rows give (5 + 2 - 1) / 2 = 3 columns. The minimum of 1 prevents
        // a division by zero when no slot can join.
        var across = Math.Max((seats + rows - 1) / rows, 1);
        var cell = new Vector2(1f / across, 1f / rows);
        for (var slot = 0; slot < holder.ChildCount; slot++)
        {
            var area = ((RectArea)holder.GetChild(slot)).Stretch(10, 10, 10, 10);
            // Anchors count up from the bottom, so the row is subtracted from 1 to put slot 0 at
            // the top left. With 3 columns and 2 rows, slot 4 gets x = 1/3 and y = 1 - 2 * 1/2 =
            // 0, the middle of the lower row.
            area.AnchorMin = new Vector2(slot % across * cell.X, 1 - (slot / across + 1) * cell.Y);
            area.AnchorMax = area.AnchorMin + cell;
            // Hidden children stay in the holder, so child indexes keep matching slot numbers.
            if (slot >= seats) area.GameObject.SetActive(false);
        }
    }
}
