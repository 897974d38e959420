using KZ.Content;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

public sealed class HillAndFlagTests : MatchTest
{
    static TheHill Hill => Find.All<TheHill>().Single(static hill => hill.Captureable);

    static int Score(int crew) => KZNetUtils.GetCrewMapScore(crew);
    static Flag FlagOf(int crew) => Find.All<Flag>().Single(flag => flag.CrewID == crew && !flag.Captured);
    static Vector3 BaseOf(int crew) => Find.All<FlagCapturePoint>().Single(point => point.CrewID == crew).Transform.Position;

    static void Begin(GameModeEnum mode, int score, params int[] crews)
    {
        for (var player = 0; player < crews.Length; player++) LocalGame.Enter(player, crews[player]);
        LocalGame.Start(Arena.Key, mode, score: score);
        UntilRound();
    }

    static void Put(int controller, Vector3 feet)
    {
        var body = Bruiser(controller).bodyHandeler;
        var way = feet + Vector3.UnitY * 0.8f - body.Hips.Position;
        foreach (var part in Bruiser(controller).GetAllInChildren<Body>().Select(part => (part, To: part.Position + way)).ToList()) part.part.Position = part.To;
    }

    /// <summary>Two have no room on the hill unless something keeps them there.</summary>
    static void PutOnHill(int controller, float aside)
    {
        Bruiser(controller).bodyHandeler.Hips.PartRigidbody!.Kinematic = true;
        Put(controller, Hill.Transform.Position + new Vector3(aside, 0.42f, 0));
    }

    static void Put(Component thing, Vector3 at)
    {
        thing.Get<Body>()!.Position = at;
        Seconds(0.2);
    }

    [Fact]
    public void The_hill_scores_for_one_who_holds_it_alone_and_is_replaced_when_it_falls()
    {
        Begin(GameModeEnum.KingOfTheHill, 6, 0, 1);
        Listen();
        PutOnHill(0, -0.45f);
        Seconds(3);
        Assert.InRange(Score(0), 2, 3);
        Assert.Equal((Bruiser(0).primaryColor, Score(0)), (Hill.targetColor, Hill.hillCount));

        PutOnHill(1, 0.45f);
        Seconds(0.2);
        var contested = Score(0);
        Seconds(3);
        Assert.Equal((contested, 0, TheHill.NoCount), (Score(0), Score(1), Hill.hillCount));

        var first = Hill;
        Put(1, new Vector3(0, 0, -5));
        Put(first, new Vector3(20, 0, 0));
        Seconds(7);
        Assert.True(first == null);
        Assert.Equal(3.5f, Math.Abs(Hill.Transform.Position.X), 0.3f);
        PutOnHill(0, 0);
        UntilState(GameState.DisplayingScores, 12);
        Assert.Equal(["<GAME_WINNER:<NAME_CREW:<COLOUR_RED>>>"], Banners);
        Assert.Equal([1, 0], Wins);
        Assert.Equal((6, 0), (Score(0), Score(1)));
    }

    [Fact]
    public void A_stage_without_hill_points_gets_three_on_the_ground()
    {
        LocalGame.EnterMany(8);
        LocalGame.Start(Arena.Key, GameModeEnum.KingOfTheHill);
        UntilState(GameState.GameSetup);
        HillPoints().ForEach(static point => point.GameObject.Destroy());
        UntilRound();
        Assert.Equal([0, 0, 0], HillPoints().Select(static point => MathF.Round(point.Transform.Position.Y, 2)));
        Assert.False(KZModeFallbackSetup.AnchorHill);

        static List<KZSpawnPoint> HillPoints() =>
            Find.All<KZSpawnPoint>().FindAll(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.HillPoint));
    }

    [Fact]
    public void Only_a_foreign_flag_scores_and_captured_and_lost_flags_are_replaced()
    {
        Begin(GameModeEnum.CaptureTheFlag, 2, 2, 5);
        Assert.Equal([2, 5], KZNetUtils.GetActiveCrewIDs());
        Assert.Equal((0, 0), (Score(2), Score(5)));

        Put(FlagOf(5), new Vector3(20, 0, 0));
        Seconds(7);
        Assert.Equal((2, 0), (Find.All<Flag>().Count, Score(2)));

        Put(FlagOf(5), BaseOf(2) + new Vector3(1, 0.3f, 1));
        Assert.Equal((3, 1), (Find.All<Flag>().Count, Score(2)));
        Put(FlagOf(5), BaseOf(2) + new Vector3(-1, 0.3f, 1));
        UntilState(GameState.DisplayingScores, 6);
        Assert.Equal([1, 0], Wins);
        Assert.Equal((2, 0), (Score(2), Score(5)));
    }

    [Theory]
    [InlineData(Arena.Key, 8)]
    [InlineData(Containers.Key, 8)]
    [InlineData(Trawler.Key, 2)]
    public void Each_crew_starts_nearer_to_its_flag_than_the_thieves_and_a_lone_player_not_in_its_pole(string stage, int players)
    {
        LocalGame.EnterMany(players, crews: 2);
        LocalGame.Start(stage, GameModeEnum.CaptureTheFlag);
        UntilState(GameState.PreStartCountdown);
        foreach (var crew in (int[])[0, 1]) Assert.InRange(Nearest(crew, FlagOf(crew)), players == 2 ? 1 : 0, Nearest(1 - crew, FlagOf(crew)));

        static float Nearest(int crew, Flag flag) => Records.FindAll(record => record.CrewId == crew)
            .Min(record => Vector3.Distance(KZNetUtils.GetActor(record)!.Transform.Position, flag.Transform.Position));
    }

    [Fact]
    public void Both_flags_are_in_the_picture_when_a_round_begins_and_then_the_camera_comes_near()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Containers.Key, GameModeEnum.CaptureTheFlag);
        UntilRound();
        Assert.All(Find.All<Flag>(), static flag =>
            Assert.True(Camera.Main!.WorldToView(flag.Transform.Position) is { X: > 0 and < 1, Y: > 0 and < 1 }));
        var away = Away();
        Seconds(5);
        Assert.InRange(Away(), 0, 0.9f * away);

        static float Away() => Vector3.Distance(Camera.Main!.Transform.Position, Bruiser(0).Transform.Position);
    }

    [Fact]
    public void Between_two_crews_the_flags_stand_where_a_thief_must_climb_and_come_back_there()
    {
        Begin(GameModeEnum.CaptureTheFlag, 3, 0, 1);
        Put(FlagOf(1), BaseOf(0) + Vector3.UnitY);
        Assert.Equal(1, Score(0));
        foreach (var crew in (int[])[0, 1]) Assert.InRange(FlagOf(crew).Transform.Position.Y - BaseOf(crew).Y, 2, 3);
    }

    [Fact]
    public void With_eight_crews_no_flag_begins_in_another_base_and_a_restart_counts_a_capture_once()
    {
        Begin(GameModeEnum.CaptureTheFlag, 3, 0, 1, 2, 3, 4, 5, 6, 7);
        Assert.All(Find.All<Flag>(), static flag => Assert.InRange(Vector3.Distance(flag.Transform.Position, BaseOf(flag.CrewID)), 0, 0.3f));
        Match.OnRestart();
        Steps(1);
        UntilRound();
        Put(FlagOf(1), BaseOf(0) + Vector3.UnitY);
        Assert.Equal((1, 9), (Score(0), Find.All<Flag>().Count));
    }

    [Fact]
    public void A_base_and_the_flags_that_come_back_to_it_travel_with_their_lift()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Elevators.Key, GameModeEnum.CaptureTheFlag, score: 2);
        UntilRound();
        var lift = Find.All<Elevators_Car>().MinBy(static car => Vector3.Distance(car.Transform.Position, BaseOf(1)))!.Transform;
        var (start, height) = (lift.Position.Y, BaseOf(1).Y - lift.Position.Y);
        Until(() => Math.Abs(lift.Position.Y - start) > 2, 40);
        Assert.Equal(height, BaseOf(1).Y - lift.Position.Y, 0.1f);

        Put(FlagOf(1), BaseOf(0) + new Vector3(0.5f, 0.3f, 0));
        Assert.Equal((1, 0), (Score(0), Score(1)));
        Assert.InRange(Vector3.Distance(FlagOf(1).Transform.Position, BaseOf(1)), 0, 1);
    }

    [Theory]
    [InlineData(0.02)]
    [InlineData(0.3)]
    public void A_flag_that_comes_back_beside_a_foreign_base_is_not_captured_by_itself_however_slow_the_frames(double frame)
    {
        for (var player = 0; player < 4; player++) LocalGame.Enter(player, player);
        LocalGame.Start(Elevators.Key, GameModeEnum.CaptureTheFlag, score: 3);
        UntilRound();
        var near = Enumerable.Range(1, 3).MinBy(static crew => Vector3.Distance(BaseOf(crew), BaseOf(0)));
        Assert.InRange(Vector3.Distance(BaseOf(near), BaseOf(0)), 0, 1.7f);
        FlagOf(near).Get<Body>()!.Position = BaseOf(0) + Vector3.UnitY;
        Steps(1);
        Frames((int)(3 / frame), frame);
        Assert.Equal(1, Score(0));
    }
}
