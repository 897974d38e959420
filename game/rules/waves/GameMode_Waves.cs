using KZ.Core;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Platform;
using KZ.Utils;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;

namespace KZ.Game;

/// <summary>Waves: all players, as one crew, against wave after wave of the computer's bruisers. Each wave is a round.</summary>
public sealed partial class GameMode_Waves() : GameMode(Row)
{
    public const string ID = "waves";
    public const int PLAYER_CREWID = 0, AI_CONTROLLER_STARTIDEX = 200;

    static readonly Colour Amber = new(1, 195 / 255f, 0);

    readonly List<Actor> _aiActors = [];

    /// <summary>The enemies' records. A dead enemy's record is used again.</summary>
    readonly List<NetBruiser> _aiNetPlayers = [];

    WavesData? _waveInfomation;
    Routine? waveRoutine;
    float roundTimer, totalTime;
    bool _infinito;

    /// <summary>The index of the current wave, counted up when a wave ends.</summary>
    int _roundCounter;

    /// <summary>Counted up when a round ends, which cancels the spawns that are still under way for it.</summary>
    int _spawnGeneration;

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.Waves,
        Id = ID,
        Make = static () => new GameMode_Waves(),
        Crews = 1,
        NeedsRivals = false,
        IsElimination = false,
        NeedsSteadyGround = false,
        Target = new("MENU_WAVES_MODE", ModeTarget.Setting.EndlessWaves, 0, 1) { Labels = ["WAVES_MODE_NORMAL", "WAVES_MODE_INFINITE"] },
        HasScoreStrip = false,
        HasScoreScreen = false,
        PlayerName = "NAME_CREW",
        Framing = new(Computers: true),
    };

    public override bool ReloadBetweenRounds => false;

    int ListedWaves => _waveInfomation != null ? _waveInfomation.levelWaves.Count : 0;
    bool HasWaveLeft => _infinito || _roundCounter < ListedWaves;

    public override void Init()
    {
        base.Init();
        _waveInfomation = Global.Instance.SceneLoader!.WavesData;
        if (_waveInfomation == null) LogLV.LogFormatW("[GM] No default wave data", Scenes.Active.Name);
        KZWavesHooks.NotifyInit();
        _infinito = KZOleadasInfinitas.Activo && ListedWaves > 0;
    }

    public override void SetupCrewIDsForOnlineSession(int totalPlayers, bool privateGame)
    {
        if (!privateGame) KZNetUtils.GetRelevantBruisers().ForEach(static bruiser => MoveToCrew(bruiser, PLAYER_CREWID));
    }

    public override bool IsGameValid() => localSingleCrew || Players.Exists(static bruiser => TakesPart(bruiser));

    public override void InitRound() { }

    public override IEnumerator<Wait> PreGameCountdown()
    {
        OpenLoadingScreen();
        yield return 1f;
    }

    public override void StartRound()
    {
        roundTimer = 0;
        waveRoutine?.Stop();
        if (HasWaveLeft) waveRoutine = Global.Instance.ThreadHandler!.Run(PlayWave(_waveInfomation!));
        base.StartRound();
    }

    public override bool UseGameTimer() => false;

    public override void GameModeUpdate()
    {
        base.GameModeUpdate();
        totalTime += Clock.Delta;
        roundTimer += Clock.Delta;
    }

    public override bool IsRoundOver() => FirstSurvivor() is null
        || waveRoutine is not { Finished: false } && _aiActors.TrueForAll(static enemy => enemy == null || enemy.actorState == Actor.ActorState.Dead);

    public override bool IsGameOver() => FirstSurvivor() is null || !_infinito && _roundCounter + 1 >= ListedWaves;

    public override void HandleScore()
    {
        if (IsGameOver()) KZNetUtils.GetActiveCrewIDs().ForEach(static crew => KZNetUtils.SetCrewPlaylistScore(crew, 1));
        else KZNetUtils.SetCrewMapScore(PLAYER_CREWID, _roundCounter + 1);
    }

    public override List<NetCrew> GetRoundWinners() =>
    [
        .. Players.Where(static bruiser => bruiser.Alive && TakesPart(bruiser)).Select(static bruiser => bruiser.CrewId).Distinct()
            .Select(static crew => KZNetUtils.GetCrewByID(crew, createIfMissing: true)).OfType<NetCrew>(),
    ];

    public override List<NetCrew> GetGameWinners() => HasWaveLeft ? [] : GetRoundWinners();

    public override void SendRoundOverMessage(bool mapComplete)
    {
        if (_waveInfomation == null) return;
        if (FirstSurvivor() is not { } survivor)
        {
            if (_waveInfomation.overCode != "") SendMessage($"<{_waveInfomation.overCode}>", 0, _waveInfomation.overColour);
        }
        else if (!IsGameOver())
        {
            SendMessage($"<GAME_WAVES_WAVE_COMPLETE:{_roundCounter + 1}:{Time(roundTimer)}>", -230, Colour.White);
        }
        else if (KZNetUtils.GetCrewByID(survivor.CrewId) is { } crew && colorDatabase != null)
        {
            SendMessage($"<GAME_WINNER:<{colorDatabase.GetLOCCodeForColour(crew.CrewColor)}>>", -150, Colour.White);
        }
        if (_roundCounter >= 1) SendMessage(Time(totalTime), 220, Amber);

        static string Time(float seconds) => KZUtils.RawTextWrap($"{(int)seconds / 60 % 60:D2}:{(int)seconds % 60:D2}");
    }

    public override void EndRound()
    {
        _spawnGeneration++;
        var players = KZNetUtils.GetAllBruisers(onlyPlayers: true);
        var survived = players.Exists(static player => player.Alive);
        KZWavesHooks.NotifyWaveEnded(_roundCounter++, survived);
        if (survived) KZPlatformUtils.ServerSendAchievements("ACHIEVEMENT_SHORT_WAVE", players);
    }

    public override void Cleanup()
    {
        base.Cleanup();
        KZWavesHooks.NotifyCleanup();
        waveRoutine?.Stop();
        if (NetUtils.Model == null) return;
        foreach (var record in _aiNetPlayers.Where(Players.Contains))
        {
            KZNetUtils.RemoveBruiserFromCrew(record);
            _Model.Remove(NetModelKeys.NET_PLAYERS, record);
        }
        KZNetUtils.GetAllBruisers().ForEach(RestoreOriginal);
    }

    /// <summary>The listed wave with this index; after the list, a generated one.</summary>
    public Wave OleadaDeRonda(int ronda) =>
        ronda < ListedWaves ? _waveInfomation!.levelWaves[ronda] : KZOleadasInfinitas.Generar(_waveInfomation!, ronda);

    protected override void InitBruiser(NetBruiser bruiser)
    {
        if (bruiser.playerType == NetPlayer.PlayerType.Player)
        {
            RememberOriginal(bruiser);
            if (bruiser.CrewId != PLAYER_CREWID) MoveToCrew(bruiser, PLAYER_CREWID);
        }
        base.InitBruiser(bruiser);
    }

    protected override bool GameWinnerFilter(NetCrew crew)
    {
        LogLV.LogFormatE("Waves, we should not be calling the game winner filter here");
        return false;
    }

    static bool TakesPart(NetBruiser bruiser) =>
        bruiser is { playerType: NetPlayer.PlayerType.Player, GameOver: false } && KZNetUtils.GetMember(bruiser) is { Spectating: false };

    static NetBruiser? FirstSurvivor() => Players.Find(static bruiser => bruiser.Alive && TakesPart(bruiser));

    static void SendMessage(string text, float height, Colour colour) => GameModeUtils.SendMessage(text, 0, height, colour);
}
