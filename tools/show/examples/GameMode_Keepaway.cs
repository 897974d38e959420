using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Voriz;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Show;

/// <summary>A whole mode, as CONTRIBUTING.md shows it. Whoever touched the ball last gets a point every five seconds; the most points win.</summary>
public sealed class GameMode_Keepaway() : RaceToScore(Row)
{
    const float Interval = 5;

    KeepawayBall? ball;
    float untilPoint = Interval;

    public static ModeRow Row { get; } = new()
    {
        Mode = (GameModeEnum)1024, // GameModeEnum.Keepaway, once it stands there
        Id = "keepaway",
        Make = static () => new GameMode_Keepaway(),
        Crews = 0, // everybody plays alone
        NeedsRivals = true,
        IsElimination = false, // the fallen come back
        NeedsSteadyGround = true, // decks that roam would carry the ball away
        Target = new("MENU_TIME", ModeTarget.Setting.Minutes, 1, 2, 4),
        HasScoreStrip = true, // the points, above the match; false for a mode without any
        HasScoreScreen = true, // the wins, after it
        PlayerName = null, // players are named by their colour alone
        Framing = new(Computers: false), // the camera follows players only
    };

    public override void InitRound()
    {
        base.InitRound();
        KZModeFallbackSetup.EnsureHillPoints();
        var made = Place(Global.Instance.SceneLoader!.FootballData!.Football, PointsFor(SpawnPointTypes.HillPoint, start: true))!;
        ball = made.Add<KeepawayBall>();
        made.Add<KillVolumeChecker>(); // calls the ball's Kill
        NetworkServer.Spawn(made); // shows it to all machines
    }

    public override void GameModeUpdate()
    {
        base.GameModeUpdate();
        untilPoint -= Clock.Delta;
        if (untilPoint > 0) return;
        untilPoint = Interval;
        if (ball.Live()?.LastToucher is { } bruiser) Score(bruiser.CrewId);
    }
}

/// <summary>Knows who touched the ball last, and brings the ball back when it has fallen off the stage.</summary>
sealed class KeepawayBall : Component, IKillTriggered
{
    Vector3 start;

    public NetBruiser? LastToucher { get; private set; }

    public void Kill(KillVolumeEvent report)
    {
        Get<Football>()!.ResetBall(overtime: false);
        Get<Body>()!.Position = start;
    }

    // The point lies on the ground, and the ball's position is its middle.
    protected override void OnCreated() => Get<Body>()!.Position = start = Transform.Position + Vector3.UnitY;

    protected override void OnContactBegan(Contact contact)
    {
        if (contact.Other.GetInParents<Actor>() is { } actor) LastToucher = KZNetUtils.GetBruiserForActor(actor) ?? LastToucher;
    }
}
