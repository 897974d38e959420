/*
 * While enabled it answers Cancel: a press elsewhere only moves the selection to cancelSelection,
 * and a press made there is used up and forced into a click.
 */
namespace KZ.UI.Menu;

/// <summary>The first Cancel selects a panel's back control, the second presses it.</summary>
public sealed class SubUICancelHandler : Component
{
    public Control? cancelSelection;

    protected override void OnEnabled() => KZUIInputHandler.OnCancel += OnCancel;
    protected override void OnDisabled() => KZUIInputHandler.OnCancel -= OnCancel;

    void OnCancel(KZUIInputHandler module, InterfaceEvent data)
    {
        // A Cancel that another listener has used is ignored.
        if (cancelSelection == null || data.Used) return;
        if (data.Selected != cancelSelection.GameObject)
        {
            cancelSelection.Select();
            return;
        }
        data.Use();
        module.ForceClick();
    }
}
