/*
 * Plays two headless sessions and measures their frames in time, in bytes and in objects left
 * behind. AtTheMenu measures the grandstand, then goes to a match and back with Trip, which times
 * the two scene changes through Building. OverAMatch starts without the menu, enters eight players
 * and compares frames with the displays active and inactive. Both turn Physics.Parallel off before
 * measuring, and SteadyBytes counts only what the calling thread allocates.
 */
using System.Diagnostics;
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Show;
using KZ.Tour;
using KZ.UI;
using KZ.UI.Menu;

namespace Bench;

/// <summary>Headless frames with eight players: on the grandstand, and what the displays and screens add to a match.</summary>
sealed class MenusGroup : Group
{
    const int Trips = 20;

    public override string Name => "menus";

    public override void Run()
    {
        AtTheMenu();
        OverAMatch();
    }

    void AtTheMenu()
    {
        var menus = new Menus();
        Engine.Start(menus.Options(Arguments("-headless", "-players", "8")));
        GameStart.StepUntil(() => menus.Ready);
        // The condition never holds, so this simply steps on to the limit of 5 and lets the scene
        // come to rest.
        GameStart.StepUntil(static () => false, 5);
        Physics.Parallel = false;
        Figure("bruisers on the grandstand", Voriz.Actor.CachedActors.Count, "", least: 8);
        Figure("a frame of the grandstand", SteadyBytes(), "bytes", 0);
        Figure("its share of the step", Seconds(static () => Engine.Frame(Clock.Step), 101) / Clock.Step, "ratio", 0.25);

        var trips = Enumerable.Range(0, Trips).Select(static _ => Trip()).ToList();
        // The first trip also leaves what is made once and kept, so it is the baseline to which 19
        // more must add nothing.
        Figure($"what stays after {Trips} trips to a match, against one", trips[^1].Kept - trips[0].Kept, "things", 0);
        Figure("building the menu against the arena, without looks", trips.Select(static trip => trip.Build).Order().ElementAt(Trips / 2), "ratio", 2);
        Engine.Close();
    }

    /// <summary>
    /// Begins and ends at the menu. The census is taken only when the loader is clear and a further
    /// stretch has been stepped, so that things still on their way out are not counted.
    /// </summary>
    static (int Kept, double Build) Trip()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key, GameModeEnum.Melee);
        var arena = Building(Arena.Key);
        GameStart.StepUntil(static () => GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active });
        Global.Instance.WireManager!.DisconnectSelf();
        Global.Instance.SceneLoader!.LoadMainMenuWithLoadingScreen();
        var menu = Building(Global.MENU_SCENE_NAME);
        GameStart.StepUntil(static () => Global.Instance.LevelLoadSystem!.IsClear);
        GameStart.StepUntil(static () => false, 2);
        return (NothingStays.Census().Values.Sum(), menu / arena);
    }

    /// <summary>The seconds of the frame in which the scene appears.</summary>
    static double Building(string scene)
    {
        // Frames before the change are timed and thrown away; the one after which the scene is
        // active is returned. Call this right after asking for the scene, since one that is
        // already active would give the time of an ordinary frame.
        for (var frames = 0; frames < 3000; frames++)
        {
            var start = Stopwatch.GetTimestamp();
            Engine.Frame(Clock.Step);
            if (Scenes.Active.Name == scene) return Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        throw new TimeoutException($"{scene} was not loaded.");
    }

    void OverAMatch()
    {
        Dice.StartRun(1);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        LocalGame.EnterMany(8);
        LocalGame.Start(Arena.Key, GameModeEnum.BigFight, wins: 10, seconds: 30);
        GameStart.StepUntil(static () => GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active });
        Physics.Parallel = false;
        ScreensScene.AskForNames();
        PersistantButtonController.Current!.ShowButton(InputMapActions.Accept);
        Figure("a frame with timer, strip, eight names and prompts", SteadyBytes(), "bytes", 0);

        // In turns, so that the noise of the machine falls on both alike.
        List<GameObject> displays = [Find.First<SimpleTimeDisplay>()!.Transform.Parent!.GameObject, PersistantButtonController.Current.GameObject];
        displays.AddRange(Find.All<NameBarHandler>().Select(static bar => bar.GameObject));
        // The 21 sorted ratios have their median at index 10, and 1.1 allows a tenth more. Shown
        // is timed before hidden, so the displays are left inactive when the pause and the coin
        // screen are measured.
        var ratios = Enumerable.Range(0, 21).Select(_ => FrameTime(displays, shown: true) / FrameTime(displays, shown: false)).Order().ToArray();
        Figure("its time against one without them", ratios[10], "ratio", 1.1);

        PauseManager.Instance!.SetPaused(true);
        Figure("a frame of the pause", SteadyBytes(), "bytes", 0);
        PauseManager.Instance.SetPaused(false);
        Global.Instance.CoinScreenHandler!.Show();
        Figure("a frame of the coin screen", SteadyBytes(), "bytes", 0);
        Engine.Close();
    }

    static double FrameTime(List<GameObject> displays, bool shown)
    {
        displays.ForEach(display => display.SetActive(shown));
        return Seconds(static () => Engine.Frame(Clock.Step));
    }

    // The median: once a second the timer gets a new text.
    static double SteadyBytes()
    {
        // Made before the loop, so that it is not counted itself. Of 151 values index 75 is the
        // true middle: up to 75 frames may allocate and the result is still 0.
        var bytes = new long[151];
        for (var i = 0; i < bytes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Clock.Step);
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(bytes);
        return bytes[bytes.Length / 2];
    }
}
