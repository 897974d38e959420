using KZ.Core;

namespace KZ.Content;

static class MenuContent
{
    public static StageRow Row => new(Global.MENU_SCENE_NAME, MainMenu.Build) { View = new StageView(new(-2, 2.4f, -15), new(0, 0, -4)) };

    public static void Register()
    {
        Row.Register();
        Cups.Register();
    }
}
