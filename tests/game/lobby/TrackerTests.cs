/*
 * Checks the parts that keep track of the local and the online players, from their setup to the
 * data handed over to a match. The tests set choices on the local records, write saved settings by
 * hand or feed an online record, and then compare the events raised and the values read back. The
 * first test builds the lobby and its platform step by step, because the order in which they
 * appear is what it is about.
 */
using Costumes;
using KZ.Data;
using KZ.Networking.Objects;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using Skein.Contexts;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.lobby;

public sealed class TrackerTests : LobbyTest
{
    [Fact]
    public void An_action_that_waits_for_the_lobby_runs_once_when_the_platform_is_there()
    {
        Restart();
        var ran = "";
        LobbyManager.SetupAdd(() => ran += Lobby.ColourLocker != null ? "a" : "too early");
        // Passed by name here and below, since removal needs an equal delegate and a lambda
        // written twice would not be one.
        LobbyManager.SetupAdd(Withdrawn);
        new GameObject("Lobby").Add<LobbyManager>();
        LobbyManager.SetupRemove(Withdrawn);
        // The manager exists by now, but without an initialized platform nothing may run yet.
        Assert.Equal("", ran);
        new GameObject("PlatformManager").Add<MadeUpPlatform>();
        BasePlatformManager.Initialized = true;
        LobbyManager.SetupAdd(() => ran += "b");
        // The waiting action runs before the late one, and neither runs twice.
        Assert.Equal("ab", ran);
        Assert.Single(Lobby.GetAll<LobbyState>());

        void Withdrawn() => ran += "withdrawn";
    }

    [Fact]
    public void Choices_are_told_with_their_old_value_and_read_back_from_the_settings()
    {
        var told = new List<(int Player, int Old)>();
        LocalBruiserSetupTracker.OnTeamChange += (player, old) => told.Add((player.PlayerID, old));
        Local[3].TeamIndex = 1;
        Local[3].TeamIndex = -1;
        Local[3].CostumeIndex = 4;
        Local[3].ColourIndex = 5;
        Local[3].CurrentState = PlayerState.Ready;
        // Only the change away from team 1 is reported, with 1 as its old value. The -1 wraps
        // round and is stored as 7.
        Assert.Equal([(3, 1)], told);
        Assert.Equal(7, PrefManager.Read(@"Players\3\Temp\Team", 0));

        // A new record for the same player reads the stored choices, but the state is not among
        // them and begins as inactive.
        var again = new LocalPlayerInfomationCache(3);
        Assert.Equal((4, 5, 7, PlayerState.InActive), (again.CostumeIndex, again.ColourIndex, again.TeamIndex, again.CurrentState));
    }

    /// <summary>
    /// With teams, the crew is the remainder after division by their number, counted upwards for
    /// negative values too: 3 among 2 gives 1, and -2147483648 among 3 gives 1. With 0 teams there
    /// is nothing to divide by, so 5 stays 5 and -1 becomes 0. Text that is no number counts as 0.
    /// </summary>
    [Theory]
    [InlineData("5", 0, 5, 5)]
    [InlineData("3", 2, 3, 1)]
    [InlineData("-1", 0, 0, 0)]
    [InlineData("-2147483648", 3, 0, 1)]
    [InlineData("2147483647", 4, 2, 3)]
    [InlineData("red", 2, 0, 0)]
    public void Whatever_was_saved_those_who_joined_enter_the_match_as_valid_bruisers(string saved, int teams, int colour, int crew)
    {
        foreach (var key in new[] { "Costume", "Colour", "Team" }.Select(static name => $@"Players\2\Temp\{name}"))
            Assert.True(int.TryParse(saved, out var number) ? PrefManager.Write(key, number) : PrefManager.Write(key, saved));
        // Loads the data again so that the records see the values just written.
        PrefManager.LoadData();
        // This player was there before the setup; only the one from controller 2 may be left after
        // it.
        NetMemberContext.AddPlayer<NetBruiser>(1);
        (Local[2].CurrentState, Lobby.LocalBruisers.MaxTeam) = (PlayerState.Designing, teams);

        Assert.Equal(1, Lobby.LocalBruisers.SetupNetMemberContext(lobby: false));
        var bruiser = Assert.Single(NetMemberContext.GetPlayers<NetBruiser>())!;
        Assert.Equal((2, colour, crew),
            (bruiser.ControllerId, ColorCacheHandler.GetIndexForColors(bruiser.PrimaryColor, bruiser.CostumeColor), bruiser.CrewId));
        // The costume must be one that the database knows, whatever number was saved.
        Assert.NotNull(CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName(bruiser.Costume.Name));
    }

    [Fact]
    public void All_are_ready_when_somebody_is_and_nobody_designs()
    {
        var tracker = Lobby.LocalBruisers;
        // Nobody takes part yet, and an empty group does not count as ready.
        Assert.False(tracker.AllActiveBruisersReady(true));
        (Local[0].CurrentState, Local[4].CurrentState) = (PlayerState.Ready, PlayerState.Designing);
        Assert.False(tracker.AllActiveBruisersReady(true));
        tracker.ForceAllAToB(PlayerState.Designing, PlayerState.Ready);
        Assert.True(tracker.AllActiveBruisersReady(true));
        Assert.Equal([0, 4], tracker.PlayersInState(PlayerState.Ready));
    }

    [Fact]
    public void A_player_of_the_room_is_whole_when_it_joins_and_leaves_with_its_device()
    {
        var tracker = Lobby.OnlineBruisers;
        var seen = new List<string>();
        // The text is put together inside the event, so it shows what a listener can already rely
        // on: colour, costume and the new total.
        OnlineBruiserSetupTracker.OnStateChange += (player, _) =>
            seen.Add($"{player.PlayerID} {player.State} {player.Colour} {player.CostumArray?.Name} of {tracker.TotalActiveBruisers}");
        var record = tracker.KZGrupo(3)[4];
        record.KZAplicarRed(PlayerState.Ready, 6, 0, record.Voice, new CostumeSaveEntry { Name = "lion" }, true);
        // With false as the last argument the costume is not taken over, so the record still wears
        // the lion.
        record.KZAplicarRed(PlayerState.Designing, 6, 0, record.Voice, new CostumeSaveEntry { Name = "frog" }, false);
        tracker.OnPlayerJoined(Ann, 16);
        // Group 3, place 4 has the id 16 + 3 * 8 + 4 = 44. Ann's block runs from 16 to 23, so 23
        // leads to her.
        Assert.Equal((record, Ann), (tracker.GetPlayerInfo(44), tracker.GetPlatformUserInfo(23)));

        tracker.ClearData();
        // Clearing drops the platform's members but leaves the players that came with a group.
        Assert.Equal((record, null), (tracker.GetActiveBruiser(0), tracker.GetPlayerInfo(23)));
        tracker.KZQuitarGrupo(3);
        // The group is gone, so a late update to its record must raise no event and bring nothing
        // back.
        record.KZAplicarRed(PlayerState.Ready, 6, 0, Actor.Voice.DOF, null, true);
        Assert.Equal(["44 Ready 6 lion of 1", "44 Designing 6 lion of 1", "44 InActive 6 lion of 0"], seen);
        Assert.Empty(tracker.KZGrupos());
    }

    /// <summary>
    /// Negative ids give -1, ids below 16 are controllers themselves, and from 16 on the controller
    /// is the remainder by 8: 37 gives 5 and 260 gives 4.
    /// </summary>
    [Fact]
    public void Player_ids_lead_to_their_controllers() =>
        Assert.Equal([-1, 15, 0, 5, 7, 0, 4], new[] { -3, 15, 16, 37, 255, 256, 260 }.Select(PlayerToController));
}
