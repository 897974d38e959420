/*
 * Keeps players in an endless round by two routes that meet in Pedir: a death asks for a respawn
 * at once, and a sweep in GameModeUpdate catches whoever is still missing. Pedir notes the time in
 * _pedidas and hands the wait to the respawn manager. The sweep reads that time to avoid asking
 * again too soon, and drops it once the player lives. EndRound clears both the queue and the
 * times, so they stay in step.
 */
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Objetos;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>Free mode: no clock, no score and no end. Players respawn, and a shield lies ready.</summary>
public sealed class GameMode_Libre() : GameMode(Row)
{
    public const string ID = "libre";

    /// <summary>
    /// Reintento must stay longer than TiempoReaparicion, or the sweep would queue a second respawn
    /// while the first still counts down.
    /// </summary>
    const float TiempoReaparicion = 3, Reintento = 6;

    readonly GameModeUtils.RespawnManager _reapariciones = new();

    // The time at which each dead player's respawn was last requested.
    readonly Dictionary<NetBruiser, double> _pedidas = [];
    double _siguienteRevision;

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.Libre,
        Id = ID,
        Make = static () => new GameMode_Libre(),
        Crews = 0,
        NeedsRivals = false,
        IsElimination = false,
        NeedsSteadyGround = false,
        Target = null,
        HasScoreStrip = false,
        HasScoreScreen = false,
        PlayerName = null,
        Framing = new(Computers: false),
    };

    public override bool ReloadBetweenRounds => false;

    public override bool IsGameValid() => localSingleCrew || CountParticipants() > 0;

    public override IEnumerator<Wait> PreGameCountdown()
    {
        OpenLoadingScreen();
        yield return Wait.NextFrame;
    }

    public override void StartRound()
    {
        base.StartRound();
        if (Find.First<KZEscudoCapitan>() != null) return;
        var first = KZNetUtils.GetRelevantBruisers().Select(KZNetUtils.GetActor).FirstOrDefault(static actor => actor != null);
        if (first.Live()?.bodyHandeler.Chest.PartTransform.Live() is not { } chest) return;

        var ahead = chest.Forward with { Y = 0 };
        // A chest facing straight up or down leaves almost no horizontal part, and normalizing a
        // zero vector gives NaN. At a length of 0.1 or less the Z axis is used instead.
        ahead = ahead.LengthSquared() > 0.01f ? Vector3.Normalize(ahead) : Vector3.UnitZ;
        // For a chest at (0, 1, 0) facing along Z, the shield appears at (0, 1.5, 2.5), given a
        // quarter turn about the X axis.
        KZEscudoCapitan.Crear(chest.Position + ahead * 2.5f + Vector3.UnitY * 0.5f, Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
    }

    public override bool UseGameTimer() => false;

    /// <summary>Once a second, requests a respawn for every player who is still missing. That also brings in late joiners.</summary>
    public override void GameModeUpdate()
    {
        if (Clock.Now < _siguienteRevision) return;
        _siguienteRevision = Clock.Now + 1;
        foreach (var bruiser in Players)
        {
            if (bruiser.GameOver || KZNetUtils.GetMember(bruiser) is not { Spectating: false, Loaded: true }) continue;
            // A late joiner has no entry and is asked for at once. Someone who died at 10 is asked
            // for again by the first sweep after 16. Should both timers run out, the later one
            // finds the player alive and spawns nothing.
            if (bruiser.Alive) _pedidas.Remove(bruiser);
            else if (!_pedidas.TryGetValue(bruiser, out var asked) || Clock.Now - asked > Reintento) Pedir(bruiser, 0.5f);
        }
    }

    public override void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        base.OnBruiserDeath(bruiser, actor);
        Pedir(bruiser, TiempoReaparicion);
    }

    public override bool IsRoundOver() => false;
    public override void HandleScore() { }
    public override bool IsGameOver() => false;
    public override List<NetCrew> GetRoundWinners() => [];
    public override void SendRoundOverMessage(bool mapComplete) { }

    public override void EndRound()
    {
        _reapariciones.ClearSpawnQueue();
        _reapariciones.FreeSpawnPoints();
        _pedidas.Clear();
    }

    public override void Cleanup()
    {
        // IsRoundOver stays false, so respawns may still be pending when the stage is cleaned up;
        // their routines have to be stopped here.
        EndRound();
        base.Cleanup();
    }

    protected override bool GameWinnerFilter(NetCrew crew) => false;

    void Pedir(NetBruiser bruiser, float delay)
    {
        if (bruiser.playerType != NetPlayer.PlayerType.Player) return;
        _pedidas[bruiser] = Clock.Now;
        // Points taken by earlier respawns are released with each request, as no round end comes
        // along to do it.
        _reapariciones.FreeSpawnPoints();
        _reapariciones.QueueRespawn(delay, bruiser, ParametrosReaparicion, BruiserSpawned);
    }

    static SpawnParams ParametrosReaparicion(NetBruiser bruiser)
    {
        // The crew is left out of the search, so players of all crews draw on the same points.
        var needs = GameModeUtils.PointsOf(SpawnPointTypes.Player | SpawnPointTypes.RespawnPoint, PARMVALUES.KZ_SPAWNTEAM_DONTCARE);
        needs.AddParam(new SpawnParam<bool>(PARAMKEYS.KZ_SPAWNPARAM_FREE, false));
        needs.AddParam(new SpawnParam<bool>(PARAMKEYS.KZ_SPAWNPARAM_OVERRIDE, false));
        return needs;
    }
}
