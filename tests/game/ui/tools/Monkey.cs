using KZ.App;
using KZ.Core;
using KZ.Core.UI;
using KZ.UI.Menu;
using LV.CorePlatform.Utils;

namespace Tests.game.ui;

/// <summary>Mashes buttons, sticks, keys and the mouse at random, plugs and pulls pads, and changes language and window size.</summary>
public sealed class Monkey(Hands hands, int seed, int padCount = 4)
{
    static readonly Key[] Keys =
    [
        Key.W, Key.A, Key.S, Key.D, Key.UpArrow, Key.DownArrow, Key.LeftArrow, Key.RightArrow, Key.Space, Key.Enter, Key.Escape,
        Key.Q, Key.M, Key.Comma, Key.Period, Key.Backspace,
    ];

    // For a long run by hand, set KZ_MONKEY to "SEEDS SECONDS", such as "20 600".
    static readonly int[] Run = [.. (Environment.GetEnvironmentVariable("KZ_MONKEY") ?? "1 120").Split(' ').Select(int.Parse)];

    readonly System.Random dice = new(seed);
    readonly List<Gamepad> pads = [hands.Pad, .. Enumerable.Range(1, padCount - 1).Select(static number => new Gamepad($"pad {number}"))];

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, Run[0])];
    public static int Seconds => Run[1];

    public IReadOnlyList<Gamepad> Pads => pads;

    /// <summary>Events that happen now and then, such as a dialog that opens.</summary>
    public List<Action> Mishaps { get; } = [];

    /// <summary>Five fingers that it puts down, draws about and lifts; null without a touch screen.</summary>
    public Fingers? Fingers { get; init; }

    static bool PlatformAsks => Find.All<PlatformSystemMessenger>().Exists(static dialog => dialog.ShowingMessage);

    /// <summary>Nothing holds the game up: no dialog, pause, loading screen or blur, and time runs at its pace.</summary>
    public static bool GameRuns => !UIDirector.Current!.ShowingModal && !PauseManager.IsPaused && Clock.Scale == 1
        && !PlatformAsks
        && Global.Instance.LevelLoadSystem!.IsClear && GlobalCamera.Current!.BlurTarget == 0;

    /// <summary>Reasons why the game may be stuck, for the message of a failed test.</summary>
    public static string Holds => $"modal {UIDirector.Current!.ShowingModal}, paused {PauseManager.IsPaused}, pace {Clock.Scale}, "
        + $"platform's dialog {PlatformAsks}, "
        + $"loading {!Global.Instance.LevelLoadSystem!.IsClear}, blur {GlobalCamera.Current!.BlurTarget}, scene {Scenes.Active.Name}";

    /// <summary>Goes on for so many seconds of the game's clock, or until it has quit the game.</summary>
    public void Play(double seconds)
    {
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end && !Application.Quitting;)
        {
            Act();
            GameStart.StepUntil(static () => false, dice.NextDouble() * 0.15);
        }
    }

    /// <summary>Lets go of everything, and tries to get somewhere with a few presses of Cancel or Accept.</summary>
    public bool FindsWayTo(Func<bool> goal, int presses = 12)
    {
        InputDevices.Plug(hands.Pad);
        foreach (var pad in pads) pad.Queue(default);
        hands.Type();
        hands.Point(Vector2.Zero);
        for (var i = 0; !GameStart.StepUntil(goal, 3); i++)
        {
            // A server that does not answer is given up by the wall clock, which such a run outpaces.
            while (Wire.NetworkClient.allClients is [{ connection: null }, ..]) GameStart.StepUntil(static () => false, 1);
            if (i == presses) return false;
            // A page's own question lies below every dialog.
            var asked = UIDirector.Current!.ShowingModal || PlatformAsks ? null : Find.First<KZ.UI.Widgets.ConfermationModal>();
            // Cancel would go on with a costume for ever.
            asked.Live()?.BackButton.Select();
            var yes = i % 4 == 3 || asked != null;
            // A page may belong to whoever opened it.
            var owner = KZ.UI.KZUIInputHandler.Current!.AllowedInputPlayerID is [var only] && Find.First<KZ.Content.CostumesPage>() != null
                ? KZ.Input.EngineInputSystemManager.Instance.GetUser(only)
                : null;
            if (owner is not null && owner == hands.Keyboard.User) hands.Type(yes ? Key.Enter : Key.Escape);
            else hands.Push(yes ? GamepadButton.South : GamepadButton.East, pads.Find(pad => owner is not null && pad.User == owner));
        }
        return true;
    }

    void Act()
    {
        var pad = Any(pads);
        var point = new Vector2(dice.NextSingle(), dice.NextSingle()) * ScreenArea.Size;
        if (Fingers is not null && dice.Next(2) == 0)
        {
            Fingers.Put(dice.Next(5), dice.Next(4) == 0 ? null : point);
            return;
        }
        switch (dice.Next(200))
        {
            case < 50: pad.Queue(default(GamepadState).With(Any(Enum.GetValues<GamepadButton>()))); break;
            case < 70: pad.Queue(new GamepadState { LeftStick = point / ScreenArea.Size * 2 - Vector2.One }); break;
            case < 110: pad.Queue(default); break;
            case < 135: hands.Keyboard.Queue(Any(Keys)); break;
            case < 160: hands.Keyboard.Queue(); break;
            case < 170: hands.Point(point, (MouseButtons)dice.Next(4), dice.Next(-1, 2)); break;
            case < 176: hands.Click(point); break;
            case < 186 when Control.All.Count > 0: hands.Click(Any(Control.All)); break;
            case 190: hands.Keyboard.QueueText(Any(["<b", "é", "{0}:", "あ"])); break;
            case 191 or 192: InputDevices.Plug(pad); break;
            case 193: InputDevices.Pull(pad); break;
            case 194: Languages.Selected = Any(Languages.Available); break;
            case 195: Window.Set(dice.Next(640, 2600), dice.Next(480, 1200), false); break;
            case > 195 when Mishaps.Count > 0: Any(Mishaps)(); break;
        }
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[dice.Next(choices.Count)];
}
