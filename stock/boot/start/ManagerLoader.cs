using KZ.Core;

/// <summary>Puts the menu's manager object into the menu scene, and goes.</summary>
public sealed class ManagerLoader : Component
{
    /// <summary>Every platform that the game runs on takes the desktop's.</summary>
    public Template? desktopMenu, ps4Menu;

    protected override void OnCreated()
    {
        if (Scenes.Active.Name == Global.MENU_SCENE_NAME && desktopMenu != null) desktopMenu.Instantiate();
        GameObject.Destroy();
    }
}
