using KZ.Content.Music;
using KZ.Core;

namespace KZ.Content;

static class MenuContent
{
    public static StageRow Row => new(Global.MENU_SCENE_NAME, Application.Arguments.Contains(UI.Menu.DemoSetup.Option) ? DemoMenu.Build : MainMenu.Build)
    {
        View = new StageView(new(-3.5f, 0.9f, -26), new(-6, 0, -12), 44),
        // There is no fight to hear, so the tune may be louder than on a stage.
        Sound = new(Tunes.Picnic) { Level = 0.92f },
    };

    public static void Register()
    {
        Row.Register();
        Cups.Register();
    }
}
