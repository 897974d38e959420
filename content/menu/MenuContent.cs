using KZ.Content.Music;
using KZ.Core;

namespace KZ.Content;

static class MenuContent
{
    public static StageRow Row => new(Global.MENU_SCENE_NAME, MainMenu.Build)
    {
        View = new StageView(new(-7.5f, 2.2f, -21), new(-6.5f, 0, -7.5f), 46),
        Sound = new(Tunes.Picnic),
    };

    public static void Register()
    {
        Row.Register();
        Cups.Register();
    }
}
