using KZ.App;
using KZ.Gamemodes;
using KZ.Setup;
using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Show;

/// <summary>The pages of the game's own menu, reached as players reach them: by the buttons of made-up pads.</summary>
public sealed class Menus : ShowScene
{
    IEnumerator<bool>? way;

    public override string Name => "menus";

    public override string Shows =>
        "a page of the menu: -page Main|Local|Cups|Exit|Countdown|Credits, -players N, -ready N, -dress STEPS, -mode ID, -language CODE";

    public override bool Ready => !(way ??= Way().GetEnumerator()).MoveNext();

    public override EngineOptions Options(params string[] arguments)
    {
        way = null;
        return GameStart.Options([.. arguments, GlobalSceneLoader.NoIntroOption]);
    }

    public override void Build() { }

    /// <summary>The button that a sign stands for in a written row of presses: A, B, X, and ^ v &lt; &gt; for the d-pad.</summary>
    public static GamepadButton? ButtonOf(char sign) => sign switch
    {
        'A' => GamepadButton.South,
        'B' => GamepadButton.East,
        'X' => GamepadButton.West,
        '^' => GamepadButton.DpadUp,
        'v' => GamepadButton.DpadDown,
        '<' => GamepadButton.DpadLeft,
        '>' => GamepadButton.DpadRight,
        _ => null,
    };

    internal static string Option(string key, string fallback) =>
        CommandLineParser.Instance.GetValueForKey(key) is { Length: > 0 } value ? value : fallback;

    static void Click(string button) => Find.ByName(button)!.Get<Button>()!.Clicked.Raise();

    // One step a frame.
    static IEnumerable<bool> Way()
    {
        var page = Option("-page", "Local");
        var pads = Enumerable.Range(1, int.Parse(Option("-players", "4"))).Select(static n => InputDevices.Plug(new Gamepad($"pad {n}"))).ToList();
        while (!GameStart.Done || Find.First<MenuScreenForcer>()!._menuController.CurrentScreen.Live() is not { Name: "Main", IsInputEnabled: true })
            yield return false;
        Languages.Selected = Languages.ForSystem(Option("-language", "en"));
        if (page == "Credits") Click(page);
        if (page is "Main" or "Credits") yield break;

        foreach (var frame in pads.SelectMany(static pad => Press(pad, GamepadButton.South))) yield return frame;
        var modes = Find.First<MenuHandlerGamemodes>()!;
        modes.SetCurrentGameMode(GameModeHelpers.GamemodeIDToEnum(Option("-mode", "melee")), setTeamSize: true);
        modes.GenerateUI();
        for (var step = 0; step < int.Parse(Option("-dress", "0")); step++)
            foreach (var frame in pads.Skip(step / 3).SelectMany(static pad => Press(pad, GamepadButton.DpadRight))) yield return frame;
        var ready = page == "Exit" ? 0 : int.Parse(Option("-ready", $"{(pads.Count + 1) / 2}"));
        foreach (var frame in pads.Take(ready).SelectMany(static pad => Press(pad, GamepadButton.South))) yield return frame;

        if (page == "Cups") Click(page);
        else if (page == "Countdown") Click(StartGameCountdown.StartButtonName);
        else if (page == "Exit") Find.First<UI.Bruisers.LocalBruiserCostumeApplicator>()!.PromptExit();
    }

    internal static IEnumerable<bool> Press(Gamepad pad, GamepadButton button)
    {
        pad.Queue(default(GamepadState).With(button));
        yield return false;
        pad.Queue(default);
        yield return false;
    }
}
