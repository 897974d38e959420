using KZ.Config;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Show;
using KZ.UI.Menu;
using Voriz;
using static KZ.Game.GameManagerNew;
using static Skein.Messaging.MessageCodes;

namespace Tests.game.rules;

/// <summary>A room's host with one player of its own, who expects two more machines.</summary>
public sealed class GateTests : MatchTest
{
    public GateTests()
    {
        LocalGame.Enter(0);
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Wireless;
        LobbyManager.Instance.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        Skein.NetworkManager.OnServerPreLoad += static () => Skein.NetworkManager.NetServerConfig!.ServerPort = RawPeer.FreePort();
        (KZConexionDirecta.AnfitrionEnRed, KZConexionDirecta.MiembrosEsperados) = (true, 3);
        WhenCreated(static match =>
        {
            match.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig(Arena.Key, "melee", 3, 300), 0);
            match.SetWirelessData(new LocalWirelessConfig(3));
        });
        Global.Instance.WireManager!.LaunchHost();
        Seconds(2);
    }

    [Fact]
    public void The_stage_waits_for_a_slow_member_and_starts_when_it_has_loaded()
    {
        new ScriptedClient().Enter().Load();
        var slow = new ScriptedClient().Enter();
        Seconds(20);
        Assert.Equal(GameState.WaitingForClientsToLoad, Match.CurrentState);
        slow.Load();
        UntilRound(8);
        Assert.Equal(3, Actor.CachedActors.Count);
    }

    [Fact]
    public void The_host_is_told_that_others_still_load_and_when_it_is_out_whom_the_camera_follows()
    {
        new ScriptedClient().Enter().Load();
        var slow = new ScriptedClient().Enter();
        Seconds(5);
        var handler = Global.Instance.cameraTrackingHandler!;
        var label = handler.spectatingUI!.Get<Label>()!;
        Assert.Equal((Languages.Text("GAMESTATE_LOADING_PLAYERS"), true, 1f), (label.Text, label.ActiveAndEnabled, label.Tint.A));

        slow.Load();
        UntilRound(8);
        Assert.Equal("", label.Text);
        Actor.LocalPlayers[0].statusHandeler.TryKill(true);
        Until(() => handler.SpectatingTarget != null);
        Seconds(1);
        var named = Assert.Single(Actor.RemoteActors, static one => one.NameBar!.ShowName);
        Assert.True(handler.SpectatingTarget!.IsBelow(named.Transform));
        Seconds(3);
        Assert.False(named.NameBar!.ShowName);
    }

    [Fact]
    public void Without_a_missing_member_the_match_starts_after_two_minutes_and_goes_on()
    {
        var guest = new ScriptedClient().Enter().Load();
        Assert.InRange(Until(static () => Match.CurrentState == GameState.GameSetup, 130), 115, 122);
        Seconds(30);
        Assert.Equal(GameState.Active, Match.CurrentState);
        Assert.Null(guest.Reason);
    }

    [Fact]
    public void Who_leaves_while_the_first_stage_is_loaded_is_not_waited_for()
    {
        new ScriptedClient().Enter().Load();
        var leaving = new ScriptedClient().Enter();
        Seconds(3);
        leaving.Leave();
        UntilState(GameState.GameSetup, 1);
    }

    [Fact]
    public void A_host_that_stays_alone_gives_up()
    {
        Expect("Player count failed");
        Until(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME, 140);
    }

    [Fact]
    public void The_next_stage_does_not_wait_for_who_has_left_and_the_last_leaver_ends_the_match()
    {
        var (stays, leaves) = (new ScriptedClient().Enter().Load(), new ScriptedClient().Enter().Load());
        UntilRound();
        leaves.Leave();
        Kill(0);
        UntilState(GameState.WaitingForClientsToLoad);
        stays.Load();
        UntilRound(8);
        Assert.Equal(2, Actor.CachedActors.Count);
        stays.Leave();
        UntilMenu();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_match_that_has_been_won_is_complete_also_when_winner_and_others_leave_at_once(int leavers)
    {
        string? reason = null;
        Skein.Components.Client.NetClientExit.OnClientDisconnected += told => reason = told;
        Match.RotationConfig!.Wins = 1;
        ScriptedClient[] guests = [new ScriptedClient().Enter().Load(), new ScriptedClient().Enter().Load()];
        UntilRound();
        foreach (var loser in Records.FindAll(record => record.ConnectionId != guests[0].connectionId))
            KZNetUtils.GetActor(loser)!.statusHandeler.TryKill(true);
        UntilState(GameState.PostGame);
        Seconds(2);
        foreach (var guest in guests.Take(leavers)) guest.Leave();
        Until(() => reason is not null);
        Assert.Equal(KZJSONKeys.Disconnect_Game_Complete, reason);
    }

    [Fact]
    public void The_hill_counts_on_behind_the_hosts_pause()
    {
        Match.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig([Arena.Key], GameModeEnum.KingOfTheHill, 1, false, 300, score: 50), 0);
        ScriptedClient[] guests = [new ScriptedClient().Enter().Load(), new ScriptedClient().Enter().Load()];
        UntilRound();
        var (hill, king) = (Find.First<TheHill>()!, KZNetUtils.GetActor(Records.Find(record => record.ConnectionId == guests[0].connectionId)!)!);
        hill.Get<Body>()!.Kinematic = true;
        king.bodyHandeler.PlaceAt(hill.Transform.Position + Vector3.UnitY);
        PauseManager.Instance!.SetPaused(true);
        Seconds(4);
        Assert.InRange(KZNetUtils.GetCrewMapScore(king.crewID), 3, 4);
    }

    [Fact]
    public void Who_joins_during_a_wave_comes_in_with_the_others_once_the_stage_is_loaded()
    {
        Match.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig(Arena.Key, "waves", 1, 300), 0);
        ScriptedClient[] guests = [new ScriptedClient().Enter().Load(), new ScriptedClient().Enter().Load()];
        UntilRound();
        var late = new ScriptedClient().Enter();
        var record = Records[^1];
        BeatWave();
        Assert.False(record.Alive);
        late.Load();
        BeatWave();
        Assert.Equal((true, GameMode_Waves.PLAYER_CREWID), (record.Alive, record.CrewId));

        static void BeatWave()
        {
            Until(static () => Actor.CachedActors.Exists(static one => one.IsAI && one.actorState != Actor.ActorState.Dead));
            while (Match.CurrentState == GameState.Active)
            {
                foreach (var enemy in Actor.CachedActors.FindAll(static one => one.IsAI)) enemy.statusHandeler.TryKill(true);
                Steps(1);
            }
            UntilState(GameState.Active);
            Seconds(1);
        }
    }

    [Fact]
    public void Who_joins_during_a_round_is_in_nobody_s_crew_and_begins_without_wins()
    {
        ScriptedClient[] members = [Enter(colour: 5), Enter(colour: 7)];
        UntilRound();
        // The winner's crew is number 1 by now, as the newcomer's colour is.
        members = [.. members, Enter(colour: 1)];
        Kill(Records[0], Records[2]);
        UntilState(GameState.WaitingForClientsToLoad);
        foreach (var member in members) member.Load();
        UntilRound();
        Assert.Equal([0, 1, 0, 0], Records.Select(static record => KZNetUtils.GetCrewPlaylistScore(record.CrewId)));
        Assert.Equal(4, Records.DistinctBy(static record => record.CrewId).Count());

        static ScriptedClient Enter(int colour) => new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth())
            .Deliver(ScriptedClient.Player(0, colour)).Load();

        static void Kill(params NetBruiser[] losers)
        {
            foreach (var loser in losers) KZNetUtils.GetActor(loser)!.statusHandeler.TryKill(true);
        }
    }

    [Theory]
    [InlineData(new[] { 1, 2 }, new[] { 0, 0, 1, 1 })]
    [InlineData(new[] { 2, 1 }, new[] { 0, 1, 1, 0 })]
    public void Balanced_crews_keep_the_players_of_one_machine_together(int[] playersByMachine, int[] crews)
    {
        foreach (var players in playersByMachine) new ScriptedClient().Enter(players);
        Steps(2);
        new GameMode_Crew().SetupCrewIDsForOnlineSession(4, privateGame: false);
        Assert.Equal(crews, Records.Select(static record => record.CrewId));
    }
}
