/*
 * Turns interface input on one voice button into events that subscribers can use without the
 * input's details. UserSelectableVoice sets Voice as it creates the button, then subscribes its
 * own methods for sample, choice and exit.
 */
namespace KZ.UI;

/// <summary>Reports when a button of the voice panel is selected, submitted or cancelled.</summary>
public sealed class VoiceSelectEvent : Component, ITakesSelect, ITakesPointerEnter, ITakesSubmit, ITakesPointerClick, ITakesCancel
{
    public string Voice = "";

    public event Action<string>? Selected, Submit;
    public event Action? Cancel;

    public void SendSelectedEvent() => Selected?.Invoke(Voice);
    public void SendSubmitEvent() => Submit?.Invoke(Voice);
    public void SendCancelEvent() => Cancel?.Invoke();

    public void OnSelect(InterfaceEvent e) => SendSelectedEvent();
    /// <summary>
    /// Hovering counts as selecting, so a pointer also triggers the sample.
    /// </summary>
    public void OnPointerEnter(PointerEvent e) => SendSelectedEvent();
    public void OnSubmit(InterfaceEvent e) => SendSubmitEvent();
    public void OnPointerClick(PointerEvent e) => SendSubmitEvent();
    public void OnCancel(InterfaceEvent e) => SendCancelEvent();
}
