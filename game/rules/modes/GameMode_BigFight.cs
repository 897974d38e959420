/*
 * Spends each crew's map score as lives: InitCrew fills it, a death takes one and queues a
 * respawn, and a crew at zero gets no more. IsRoundOver weighs living members, score and queue
 * together, and CheckWinners ranks crews by the same three. EndRound empties the queue, so winners
 * asked for after it are judged without the bruisers who were waiting.
 */
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Utils;
using Voriz;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>Big fight: each crew shares a pool of lives, which is its map score.</summary>
public sealed class GameMode_BigFight() : GameMode(Row)
{
    public const string ID = "bigfight";

    const float respawnTimeGap = 5;

    readonly GameModeUtils.RespawnManager _respawnManager = new();
    int _startLives = 25;

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.BigFight,
        Id = ID,
        Make = static () => new GameMode_BigFight(),
        Crews = 0,
        NeedsRivals = true,
        IsElimination = false,
        NeedsSteadyGround = false,
        Target = new("MENU_LIVES", ModeTarget.Setting.Score, 5, 10, 15, 20, 25),
        HasScoreStrip = true,
        HasScoreScreen = true,
        PlayerName = null,
        Framing = new(Computers: false),
    };

    public override void Init()
    {
        if (_Config is null) return;
        // A score of 0 or less keeps the 25. The value is set ahead of base.Init so that an
        // InitCrew call made from there on uses it.
        if (_Config.Score > 0) _startLives = _Config.Score;
        base.Init();
        NetUtils.LogDebugMessageInfo("[GAMEMANAGER] Init: Bruisers Init | Bruisers: {0}", CountParticipants());
        NetUtils.LogDebugMessageInfo("[GAMEMANAGER] Init: Crews Init | Bruisers: {0}", Crews.Count);
    }

    public override bool IsGameValid() => localSingleCrew || Crews.Count > 1;
    public override bool CanGoOn() => localSingleCrew || CountParticipants() > 1;

    public override void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        // The first body costs no life: with 5 lives a lone player returns from five deaths, and
        // the sixth, at score 0, queues nothing. Score and queue change before the base call,
        // which therefore sees both up to date.
        if (KZNetUtils.GetCrewByID(bruiser.CrewId, createIfMissing: true) is { CrewMapScore: > 0 } crew)
        {
            crew.CrewMapScore--;
            Publish(crew);
            _respawnManager.QueueRespawn(respawnTimeGap, bruiser, RespawnParams, BruiserSpawned);
        }
        base.OnBruiserDeath(bruiser, actor);
    }

    public override bool IsRoundOver()
    {
        var fighting = 0;
        // A crew's last life leaves its score at 0 while its only bruiser waits to return. The
        // queue check keeps the crew counted during that wait; without it the round could end
        // before the paid respawn.
        foreach (var crew in Crews)
            if (HasLivingMember(crew.CrewID) || crew.CrewMapScore > 0 || _respawnManager.HasQueued(crew.CrewID)) fighting++;
        return fighting < (localSingleCrew ? 1 : 2) || IsTimerExpired();
    }

    public override bool IsGameOver() => true;
    public override List<NetCrew> GetRoundWinners() => CheckWinners();
    public override List<NetCrew> GetGameWinners() => CheckWinners();

    public override void EndRound()
    {
        _respawnManager.ClearSpawnQueue();
        _respawnManager.FreeSpawnPoints();
    }

    public override void Cleanup()
    {
        base.Cleanup();
        EndRound();
    }

    protected override bool MapScoreCountsRounds => false;

    protected override void InitCrew(int crewId) => KZNetUtils.SetCrewMapScore(crewId, _startLives);
    protected override bool GameWinnerFilter(NetCrew crew) => false;

    static SpawnParams RespawnParams(NetBruiser bruiser) =>
        GameModeUtils.PointsOf(SpawnPointTypes.Player | SpawnPointTypes.RespawnPoint, bruiser.CrewId);

    /// <summary>The crews with the most lives; among equals, those with the most bruisers alive or waiting to respawn.</summary>
    List<NetCrew> CheckWinners()
    {
        var leaders = GameModeUtils.HighestMapScore() ?? [];
        // With no leaders the predicate never runs, so Max is not called on an empty list. Of two
        // crews tied at 0 lives, one with a bruiser alive and another waiting has strength 2 and
        // beats a single survivor.
        return leaders.FindAll(crew => Strength(crew) == leaders.Max(Strength));

        int Strength(NetCrew crew) =>
            KZNetUtils.GetBruisersInCrew(crew.CrewID, onlyAlive: true).Count + _respawnManager.HasTotalQueued(crew.CrewID);
    }
}
