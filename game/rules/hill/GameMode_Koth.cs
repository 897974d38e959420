using KZ.Core;
using KZ.Gamemodes;
using Voriz;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>King of the hill: whoever holds the hill alone earns their crew a point a second.</summary>
public sealed class GameMode_Koth() : RaceToScore(Row)
{
    public const string ID = "koth";

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.KingOfTheHill,
        Id = ID,
        Make = static () => new GameMode_Koth(),
        Crews = 0,
        NeedsRivals = true,
        IsElimination = false,
        NeedsSteadyGround = true,
        Target = new("MENU_POINTS", ModeTarget.Setting.Score, 30, 60, 90, 120, 180),
        HasScoreStrip = true,
        HasScoreScreen = true,
        PlayerName = "NAME_CREW",
        Framing = new(Computers: false),
    };

    public override void InitRound()
    {
        base.InitRound();
        KZModeFallbackSetup.EnsureHillPoints();
        SpawnHill(start: true);
    }

    public override void StartRound()
    {
        TheHill.OnHillTick += Tick;
        base.StartRound();
    }

    public override void EndRound()
    {
        TheHill.OnHillTick -= Tick;
        base.EndRound();
    }

    void SpawnHill(bool start)
    {
        var template = Global.Instance.SceneLoader.Live()?.KingOfTheHillData.Live()?.Hill;
        if (Place(template, PointsFor(SpawnPointTypes.HillPoint, start)).Live() is not { } hill) return;
        if (KZModeFallbackSetup.AnchorHill && hill.Get<Body>() is { } body) body.Kinematic = true;
        NetworkServer.Spawn(hill);
        if (hill.Get<TheHill>() is { } made) made.OnKilled += RespawnKilledHill;
    }

    void RespawnKilledHill(TheHill hill) => SpawnHill(start: false);

    void Tick(TheHill hill, Actor? owner)
    {
        if (owner == null) hill.UpdateCount(TheHill.NoCount);
        else if (Score(owner.crewID) is { } crew) hill.UpdateCount(crew.CrewMapScore);
    }
}
