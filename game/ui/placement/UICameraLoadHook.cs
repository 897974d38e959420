using KZ.Core.Loading;

namespace KZ.UI;

/// <summary>Disables the camera on the same object while the loading screen is up.</summary>
public sealed class UICameraLoadHook : Component
{
    /// <summary>Disables the camera for a scene that has loaded behind the loading screen.</summary>
    public void AlertHotLoad() => Switch(false);

    protected override void OnStarted()
    {
        LoadScreenSystem.PreLoadingScreenShown += AlertHotLoad;
        LoadScreenSystem.OnLoadingScreenHidden += OnLoadingScreenHidden;
    }

    protected override void OnDestroyed()
    {
        LoadScreenSystem.PreLoadingScreenShown -= AlertHotLoad;
        LoadScreenSystem.OnLoadingScreenHidden -= OnLoadingScreenHidden;
    }

    void OnLoadingScreenHidden() => Switch(true);

    void Switch(bool on)
    {
        if (Get<Camera>() is { } camera) camera.Enabled = on;
    }
}
