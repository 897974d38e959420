using KZ.App;
using KZ.Setup;
using KZ.UI.Menu;

namespace KZ.Show;

/// <summary>Begins at the game's own title, and goes on from there as players do: by the buttons of made-up pads.</summary>
public abstract class TitleScene : ShowScene
{
    IEnumerator<bool>? way;

    public override bool Ready => !(way ??= Arrive().Concat(Way()).GetEnumerator()).MoveNext();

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

    public override EngineOptions Options(params string[] arguments)
    {
        way = null;
        return GameStart.Options([.. arguments, GlobalSceneLoader.NoIntroOption]);
    }

    public override void Build() { }

    internal static string Option(string key, string fallback) =>
        CommandLineParser.Instance.GetValueForKey(key) is { Length: > 0 } value ? value : fallback;

    /// <summary>The number of pads that are plugged in before the title shows.</summary>
    protected virtual int PadCount => 1;

    protected List<Gamepad> Pads { get; private set; } = [];

    /// <summary>The way from the main page to what the scene shows, one step a frame.</summary>
    protected abstract IEnumerable<bool> Way();

    /// <summary>A page has the focus, and takes every button.</summary>
    protected static bool Takes(string page) =>
        Find.All<BaseMenuScreen>().Exists(one => one.Name == page && one.HasFocus && one.IsInputEnabled);

    protected static IEnumerable<bool> Press(Gamepad pad, GamepadButton button)
    {
        pad.Queue(default(GamepadState).With(button));
        yield return false;
        pad.Queue(default);
        yield return false;
    }

    IEnumerable<bool> Arrive()
    {
        Pads = [.. Enumerable.Range(1, PadCount).Select(static number => InputDevices.Plug(new Gamepad($"pad {number}")))];
        while (!GameStart.Done || !Takes("Main")) yield return false;
        Languages.Selected = Languages.ForSystem(Option("-language", "en"));
    }
}
