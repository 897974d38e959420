using Costumes;
using KZ.Config;
using KZ.Gamemodes;
using KZ.Networking.Components.Server;
using KZ.Networking.Messages;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using static KZ.Networking.Messaging.MessageCodes;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;
using static Skein.Messaging.MessageCodes;

namespace KZ.Game;

/// <summary>The rules of a stage of a match, on the server. Its members stand in the order in which the game manager calls them.</summary>
public abstract partial class GameMode(ModeRow row)
{
    const int SpawnTries = 3;

    public enum SpawnMode { Random, ByCrew }

    public enum SpawnPriority { SpawnSet, CrewID }

    /// <summary>Set when all players of a game at one machine are in one crew: there is no countdown, and nobody to beat.</summary>
    public bool localSingleCrew;

    protected GameConfig? _Config;
    protected NetModel _Model = null!;
    protected ColorDatabase? colorDatabase;
    protected int _NextCrewId = 1;

    /// <summary>The seconds that are left on the clock.</summary>
    protected float timer;

    /// <summary>The number of seconds left from which on the clients are sent the time.</summary>
    protected int timerTrigger = 30;

    protected int lastSentTime;
    protected bool alwaysShowTimer;

    readonly NetTimerMessage timeLeft = new();
    KZServerSpawnManager? _spawnManager;

    /// <summary>Raised when a bruiser enters the stage, at its start or later.</summary>
    public static event Action<NetBruiser, Actor>? OnBruiserSpawned;

    public GameModeEnum ModeType => row.Mode;
    public bool IsInitialised { get; private set; }

    public KZServerSpawnManager? SpawnManager => _spawnManager = _spawnManager.Live() ?? _Model.Get<KZServerSpawnManager>();

    /// <summary>Whether every round ends the stage. If not, rounds follow each other until the game is over.</summary>
    public virtual bool ReloadBetweenRounds => true;

    public virtual SpawnMode SpawnMethod => SpawnMode.Random;
    public virtual SpawnPriority SpawnPointPriority => SpawnPriority.SpawnSet;

    public string GetID() => row.Id;

    public void Setup(NetModel model, GameConfig config) => (_Model, _Config) = (model, config);

    public virtual void SetupTimer(float gameTimeAllowed, int lowTimerTrigger) => (timer, timerTrigger) = (gameTimeAllowed, lowTimerTrigger);

    public virtual void ApplyPublicRotationModifiers(ref RotationConfig config) { }

    /// <summary>Called once a stage, when everybody has loaded it.</summary>
    public virtual void Init()
    {
        DealAtDedicatedHost();
        if (CostumePool.I != null) colorDatabase = CostumePool.I.PlayerColorDatabase;
        KZNetUtils.GetRelevantBruisers().ForEach(SetupNewBruiser);
        KZNetUtils.GetActiveCrewIDs().ForEach(InitCrew);
        IsInitialised = true;
    }

    public virtual void SetupNewBruiser(NetBruiser bruiser)
    {
        InitBruiser(bruiser);
        Publish(bruiser);
    }

    /// <summary>Prepares a bruiser that joins after <see cref="Init"/>.</summary>
    public virtual void JIPInitBruiser(NetBruiser bruiser)
    {
        InitBruiser(bruiser);
        DealAtDedicatedHost();
    }

    /// <summary>Whether the present players can begin a stage of this mode.</summary>
    public abstract bool IsGameValid();

    /// <summary>Whether enough players are left to play a stage on. Hosted games ask in every frame.</summary>
    /// <remarks>A newcomer counts, too, but belongs to a crew only from the next stage on.</remarks>
    public virtual bool CanGoOn() => IsGameValid();

    /// <summary>Spawns the bruisers, one a frame.</summary>
    public virtual IEnumerator<Wait> StartupSpawnPlayers(List<NetBruiser> bruisers)
    {
        var used = new List<SkeinSpawnPosition>();
        SpawnManager.Live()?.PrepSpawnLayout(bruisers);
        foreach (var bruiser in bruisers)
        {
            // The bruiser's machine may have left while others were spawned.
            if (Players.Contains(bruiser)) SpawnAtStart(bruiser, used);
            yield return Wait.NextFrame;
        }
    }

    public virtual SpawnParams SetupGameModeSpawnParams(NetBruiser bruiser) =>
        GameModeUtils.PointsOf(SpawnPointTypes.Player | SpawnPointTypes.StartPoint, bruiser.CrewId);

    public virtual void BruiserSpawned(NetBruiser bruiser, Actor actor) => SafeCall.Raise(OnBruiserSpawned, bruiser, actor);

    public virtual void InitRound() => KZNetUtils.GetActiveCrewIDs().ForEach(InitCrew);

    /// <summary>
    /// Removes the loading screen and counts down. Nothing else removes it: an override must call <see cref="OpenLoadingScreen"/> too.
    /// </summary>
    public virtual IEnumerator<Wait> PreGameCountdown()
    {
        OpenLoadingScreen();
        if (localSingleCrew) yield break;
        yield return 2f;
        yield return Wait.For(CountDown());
    }

    public virtual void StartRound() => KZNetUtils.UnlockActorInputs();

    public virtual void SendRoundBeginMessage() { }

    public virtual bool UseGameTimer() => true;

    /// <summary>Called in every frame of a round; runs the clock.</summary>
    public virtual void GameModeUpdate()
    {
        if (!UseGameTimer()) return;
        timer -= Clock.Delta;
        if (!alwaysShowTimer && timer > timerTrigger) return;
        var seconds = (int)MathF.Ceiling(timer);
        if (seconds == lastSentTime) return;
        timeLeft.time = lastSentTime = seconds;
        GameModeUtils.Broadcast(NET_SERVER_LOW_TIME, timeLeft);
    }

    public virtual void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        bruiser.Alive = false;
        Publish(bruiser);
        GameModeUtils.Broadcast(NET_TRIGGER_BRUISER_DEATH_SOUND, new NetBoolMessage(IsFinalKnockout()));
    }

    public virtual bool IsTimerExpired() => UseGameTimer() && timer <= 0;

    /// <summary>Called in every frame of a round, so it must not allocate.</summary>
    public abstract bool IsRoundOver();

    /// <summary>Gives each winner of the round a map point, if those count rounds, and the one winner of the stage a playlist point.</summary>
    public virtual void HandleScore()
    {
        foreach (var crew in MapScoreCountsRounds ? GetRoundWinners() : [])
        {
            crew.CrewMapScore++;
            Publish(crew);
        }
        if (!IsGameOver()) return;

        var winners = GetGameWinners();
        if (winners is [var winner])
        {
            winner.CrewPlaylistScore++;
            Publish(winner);
        }
        else
        {
            // A draw is no fault, but the host of a server reads here why nobody got the point.
            Log.Info($"{GetID()} Playlist Score: returned {winners.Count} winning crews");
        }
    }

    /// <summary>Whether the stage has been decided.</summary>
    public virtual bool IsGameOver() => GetGameWinners().Count > 0;

    public abstract List<NetCrew> GetRoundWinners();

    public virtual List<NetCrew> GetGameWinners() => Crews.FindAll(GameWinnerFilter);

    /// <summary>Names the round's winner, a bruiser or a crew, or calls a draw.</summary>
    public virtual void SendRoundOverMessage(bool mapComplete)
    {
        var crews = GetRoundWinners();
        var winners = BruisersOf(crews);
        if (winners is [var winner]) Announce(winner, mapComplete);
        else if (crews is [var crew] && winners.Count > 0) Announce(crew, Colour.White, mapComplete);
        else AnnounceDraw(mapComplete);
    }

    public abstract void EndRound();

    /// <summary>
    /// Called before the next stage, on a restart and at the end. An override stops its routines and unsubscribes from static events.
    /// </summary>
    public virtual void Cleanup()
    {
        localSingleCrew = false;
        dealt.Restore();
    }

    /// <summary>False where the map points are the players' own, who would see one more than they have made.</summary>
    protected virtual bool MapScoreCountsRounds => true;

    protected abstract bool GameWinnerFilter(NetCrew crew);

    /// <summary>Whether the latest death gets the sound of a final knock-out.</summary>
    protected virtual bool IsFinalKnockout() => false;

    protected virtual void InitBruiser(NetBruiser bruiser)
    {
        bruiser.GameOver = false;
        KZNetUtils.SetBruisersCrew(bruiser);
    }

    protected virtual void InitCrew(int crewId) => KZNetUtils.SetCrewMapScore(crewId, 0);

    /// <summary>Removes the loading screen, and so opens the view of the stage.</summary>
    protected void OpenLoadingScreen() => _Model.SetItem(KZModelKeys.GAME_SHOW_LOADING, new NetInt(0));

    /// <summary>Shows 3, 2 and 1, a second apart, and then the word to go.</summary>
    protected static IEnumerator<Wait> CountDown()
    {
        for (var number = 3; number >= 0; number--)
        {
            GameModeUtils.Broadcast(NET_SERVER_TEXT_MESSAGE, new NetServerMessage($"<NUMBER_{number}>", number > 0 ? 1.3f : 1));
            GameModeUtils.Broadcast(NET_SERVER_AUDIO, new NetServerMessage($"COUNTDOWN_{number}", 1));
            if (number > 0) yield return 1f;
        }
    }

    protected void Publish(NetBruiser bruiser) => _Model.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, bruiser);

    protected void Publish(NetCrew crew) => _Model.UpdateCollectionItem(KZModelKeys.NET_CREWS, crew);

    void SpawnAtStart(NetBruiser bruiser, List<SkeinSpawnPosition> used)
    {
        for (var tries = 1; tries <= SpawnTries; tries++)
        {
            var avatar = KZNetUtils.SpawnPlayer(bruiser, out var point, SetupGameModeSpawnParams(bruiser));
            if (point != null) used.Add(point);
            if (avatar.Live()?.Get<Actor>() is { } actor)
            {
                actor.crewID = bruiser.CrewId;
                SafeCall.Raise(OnBruiserSpawned, bruiser, actor);
                return;
            }
            if (tries < SpawnTries) GameModeUtils.Unlock(used);
        }
        LogLV.LogFormatE("[GAMEMODE] Startup spawn failed: failed to spawn bruiser after 2 tried");
    }

    internal static void ResetStatics() => OnBruiserSpawned = null;
}
