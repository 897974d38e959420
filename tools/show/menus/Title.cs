/*
 * Starts the game without its intro and counts as ready once the Main page is current and takes
 * input. Ready does more than answer: in the call that returns true it also sets the language and
 * clicks the button given with -press.
 */
using KZ.App;
using KZ.Setup;
using KZ.UI.Menu;

namespace KZ.Show;

/// <summary>The game's own menu, as it comes up after the start.</summary>
public sealed class Title : ShowScene
{
    public override string Name => "title";
    public override string Shows => "the menu's play-set; -press BUTTON opens a page of Main, -language CODE";

    public override EngineOptions Options(params string[] arguments) => GameStart.Options([.. arguments, GlobalSceneLoader.NoIntroOption]);

    public override bool Ready
    {
        get
        {
            if (!GameStart.Done) return false;
            var page = Find.First<MenuScreenForcer>()!._menuController.CurrentScreen;
            // A click before the page takes input would come too early, so the options below wait
            // for this check. Past it, another read of Ready would click again.
            if (page == null || page.GameObject.Name != "Main" || !page.IsInputEnabled) return false;
            var options = CommandLineParser.Instance;
            if (options.GetValueForKey("-language") is { Length: > 0 } language) Languages.Selected = Languages.Find(language);
            if (options.GetValueForKey("-press") is { Length: > 0 } button) page.Transform.FindDeep(button)!.Get<Button>()!.Clicked.Raise();
            return true;
        }
    }

    public override void Build() { }
}
