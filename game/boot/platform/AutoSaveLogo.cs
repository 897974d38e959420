/*
 * Turns platform events for local saves and loads into icons that appear at once and go away a
 * frame late. Each start goes through Show, which marks the icon in a shared set, and each stop or
 * failure through Hide, which unmarks it and leaves the switching off to a coroutine. The cloud
 * icons are not tied to events here, so they depend on callers of the public methods.
 */
using LV.CorePlatform;

namespace KZ.Platform.Utils;

/// <summary>Shows an icon while data is being saved or loaded, for at least a frame. Icons that are not assigned are skipped.</summary>
public sealed class AutoSaveLogo : Component
{
    public GameObject? _SaveLocalObject, _LoadLocalObject, _SaveCloudObject, _LoadCloudObject;

    /// <summary>
    /// A set, not a count: after two starts of the same icon, one stop is enough to unmark it.
    /// </summary>
    readonly HashSet<GameObject> busy = [];

    public void StartSaveLocal() => Show(_SaveLocalObject);
    public void StopSaveLocal() => Hide(_SaveLocalObject);
    public void StartLoadLocal() => Show(_LoadLocalObject);
    public void StopLoadLocal() => Hide(_LoadLocalObject);
    public void StartSaveCloud() => Show(_SaveCloudObject);
    public void StopSaveCloud() => Hide(_SaveCloudObject);
    public void StartLoadCloud() => Show(_LoadCloudObject);
    public void StopLoadCloud() => Hide(_LoadCloudObject);

    /// <summary>Hides the icon after a failed save (true) or load.</summary>
    public void OnSaveLoadFailEvent(bool save) => Hide(save ? _SaveLocalObject : _LoadLocalObject);

    protected override void OnCreated()
    {
        PlatformEvents.OnSaveLocalStartedEvent += StartSaveLocal;
        PlatformEvents.OnSaveLocalCompleteEvent += StopSaveLocal;
        PlatformEvents.OnLoadLocalStartedEvent += StartLoadLocal;
        PlatformEvents.OnLoadLocalCompleteEvent += StopLoadLocal;
        PlatformEvents.OnSaveLoadFailEvent += OnSaveLoadFailEvent;
    }

    /// <summary>
    /// Mirrors the subscriptions in OnCreated; one left out would keep calling into the destroyed
    /// component.
    /// </summary>
    protected override void OnDestroyed()
    {
        PlatformEvents.OnSaveLocalStartedEvent -= StartSaveLocal;
        PlatformEvents.OnSaveLocalCompleteEvent -= StopSaveLocal;
        PlatformEvents.OnLoadLocalStartedEvent -= StartLoadLocal;
        PlatformEvents.OnLoadLocalCompleteEvent -= StopLoadLocal;
        PlatformEvents.OnSaveLoadFailEvent -= OnSaveLoadFailEvent;
    }

    void Show(GameObject? icon)
    {
        if (icon == null) return;
        busy.Add(icon);
        icon.SetActive(true);
        // Icons rotate, and should start upright.
        icon.Transform.LocalRotation = Quaternion.Identity;
    }

    void Hide(GameObject? icon)
    {
        if (icon == null) return;
        busy.Remove(icon);
        Run(HideUnlessBusyAgain(icon));
    }

    IEnumerator<Wait> HideUnlessBusyAgain(GameObject icon)
    {
        yield return Wait.NextFrame;
        // Looks at the set again after the wait, so an icon stopped and restarted within one frame
        // stays visible.
        icon.SetActive(busy.Contains(icon));
    }
}
