/*
 * Passes a GraphicsSettings object on to two render features, the camera and the effects of the
 * live virtual camera. Setting the property applies occlusion and antialiasing at once, while the
 * post-processing profile is only stored, and reaches a camera when the brain cuts to it or
 * ApplyPostProcessing is called. OnCreated finds the camera, so antialiasing is skipped before it
 * has run.
 */
using Smoothing = GraphicsSettings.URPAntialiasingSetting;

/// <summary>Applies the camera's part of the graphics settings: ambient occlusion, antialiasing, and post-processing.</summary>
public sealed class URPSettingsApplicator : Component
{
    /// <summary>The render features for ambient occlusion and for reflections. Unless set, they are found by their names.</summary>
    public RenderFeature? m_SSAORenderFeature, m_SSRRenderFeature;

    VolumeProfile? profile;
    GraphicsSettings? m_GraphicsSettings;
    Camera? m_CameraData;

    /// <summary>The current settings. Setting equal ones changes nothing.</summary>
    public GraphicsSettings? GraphicsSettings
    {
        get => m_GraphicsSettings;
        set
        {
            if (m_GraphicsSettings == value) return;
            m_GraphicsSettings = value;
            // With null settings the profile becomes null too, and cameras keep the one they last
            // got.
            profile = value?.GetPostProcessingProfile();
            ApplyCameraSettings();
        }
    }

    public void ApplyCameraSettings()
    {
        if (m_GraphicsSettings is not null) ApplyCameraSettings(m_GraphicsSettings);
    }

    /// <summary>Applies settings without keeping them. Screen-space reflections are always switched off.</summary>
    public void ApplyCameraSettings(GraphicsSettings? newSettings)
    {
        // Stands before the null check, so that even a call without settings switches reflections
        // off.
        m_SSRRenderFeature?.Active = false;
        if (newSettings is null) return;
        m_SSAORenderFeature?.Active = newSettings.AmbientOcclusion;
        if (m_CameraData == null) return;
        switch (newSettings.PostAntialiasing)
        {
            case Smoothing.Off: m_CameraData.Antialiasing = Antialiasing.None; break;
            case Smoothing.FXAA: m_CameraData.Antialiasing = Antialiasing.Fast; break;
            case >= Smoothing.SMAALow and <= Smoothing.SMAAHigh:
                m_CameraData.Antialiasing = Antialiasing.Morphological;
                // The step above SMAALow becomes the quality: SMAALow gives 0, the value after it
                // 1. Both enums must therefore keep the same order.
                m_CameraData.AntialiasingQuality = (AntialiasingQuality)(newSettings.PostAntialiasing - Smoothing.SMAALow);
                break;
        }
    }

    public void OnCameraCut(CameraBrain brain)
    {
        if (brain.Live != null) ApplyPostProcessing(brain.Live.GameObject);
    }

    public void ApplyPostProcessing(GameObject? target)
    {
        if (profile != null && target.Live()?.Get<CameraEffects>() is { } effects) effects.Profile = profile;
    }

    protected override void OnCreated()
    {
        m_CameraData = Get<Camera>();
        m_SSAORenderFeature ??= RenderFeature.Find(RenderFeature.Occlusion);
        m_SSRRenderFeature ??= RenderFeature.Find(ScreenSpaceReflections.FeatureName);
        if (Get<CameraBrain>() is { } brain) brain.Cut += OnCameraCut;
    }

    protected override void OnDestroyed()
    {
        // Undoes the subscription of OnCreated, so that a brain that outlives this component no
        // longer calls it.
        if (Get<CameraBrain>() is { } brain) brain.Cut -= OnCameraCut;
    }
}
