using KZ.App;
using KZ.Core.UI;
using KZ.UI.Menu;
using LV.CorePlatform;
using LV.CorePlatform.Utils;

namespace Tests.game.settings;

/// <summary>The game at its title with keys, mouse and a pad, and the ways through the settings' pages.</summary>
public abstract class SettingsTest : GameTest
{
    protected SettingsTest(EngineOptions? options = null) : base(options ?? GameStart.Options("-headless"), boot: false) => Arrive();

    protected Hands Hands { get; private set; } = null!;

    protected static BaseMenuScreen Page => Find.All<BaseMenuScreen>().Single(static page => page.HasFocus);
    protected static bool Asks => UIDirector.Current!.ShowingModal;

    protected static string Saved(string file) => Storage.UsualDirectory + file;
    protected static Control Row(string key) => Page.Transform.GetAllInChildren<Control>().First(control => control.Name == key);
    protected static string Shown(string key) => Row(key).Transform.Find("Value")!.GetInChildren<Label>()!.Text;

    protected static void Settle() => GameStart.StepUntil(static () => false, 0.7, 0.1);

    /// <summary>Ends the game, lets somebody touch its files, and starts it again.</summary>
    protected void StartAgain(Action? meanwhile = null, params string[] arguments)
    {
        Until(static () => !BasePlatformManager.Instance!.IsLocalSaving);
        meanwhile?.Invoke();
        Restart(arguments);
        Arrive();
    }

    /// <summary>Presses buttons of the page on show, one after the other, with the pad or a given device.</summary>
    protected void Press(string buttons, InputDevice? by = null)
    {
        foreach (var button in buttons.Split(' '))
        {
            Row(button).Select();
            if (by is Keyboard) Hands.Type(Key.Enter);
            else Hands.Push(GamepadButton.South, by as Gamepad);
            Settle();
        }
    }

    protected void StepLeft(string row, int times = 1)
    {
        Row(row).Select();
        while (times-- > 0) Hands.Push(GamepadButton.DpadLeft);
    }

    protected void Push(GamepadButton button)
    {
        Hands.Push(button);
        Settle();
    }

    void Arrive()
    {
        Window.Paused = true;
        Hands = new Hands();
        Until(static () => GameStart.Done && Find.All<BaseMenuScreen>().Exists(static page => page is { Name: "Main", IsInputEnabled: true }));
    }
}
