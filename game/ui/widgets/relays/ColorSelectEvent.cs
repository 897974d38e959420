/*
 * Passes on interface events as three events of its own, so that listeners needn't tell a pointer
 * from other input. Entering with the pointer counts as selecting, and a click as submitting.
 */
namespace KZ.UI.Widgets;

/// <summary>Reports when a colour of a palette is selected, submitted or cancelled.</summary>
public sealed class ColorSelectEvent : Component, ITakesSelect, ITakesPointerEnter, ITakesSubmit, ITakesPointerClick, ITakesCancel
{
    public delegate void ItemSelected(ushort colourId);

    public delegate void ItemSubmit(ushort colourId);

    public delegate void ItemCancel();

    /// <summary>
    /// Sent with Selected and Submit as it is at that moment; Cancel carries no colour.
    /// </summary>
    public ushort ColorDatabaseUID;

    public event ItemSelected? Selected;
    public event ItemSubmit? Submit;
    public event ItemCancel? Cancel;

    public void OnSelect(InterfaceEvent e) => Selected?.Invoke(ColorDatabaseUID);
    public void OnPointerEnter(PointerEvent e) => OnSelect(e);
    public void OnSubmit(InterfaceEvent e) => Submit?.Invoke(ColorDatabaseUID);
    public void OnPointerClick(PointerEvent e) => OnSubmit(e);
    public void OnCancel(InterfaceEvent e) => Cancel?.Invoke();
}
