using LV.CorePlatform.Utils;

namespace LV.CorePlatform.None.Client.Part;

/// <summary>Raises the platform's pause event when a dialog begins or ceases to cover the game.</summary>
public sealed class NoneUtils : Component
{
    /// <summary>Stays true while a dialog is shown, whatever is set.</summary>
    public bool GUIActive
    {
        get;
        set
        {
            var covered = value || Get<NonePlatformManager>()?.Dialog.Live() is { ShowingMessage: true };
            if (covered == field) return;
            field = covered;
            PlatformEvents.PlatformGamePause(covered);
        }
    }

    protected override void OnCreated() => PlatformSystemMessenger.OnMessageChange += OnMessageChange;
    protected override void OnDestroyed() => PlatformSystemMessenger.OnMessageChange -= OnMessageChange;

    void OnMessageChange(bool showing) => GUIActive = showing;
}
