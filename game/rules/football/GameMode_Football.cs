using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Platform;
using Skein.Utils;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Game;

/// <summary>Football: two crews, and a clock that runs while the ball is in play. After a tie the next goal wins.</summary>
public sealed class GameMode_Football : GameMode
{
    public const string ID = "football";
    public const float RESTART_OF_PLAY_DELAY = 3;

    readonly Transfers sides = new();
    readonly List<Routine> routines = [];
    Football? football;
    FootballGoal[] goals = [];
    FootballPopper[] poppers = [];
    KZSpawnPoint? footballSpawnPoint;
    bool _canScoreGoals, isOvertime, shutOutSent;

    /// <summary>Set when the stage lacks goals, a ball or its spawn point. The round then ends in a draw.</summary>
    bool abandoned;

    public GameMode_Football() : base(Row) => alwaysShowTimer = true;

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.Football,
        Id = ID,
        Make = static () => new GameMode_Football(),
        Crews = 2,
        NeedsRivals = false,
        IsElimination = false,
        NeedsSteadyGround = true,
        Target = new("MENU_TIME", ModeTarget.Setting.Minutes, 2, 4, 6, 8, 10),
        HasScoreStrip = true,
        HasScoreScreen = false,
        PlayerName = "NAME_TEAM",
        Framing = new(Computers: false),
    };

    /// <summary>True from the kick-off on, except while the ball is popped.</summary>
    public bool BallInPlay { get; private set; }

    /// <summary>The crew that leads; null for a tie.</summary>
    NetCrew? Leader => Crews switch
    {
        [var one, var other] when one.CrewMapScore != other.CrewMapScore => one.CrewMapScore > other.CrewMapScore ? one : other,
        // The other side has left. Without a leader, a dedicated host would play overtime for ever.
        [var only] => only,
        _ => null,
    };

    public override void Init()
    {
        base.Init();
        PickSides();
    }

    public override void JIPInitBruiser(NetBruiser bruiser)
    {
        base.JIPInitBruiser(bruiser);
        PickSides();
    }

    public override bool IsGameValid() => localSingleCrew || Crews.Count > 1;

    public override void InitRound()
    {
        base.InitRound();
        goals = [.. Find.All<FootballGoal>()];
        poppers = [.. Find.All<FootballPopper>()];
        isOvertime = false;
        shutOutSent = false;
        footballSpawnPoint = FindSpawnPoint();

        abandoned = true;
        if (football == null)
        {
            if (Global.Instance.SceneLoader.Live()?.FootballData.Live() is not { } data) return;
            football = SpawnBall(data.Football);
        }
        if (football == null || goals.Length < Crews.Count || footballSpawnPoint == null)
        {
            LogLV.LogFormatE("Football cannot initialise - missing critical objects!");
            return;
        }
        football.SetSpawnPoint(footballSpawnPoint);
        foreach (var goal in goals) goal.SetupGoalResponse(OnGoalScored);
        foreach (var popper in poppers) popper.SetupPopperLogic(OnPopperTriggered);
        _canScoreGoals = true;
        abandoned = false;
        KZFutbolBots.PrepararRonda(this, goals, football, footballSpawnPoint);
    }

    /// <summary>Only removes the loading screen: the kick-off counts down inside the round.</summary>
    public override IEnumerator<Wait> PreGameCountdown()
    {
        OpenLoadingScreen();
        yield break;
    }

    public override void StartRound()
    {
        if (abandoned) return;
        football.Live()?.ResetBall(overtime: false);
        Start(KickOffCountdown());
    }

    public override bool UseGameTimer() => BallInPlay;

    // In overtime the clock stays at zero.
    public override void GameModeUpdate()
    {
        if (!BallInPlay || isOvertime) return;
        base.GameModeUpdate();
        if (timer <= 0 && Leader is null) Start(OverTimeCountdown());
    }

    public override bool IsTimerExpired() => BallInPlay && timer <= 0 && Leader is not null;
    public override bool IsRoundOver() => abandoned || IsTimerExpired();
    public override bool IsGameOver() => true;

    /// <summary>Gives the winner a playlist point. Goals have been counted already.</summary>
    public override void HandleScore()
    {
        foreach (var crew in GetGameWinners())
        {
            crew.CrewPlaylistScore++;
            Publish(crew);
        }
    }

    public override List<NetCrew> GetRoundWinners()
    {
        if (abandoned) return [];
        if (Leader is { } leader) return [leader];
        if (Crews.Count == 2) return [.. Crews];
        LogLV.LogFormatE("ERROR, Football get winners has found more than 2 crews");
        return [];
    }

    public override List<NetCrew> GetGameWinners()
    {
        if (!IsTimerExpired() || Leader is not { } winner) return [];
        if (!localSingleCrew && !shutOutSent && Crews.TrueForAll(crew => crew == winner || crew.CrewMapScore == 0))
        {
            shutOutSent = true;
            KZPlatformUtils.ServerSendAchievements("ACHIEVEMENT_SHUTOUT", KZNetUtils.GetBruisersInCrew(winner.CrewID));
        }
        return [winner];
    }

    public override void SendRoundOverMessage(bool mapComplete)
    {
        if (GetRoundWinners() is [var winner]) Announce(winner, winner.CrewColor, mapComplete: true);
        else SendBanner("GAME_DRAW", Colour.White);
    }

    public override void EndRound()
    {
        _canScoreGoals = false;
        KZFutbolBots.FinRonda();
    }

    public override void Cleanup()
    {
        base.Cleanup();
        _canScoreGoals = false;
        foreach (var routine in routines) routine.Stop();
        routines.Clear();
        KZFutbolBots.Limpiar();
        sides.Restore();
    }

    protected override bool GameWinnerFilter(NetCrew crew) => false;

    /// <summary>
    /// Deals the players out to crews 0 and 1, which own the goals. Other crews join them whole, the largest first and each on the weaker
    /// side.
    /// </summary>
    void PickSides()
    {
        var crews = KZNetUtils.GetRelevantBruisers().GroupBy(static player => player.CrewId).ToList();
        if (crews.Count < 2 || crews.TrueForAll(static crew => crew.Key is 0 or 1)) return;

        var moves = new List<(NetBruiser Player, int Crew)>();
        foreach (var crew in crews.OrderByDescending(static crew => crew.Count()).ThenBy(static crew => crew.Key))
        {
            var side = moves.Count(static move => move.Crew == 0) * 2 > moves.Count ? 1 : 0;
            moves.AddRange(crew.Select(player => (player, side)));
        }
        // As many as possible keep their crew.
        var swapped = moves.ConvertAll(static move => (move.Player, Crew: 1 - move.Crew));
        sides.Lend(Staying(swapped) > Staying(moves) ? swapped : moves);

        static int Staying(List<(NetBruiser Player, int Crew)> moves) => moves.Count(static move => move.Player.CrewId == move.Crew);
    }

    KZSpawnPoint? FindSpawnPoint()
    {
        var needs = new SpawnParams();
        needs.AddParam(new SpawnParam<KZSpawnPoint.SpawnPointTypes>(PARAMKEYS.KZ_SPAWNPARAM_TYPE,
            KZSpawnPoint.SpawnPointTypes.FootballPoint));
        var points = SpawnManager.Live()?.RetrieveAllSpawnPoints(needs) ?? [];
        if (points.Length > 1) LogLV.LogFormatI("Theres more than one football spawn point, this probably isn't right.");
        return points.FirstOrDefault() as KZSpawnPoint;
    }

    Football? SpawnBall(Template? template)
    {
        var place = footballSpawnPoint != null ? footballSpawnPoint.Transform.Position : Vector3.Zero;
        if (template.Live()?.Instantiate(place, Quaternion.Identity) is not { } ball) return null;
        NetworkServer.Spawn(ball);
        return ball.Get<Football>();
    }

    void OnGoalScored(int concedingCrew, Football ball)
    {
        // The scores are taken a moment after the final whistle; a ball that arrives meanwhile is too late.
        if (!_canScoreGoals || IsRoundOver()) return;
        if (Crews.Find(crew => crew.CrewID != concedingCrew) is { } scorer)
            KZNetUtils.SetCrewMapScore(scorer.CrewID, scorer.CrewMapScore + 1);
        OnPopperTriggered(ball);
    }

    void OnPopperTriggered(Football ball)
    {
        ball.PopBall();
        if (IsRoundOver() || !_canScoreGoals) return;
        BallInPlay = false;
        Start(RestartPlay(ball));
    }

    IEnumerator<Wait> KickOffCountdown()
    {
        yield return 2f;
        yield return Wait.For(CountDown());
        KZNetUtils.UnlockActorInputs();
        BallInPlay = true;
    }

    IEnumerator<Wait> RestartPlay(Football ball)
    {
        yield return RESTART_OF_PLAY_DELAY;
        if (ball == null) yield break;
        ball.ResetBall(isOvertime);
        BallInPlay = true;
    }

    IEnumerator<Wait> OverTimeCountdown()
    {
        isOvertime = true;
        if (football != null) OnPopperTriggered(football);
        Say("<GAMEMODE_FOOTBALL_TIME_UP>");
        yield return 3f;
        Say("<GAMEMODE_FOOTBALL_OVERTIME>");

        static void Say(string text) => GameModeUtils.Broadcast(NET_SERVER_TEXT_MESSAGE, new NetServerMessage(text, 2.5f));
    }

    void Start(IEnumerator<Wait> routine)
    {
        routines.RemoveAll(static old => old.Finished);
        routines.Add(Global.Instance.ThreadHandler!.Run(routine));
    }
}
