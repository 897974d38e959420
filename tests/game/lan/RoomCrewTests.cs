using KZ.Config;
using KZ.Content;
using KZ.Core;
using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.game.lan;

public sealed class RoomCrewTests : SessionTest
{
    // The first machine's first player is blue, as the second crew is.
    [Theory]
    [InlineData("2 2", "1100", GameMode_Crew.ID)]
    [InlineData("1 1 1", "100", GameMode_CTF.ID)]
    [InlineData("6 2", "11010100", GameMode_Crew.ID)]
    public void A_mode_of_crews_has_two_even_ones_of_whole_machines_where_it_can_and_only_winners_take_a_win_along(
        string machines, string crews, string mode)
    {
        Host();
        foreach (var players in machines.Split(' ')) new ScriptedClient().Enter(int.Parse(players)).Load();
        var chosen = Bruisers.ConvertAll(static bruiser => bruiser.CrewId);
        KZConexionDirecta.RepartirBandas(GameModes.Of(mode).Make());
        Assert.Equal(crews, string.Concat(Bruisers.Select(static bruiser => bruiser.CrewId)));
        Assert.Equal(chosen, Bruisers.Select(KZConexionDirecta.ColorDeSala));

        KZNetUtils.SetCrewPlaylistScore(1, 1);
        KZConexionDirecta.RepartirBandas(new GameMode_Survival());
        Assert.Equal(crews, string.Concat(Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId))));
    }

    [Theory]
    [InlineData(Arena.Key, GameModeEnum.CrewMelee)]
    [InlineData(Arena.Key, GameModeEnum.BigFight)]
    [InlineData(Pitch.Key, GameModeEnum.Football)]
    public void A_newcomer_plays_on_with_the_host_after_the_third_machine_has_left(string stage, GameModeEnum mode)
    {
        HostRoomOn(stage, mode);
        var other = BeginRound(players: 1);
        var newcomer = new ScriptedClient().Enter().Load();
        Seconds(2);
        other.Leave();
        Seconds(3);
        Assert.Null(newcomer.Reason);
        GameManagerNew.Instance!.Cycle();
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
        newcomer.Load();
        UntilRound();
        Assert.Equal((2, true), (KZNetUtils.GetActiveCrewIDs().Count, Bruisers.Exists(player => player.ConnectionId == newcomer.connectionId && player.Instance != null)));
    }

    [Fact]
    public void A_crew_whose_rivals_have_all_left_wins_the_flags_at_once()
    {
        HostRoomOn(Arena.Key, GameModeEnum.CaptureTheFlag);
        ScriptedClient[] guests = [new ScriptedClient().Enter(), new ScriptedClient().Enter()];
        foreach (var guest in guests) guest.Load();
        UntilRound();
        Seconds(2);
        Assert.Equal(GameManagerNew.GameState.Active, State);
        guests[0].Leave();
        Seconds(2);
        Assert.Equal([(0, 1), (0, 1)], Bruisers.Select(static bruiser => (bruiser.CrewId, KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId))));
    }

    [Fact]
    public void After_a_stage_in_crews_everybody_wears_the_own_colours_in_a_melee()
    {
        HostRoomOn(Arena.Key, GameModeEnum.CaptureTheFlag);
        ScriptedClient[] guests = [new ScriptedClient().Enter(), new ScriptedClient().Enter()];
        foreach (var guest in guests) guest.Load();
        UntilRound();
        Assert.Equal([0, 1, -1], Colours());
        GameManagerNew.Instance!.ChangeRotationConfig(KZConfigLoader.CreateRotationConfig(Arena.Key, GameMode_Survival.ID, 1, 60), 0);
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
        foreach (var guest in guests) guest.Load();
        UntilRound();
        Assert.Equal([0, 1, 2], Colours());

        static IEnumerable<int> Colours() => Bruisers.Select(static bruiser =>
            ColorCacheHandler.GetIndexForColors(KZNetUtils.GetActor(bruiser)!.primaryColor, KZNetUtils.GetActor(bruiser)!.CostumeColor));
    }

    [Fact]
    public void In_a_cup_of_several_modes_everybody_keeps_the_own_wins_and_those_won_in_a_crew()
    {
        HostRoomOn(Arena.Key);
        ScriptedClient[] guests = [new ScriptedClient().Enter(), new ScriptedClient().Enter(), new ScriptedClient().Enter()];
        string[] modes = [GameMode_Survival.ID, GameMode_Crew.ID, GameMode_Survival.ID, GameMode_Crew.ID, GameMode_Survival.ID];
        GameManagerNew.Instance!.ChangeRotationConfig(
            new RotationConfig { Wins = 9, GameConfigs = [.. modes.Select(static mode => new GameConfig { Map = Arena.Key, Mode = mode })] }, 0);

        Assert.Equal([0, 0, 0, 0], Wins());
        Assert.Equal([1, 0, 0, 0], Beat(1, 2, 3));
        Assert.Equal([1, 0, 1, 0], Wins());
        Assert.Equal([1, 1, 1, 1], Beat(0, 2));
        Assert.Equal([1, 1, 0, 1], Wins());
        Assert.Equal([1, 1, 0, 2], Beat(0, 1, 2));
        Assert.Equal([1, 2, 1, 2], Wins());
        Assert.Equal([2, 2, 2, 2], Beat(1, 3));
        Assert.Equal([2, 1, 1, 2], Wins());

        // As the next round begins.
        IEnumerable<int> Wins()
        {
            Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad);
            foreach (var guest in guests) guest.Load();
            UntilRound();
            return Shown();
        }

        // As the score screen shows them.
        static IEnumerable<int> Beat(params int[] losers)
        {
            foreach (var loser in losers) KZNetUtils.GetActor(Bruisers[loser])!.statusHandeler.TryKill(true);
            Until(static () => State == GameManagerNew.GameState.DisplayingScores);
            return Shown();
        }

        static IEnumerable<int> Shown() => [.. Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId))];
    }

    [Theory]
    [InlineData(Arena.Key, GameModeEnum.CrewMelee)]
    [InlineData(Arena.Key, GameModeEnum.CaptureTheFlag)]
    [InlineData(Pitch.Key, GameModeEnum.Football)]
    public void Who_comes_just_before_the_players_are_put_on_the_stage_plays_in_one_of_the_two_crews(string stage, GameModeEnum mode)
    {
        HostRoomOn(stage, mode);
        new ScriptedClient().Enter().Load();
        Until(static () => State == GameManagerNew.GameState.GameSetup);
        new ScriptedClient().Enter().Load();
        UntilRound();
        Assert.Equal((2, true), (KZNetUtils.GetActiveCrewIDs().Count, Bruisers.TrueForAll(static bruiser => bruiser.Instance != null)));
    }

    [Fact]
    public void A_newcomer_whose_crew_is_given_back_to_somebody_gets_none_of_the_wins()
    {
        Host();
        foreach (var colour in (int[])[5, 7]) Enter(colour);
        KZConexionDirecta.RepartirBandas(new GameMode_Survival());
        KZNetUtils.SetCrewPlaylistScore(1, 1);
        Enter(colour: 1);
        KZConexionDirecta.RepartirBandas(new GameMode_Survival());
        Assert.Equal([0, 1, 0], Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId)));

        static void Enter(int colour) => new ScriptedClient().Knock()
            .Say(Skein.Messaging.MessageCodes.NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth()).Deliver(ScriptedClient.Player(0, colour));
    }

    [Fact]
    public void Who_comes_back_in_rumble_is_followed_in_the_new_body_and_not_in_the_old()
    {
        HostRoomOn(Ring.Key, GameModeEnum.Rumble);
        Global.Instance.SceneLoader!.RumbleData!.spawnTime = 1;
        BeginRound(players: 1);
        var body = Assert.Single(Actor.LocalPlayers);
        body.statusHandeler.TryKill(true);
        Until(() => Actor.LocalPlayers.Exists(player => player != body));
        Seconds(3);
        Assert.NotEqual(body, Assert.Single(Actor.LocalPlayers));
        Assert.True(body != null);
    }
}
