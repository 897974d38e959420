/*
 * Checks the panels and keys for developers with which a test server is set up, started and
 * joined, and the log file of network runs. Open builds the server panel, shows it and lets two
 * frames pass before handing it over. Opening it a second time within a test shows what was
 * stored, since the first panel has been destroyed by then.
 */
using KZ.Content;
using KZ.Game;
using KZ.Online;
using KZ.Platform.Lobby;
using Wire;

namespace Tests.game.lobby;

public sealed class TestServerTests : TitleTest
{
    static DevelopmentTestServerUI Open()
    {
        new Template("Panel", TestServerPanel.Build).Instantiate();
        DevelopmentTestServerUI.ToggleUI();
        Frames(2);
        return DevelopmentTestServerUI.Instance!;
    }

    [Fact]
    public void A_typed_loss_and_a_slid_one_are_stored_alike_and_come_back()
    {
        var panel = Open();
        panel.networkLossSlider.Fraction = 0.05f;
        Assert.Equal(0.05f, panel.Config.simulateNetworkConfig.loss, 4);
        // Typed text counts in percent and the slider in fractions, so "7" has to be stored as
        // 0.07.
        panel.OnNetworkSimLossInputChange("7");
        panel.OnPlayerCountnputChange("12");
        panel.GameObject.Destroy();

        panel = Open();
        Assert.Equal(0.07f, panel.Config.simulateNetworkConfig.loss, 4);
        // The player count of 12 that was typed comes back as 8.
        Assert.Equal(("7 %", 8), (panel.networkLossInput.Text, panel.playerCountSlider.Value));
    }

    [Fact]
    public void A_malformed_record_gives_way_to_the_defaults_and_the_server_starts_on_the_chosen_stage()
    {
        Expect("was malformed?");
        // A record that breaks off halfway cannot be parsed, and the panel must still open in a
        // usable state.
        Preferences.Set(DevelopmentTestServerUI.PLAYER_PREF_CONFIG_ID, "{ half");
        var panel = Open();
        panel.OnServerPortChange($"{LanReach.DefaultRoomPort}");
        panel.mapDropdown.Value = 1;
        var stage = panel.mapDropdown.Options[1];
        panel.LaunchServer();
        // A running server is not enough: the game has to have loaded the stage picked in the
        // list.
        Until(() => NetworkServer.active && GameManagerNew.Instance.Live()?.CurrentGameConfig?.Map == stage);
    }

    [Fact]
    public void Shift_and_L_show_the_panel_K_joins_from_a_lobby_and_L_starts_a_server_from_the_menu()
    {
        var (hands, panel, lobby) = (new Hands(), Open().GameObject, KZ.UI.LobbyParts.State!);
        LobbyManager.Instance!.GameObject.Add<DevelopmentTestServer>();
        // Open has already shown the panel, so Shift and L hide it; the L in that pair must not
        // start a server as well.
        hands.Type(Key.LeftShift, Key.L);
        Assert.False(panel.Active || NetworkServer.active);
        hands.Type(Key.K);
        Assert.False(NetworkClient.active);

        // In an online lobby the roles of the keys differ from the menu: L does nothing and K
        // connects.
        lobby.SelfState = LobbyState.Game.Online;
        hands.Type(Key.L);
        hands.Type(Key.K);
        Assert.Equal((false, true), (NetworkServer.active, NetworkClient.active));
        Assert.Equal((DevelopmentTestServer.DirectConnectIP, DevelopmentTestServer.DirectConnectPort), (lobby.IP, lobby.Port));
        // The client has to be gone before the server is tried, so that the last step begins
        // without a connection.
        KZ.Core.Global.Instance.WireManager!.DisconnectSelf();

        lobby.SelfState = LobbyState.Game.Menu;
        hands.Type(Key.L);
        Until(static () => NetworkServer.active);
    }

    [Fact]
    public void F9_opens_the_old_panel_in_the_menu_only()
    {
        var hands = new Hands();
        var panel = new GameObject("Panel").Add<KZPanelRed>();
        hands.Type(Key.F9);
        Assert.True(panel._abierto);
        Play(players: 1);
        hands.Type(Key.F9);
        Assert.False(panel._abierto);
    }

    [Fact]
    public void The_network_log_keeps_the_two_runs_before_it()
    {
        new GameObject("Log").Add<KZRedDiag>();
        foreach (var run in "abcd")
        {
            KZConexionDirecta.AnfitrionEnRed = true;
            // A frame after each switch lets the component notice that a run has begun or ended.
            Frames(1);
            KZRedDiag.AnotarCada($"{run}", 5, $"{run}");
            // The same key within the interval of 5 is left out, so "again" must not become the
            // last line.
            KZRedDiag.AnotarCada($"{run}", 5, "again");
            KZConexionDirecta.AnfitrionEnRed = false;
            Frames(1);
        }
        // Four runs and three files: d is the current one, c and b are kept, and a has dropped
        // out.
        Assert.Equal(["    0.0 DIAG: d", "    0.0 DIAG: c", "    0.0 DIAG: b"], ((string[])["", "_prev", "_prev2"])
            .Select(static age => File.ReadLines(Path.Combine(Application.UserFolder, $"red_diag{age}.txt")).Last()));
    }
}
