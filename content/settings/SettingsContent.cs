/*
 * Puts factories for the graphics settings' data under the keys by which it is looked up: the
 * preset list, one single preset, the post-processing volume and the blue noise texture. Register
 * hands over functions instead of finished objects. Presets builds new profiles through Preset on
 * every call, so the tracker and the single preset do not share one.
 */
using static GraphicsSettings;

namespace KZ.Content;

/// <summary>Registers the quality presets and other data of the graphics settings.</summary>
static class SettingsContent
{
    public static void Register()
    {
        Assets.Register(GraphicsTracker.Key, static () => new GraphicsTracker { Settings = [.. Presets()] }, GlobalObject.Shared);
        // Index 1 is the second entry of Presets, "Low", so inserting or moving an entry can
        // change what this key yields.
        Assets.Register(View.VRUtils.VRNameOculus, static () => Presets()[1], GlobalObject.Shared);
        Assets.Register(PostProcessingKey, Switches, GlobalObject.Shared);
        BuiltIn.Register(ScreenSpaceReflections.BlueNoiseKey, static () =>
        {
            var noise = Texture.FromFile(Path.Combine(Application.ContentFolder, Artwork.BlueNoise), mips: false);
            // A null texture is returned as it is. Smoothing would blend neighbouring texels and
            // flatten the noise.
            if (noise != null) noise.Smooth = false;
            return noise;
        });
    }

    /// <summary>
    /// Runs from weakest to strongest, in the same order as the first five words of the quality
    /// choice in SettingsPages.Picture.
    /// </summary>
    static GraphicsQualityProfile[] Presets() =>
    [
        Preset("Lowest", TextureQualitySetting.Low, URPAntialiasingSetting.Off, ShadowSetting.Off),
        Preset("Low", TextureQualitySetting.Medium, URPAntialiasingSetting.FXAA, ShadowSetting.Lowest),
        Preset("Medium", TextureQualitySetting.High, URPAntialiasingSetting.SMAALow, ShadowSetting.Low, effects: true),
        Preset("High", TextureQualitySetting.High, URPAntialiasingSetting.SMAAMedium, ShadowSetting.Medium, effects: true, occlusion: true),
        Preset("Highest", TextureQualitySetting.High, URPAntialiasingSetting.SMAAHigh, ShadowSetting.High, effects: true, occlusion: true),
    ];

    /// <summary>
    /// One flag, effects, drives four settings together. Settings not named here keep the values of
    /// a new GraphicsSettings.
    /// </summary>
    static GraphicsQualityProfile Preset(string name, TextureQualitySetting textures, URPAntialiasingSetting antialiasing,
        ShadowSetting shadows, bool effects = false, bool occlusion = false) => new(name)
        {
            PC = new GraphicsSettings
            {
                TextureQuality = textures,
                PostAntialiasing = antialiasing,
                Shadows = shadows,
                AmbientOcclusion = occlusion,
                AnisotropicFiltering = effects,
                DepthOfField = effects,
                Bloom = effects,
                Vignette = effects,
                VSync = true,
            },
        };

    // The effects have no values of their own: a camera's profile overrides the stage's volume, and its vignette is always on.
    static VolumeProfile Switches() =>
        new() { Effects = { new Grain(), new DepthOfField(), new Bloom(), new ColourFringe(), new Vignette() } };
}
