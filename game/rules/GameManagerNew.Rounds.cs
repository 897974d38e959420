using KZ.Core.Loading;
using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using Skein.Components;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Game;

// The course of a stage from the spawn to the scores, and the end of the match.
partial class GameManagerNew
{
    const float BeforeScoring = 0.5f, BetweenRounds = 2, WinnerZoom = 3, Celebration = 8, ScoreScreen = 7.5f;
    const float LoadScreenFade = 0.75f, BeforeRoomCloses = 3, BeforeServerQuits = 4;

    /// <summary>Degrees a second by which a winner turns to the camera.</summary>
    const float WinnerTurn = 400;

    public Vector3 confettiOffset = new(0, 5, 0);

    Routine? startOfStage, endOfRound;
    bool hasEnded, isWon;

    static NetRoundOrganiser Organiser => NetRoundOrganiser.Instance!;

    IEnumerator<Wait> StartStage(GameMode mode, List<NetBruiser> prepared)
    {
        yield return LoadingTimes.BeforeSpawning;
        // Bruisers that have joined meanwhile get their crew now. All who are not ready play from the next stage on.
        var bruisers = KZNetUtils.GetRelevantBruisers().FindAll(KZNetUtils.IsReadyToPlay);
        var late = bruisers.FindAll(bruiser => !prepared.Contains(bruiser));
        // A room has dealt its two crews already, and each of them would be a third one.
        if (late.Count > 0 && KZConexionDirecta.AnfitrionEnRed && GameModes.Of(mode.ModeType).Crews > 1)
            KZConexionDirecta.RepartirBandas(mode);
        late.ForEach(mode.JIPInitBruiser);
        yield return Wait.For(mode.StartupSpawnPlayers(bruisers));
        yield return Wait.NextFrame;

        LockInputs();
        SceneManager.expectedNumPlayers = -1;
        SafeCall.Raise(Organiser.OnGameSetup);
        mode.InitRound();
        CurrentState = GameState.PreStartCountdown;
        yield return Wait.For(mode.PreGameCountdown());

        StartRound(mode);
        SafeCall.Raise(Organiser.OnGameStart);
    }

    void StartRound(GameMode mode)
    {
        mode.StartRound();
        mode.SendRoundBeginMessage();
        Raise(OnRoundStart);
        CurrentState = GameState.Active;
        Log.Info($"The round begins: {Scenes.Active.Name}");
    }

    void UpdateRound()
    {
        if (CurrentState != GameState.Active || ActiveGameMode is not { } mode) return;
        mode.GameModeUpdate();
        if (!mode.IsTimerExpired() && !mode.IsRoundOver()) return;
        CurrentState = GameState.PostGame;
        endOfRound = Run(EndRound(mode));
    }

    IEnumerator<Wait> EndRound(GameMode mode)
    {
        yield return BeforeScoring;
        mode.HandleScore();
        var mapComplete = mode.IsGameOver();
        var winners = mode.GetRoundWinners();
        mode.SendRoundOverMessage(mapComplete);
        mode.EndRound();
        Raise(OnRoundEnd);

        if (!mode.ReloadBetweenRounds && !mapComplete)
        {
            yield return BetweenRounds;
            mode.InitRound();
            StartRound(mode);
            yield break;
        }

        SafeCall.Raise(Organiser.OnGameEnded);
        Run(TurnToCamera(winners));
        // The match is decided before the celebration, because a winner who leaves during it takes the wins along.
        isWon = GetRotationComplete();
        var celebrates = isWon && mode.GetGameWinners().Count > 0;
        if (celebrates) SpawnWinnerConfetti(mode, winners);
        yield return celebrates ? Celebration : WinnerZoom;

        CurrentState = GameState.DisplayingScores;
        LockInputs();
        SafeCall.Raise(Organiser.OnPostGameEnded);
        if (!mode.localSingleCrew) yield return ScoreScreen;

        if (CheckComplete()) yield break;
        PrepLoadingForNextLevel(NextConfigIndex);
        yield return LoadScreenFade;
        var beginsAgain = isWon;
        Cycle();
        if (beginsAgain) ForgetWins();
    }

    /// <summary>
    /// Sets all wins to 0. Call it after the next stage's mode has been made: the old mode's clean-up gives players whom it had moved to
    /// another crew their wins back.
    /// </summary>
    void ForgetWins()
    {
        KZNetUtils.ResetCrewScores();
        BotWins = 0;
    }

    static void LockInputs()
    {
        KZNetUtils.FlushActorInputs();
        KZNetUtils.LockActorInputs();
    }

    bool GetRotationComplete()
    {
        if (Model.GetCollection<NetCrew>(KZModelKeys.NET_CREWS) is not { Count: > 0 } crews) return false;
        return crews.Max(static crew => crew.CrewPlaylistScore) == RotationConfig!.Wins;
    }

    /// <summary>Ends the match if it has been won; true when it is over.</summary>
    bool CheckComplete()
    {
        if (isWon && !RotationConfig!.RestartOnCompletion) EndGameSession(KZJSONKeys.Disconnect_Game_Complete);
        return hasEnded;
    }

    /// <summary>
    /// Turns the winners to the camera, which comes near and would often show their backs. Players who steer keep their direction.
    /// </summary>
    IEnumerator<Wait> TurnToCamera(List<NetCrew> crews)
    {
        var winners = Actor.CachedActors.FindAll(static actor => actor.actorState != Actor.ActorState.Dead);
        // A rumble has no winning crew, only a last survivor.
        if (crews.Count > 0) winners.RemoveAll(actor => !crews.Exists(crew => crew.CrewID == actor.crewID));
        while (CurrentState == GameState.PostGame)
        {
            yield return Wait.NextFrame;
            if (GlobalCamera.Current.Live()?.CameraScriptRef.Live() is not { } angles || angles._CurrentIndex >= angles.Offsets.Count) continue;
            var toCamera = Maths.LookRotation(angles.Offsets[angles._CurrentIndex].TargetOffset with { Y = 0 }, Vector3.UnitY);
            foreach (var winner in winners)
            {
                if (winner == null || winner.controlHandeler.rawDirection != Vector3.Zero) continue;
                var heading = Maths.LookRotation(winner.controlHandeler.direction, Vector3.UnitY);
                winner.controlHandeler.direction =
                    Vector3.Transform(Vector3.UnitZ, Maths.TurnTowards(heading, toCamera, WinnerTurn * Clock.Delta));
            }
        }
    }

    void SpawnWinnerConfetti(GameMode mode, List<NetCrew> winners)
    {
        if (Global.Instance.SceneLoader.Live()?.SpawnList.Live()?.WinItem.Live() is not { } item) return;
        var places = winners.Take(1).SelectMany(static crew => KZNetUtils.GetBruisersInCrew(crew.CrewID, onlyAlive: true))
            .Select(KZNetUtils.GetActor).Where(static actor => actor != null)
            .Select(static actor => actor!.bodyHandeler.Ball.PartTransform.Position).ToList();

        Vector3 place;
        if (places.Count > 0) place = GameModes.Of(mode.ModeType).Crews > 0 ? places.Aggregate(Vector3.Add) / places.Count : places[0];
        else if (Global.Instance.CoinScreenHandler.Live() is { } screen) place = screen.Transform.Position;
        else return;

        var confetti = item.Instantiate(place + confettiOffset, Dice.Shared.Rotation());
        if (confetti != null && confetti.Get<NetworkIdentity>() != null) NetworkServer.Spawn(confetti);
    }

    void OnActorStateChanged(Actor actor, int connectionId, Actor.ActorState state)
    {
        if (state == Actor.ActorState.Dead) OnActorDied(actor);
    }

    // A method of its own, because its closure would otherwise be allocated at every change of state.
    void OnActorDied(Actor actor)
    {
        // The avatar identifies the record: controller numbers repeat among players and computer bruisers.
        var bruisers = NetUtils.GetPlayers<NetBruiser>();
        if (bruisers.Find(bruiser => bruiser.Instance == actor.GameObject) is not { } dead) return;
        foreach (var other in bruisers)
            if (other.CrewId != dead.CrewId && KZNetUtils.GetActor(other).Live() is { actorState: not Actor.ActorState.Dead } rival) rival.Laugh();
        ActiveGameMode?.OnBruiserDeath(dead, actor);
    }

    void OnBruiserRemoved(NetBruiser bruiser)
    {
        if (!hasBegun && bruiser.playerType == NetPlayer.PlayerType.Player) _kzTotalSala--;
        if (bruiser.Instance == null) return;
        var leftRoom = KZConexionDirecta.AnfitrionEnRed && NetworkServer.active && bruiser.playerType == NetPlayer.PlayerType.Player;
        if (leftRoom || CurrentState is not (GameState.Inactive or GameState.Active)) NetworkServer.Destroy(bruiser.Instance);
    }

    void EndGameSession(string reason)
    {
        KZSalaRed.AlTerminarPartidaRed(reason);
        Shutdown(reason);
    }

    void Shutdown(string reason)
    {
        hasEnded = true;
        CurrentState = GameState.GameEnded;
        StopAll();
        DropMode();
        switch (CurrentGameType)
        {
            case GameType.Local when IsDedicated:
                DedicatedServer.BeginAgain(reason);
                break;
            case GameType.Local:
                ReturnToMenu();
                break;
            case GameType.LocalServer:
                DisconnectEverybody(reason);
                CurrentState = GameState.Inactive;
                SceneManager.expectedNumPlayers = -1;
                authPassed = joinTimer.Active = false;
                Later(CloseRoom, BeforeRoomCloses);
                break;
            case GameType.Matchmaker:
                DisconnectEverybody(reason);
                Later(CloseGame, BeforeServerQuits);
                break;
        }
    }

    static void DisconnectEverybody(string reason)
    {
        LogLV.LogFormatI("[GAMEMANAGER] About to disconnect all players with reason: {0}", reason);
        NetUtils.DisconnectAllPlayers(reason);
    }

    static void ReturnToMenu() => Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();

    static void CloseRoom()
    {
        ReturnToMenu();
        NetworkServer.Reset();
    }

    static void CloseGame()
    {
        LogLV.LogFormatI("[GAMEMANAGER] Closing down the server");
        LogLV.LogFormatE("[GAMEMANAGER] CloseGame: Closing down the server | {0}", System.Environment.StackTrace);
        Engine.Quit();
    }
}
