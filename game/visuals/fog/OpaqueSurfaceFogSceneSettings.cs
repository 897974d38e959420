/// <summary>A stage's fog settings, which apply when the stage starts.</summary>
public sealed class OpaqueSurfaceFogSceneSettings : Component
{
    public OpaqueSurfaceFogRendererFeature? rendererFeature;
    public OpaqueSurfaceFogRendererFeature.OpaqueSurfaceFogSettings settings;

    protected override void OnEnabled() => UpdateSettings();
    protected override void OnStarted() => UpdateSettings();

    /// <summary>
    /// The settings are a struct, so the feature and the shader globals receive copies: after
    /// changing a field, call this again. The globals are set even without a feature.
    /// </summary>
    public void UpdateSettings()
    {
        if (rendererFeature is not null) rendererFeature.opaqueFogSettings = settings;
        OpaqueSurfaceFogRendererFeature.AplicarGlobales(settings);
    }
}
