using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using Skein.Utils;
using Voriz;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>
/// Base of king of the hill and capture the flag: players respawn, and the first crew to reach the target score wins. Without a target score
/// the clock ends the round, and the most points win.
/// </summary>
public abstract class RaceToScore(ModeRow row) : GameMode(row)
{
    const float respawnTimeGap = 5;

    readonly GameModeUtils.RespawnManager _respawnManager = new();
    readonly List<SkeinSpawnPosition> usedSpawns = [];

    public override bool IsGameValid() => localSingleCrew || CountParticipants() > 1;

    public override void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        _respawnManager.QueueRespawn(respawnTimeGap, bruiser, RespawnParams, BruiserSpawned);
        base.OnBruiserDeath(bruiser, actor);
    }

    public override bool IsRoundOver()
    {
        if (_Config is null) return false;
        foreach (var crew in Crews)
            if (_Config.Score > 0 && GameWinnerFilter(crew)) return true;
        return IsTimerExpired();
    }

    public override List<NetCrew> GetRoundWinners() => GameModeUtils.HighestMapScore() ?? [];
    public override List<NetCrew> GetGameWinners() => GetRoundWinners();

    public override void EndRound()
    {
        GameModeUtils.Unlock(usedSpawns);
        _respawnManager.ClearSpawnQueue();
        _respawnManager.FreeSpawnPoints();
    }

    // A restart cleans up without having ended the round.
    public override void Cleanup()
    {
        base.Cleanup();
        EndRound();
    }

    protected override bool MapScoreCountsRounds => false;

    protected override bool GameWinnerFilter(NetCrew crew)
    {
        if (_Config is not null) return crew.CrewMapScore >= _Config.Score;
        LogLV.LogFormatE("GAMEWINNERFILTER: Config is null, This is a problem, returning false for winner");
        return false;
    }

    /// <summary>
    /// The parameters for an objective's spawn point: a start point when the round begins, a respawn point for a replacement.
    /// </summary>
    protected static SpawnParams PointsFor(SpawnPointTypes thing, bool start, int crewId = PARMVALUES.KZ_SPAWNTEAM_OPEN) =>
        GameModeUtils.PointsOf(thing | (start ? SpawnPointTypes.StartPoint : SpawnPointTypes.RespawnPoint), crewId);

    /// <summary>
    /// Instantiates an objective at a free point that fits, or where its template stands if there is none. The caller spawns it.
    /// </summary>
    protected GameObject? Place(Template? template, SpawnParams needs)
    {
        if (template == null || SpawnManager == null) return null;
        var points = SpawnManager.RetrieveAllSpawnPoints(needs);
        if (points.Length == 0)
        {
            GameModeUtils.Unlock(usedSpawns);
            return template.Instantiate();
        }
        var point = Dice.Shared.Pick(points);
        point.Locked = true;
        usedSpawns.Add(point);
        return template.Instantiate(point.Position, point.Rotation);
    }

    /// <summary>Gives a crew a map point. Null when there is no such crew, or when the round has been decided.</summary>
    protected NetCrew? Score(int crewId)
    {
        if (IsRoundOver() || KZNetUtils.GetCrewByID(crewId) is not { } crew) return null;
        crew.CrewMapScore++;
        Publish(crew);
        return crew;
    }

    static SpawnParams RespawnParams(NetBruiser bruiser) => PointsFor(SpawnPointTypes.Player, start: false, bruiser.CrewId);
}
