/*
 * Forwards pointer clicks to the subscribed actions, which PersistantButtonElement adds and
 * removes.
 */
namespace KZ.UI;

/// <summary>Makes a button prompt clickable.</summary>
public sealed class PersistantButtonAction : Component, ITakesPointerClick
{
    public event Action? action;

    public bool HasAction() => action is not null;
    public void ClearAction() => action = null;

    public void OnPointerClick(PointerEvent e)
    {
        // Without an action, the event is left unused.
        if (action is null) return;
        action();
        e.Use();
    }
}
