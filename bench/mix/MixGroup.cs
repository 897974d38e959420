using Bench.Feel;
using KZ.App;
using KZ.Content;
using KZ.Content.Sounds;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using static KZ.Game.GameManagerNew;

namespace Bench.Mix;

/// <summary>Measures how much of a fight can be heard in the final mix.</summary>
/// <remarks>
/// <c>bench mix Trucks win</c> measures only those parts, and lists all kinds of sound. All parts take some ten minutes. KZ_SEED=2 plays
/// other fights.
/// </remarks>
sealed class MixGroup : Group
{
    /// <summary>How much of a fight and of the menu is measured, in seconds.</summary>
    const int Measured = 60, InMenu = 20;

    static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("KZ_SEED") ?? "1");

    /// <summary>A fight beside which lorries wait, with their engines running.</summary>
    static readonly (string Stage, GameModeEnum Mode) Waiting = (StreetsRemake.Key, GameModeEnum.KingOfTheHill);

    readonly List<double> loudness = [];
    bool lists;

    public override string Name => "mix";

    public override void Run()
    {
        var fights = Stages.All.Select(static row => (Stage: row.Key, Mode: ModeOf(row))).Append(Waiting);
        (string Name, Action Measure)[] parts =
        [
            ("kinds", Kinds), ("punch", Punch), .. fights.Select(fight => (fight.Stage, (Action)(() => Fight(fight.Stage, fight.Mode)))),
            ("win", Win), ("menu", Menu),
        ];
        var names = Environment.GetCommandLineArgs()[2..];
        lists = names.Length > 0;
        foreach (var (name, measure) in parts)
            if (names.Length == 0 || names.Contains(name)) measure();
        if (loudness.Count > 1) Figure("from the quietest to the loudest of these", loudness.Max() - loudness.Min(), "LU", 7);

        static GameModeEnum ModeOf(StageRow stage) =>
            stage.LocalModes.HasFlag(GameModeEnum.Melee) ? GameModeEnum.Melee : GameModeEnum.Football;
    }

    /// <summary>The ear must tell what was struck, and yet not hear the same blow again and again.</summary>
    void Kinds()
    {
        Engine.Start(new EngineOptions { Headless = true });
        SoundContent.Register();
        string[] names = ["limb-light", "limb-heavy", "body-light", "body-heavy", "head-light", "head-heavy", "foot-light", "foot-heavy"];
        var kinds = names.Select(static name => SoundContent.Clips(name).Select(static clip => new Timbre(clip)).ToList()).ToList();
        Engine.Close();

        var pairs = from first in Enumerable.Range(0, names.Length)
                    from second in Enumerable.Range(first + 1, names.Length - first - 1)
                    select (Names: $"{names[first]} and {names[second]}", Far: kinds[first].Min(one => kinds[second].Min(one.To)));
        var (alike, far) = pairs.MinBy(static pair => pair.Far);
        Figure($"the kinds of blow that are most alike, {alike}, differ by", far, "dB", least: 2.5);
        Figure("the takes of a kind differ by", kinds.Min(static takes => takes.Min(one => takes.Where(other => other != one).Average(one.To))), "dB", least: 1);
    }

    /// <summary>A landed punch beside walking and a miss, from where the camera stands.</summary>
    void Punch()
    {
        var yard = new Yard(Arguments(), film: null);
        var hit = Loudest(0.9f, static player => player.Tap(Player.RightHand), 0.7f);
        var miss = Loudest(8, static player => player.Tap(Player.RightHand), 0.7f);
        var walk = Loudest(8, static player => player.Steer(-Vector3.UnitZ), 2);
        Engine.Close();
        Figure("a landed punch over walking", hit - walk, "dB", least: 12);
        Figure("a landed punch over a miss", hit - miss, "dB", least: 6);

        double Loudest(float distance, Action<Player> act, float seconds) => Median(yard.Repeat(15, () =>
        {
            var (player, _) = yard.Face(distance, 20);
            // Not the tune.
            foreach (var source in Find.All<AudioSource>()) source.Stop();
            using var recorder = new Recorder();
            yard.Watch = () =>
            {
                yard.Ear.Position = player.Hips + new Vector3(0, 5, -9);
                recorder.EndFrame();
            };
            act(player);
            yard.Seconds(seconds);
            return recorder.Loudest;
        }));
    }

    void Fight(string stage, GameModeEnum mode)
    {
        FramesGroup.Start(Seed, width: 320, height: 180);
        var plan = new MatchPlan(stage, mode, Players: 8, Seed);
        var pilots = plan.Launch();
        using var recorder = new Recorder();
        while (recorder.Seconds < Measured)
        {
            Engine.Frame(Clock.Step);
            recorder.EndFrame(counts: pilots.HaveBegun && Instance.Live() is { CurrentState: GameState.Active });
        }
        Engine.Close();

        var tune = recorder.LoudnessOf(Track.Tune);
        Level($"{stage}, {plan.ModeId}", recorder.Loudness());
        // On a wide stage the camera stands so far off that the blows need not stand out as often.
        Figure("  blows that are heard", recorder.HeardOf(Track.Blows) * 100, "%", least: stage is "Arena" or "Trucks" ? 60 : 50);
        Figure("  the limiter takes 1 dB or more", recorder.Limited * 100, "% of the time", 5);
        Figure("  the tune over the blows", tune - recorder.LoudnessOf(Track.Blows), "dB", least: -8);
        // Only where water or engines run all the time is there a bound.
        var runs = stage == Dam.Key || (stage, mode) == Waiting;
        Figure("  the machines over the tune", recorder.LoudnessOf(Track.Rest) - tune, "dB", runs ? 3 : null);
        // Not every stage sends somebody over the edge in a minute.
        var sting = recorder.StrokeOf(Track.Stings) - tune;
        if (!double.IsNaN(sting)) Figure("  the sting of a knock-out over the tune", sting, "dB", 3);
        if (!lists) return;
        foreach (var track in Enum.GetValues<Track>()) Figure($"    {track}", recorder.LoudnessOf(track), "LUFS");
    }

    /// <summary>A match of one round, until the scores have gone.</summary>
    void Win()
    {
        FramesGroup.Start(seed: 1, width: 320, height: 180);
        Pilots.TakeOver();
        LocalGame.EnterMany(8);
        LocalGame.Start(Arena.Key, GameModeEnum.Melee, wins: 1);
        using Recorder whole = new();
        var fought = 0.0;
        GameStart.StepUntil(() =>
        {
            whole.EndFrame();
            if (Instance.Live() is { CurrentState: GameState.PreStartCountdown or GameState.Active }) fought = whole.Seconds;
            return Instance.Live() is { CurrentState: GameState.GameEnded };
        }, 300);
        Engine.Close();
        Level("the end of a match", whole.Loudness(from: fought));
        Figure("  the sting that ends it over an ordinary one", whole.StrokeOf(Track.Finale) - whole.StrokeOf(Track.Stings), "dB", least: 6);
    }

    void Menu()
    {
        Dice.StartRun(1);
        var menus = new Menus();
        Engine.Start(menus.Options(Arguments("-headless")));
        GameStart.StepUntil(() => menus.Ready);
        using var recorder = new Recorder();
        while (recorder.Seconds < InMenu)
        {
            Engine.Frame(Clock.Step);
            recorder.EndFrame();
        }
        Engine.Close();
        Level("the menu", recorder.Loudness());
    }

    static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    void Level(string part, double lufs)
    {
        Figure(part, lufs, "LUFS");
        loudness.Add(lufs);
    }
}
