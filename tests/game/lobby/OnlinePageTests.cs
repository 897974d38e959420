/*
 * Plays the online menus of the whole game with pads, keys and mouse, and checks the pages, the
 * ticker and the lobby behind them. AtTitle has to come first, since it creates the hands that
 * Choose and OpenLobby press with and waits until the main menu takes input. From there OpenLobby
 * goes through the pages to a lobby of which this process is the host, and MadeUpMember adds
 * somebody else. Waiting is done with Until on a visible state where there is one, and with
 * Seconds where there is none.
 */
using KZ.App;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.Platform.UI;
using KZ.Show;
using KZ.UI;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using KZ.UI.Online;
using LV.CorePlatform;
using LV.CorePlatform.Helpers.Client.Part;
using Tests.game.ui;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.lobby;

public sealed class OnlinePageTests() : GameTest(OnlineScene.WithDebugLobby(GameStart.Options("-headless")), boot: false)
{
    const GamepadButton A = GamepadButton.South, B = GamepadButton.East;

    Hands hands = null!;

    static BasePlatformManager Platform => BasePlatformManager.Instance;
    static LobbyManager Lobby => LobbyManager.Instance!;
    static string Ticker => NotificationTicker.Instance!.tickerText.Text;
    /// <summary>
    /// The first local player who takes part; First throws when nobody does, so this can be read
    /// only after somebody has joined.
    /// </summary>
    static LocalPlayerInfomationCache Me => Lobby.LocalBruisers.PlayerInfo.First(static player => player.CurrentState != PlayerState.InActive);

    /// <summary>
    /// A page counts once it has both focus and input; a press sent before that could be lost.
    /// </summary>
    static bool Shows(string page) => Find.All<BaseMenuScreen>().Exists(one => one.Name == page && one.HasFocus && one.IsInputEnabled);
    static Control Control(string name) => Find.All<Control>().Find(one => one.Name == name)!;

    /// <summary>
    /// Selects the control directly instead of steering to it, so the tests do not depend on the
    /// layout of a page. The wait at the end lets the next call press at once.
    /// </summary>
    void Choose(string control, string leadsTo)
    {
        Control(control).Select();
        hands.Push(A);
        Until(() => Shows(leadsTo));
    }

    Hands AtTitle()
    {
        hands = new Hands();
        Until(static () => GameStart.Done && Shows("Main"));
        return hands;
    }

    void OpenLobby(bool ready)
    {
        Choose("Lobby", "Lobbies");
        Choose("MENU_LOBBY_CREATE", "Lobby host");
        if (ready) hands.Push(A);
    }

    [Fact]
    public void A_host_gets_a_slot_dresses_counts_down_leaves_and_opens_the_next_lobby()
    {
        AtTitle();
        // The second round proves that leaving cleans up well enough for another lobby to be
        // opened.
        for (var round = 0; round < 2; round++)
        {
            OpenLobby(ready: false);
            new MadeUpMember(1, "Ann").Join();
            var (costume, colour) = (Me.CostumeIndex, Me.ColourIndex);
            // The colour shown and the colour locked for this player must agree, or another player
            // could be given the same one.
            Assert.Equal(colour, Lobby.ColourLocker.GetCurrentColour(Lobby.MeCache, Me.PlayerID));
            hands.Push(GamepadButton.DpadRight);
            hands.Push(GamepadButton.RightShoulder);
            Seconds(0.2);
            Assert.True(costume != Me.CostumeIndex && colour != Me.ColourIndex);

            // The first press makes the player ready, the second starts the countdown.
            hands.Push(A);
            hands.Push(A);
            Assert.Equal("3", Ticker);
            // Going back stops the countdown only; the player stays ready, so a single press can
            // start it again.
            hands.Push(B);
            Assert.Equal(("", PlayerState.Ready), (Ticker, Me.CurrentState));
            hands.Push(A);
            Until(static () => Ticker == "Looking for a game…", 4);

            // Three steps back lead from the search for a game to the question whether to leave.
            for (var back = 0; back < 3; back++) hands.Push(B);
            Until(static () => Shows("Exit prompt"));
            Choose("MENU_EXIT_LEAVE", "Main");
            Assert.False(Platform.IsInLobby);
        }
    }

    [Fact]
    public void A_second_pad_joins_through_the_online_check_and_leaves_alone()
    {
        AtTitle();
        var second = InputDevices.Plug(new Gamepad("second"));
        // The same saved colour for all local players forces a clash as soon as two of them join,
        // so one has to be given another colour.
        foreach (var player in Lobby.LocalBruisers.PlayerInfo) player.ColourIndex = 3;
        OpenLobby(ready: false);
        hands.Push(A, second);
        Until(static () => Lobby.Players.TotalCache == 2, 1);
        Seconds(0.2);
        Assert.NotEqual(Lobby.LocalBruisers.PlayerInfo[1].ColourIndex, Lobby.LocalBruisers.PlayerInfo[2].ColourIndex);
        hands.Push(B, second);
        Until(static () => Lobby.Players.TotalCache == 1, 1);
        // The second pad's step back gives up its own slot and must not take the first player off
        // the page.
        Assert.True(Shows("Lobby host"));
    }

    [Fact]
    public void The_host_steps_to_a_member_mutes_and_kicks_them_but_never_itself()
    {
        AtTitle();
        OpenLobby(ready: true);
        Platform.VoiceEnabled = true;
        var ann = new MadeUpMember(1, "Ann");
        ann.Join();
        ann.Talk();
        Seconds(0.2);
        // Single also proves that no icon but Ann's is lit.
        var icon = Find.All<MicActiveIconHandler>().Single(static one => one.imageTarget!.Enabled);
        Assert.Equal((ann.User, icon.imageActive), (icon.TargetUser, icon.imageTarget!.Texture));

        Control("Members").Select();
        Assert.DoesNotContain(InputMapActions.Kick_Bruiser, PersistantButtonController.Current!.CurrentlyShownInputs);
        // The selection is still on the host's own entry, so the kick button must do nothing and
        // both slots stay taken.
        hands.Push(GamepadButton.Select);
        Assert.Equal(2, Lobby.Players.TotalCache);

        // One step to the left reaches Ann's entry, and the next two presses then apply to her.
        hands.Push(GamepadButton.DpadLeft);
        hands.Push(GamepadButton.LeftStickPress);
        Assert.Equal(icon.imageMuted, icon.imageTarget.Texture);
        hands.Push(GamepadButton.Select);
        Assert.False(Lobby.Players.GetPermission(ann.User));
        Assert.Equal(0, Find.First<BruiserBasedSelection>()!.Selection);
    }

    [Fact]
    public void The_mouse_selects_the_member_that_it_points_at()
    {
        AtTitle();
        OpenLobby(ready: false);
        // Two presses with a pause between them get the keyboard's player ready, as in
        // KeysGetReady.
        hands.Type(Key.Enter);
        Seconds(0.3);
        hands.Type(Key.Enter);
        new MadeUpMember(1, "Ann").Join();
        Seconds(2);
        var selection = Find.First<BruiserBasedSelection>()!;
        // FindIndex gives -1 when no entry holds a lobby member, and the next line then fails the
        // test.
        var entry = Array.FindIndex(selection._spawnOrders, static order => PlayerIDLobby(order.nameBar.PlayerID));
        var box = selection._spawnOrders[entry].nameBar.Area!.Transform.Position;
        // The entry stands in the 3D scene, so its position has to be turned into screen
        // coordinates before the mouse can point at it.
        hands.Point(KZ.Core.GlobalCamera.Current!.CameraRef!.WorldToScreen(box).AsVector2());
        Assert.Equal((entry, selection.GameObject), (selection.Selection, EventSystem.Current!.Selected));
    }

    [Theory]
    [InlineData("Checking", "Could not connect.")]
    [InlineData("Created", "The lobby could not be opened.")]
    [InlineData("Joined", "That lobby no longer exists.")]
    [InlineData("Leave", "The lobby is full.")]
    public void A_waiting_panel_says_why_its_step_failed_and_leads_back(string step, string reason)
    {
        AtTitle();
        // Each case brings about the failure of one step, and all of them must end on a panel with
        // the reason shown and the loader stopped.
        switch (step)
        {
            case "Checking":
                // Without this lobby object the check for a connection has nothing to succeed
                // with.
                Find.First<DebugLobby>()!.Destroy();
                Choose("Lobby", "Waiting Checking");
                break;
            case "Created":
                PlatformEvents.LobbyCreating();
                PlatformEvents.LobbyCreationFailed(ErrorCode.LOBBY_CREATE_UNKNOWN);
                break;
            case "Joined":
                Platform.JoinLobby(null!);
                break;
            default:
                // With room for nobody, the host's own request for a slot is refused, which gives
                // the same reason as a full lobby.
                Lobby.Players.MaxAllawed = 0;
                Platform.CreateLobby(LOBBY_TYPE.PUBLIC, 8);
                break;
        }
        Until(() => Shows($"Waiting {step}"));
        var panel = Find.First<LobbyMovementHandler>()!;
        Assert.Equal((reason, true, false), (panel._infoText!.Text, panel._infoText.Enabled, panel._loader!.Active));
        hands.Push(B);
        Until(static () => Shows("Main"));
    }

    [Fact]
    public void A_bad_port_gets_a_line_and_no_loading_screen()
    {
        AtTitle();
        OpenLobby(ready: true);
        Choose("MENU_LOBBY_MORE", "More");
        Choose("MENU_LOBBY_DIRECT", "Direct connect");
        var form = Find.First<DirectConnectScript>()!;
        hands.Push(A);
        // It reads well as a number but lies above 65535, the highest port there is.
        form.ConnectPortInputField!.Text = "70000";
        Seconds(6.5);
        Assert.Contains("65535", Ticker);
        Assert.True(LoadScreen.IsClear);

        hands.Push(B);
        Until(static () => Shows("More"));
        hands.Push(B);
        Until(static () => Shows("Lobby host"));
        // The failed attempt must not cost the player the ready state.
        Assert.Equal(PlayerState.Ready, Me.CurrentState);
    }

    [Fact]
    public void Every_online_page_can_be_steered_and_read()
    {
        // The pages are walked in two groups because the second can be reached only from inside an
        // open lobby.
        Assert.Empty(Walk(static () => { }, "Lobbies", "Rooms", "Waiting Checking", "Waiting Created", "Waiting Joined", "Waiting Leave"));
        Assert.Empty(Walk(() => OpenLobby(ready: true), "Lobby host", "Lobby client", "More", "Quick match", "Direct connect", "Exit prompt"));

        SortedSet<string> Walk(Action arrive, params string[] pages)
        {
            // The walk calls this whenever it needs a fresh start, so it has to restart the game
            // and lead all the way to the group's starting page.
            var walk = new PageWalk(() =>
            {
                Restart();
                AtTitle();
                arrive();
                return hands;
            });
            // Any press may open a lobby, or leave it. Only who is ready steers its page.
            foreach (var page in pages) walk.Prepare[page] = page == "Lobby host" ? KeysGetReady : static _ => { };
            var faults = walk.Pages(page => pages.Contains(page.Name));
            // The local set-up has an exit prompt too.
            Assert.Equal(pages.Order(), walk.Walked.Distinct().Order());
            return faults;
        }

        static void KeysGetReady(Hands hands)
        {
            for (var press = 0; press < 2; press++)
            {
                hands.Type(Key.Enter);
                Seconds(0.3);
            }
        }
    }

    [Fact]
    public void The_monkey_finds_its_way_out_of_a_lobby()
    {
        // A fixed seed repeats the same presses, so a failure can be played again.
        var monkey = new Monkey(AtTitle(), seed: 1);
        OpenLobby(ready: true);
        new MadeUpMember(1, "Ann").Join();
        // So that it cannot send anything anywhere.
        Find.All<DirectConnectScript>(inactive: true).Single().ConnectIPInputField = null;
        monkey.Play(20);
        // The random presses may already have left the lobby, so being outside counts as well as
        // reaching the exit prompt.
        Assert.True(monkey.FindsWayTo(static () => !Platform.IsInLobby || Shows("Exit prompt")));
    }
}
