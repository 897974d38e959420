using KZ.Core;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using Skein.Utils;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>Capture the flag: a crew scores a point for each foreign flag that is carried into its base.</summary>
public sealed class GameMode_CTF() : RaceToScore(Row)
{
    public const string ID = "ctf";

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.CaptureTheFlag,
        Id = ID,
        Make = static () => new GameMode_CTF(),
        Crews = 2,
        NeedsRivals = true,
        IsElimination = false,
        NeedsSteadyGround = true,
        Target = new("MENU_CAPTURES", ModeTarget.Setting.Score, 1, 2, 3, 4, 5),
        HasScoreStrip = true,
        HasScoreScreen = true,
        PlayerName = "NAME_CREW",
        Framing = new(Computers: false),
    };

    static CaptureTheFlagData? Data => Global.Instance.SceneLoader.Live()?.CaptureTheFlagData;

    /// <summary>
    /// Keeps a start for the bruiser's crew: the one nearest to its own flag, in proportion to the way to another's. So the flags get their
    /// places before the players.
    /// </summary>
    public override SpawnParams SetupGameModeSpawnParams(NetBruiser bruiser)
    {
        var needs = base.SetupGameModeSpawnParams(bruiser);
        if (Data == null) return needs;
        // On an uneven stage one side is the better one, so the crews get them at random.
        var crews = KZNetUtils.GetActiveCrewIDs();
        UtilityFunctions.Shuffle(crews);
        KZModeFallbackSetup.EnsureFlagBases(crews);
        KZServerSpawnManager.GetMatchingPoints(needs, overrideFree: false, out _).MinBy(Disadvantage).Live()?.TeamIndex = bruiser.CrewId;
        return needs;

        float Disadvantage(KZSpawnPoint start)
        {
            var ways = KZServerSpawnManager.GetMatchingPoints(FlagParams(PARMVALUES.KZ_SPAWNTEAM_DONTCARE, start: true), overrideFree: true, out _)
                .ToLookup(flag => flag.TeamIndex == bruiser.CrewId, flag => Vector3.Distance(flag.Transform.Position, start.Transform.Position));
            var (own, foreign) = (ways[true].DefaultIfEmpty(1).Min(), ways[false].DefaultIfEmpty(1).Min());
            // The flag's pole would go through a bruiser who starts at its foot, so that start counts as some steps away.
            return (own < 1 ? 5 : own) / foreign;
        }
    }

    public override void InitRound()
    {
        base.InitRound();
        if (Data == null) return;
        KZModeFallbackSetup.EnsureFlagBases(KZNetUtils.GetActiveCrewIDs());
        SpawnFlags(start: true, Data.FlagCount);
    }

    public override void StartRound()
    {
        FlagCapturePoint.OnFlagCapture += FlagCapture;
        base.StartRound();
    }

    public override void EndRound()
    {
        FlagCapturePoint.OnFlagCapture -= FlagCapture;
        base.EndRound();
    }

    /// <summary>A crew whose rivals have all left wins at once: nobody would bring new flags to capture.</summary>
    public override bool IsRoundOver() => base.IsRoundOver() || (!localSingleCrew && Crews.Count < 2);

    static SpawnParams FlagParams(int crewId, bool start) => PointsFor(SpawnPointTypes.CTFFlag, start, crewId);

    void SpawnFlags(bool start, int count)
    {
        foreach (var crewId in KZNetUtils.GetActiveCrewIDs())
            for (var i = 0; i < count; i++) SpawnFlag(crewId, start);
    }

    void SpawnFlag(int crewId, bool start)
    {
        // A crew whose players have all left gets no new flag.
        if (KZNetUtils.GetCrewByID(crewId) is null || Place(Data.Live()?.Flag, FlagParams(crewId, start)).Live() is not { } thing) return;
        if (thing.Get<Flag>() is { } flag)
        {
            flag.OnKilled += RespawnKilledFlag;
            flag.CrewID = crewId;
        }
        NetworkServer.Spawn(thing);
    }

    void RespawnKilledFlag(Flag flag) => SpawnFlag(flag.CrewID, start: false);

    void FlagCapture(FlagCapturePoint point, Flag flag)
    {
        Score(point.CrewID);
        RespawnKilledFlag(flag);
    }
}
