using KZ.Core.Loading;

namespace KZ.UI;

/// <summary>Keeps the camera on its object off while the loading screen is up.</summary>
public sealed class UICameraLoadHook : Component
{
    /// <summary>For a scene that has come up behind the loading screen.</summary>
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
