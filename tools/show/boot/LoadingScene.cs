/*
 * Shows the loading screen with nothing loading behind it. Build starts a routine that waits for
 * the scene and a clear screen, fills in language, stage and mode from the command line, and opens
 * the screen; its callback sets the flag that Ready needs.
 */
using KZ.Content;
using KZ.Core;
using KZ.Core.Loading;

namespace KZ.Show;

/// <summary>The loading screen, held in place.</summary>
public sealed class LoadingScene : GameScene
{
    public override string Name => "loading";
    public override string Shows => "the loading screen: -tip 0 to 6 (6 is the controls), -language CODE, -stage KEY, -mode ID";
    public override bool Ready => base.Ready && Global.Instance.LevelLoadSystem is { LoadScreenActive: true, ShowFadeActive: false } && shown;

    bool shown;

    public override void Build() => Global.Instance.Run(Show());

    IEnumerator<Wait> Show()
    {
        var system = Global.Instance.LevelLoadSystem!;
        yield return Wait.Until(() => base.Ready && system.IsClear);
        Languages.Selected = Languages.ForSystem(Option("-language", "en"));
        var screen = system.LoadingScreen!;
        var stage = Option("-stage", Arena.Key);
        screen.SetSceneLoading(stage);
        // A key that is not in the list of stages, such as the menu's, gets no subtitle.
        screen.SetSubTitle(Array.Exists(Content.Stages.All, row => row.Key == stage) ? stage : null);
        screen.SetTitle(stage == Global.MENU_SCENE_NAME ? null : Option("-mode", "melee"));
        system.ShowLoadingScreen(0, () =>
        {
            shown = true;
            // Without "-tip" the empty text does not parse, and the screen keeps the tip it has.
            if (int.TryParse(Option("-tip", ""), out var tip))
                KZPantallaCargaClasica.Poner(screen._loadingTransform!.Find(LoadScreenDisplayHandler.DisplayZone)!, tip, screen._mainTitle, screen._subTitle);
        });
    }

    /// <summary>
    /// An option with an empty value counts as not given.
    /// </summary>
    static string Option(string name, string otherwise) =>
        CommandLineParser.Instance.GetValueForKey(name) is { Length: > 0 } value ? value : otherwise;
}
