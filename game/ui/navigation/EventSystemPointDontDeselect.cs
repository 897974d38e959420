using KZ.UI.Menu;

namespace KZ.UI;

/// <summary>Restores the selection after a click beside all controls, while any player can use the menu.</summary>
public sealed class EventSystemPointDontDeselect : Component
{
    EventSystem? _eventCache;
    GameObject? lastSelected;

    protected override void OnFrame()
    {
        if (_eventCache == null) _eventCache = EventSystem.Current;
        if (_eventCache == null) return;
        if (_eventCache.Selected != null)
        {
            lastSelected = _eventCache.Selected;
            return;
        }
        if (lastSelected == null)
        {
            // Otherwise a destroyed menu would stay in memory.
            lastSelected = null;
            return;
        }
        if (!lastSelected.Active || KZUIInputHandler.Current.Live() is not { AllowedInputPlayerID.Length: > 0 }) return;
        // A page that is fading out must not get the selection.
        if (lastSelected.GetInParents<BaseMenuScreen>() is not { HasFocus: false }) _eventCache.Select(lastSelected);
    }
}
