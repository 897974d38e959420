using KZ.Core;

namespace KZ.Content;

static class MenuContent
{
    public static void Register()
    {
        new StageRow(Global.MENU_SCENE_NAME, MainMenu.Build).Register();
        Cups.Register();
    }
}
