using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Show;
using KZ.UI;
using KZ.UI.Menu;

namespace Bench;

/// <summary>What timer, strip, names, prompts, the pause and the coin screen add to a headless frame of a match of eight.</summary>
sealed class MatchScreensGroup : Group
{
    public override string Name => "menus";

    public override void Run()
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
