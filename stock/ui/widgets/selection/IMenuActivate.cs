namespace KZ.UI.Widgets;

/// <summary>A panel that a control elsewhere can open.</summary>
public interface IMenuActivate
{
    /// <param name="defaultSelection">False goes back to the control that was selected last.</param>
    void ActivateMenu(bool defaultSelection);
}
