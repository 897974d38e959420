using KZ.Core;

namespace KZ.View.Controllers;

/// <summary>The view on a flat screen.</summary>
public sealed class GlobalViewController : ViewController
{
    protected override Transform? Viewer => GlobalCamera.Current.Live()?.CameraRef.Live()?.Transform;

    public override void AddEffects()
    {
        var settings = URPSettingsApplicator.Live()?.GraphicsSettings;
        if (ActiveCamera.Live() is not { } camera) return;
        URPSettingsApplicator = camera.Get<URPSettingsApplicator>() ?? camera.GameObject.Add<URPSettingsApplicator>();
        if (settings is not null) URPSettingsApplicator.GraphicsSettings = settings;
        else if (Global.HasInstance) Global.Instance.Graphics.Live()?.ReapplySettings();
    }

    // The first camera belongs to the boot scene and is destroyed with it.
    protected override void OnFrame()
    {
        if (ActiveCamera != null && URPSettingsApplicator == null) AddEffects();
    }
}
