/*
 * Submit, a click of any mouse button and, where allowed, Cancel all take the same step, which
 * opens the target panel through its IMenuActivate.
 */
namespace KZ.UI.Widgets;

/// <summary>A control that opens another panel, and may hide its own.</summary>
public sealed class ActivateMenu : Component, ITakesSubmit, ITakesCancel, ITakesPointerClick
{
    public GameObject? ThisMenu, TargetMenu;
    public bool DisableThisMenu = true, SelectDefaultSelection = true, SubmitOnCancel = true;

    public void Submit()
    {
        if (TargetMenu == null) return;
        if (TargetMenu.Get<IMenuActivate>() is not { } target)
        {
            Log.Info("Target Menu is not of type IMenuActivate");
            return;
        }
        // Hiding waits until both checks have passed, so a missing or unsuitable target leaves
        // this menu showing.
        if (DisableThisMenu) ThisMenu.Live()?.SetActive(false);
        target.ActivateMenu(SelectDefaultSelection);
    }

    public void OnSubmit(InterfaceEvent e) => Submit();
    public void OnPointerClick(PointerEvent e) => Submit();

    public void OnCancel(InterfaceEvent e)
    {
        if (SubmitOnCancel) Submit();
    }
}
