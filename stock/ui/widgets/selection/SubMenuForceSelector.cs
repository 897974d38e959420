using KZ.UI.Widgets;

namespace KZ.Core.UI.Menu;

/// <summary>The menus that can be asked for. Only the local one opens.</summary>
public enum SubMenu { Local = 4, Online_RootJoining = 8, Online_Quickfind = 10 }

/// <summary>Opens the menu for local play straight from the start screen.</summary>
public sealed class SubMenuForceSelector : Component
{
    public RectArea RootMenuTransform = null!, RootStartScreenTransform = null!;
    public SelectLastSelectable RootLocalMenuTransform = null!;

    public RectArea GetRootMenuCanvas() => RootMenuTransform;

    public void SetMenuState(SubMenu menu)
    {
        if (menu != SubMenu.Local) return;
        RootStartScreenTransform.GameObject.SetActive(false);
        RootLocalMenuTransform.GameObject.SetActive(true);
        RootLocalMenuTransform.DefaultSelectable.Live()?.Select();
    }
}
