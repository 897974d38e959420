/*
 * Opens the costume dialogs from the title page, feeds them presses of controllers and keys, and
 * checks the countdown, the chosen costumes and colours, and whether a server was started.
 * OpenMulti prepares the dialog for several players, while the single dialog and the one with bad
 * controller ids are opened by their own tests. Count, Open and Multi ask the current UI at each
 * read, so they show the state after the last press or wait.
 */
using KZ.Core.UI;
using KZ.Data;
using KZ.Networking.Objects;
using Skein.Contexts;
using Tests.game.menus;
using Wire;

namespace Tests.game.costumes;

/// <summary>The dialogs in which one player, or eight, choose a costume.</summary>
public sealed class ModalTests : LocalTest
{
    static CostumeModalSpawner Spawner => new GameObject("Spawner").Add<CostumeModalSpawner>();
    static CostumeMultiModalHandler Multi => UIDirector.Current!.GetCurrentModalOfType<CostumeMultiModalHandler>()!;
    /// <summary>
    /// A hidden countdown reads as "", whatever text it still holds.
    /// </summary>
    static string Count => Multi.CountdownUI.GameObject.Active ? Multi.CountdownUI.Text : "";
    static bool Open => UIDirector.Current!.ShowingModal;

    void OpenMulti()
    {
        AtTitle(2);
        Spawner.SpawnMultiCostumeModal(forceLocal: true);
        Seconds(0.2);
    }

    [Fact]
    public void The_countdown_runs_while_all_who_joined_are_ready_and_launches_them_as_they_chose()
    {
        OpenMulti();
        Press(1, A, GamepadButton.DpadRight, A);
        // The countdown starts at 5 and shows seconds rounded up: 5 - 2.1 = 2.9 reads "3".
        Seconds(2.1);
        Assert.Equal("3", Count);
        Press(2, A);
        // Longer than a full countdown: a player who has joined but is not ready must hold up the
        // launch.
        Seconds(6);
        Assert.Equal("", Count);
        Press(2, GamepadButton.LeftShoulder, A);
        Assert.Equal("5", Count);
        // B takes back readiness but not the slot, so a single A afterwards starts the full five
        // seconds again.
        Press(2, B);
        Assert.Equal(("", 1), (Count, NetMemberContext.PlayerCount));
        Press(2, A);

        Assert.InRange(Until(static () => !Open), 4.8, 5.1);
        Assert.True(NetworkServer.active);
        var players = NetMemberContext.GetPlayers<NetBruiser>();
        // The colour before its own was the first player's.
        Assert.Equal([(1, "BEAR", 1), (2, "PLAIN", 0)],
            players.Select(static one => (one!.ControllerId, one.Costume.Name, ColorCacheHandler.GetIndexForCrewColor(one.PrimaryColor))));
    }

    [Fact]
    public void Who_takes_the_slot_of_a_ready_player_who_left_stops_the_countdown()
    {
        OpenMulti();
        Press(1, A, A);
        Multi.AlertHandlerUnnulled(5);
        Multi.AlertHandlerPlayerReady(5);
        Seconds(2);
        // Leaving sets the countdown back to 5 for those who remain. Whoever takes the slot next
        // must not inherit its readiness, so the countdown then disappears.
        Multi.AlertHandlerNulled(5);
        Assert.Equal("5", Count);
        Multi.AlertHandlerUnnulled(5);
        Assert.Equal("", Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaving_or_the_system_button_closes_the_dialog_unconfirmed_and_frees_the_colours(bool bySystemButton)
    {
        OpenMulti();
        Press(1, A, A);
        // Escape closes at once, even with a player ready. With B the first press takes back
        // readiness and the second leaves.
        if (bySystemButton) Hands.Type(Key.Escape);
        else Press(1, B, B);
        Assert.False(Open);
        // Outlasts the five seconds, so a countdown that survived the dialog would have started
        // the server by now.
        Seconds(6);
        Assert.Equal((false, 1, "Main"), (NetworkServer.active, ColorCacheHandler.GetNextFreeIndex(0), Page));
    }

    [Fact]
    public void The_single_dialog_serves_controller_0_and_is_confirmed_only_once_ready()
    {
        AtTitle();
        var confirmed = 0;
        Spawner.SpawnSingleCostumeModal(forceLocal: true, () => confirmed++);
        Seconds(0.2);
        // Presses of controller 1 must have no effect; only the third Space confirms.
        Press(1, A, A);
        Hands.Type(Key.Space);
        Hands.Type(Key.Space);
        Assert.Equal((true, 0), (Open, NetMemberContext.GetPlayers<NetBruiser>().Single()!.ControllerId));
        Hands.Type(Key.Space);
        Assert.Equal((false, 1, false), (Open, confirmed, NetworkServer.active));
    }

    [Theory]
    [InlineData(8)]
    [InlineData(-1)]
    [InlineData("2")]
    public void What_is_no_controller_is_refused(object third)
    {
        Expect("Failed to cast");
        AtTitle();
        UIDirector.Current!.CreateNewModal(false, new ModalSpawnParameters(null, null, null, [0, 1, third, 3, 4, 5, 6, 7])
        {
            ModalPrefab = UIDirector.Current.TemplateOf(CostumeMultiModalHandler.Key),
        });
        Assert.Single(Complaints);
        // The first bad id ends the assignment: the valid 3 after it is not used either. Even the
        // text "2" is refused, as ids are cast, not parsed.
        Assert.Equal([0, 1, -1, -1], Multi.ModalRefs.Take(4).Select(static card => card.ControlID));
    }
}
