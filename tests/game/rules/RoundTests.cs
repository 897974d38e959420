/*
 * Plays short local matches and checks how rounds run and end: the order of states and events, the
 * banners, the points and what comes next. A test starts a stage through LocalGame or Play, moves
 * the game on with UntilRound, UntilState or Seconds, and brings about a result with Kill. Listen
 * settles from when banners are gathered, so its place before or after UntilRound decides whether
 * the countdown belongs to the expected list. Wins is read by crew index, so [1, 0] means one win
 * for crew 0.
 */
using KZ.Config;
using KZ.Content;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Show;
using Skein.Components;
using Skein.Components.Client;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

public sealed class RoundTests : MatchTest
{
    [Fact]
    public void A_melee_goes_through_its_states_and_events_in_order_and_ends_at_the_menu()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key, GameModeEnum.Melee, wins: 2);
        Listen();
        var story = new List<string>();
        var events = NetRoundOrganiser.Instance!;
        events.OnGameSetup += () => story.Add("setup");
        events.OnGameStart += () => story.Add("start");
        events.OnGameEnded += () => story.Add("ended");
        events.OnPostGameEnded += () => story.Add("scores");
        // States and organiser events go into one list, so the assertion below also pins how they
        // interleave: "setup" must come after the GameSetup state and before PreStartCountdown.
        KZNetUtils.Model!.Subscribe<Skein.Objects.NetInt>("GAME_STATE", state => story.Add($"{(GameState)state!.Value}"));

        UntilRound();
        Kill(1);
        UntilState(GameState.ServerChangingScene);
        Assert.Equal(
            "WaitingForClientsToLoad GameSetup setup PreStartCountdown Active start PostGame ended DisplayingScores scores ServerChangingScene",
            string.Join(' ', story));
        Assert.Equal(["<NUMBER_3>", "<NUMBER_2>", "<NUMBER_1>", "<NUMBER_0>", "<GAME_WINNER:<COLOUR_RED>>"], Banners);
        Assert.Equal([1, 0], Wins);

        UntilRound();
        Assert.Equal(2, Actor.CachedActors.Count);
        // The first kill gave crew 0 one win and led to another round. This one brings it to wins:
        // 2, so the match goes to the menu and its Instance is gone.
        Kill(1);
        UntilMenu();
        Assert.True(Instance == null);
    }

    [Theory]
    [InlineData(false, 0, 40)]
    [InlineData(true, 120, 180)]
    public void The_winner_turns_to_the_camera_unless_steered(bool steered, float least, float most)
    {
        Play(mode: GameModeEnum.Melee, players: 2);
        var winner = Bruiser(0);
        // The winner starts out facing +Z, 180 degrees from the -Z measured against below.
        // Unsteered, it must have turned to within 40 degrees two seconds after the kill; steered
        // towards +Z, it must still be at least 120 away.
        winner.Put(new Vector3(0, winner.bodyHandeler.Ball.Position.Y, -4), Vector3.UnitZ);
        Seconds(1);
        if (steered) winner.Steer(Vector3.UnitZ);
        Kill(1);
        Seconds(2);
        // Height is taken out of the chest's direction, so that leaning does not count as turning.
        Assert.InRange(Maths.Angle(winner.bodyHandeler.Chest.Forward with { Y = 0 }, -Vector3.UnitZ), least, most);
    }

    [Theory]
    [InlineData(GameModeEnum.Melee, 3, new[] { 0, 2 }, "<GAME_WINNER:<COLOUR_BLUE>>", new[] { 0, 1, 0 })]
    [InlineData(GameModeEnum.Melee, 3, new[] { 0, 1, 2 }, "<GAME_ROUND_DRAW>", new[] { 0, 0, 0 })]
    [InlineData(GameModeEnum.Melee, 3, new[] { 0 }, "<GAME_DRAW>", new[] { 0, 0, 0 })]
    [InlineData(GameModeEnum.CrewMelee, 2, new[] { 0, 1 }, "<GAME_DRAW>", new[] { 0, 0 })]
    [InlineData(GameModeEnum.CrewMelee, 2, new[] { 1 }, "<GAME_WINNER:<COLOUR_RED>>", new[] { 1, 0 })]
    [InlineData(GameModeEnum.BigFight, 3, new[] { 0, 1 }, "<GAME_WINNER:<COLOUR_YELLOW>>", new[] { 0, 0, 1 })]
    [InlineData(GameModeEnum.BigFight, 3, new[] { 0 }, "<GAME_DRAW>", new[] { 0, 0, 0 })]
    public void A_round_ends_by_knockout_or_by_the_clock_with_its_banner_and_points(
        GameModeEnum mode, int crews, int[] fallen, string banner, int[] wins)
    {
        // The crew row with two fallen gets four players, so that each crew loses one and keeps
        // one and the round is a draw. With three players crew 1 has a single member, and killing
        // player 1 knocks it out.
        LocalGame.EnterMany(crews == 2 && fallen.Length == 2 ? 4 : 3, crews);
        // With score: 3 a big fight crew survives one death, so the clock settles those rows after
        // 8 seconds. If players 0 and 1 fall, crew 2 has lost least and wins; if player 0 alone
        // falls, crews 1 and 2 tie.
        LocalGame.Start(Arena.Key, mode, seconds: 8, score: 3);
        UntilRound();
        // Listening starts once the round is running, which keeps the countdown out of the single
        // banner expected.
        Listen();
        Kill(fallen);
        UntilState(GameState.DisplayingScores);
        Assert.Equal([banner], Banners);
        Assert.Equal(wins, Wins);
    }

    [Theory]
    [InlineData(GameModeEnum.KingOfTheHill, new[] { 1, 2, 0 }, "<GAME_WINNER:<NAME_CREW:<COLOUR_BLUE>>>", new[] { 0, 1, 0 })]
    [InlineData(GameModeEnum.KingOfTheHill, new[] { 2, 2, 0 }, "<GAME_DRAW>", new[] { 0, 0, 0 })]
    [InlineData(GameModeEnum.CaptureTheFlag, new[] { 0, 1, 0 }, "<GAME_WINNER:<NAME_CREW:<COLOUR_BLUE>>>", new[] { 0, 1, 0 })]
    [InlineData(GameModeEnum.CaptureTheFlag, new[] { 0, 0, 0 }, "<GAME_DRAW>", new[] { 0, 0, 0 })]
    public void When_the_clock_ends_a_race_the_leader_wins_alive_or_not(GameModeEnum mode, int[] scores, string banner, int[] wins)
    {
        LocalGame.EnterMany(3);
        LocalGame.Start(Arena.Key, mode, seconds: 3, score: 3);
        UntilRound();
        Listen();
        // Scores are set directly and stay below score: 3, so the clock must end the round. In the
        // first row crew 1 leads with 2 and wins although its player is killed next; shared leads
        // such as 2, 2, 0 give a draw.
        for (var crew = 0; crew < scores.Length; crew++) KZNetUtils.SetCrewMapScore(crew, scores[crew]);
        Kill(1);
        UntilState(GameState.DisplayingScores);
        Assert.Equal([banner], Banners);
        Assert.Equal(wins, Wins);
    }

    [Fact]
    public void Big_fight_brings_a_crew_back_until_its_lives_are_spent()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key, GameModeEnum.BigFight, score: 1);
        UntilRound();
        Kill(0);
        // Until returns the seconds it waited. With score: 1 the first death is followed by a
        // return after about 5 seconds, and the second death ends the round.
        Assert.InRange(Until(static () => Records[0].Alive), 4.8, 5.2);
        Seconds(1);
        Kill(0);
        UntilState(GameState.DisplayingScores, 5);
        Assert.Equal([0, 1], Wins);
    }

    [Theory]
    [InlineData(GameModeEnum.BigFight, 6, 2)]
    [InlineData(GameModeEnum.Libre, 6, 2)]
    [InlineData(GameModeEnum.KingOfTheHill, 8, 0)]
    public void Everybody_comes_back_on_a_stage_with_few_respawn_points(GameModeEnum mode, int players, int points)
    {
        Play(mode: mode, players: players);
        // Skip spares the first respawn points and the rest are destroyed, so six players share
        // two points, or eight have none.
        foreach (var point in Find.All<KZSpawnPoint>().Where(static point => point.SpawnPointType == SpawnPoints.Respawn).Skip(points))
            point.GameObject.Destroy();
        for (var wave = 0; wave < 5; wave++)
        {
            // All fall together, five times over, so that they need places at the same moment. The
            // final actor count shows that no body was lost or doubled.
            Kill([.. Enumerable.Range(0, players)]);
            Until(static () => Records.TrueForAll(static record => record.Alive), 12);
            Seconds(0.5);
        }
        Assert.Equal(players, Actor.CachedActors.Count);
    }

    [Fact]
    public void A_rotation_plays_every_entry_then_wraps_and_begins_again_when_it_is_complete()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(new RotationConfig
        {
            Wins = 3,
            RestartOnCompletion = true,
            GameConfigs = [new() { Map = Arena.Key, Mode = "melee" }, new() { Map = Arena.Key, Mode = "crew" }],
        });
        var played = new List<(string Mode, int Wins)>();
        for (var stage = 0; stage < 4; stage++)
        {
            UntilRound(40);
            // Wins are noted before the kill, so an entry shows the score its stage began with: 0,
            // 1, 2, then 0 again, because the third kill completes Wins = 3. For the second pass
            // the test asks that the modes differ, not which comes first.
            played.Add((Match.ActiveGameMode!.GetID(), Wins[0]));
            Kill(1);
        }
        Assert.Equal([("melee", 0), ("crew", 1)], played[..2]);
        Assert.Equal([2, 0], played[2..].Select(static stage => stage.Wins));
        Assert.NotEqual(played[2].Mode, played[3].Mode);
    }

    [Theory]
    [InlineData(GameState.GameSetup, true)]
    [InlineData(GameState.PreStartCountdown, true)]
    [InlineData(GameState.Active, true)]
    [InlineData(GameState.PostGame, false)]
    public void A_restart_clears_the_scores_unless_a_round_is_being_ended(GameState during, bool restarts)
    {
        Play(mode: GameModeEnum.Melee, players: 2);
        Kill(1);
        // The PostGame row restarts straight after the kill, and crew 0 keeps its point. The other
        // rows first run on to the named state, and there the restart wipes the point.
        if (during != GameState.PostGame) UntilState(during);
        Match.OnRestart();
        Steps(1);
        UntilRound();
        Assert.Equal([restarts ? 0 : 1, 0], Wins);
        Assert.Equal(2, Actor.CachedActors.Count);
    }

    [Fact]
    public void One_player_practises_without_a_countdown_until_out()
    {
        LocalGame.Start(Arena.Key, GameModeEnum.Melee, wins: 1);
        Listen();
        UntilRound(4);
        // Two seconds alone must not end the round, although a single crew is left standing from
        // the start.
        Seconds(2);
        Kill(0);
        UntilMenu();
        Assert.Empty(Banners);
    }

    [Fact]
    public void A_mode_that_cannot_be_played_leads_back_to_the_menu_with_the_reason()
    {
        string? reason = null;
        LocalGame.Enter(0, crew: 0);
        LocalGame.Enter(1, crew: 1);
        LocalGame.Start(Arena.Key, GameModeEnum.CrewMelee);
        // The reason stays null unless a disconnection reports one, so reaching the menu by
        // another way fails the last assertion.
        NetClientExit.OnClientDisconnected += told => reason = told;
        // Both end up in one crew after the match has taken them for two.
        Skein.Contexts.NetMemberContext.GetPlayer<KZ.Networking.Objects.NetBruiser>(1)!.CrewId = 0;
        UntilMenu();
        Assert.Equal("MATCHMAKING_ERROR_PLAY_UNDER_MIN", reason);
    }
}
