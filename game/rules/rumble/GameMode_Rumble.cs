using Costumes;
using KZ.Core;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using KZ.Utils;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

/// <summary>Rumble: entrants come in one by one, the players first, each a crew of its own. There are no points.</summary>
public sealed class GameMode_Rumble() : GameMode(Row)
{
    public const string ID = "rumble", OVERRIDE_INFO_FILE = "Rumble_Override.txt";
    public const short
        NETMESSAGE_NEXTSPAWN_TIME = 1501, NETMESSAGE_BRUISER_SPAWNED = 1502, NETMESSAGE_BRUISER_TOTALCHANGE = 1503,
        NETMESSAGE_BRUISER_LOST = 1504;

    readonly record struct PlayerSpawnQueue(int connectionID, int controllerID);

    readonly List<Actor> _activeActors = [];
    readonly Queue<PlayerSpawnQueue> _spawnList = [];
    List<RumbleOverride.BruiserSpawnList?> _spawnOverrideList = [];
    RumbleData? _rumbleInfomation;
    Routine? spawnLoop;
    int _nextPlayer, _totalPlayers;
    float _spawnTimer, _spawnTime = 30;

    public static ModeRow Row { get; } = new()
    {
        Mode = GameModeEnum.Rumble,
        Id = ID,
        Make = static () => new GameMode_Rumble(),
        Crews = 0,
        NeedsRivals = false,
        IsElimination = false,
        NeedsSteadyGround = true,
        Target = null,
        HasScoreStrip = false,
        HasScoreScreen = false,
        PlayerName = null,
        Framing = new(Computers: true, FadeIn: 1.2f, PlayerRadius: 0, ComputerRadius: 0),
    };

    static bool AnyHuman => Players.Exists(static record => record.playerType == NetPlayer.PlayerType.Player);

    public override void Init()
    {
        _rumbleInfomation = Global.Instance.SceneLoader!.RumbleData;
        if (_rumbleInfomation == null) LogLV.LogFormatW("[GM] No default rumble data: {0}", Scenes.Active.Name);
        else (_spawnTime, _totalPlayers) = (_rumbleInfomation.spawnTime, _rumbleInfomation.bruisers.Count);
        DataOverride();
        KZPuntosLanzamiento.Asegurar();
        // The totals travel as single bytes.
        _totalPlayers = Math.Min(Math.Max(_totalPlayers, Players.Count), byte.MaxValue);
        base.Init();
    }

    public override bool IsGameValid() => AnyHuman;

    public override void InitRound() => _spawnTimer = 0.5f;

    public override IEnumerator<Wait> PreGameCountdown()
    {
        OpenLoadingScreen();
        yield return Wait.NextFrame;
    }

    public override void StartRound()
    {
        base.StartRound();
        SendTotals();
        spawnLoop = Global.Instance.ThreadHandler!.Run(SpawnLoop());
    }

    public override bool UseGameTimer() => false;

    public override void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        if (!_activeActors.Remove(actor)) return;
        GameModeUtils.Broadcast(NETMESSAGE_BRUISER_SPAWNED, new NetString(actor.NameBar.Live()?.Name ?? ""));
        bruiser.Instance = null;
        base.OnBruiserDeath(bruiser, actor);
        if (bruiser.playerType == NetPlayer.PlayerType.Player) Enqueue(bruiser);
    }

    public override bool IsRoundOver()
    {
        // The figure of a player who has left is removed without dying, or stays as a body.
        _activeActors.RemoveAll(static actor => actor == null || KZNetUtils.IsAbandoned(actor));
        return !AnyHuman || spawnLoop is { Finished: true } && _activeActors.Count < 2;
    }

    public override List<NetCrew> GetRoundWinners() => [];

    public override void SendRoundOverMessage(bool mapComplete)
    {
        var text = _activeActors is [var winner] ? "GAME_WINNER:" + NameOf(winner) : "GAME_DRAW";
        SendBanner(text, Colour.White);
    }

    public override void EndRound() { }

    /// <summary>Restores the players' crews and costumes for the next stage, and removes the computer's entrants.</summary>
    public override void Cleanup()
    {
        base.Cleanup();
        spawnLoop?.Stop();
        if (NetUtils.Model == null) return;
        foreach (var entrant in KZNetUtils.GetAllAIBruisers())
        {
            KZNetUtils.RemoveBruiserFromCrew(entrant);
            _Model.Remove(NetModelKeys.NET_PLAYERS, entrant);
        }
        foreach (var player in KZNetUtils.GetAllBruisers())
        {
            var figure = KZNetUtils.GetActor(player);
            player.GameOver = false;
            player.Alive = false;
            player.Instance = null;
            RestoreOriginal(player);
            // Cameras still follow the standing figure, and find it by its crew.
            if (figure != null) figure.crewID = player.CrewId;
            Publish(player);
        }
    }

    /// <summary>Queues a player, who enters in turn and not at the start.</summary>
    protected override void InitBruiser(NetBruiser bruiser)
    {
        Enqueue(bruiser);
        bruiser.GameOver = true;
        bruiser.Alive = false;
        KZNetUtils.SetBruisersCrew(bruiser);
        RememberOriginal(bruiser);
    }

    protected override void InitCrew(int crewId) { }
    protected override bool GameWinnerFilter(NetCrew crew) => false;

    static string NameOf(Actor actor) => actor.NameBar.Live()?.CachedNameText.Live() is { } label
        ? KZUtils.RawTextWrap(label.Text)
        : KZUtils.GetName(KZNetUtils.GetBruiserForActor(actor), null);

    void Enqueue(NetBruiser bruiser) => _spawnList.Enqueue(new PlayerSpawnQueue(bruiser.ConnectionId, bruiser.ControllerId));

    void SendTotals() =>
        GameModeUtils.Broadcast(NETMESSAGE_BRUISER_TOTALCHANGE, new NetByteArray([(byte)_nextPlayer, (byte)_totalPlayers]));

    void DataOverride()
    {
        var own = RumbleOverride.Read(OVERRIDE_INFO_FILE);
        _spawnOverrideList = own.players ?? [];
        _totalPlayers = own.totalplayers ?? _totalPlayers;
        if (own.spawntime is { } seconds && float.IsFinite(seconds)) _spawnTime = Math.Max(seconds, 0);
    }

    /// <summary>Spawns the entrants at intervals. Without data or a spawn point nobody enters, and the round ends.</summary>
    IEnumerator<Wait> SpawnLoop()
    {
        var needs = GameModeUtils.PointsOf(SpawnPointTypes.Player | SpawnPointTypes.RespawnPoint, PARMVALUES.KZ_SPAWNTEAM_OPEN);
        var points = SpawnManager.Live()?.RetrieveAllSpawnPoints(needs) ?? [];
        if (_rumbleInfomation == null || points.Length == 0) yield break;

        for (var index = 0; _nextPlayer < _totalPlayers; index = (index + points.Length - 1) % points.Length, _spawnTimer += _spawnTime)
        {
            for (var last = (int)_spawnTimer; _spawnTimer > 0;)
            {
                _spawnTimer -= Clock.Delta;
                if ((int)_spawnTimer != last) GameModeUtils.Broadcast(NETMESSAGE_NEXTSPAWN_TIME, new NetInt(last = (int)_spawnTimer));
                yield return Wait.NextFrame;
            }
            SpawnNextBruiser(_rumbleInfomation, points[index]);
            yield return Wait.NextFrame;
        }
    }

    void SpawnNextBruiser(RumbleData data, SkeinSpawnPosition point)
    {
        var head = _spawnList.TryPeek(out var first) ? first : new PlayerSpawnQueue(-1, -1);
        var (setup, own) = (data.bruisers.ElementAtOrDefault(_nextPlayer), _spawnOverrideList.ElementAtOrDefault(_nextPlayer));
        var connection = own is { playerID: >= 0 } ? own.playerID : head.connectionID;
        var type = own is { type: not RumbleOverride.BruiserSpawnList.KeepType } ? own.type : setup?.type ?? 0;
        var template = data.GetSpawnObject(type >= 0 && type < data.bruiserTypePref.Count ? type : 0);
        if (template.Live()?.Instantiate(point.Position, point.Rotation) is not { } figure) return;
        if (figure.Get<Actor>() is not { } actor)
        {
            figure.Destroy();
            return;
        }
        if (connection == head.connectionID) _spawnList.TryDequeue(out _);

        var player = Players.Find(record => record is { playerType: NetPlayer.PlayerType.Player }
            && record.ConnectionId == connection && record.ControllerId == head.controllerID && record.Instance == null);
        var entrant = player ?? ComputerRecord();
        Dress(entrant, data, setup, own);
        // The old network id is cleared, or the record would revive the previous body until the new figure enters its own id.
        entrant.Instance = figure;
        entrant.IdentityId = default;
        entrant.Alive = true;
        actor.controllerID = entrant.ControllerId;
        if (player is null)
        {
            actor.ControlledBy = Actor.ControlledTypes.AI;
            actor.playerID = -1;
            actor.IsAI = true;
        }
        else actor.playerID = connection;
        MoveToCrew(entrant, _nextPlayer++);
        Publish(entrant);

        if (player is null) NetworkServer.Spawn(figure);
        else NetworkServer.ReplacePlayerForConnection(NetUtils.GetConnection(connection), figure, (short)player.ControllerId);
        if (NetUtils.IsLocalGame && own is { name.Length: > 0 }) actor.Run(Rename(actor, own.name));
        _activeActors.Add(actor);
        BruiserSpawned(entrant, actor);
        GameModeUtils.Broadcast(NETMESSAGE_BRUISER_SPAWNED, new NetBruiserRef(entrant));
        SendTotals();
    }

    /// <summary>A record for a computer entrant: that of a dead one, or a new one.</summary>
    NetBruiser ComputerRecord()
    {
        var records = KZNetUtils.GetAllAIBruisers();
        if (records.Find(static record => record.Instance == null) is { } free) return free;
        var made = new NetBruiser(records.Count, new NetCostume(), Colour.White, Colour.White, KZNetUtils.NoCrew, NetPlayer.PlayerType.AI);
        _Model.Add(NetModelKeys.NET_PLAYERS, made);
        return made;
    }

    /// <summary>Dresses an entrant as the line-up says, players too.</summary>
    static void Dress(NetBruiser entrant, RumbleData data, BruiserSetup? setup, RumbleOverride.BruiserSpawnList? own)
    {
        var pool = CostumePool.I.Live();
        var preset = setup is { costumeFallback: false } ? setup.costume : data.GetRandomCostume();
        var costume = own?.costume is { } items ? new CostumeSaveEntry(items, includesColorIds: false)
            : pool.Live()?.m_CostumePresetDatabase.Live()?.GetCostumeByPresetName(preset ?? "") ?? pool.Live()?.GetCostumeEntry(0);
        entrant.Costume = new NetCostume(costume ?? new CostumeSaveEntry()) { Voice = Actor.GetRandomVoice(player: false, ai: true) };

        var colourId = own is { colour: >= 0 } ? own.colour : setup is { colour: >= 0 } ? setup.colour : data.GetRandomColour();
        var pair = pool.Live()?.PlayerColorDatabase.Live()?.GetColorOjectWithID((ushort)Math.Min(colourId, ushort.MaxValue));
        var grey = new Colour(0.5f, 0.5f, 0.5f);
        (entrant.PrimaryColor, entrant.CostumeColor) = pair is { Colors.Length: > 1 } ? (pair.GetColor(0), pair.GetColor(1)) : (grey, grey);
    }

    // Waits first, because a bruiser takes its name from its record in its first frames.
    static IEnumerator<Wait> Rename(Actor actor, string name)
    {
        yield return 0.2f;
        if (actor.NameBar.Live()?.CachedNameText.Live() is { } label) label.Text = name;
    }
}
