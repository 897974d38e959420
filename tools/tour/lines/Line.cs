using System.Diagnostics;
using KZ.App;
using KZ.Core;
using KZ.Game;
using KZ.Networking.Objects;
using Skein.Objects;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace KZ.Tour;

/// <summary>A run of one stage and mode with one seed, played in this process from the menu and back to it under all checks.</summary>
/// <param name="checks">The checks that look on; null for all that suit the plan.</param>
public sealed class Line(MatchPlan plan, double minutes, List<Check>? checks = null)
{
    /// <summary>Seconds after which even a last round that is still being played is broken off.</summary>
    const double LongestPlay = 600;

    /// <summary>Seconds after which a match that has left its round, and begins no other, has got stuck.</summary>
    const double LongestWait = 60;

    const int FramesPerHeartbeat = 100;

    readonly List<Check> checks = checks ?? Check.For(plan);
    readonly List<Life> lives = [];
    double playBegan = double.PositiveInfinity, stateBegan;
    GameState state;

    public MatchPlan Plan => plan;
    public Tally Tally { get; } = new();
    public Pilots Pilots { get; private set; } = null!;

    /// <summary>The folder for its picture; the engine must then be able to draw.</summary>
    public string? Pictures { get; init; }

    /// <summary>How much faster than the wall clock it may run with a guest.</summary>
    public int Speed { get; init; } = LedProcess.Speed;

    public int? Quality { get; init; }
    public Action? Heartbeat { get; init; }

    /// <summary>The bruisers that are set up and not dead.</summary>
    public IEnumerable<Life> Living => lives.Where(static life => life.Actor != null && life.Actor.initialized);

    public GameState State => state;
    public bool InRound => state == GameState.Active;

    /// <summary>Seconds since the match has entered its present state, such as the round.</summary>
    public double StateTime => Clock.Now - stateBegan;

    /// <summary>The rounds that have begun.</summary>
    public int Rounds { get; private set; }

    /// <summary>Real seconds and allocated bytes of the last frame.</summary>
    public (double Seconds, long Bytes) Cost { get; private set; }

    public void Fail(string why) => Tally.Faults.Add(new Fault(why, plan.Seed));

    /// <summary>Plays in an engine that has been started with <see cref="GameStart.Options"/>.</summary>
    public Tally Play()
    {
        // The lines share the cores.
        Physics.Parallel = false;
        checks.ForEach(check => check.Started(this));
        if (!ReachMenu()) return Tally;
        if (Quality is { } quality) Presets.Use(quality);
        checks.ForEach(check => check.BeforeMatch(this));

        Dice.StartRun(plan.Seed);
        GameMode.OnBruiserSpawned += OnSpawned;
        Actor.OnActorStateChangedServer += OnStateChanged;
        using (Pilots = plan.Launch())
        {
            stateBegan = Clock.Now;
            while (GoesOn()) Step();
        }
        GameMode.OnBruiserSpawned -= OnSpawned;
        Actor.OnActorStateChangedServer -= OnStateChanged;
        checks.ForEach(check => check.AfterPlay(this));

        Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();
        if (ReachMenu()) checks.ForEach(check => check.AfterMatch(this));
        return Tally;
    }

    bool ReachMenu()
    {
        var there = GameStart.StepUntil(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME && GameStart.Done, LongestWait);
        if (!there) Fail("the menu did not come");
        // Objects that fade out have gone by then.
        else GameStart.StepUntil(static () => false, seconds: 2);
        return there;
    }

    bool GoesOn()
    {
        if (Application.Quitting || !InRound && StateTime > LongestWait)
        {
            Fail(Application.Quitting ? "the game quit" : $"the match stood still in the state {state}");
            return false;
        }
        var played = Clock.Now - playBegan;
        // A round is scored a moment after it has been decided.
        return played < minutes * 60 || state is GameState.Active or GameState.PostGame && plan.HasRounds && played < LongestPlay;
    }

    void Step()
    {
        var began = Stopwatch.GetTimestamp();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        Engine.Frame(Clock.Step);
        Cost = (Stopwatch.GetElapsedTime(began).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - bytes);
        if (Clock.Frame % FramesPerHeartbeat == 0) Heartbeat?.Invoke();

        lives.RemoveAll(static life => life.Actor == null);
        foreach (var life in Living) life.Watch();
        if ((Instance.Live()?.CurrentState ?? GameState.Inactive) is var now && now != state) Enter(now);
        checks.ForEach(check => check.Step(this));
    }

    void Enter(GameState next)
    {
        if (InRound) checks.ForEach(check => check.RoundEnded(this));
        (state, stateBegan) = (next, Clock.Now);
        if (!InRound) return;
        Rounds++;
        playBegan = Math.Min(playBegan, Clock.Now);
        checks.ForEach(check => check.RoundBegan(this));
    }

    void OnSpawned(NetBruiser record, Actor actor)
    {
        var life = new Life(actor, record.playerType != NetPlayer.PlayerType.Player);
        lives.Add(life);
        checks.ForEach(check => check.Spawned(this, life));
    }

    void OnStateChanged(Actor actor, int connection, Actor.ActorState now)
    {
        // No closure here: it would be counted as the step's.
        if (now == Actor.ActorState.Dead) OnDied(actor);
    }

    void OnDied(Actor actor)
    {
        if (lives.Find(life => life.Actor == actor) is not { } ended) return;
        lives.Remove(ended);
        checks.ForEach(check => check.Died(this, ended));
    }
}
