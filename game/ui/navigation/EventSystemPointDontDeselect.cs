using KZ.UI.Menu;

namespace KZ.UI;

/// <summary>Brings the selection back after a click beside all controls, as long as any player may steer.</summary>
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
            // Else a menu that has gone would stay in memory with its button.
            lastSelected = null;
            return;
        }
        if (!lastSelected.Active || KZUIInputHandler.Current.Live() is not { AllowedInputPlayerID.Length: > 0 }) return;
        // Not to a page that is fading out.
        if (lastSelected.GetInParents<BaseMenuScreen>() is not { HasFocus: false }) _eventCache.Select(lastSelected);
    }
}
