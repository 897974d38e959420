/// <summary>A profile of quality settings. Two profiles that differ only in their frame cap are equal.</summary>
public sealed class GraphicsSettings
{
    public const string PostProcessingKey = "Post Processing Defaults";

    public enum TextureQualitySetting { Low, Medium, High }
    public enum URPAntialiasingSetting { Off, FXAA, SMAALow, SMAAMedium, SMAAHigh }
    public enum ShadowSetting { Off, Lowest, Low, Medium, High }
    public enum ScreenSpaceReflectionSetting { Off, Low, High }

    /// <summary>The range of the frame cap, which may also be 0 for none.</summary>
    public const int LowestCap = 30, HighestCap = 240;

    public TextureQualitySetting TextureQuality = TextureQualitySetting.Medium;
    public bool AnisotropicFiltering;
    public URPAntialiasingSetting PostAntialiasing;
    public bool VSync;
    public int FramerateCap;
    public ShadowSetting Shadows;
    public bool AmbientOcclusion;

    /// <summary>Stored, but without effect: the camera's settings keep the reflections off.</summary>
    public ScreenSpaceReflectionSetting ScreenSpaceReflection;

    public bool Grain, DepthOfField, Bloom, ChromaticAberration, Vignette;

    public static bool operator ==(GraphicsSettings? a, GraphicsSettings? b) => a is null || b is null ? ReferenceEquals(a, b) :
        (a.TextureQuality, a.AnisotropicFiltering, a.PostAntialiasing, a.VSync, a.Shadows, a.AmbientOcclusion, a.ScreenSpaceReflection)
        == (b.TextureQuality, b.AnisotropicFiltering, b.PostAntialiasing, b.VSync, b.Shadows, b.AmbientOcclusion, b.ScreenSpaceReflection)
        && (a.Grain, a.DepthOfField, a.Bloom, a.ChromaticAberration, a.Vignette)
        == (b.Grain, b.DepthOfField, b.Bloom, b.ChromaticAberration, b.Vignette);

    public static bool operator !=(GraphicsSettings? a, GraphicsSettings? b) => !(a == b);

    public override bool Equals(object? other) => this == other as GraphicsSettings;

    // Constant, because every field can change.
    public override int GetHashCode() => 0;

    public GraphicsSettings Copy() => (GraphicsSettings)MemberwiseClone();

    /// <summary>
    /// The shared post-processing profile for virtual cameras, with its effects switched by these settings but the vignette always on. Null
    /// when there is none.
    /// </summary>
    public VolumeProfile? GetPostProcessingProfile()
    {
        if (GraphicsManager.Instance.Live()?.Resources?.GetData<VolumeProfile>(PostProcessingKey).Live() is not { } profile) return null;
        SwitchEffects(profile, vignette: true);
        return profile;
    }

    /// <summary>Switches the optional effects that a profile has.</summary>
    internal void SwitchEffects(VolumeProfile profile, bool vignette)
    {
        profile.Get<Grain>()?.Active = Grain;
        profile.Get<DepthOfField>()?.Active = DepthOfField;
        profile.Get<Bloom>()?.Active = Bloom;
        profile.Get<ColourFringe>()?.Active = ChromaticAberration;
        profile.Get<Vignette>()?.Active = vignette;
    }

    /// <summary>Replaces values that are out of range, as in a damaged file, with the defaults.</summary>
    internal void Repair(GraphicsSettings defaults)
    {
        if (!Enum.IsDefined(TextureQuality)) TextureQuality = defaults.TextureQuality;
        if (!Enum.IsDefined(PostAntialiasing)) PostAntialiasing = defaults.PostAntialiasing;
        if (!Enum.IsDefined(Shadows)) Shadows = defaults.Shadows;
        if (!Enum.IsDefined(ScreenSpaceReflection)) ScreenSpaceReflection = defaults.ScreenSpaceReflection;
        if (FramerateCap is not (0 or >= LowestCap and <= HighestCap)) FramerateCap = defaults.FramerateCap;
    }
}
