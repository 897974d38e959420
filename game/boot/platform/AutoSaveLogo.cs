using LV.CorePlatform;

namespace KZ.Platform.Utils;

/// <summary>Shows an icon from the start of a save or load until one frame after its end. An icon that is not given is left out.</summary>
public sealed class AutoSaveLogo : Component
{
    public GameObject? _SaveLocalObject, _LoadLocalObject, _SaveCloudObject, _LoadCloudObject;

    readonly HashSet<GameObject> busy = [];

    public void StartSaveLocal() => Show(_SaveLocalObject);
    public void StopSaveLocal() => Hide(_SaveLocalObject);
    public void StartLoadLocal() => Show(_LoadLocalObject);
    public void StopLoadLocal() => Hide(_LoadLocalObject);
    public void StartSaveCloud() => Show(_SaveCloudObject);
    public void StopSaveCloud() => Hide(_SaveCloudObject);
    public void StartLoadCloud() => Show(_LoadCloudObject);
    public void StopLoadCloud() => Hide(_LoadCloudObject);

    /// <summary>A save (true) or a load has been given up.</summary>
    public void OnSaveLoadFailEvent(bool save) => Hide(save ? _SaveLocalObject : _LoadLocalObject);

    protected override void OnCreated()
    {
        PlatformEvents.OnSaveLocalStartedEvent += StartSaveLocal;
        PlatformEvents.OnSaveLocalCompleteEvent += StopSaveLocal;
        PlatformEvents.OnLoadLocalStartedEvent += StartLoadLocal;
        PlatformEvents.OnLoadLocalCompleteEvent += StopLoadLocal;
        PlatformEvents.OnSaveLoadFailEvent += OnSaveLoadFailEvent;
    }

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
        // An icon that turns starts upright.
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
        icon.SetActive(busy.Contains(icon));
    }
}
