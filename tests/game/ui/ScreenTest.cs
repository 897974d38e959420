using KZ.App;
using KZ.Core.UI;
using KZ.Menu;
using KZ.Show;
using KZ.UI;
using KZ.UI.Menu;

namespace Tests.game.ui;

/// <summary>The whole game with the sample menu open, and devices that are paired.</summary>
public abstract class ScreenTest : GameTest
{
    protected ScreenTest() : base(GameStart.WithoutMenu("-headless"), boot: false)
    {
        Hands = new Hands();
        Until(static () => GameStart.Done);
        Languages.Selected = Languages.Find("en");
        Menu = MenuScene.Pages();
        Settle();
    }

    protected Hands Hands { get; }
    protected MenuController Menu { get; }

    protected static KZUIInputHandler Input => KZUIInputHandler.Current!;
    protected static PersistantButtonController Prompts => PersistantButtonController.Current!;
    protected static UIDirector Director => UIDirector.Current!;

    /// <summary>The name of the selected object, or "".</summary>
    protected static string Selected => EventSystem.Current!.Selected.Live()?.Name ?? "";

    protected string Page => Menu.CurrentScreen.Live()?.Name ?? "";

    protected static T Named<T>(string name) where T : class => Find.ByName(name)!.GetInChildren<T>()!;

    /// <summary>Waits out a page's fade and its input lock.</summary>
    protected static void Settle() => Seconds(0.8);
}
