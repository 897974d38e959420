/// <summary>How good the picture is to be. Two profiles that differ only in their frame cap are equal.</summary>
public sealed class GraphicsSettings
{
    public const string PostProcessingKey = "Post Processing Defaults";

    public enum TextureQualitySetting { Low, Medium, High }
    public enum URPAntialiasingSetting { Off, FXAA, SMAALow, SMAAMedium, SMAAHigh }
    public enum ShadowSetting { Off, Lowest, Low, Medium, High }
    public enum ScreenSpaceReflectionSetting { Off, Low, High }

    /// <summary>A frame cap is 0, for none, or lies between these.</summary>
    public const int LowestCap = 30, HighestCap = 240;

    public TextureQualitySetting TextureQuality = TextureQualitySetting.Medium;
    public bool AnisotropicFiltering;
    public URPAntialiasingSetting PostAntialiasing;
    public bool VSync;
    public int FramerateCap;
    public ShadowSetting Shadows;
    public bool AmbientOcclusion;

    /// <summary>Stored, but the camera's applicator keeps the reflections off.</summary>
    public ScreenSpaceReflectionSetting ScreenSpaceReflection;

    public bool Grain, DepthOfField, Bloom, ChromaticAberration, Vignette;

    public static bool operator ==(GraphicsSettings? a, GraphicsSettings? b) => a is null || b is null ? ReferenceEquals(a, b) :
        (a.TextureQuality, a.AnisotropicFiltering, a.PostAntialiasing, a.VSync, a.Shadows, a.AmbientOcclusion, a.ScreenSpaceReflection)
        == (b.TextureQuality, b.AnisotropicFiltering, b.PostAntialiasing, b.VSync, b.Shadows, b.AmbientOcclusion, b.ScreenSpaceReflection)
        && (a.Grain, a.DepthOfField, a.Bloom, a.ChromaticAberration, a.Vignette)
        == (b.Grain, b.DepthOfField, b.Bloom, b.ChromaticAberration, b.Vignette);

    public static bool operator !=(GraphicsSettings? a, GraphicsSettings? b) => !(a == b);

    public override bool Equals(object? other) => this == other as GraphicsSettings;

    // Every field can change.
    public override int GetHashCode() => 0;

    public GraphicsSettings Copy() => (GraphicsSettings)MemberwiseClone();

    /// <summary>The shared profile for virtual cameras with its effects switched as here, but the vignette on; null without one.</summary>
    public VolumeProfile? GetPostProcessingProfile()
    {
        if (GraphicsManager.Instance.Live()?.Resources?.GetData<VolumeProfile>(PostProcessingKey).Live() is not { } profile) return null;
        SwitchEffects(profile, vignette: true);
        return profile;
    }

    /// <summary>Switches those of the five optional effects that a profile has.</summary>
    internal void SwitchEffects(VolumeProfile profile, bool vignette)
    {
        profile.Get<Grain>()?.Active = Grain;
        profile.Get<DepthOfField>()?.Active = DepthOfField;
        profile.Get<Bloom>()?.Active = Bloom;
        profile.Get<ColourFringe>()?.Active = ChromaticAberration;
        profile.Get<Vignette>()?.Active = vignette;
    }

    /// <summary>Takes another profile's value for each field that is out of its range, as in a damaged file.</summary>
    internal void Mend(GraphicsSettings defaults)
    {
        if (!Enum.IsDefined(TextureQuality)) TextureQuality = defaults.TextureQuality;
        if (!Enum.IsDefined(PostAntialiasing)) PostAntialiasing = defaults.PostAntialiasing;
        if (!Enum.IsDefined(Shadows)) Shadows = defaults.Shadows;
        if (!Enum.IsDefined(ScreenSpaceReflection)) ScreenSpaceReflection = defaults.ScreenSpaceReflection;
        if (FramerateCap is not (0 or >= LowestCap and <= HighestCap)) FramerateCap = defaults.FramerateCap;
    }
}
