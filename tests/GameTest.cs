using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Input;

namespace Tests;

/// <summary>The whole game, booted as the program does it, headless and without the menu: it stands in an empty scene.</summary>
public abstract class GameTest : EngineTest
{
    protected GameTest() : this(GameStart.WithoutMenu("-headless")) { }

    /// <param name="options">From <see cref="GameStart"/>; <see cref="GameStart.Options"/> goes on to the menu.</param>
    /// <param name="boot">False leaves the first frame to the test.</param>
    protected GameTest(EngineOptions options, bool boot = true) : base(options)
    {
        if (boot) Until(static () => GameStart.Done);
    }

    protected static SceneLoader SceneLoader => Global.Instance.SceneLoader!;
    protected static LoadScreenSystem LoadScreen => Global.Instance.LevelLoadSystem!;

    /// <summary>Steps until something holds, and gives the seconds that it took; fails when it takes longer than said.</summary>
    protected static double Until(Func<bool> holds, double seconds = 20, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(holds))] string what = "")
    {
        var from = Clock.RealNow;
        Assert.True(GameStart.StepUntil(holds, seconds), $"Not within {seconds} s: {what}");
        return Clock.RealNow - from;
    }

    /// <summary>Adds devices and pairs them in this order, as if they had been there at the start.</summary>
    protected static void Pair(params InputDevice[] devices)
    {
        foreach (var device in devices.Where(static device => !device.Present)) InputDevices.Add(device);
        EngineInputSystemManager.Instance.BeginPostAsyncLoadingActivation();
        Until(EngineInputSystemManager.Instance.HasFinishedPostAsyncLoadingActivation);
    }

    /// <summary>Starts a match on this machine with the players that have been entered, or with so many, and steps until its round runs.</summary>
    protected static void Play(string stage = Arena.Key, GameModeEnum mode = GameModeEnum.Libre, int players = 0)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(stage, mode);
        UntilRound();
    }

    /// <summary>Steps until a round runs in clear view.</summary>
    protected static void UntilRound(double seconds = 30) =>
        Until(static () => GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active } && LoadScreen.IsClear, seconds);

    /// <summary>Stops the game's time where no pause could.</summary>
    protected static void StopTime()
    {
        GlobalManager.I!.TimeManager!.Enabled = false;
        Clock.Scale = 0;
    }

    /// <summary>Ends the game as a player does, and boots it again with the same user folder.</summary>
    protected void Reboot(params string[] arguments)
    {
        Restart(arguments);
        Until(static () => GameStart.Done);
    }
}
