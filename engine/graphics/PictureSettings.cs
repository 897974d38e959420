namespace Toybox;

/// <summary>How a world that was drawn at a smaller size is enlarged to the picture. The numbers are stored in settings.</summary>
public enum Upscaling
{
    Smooth = 0,

    /// <summary>Sharpens the edges that enlarging softens.</summary>
    Sharpened = 3,
}

/// <summary>The quality settings of the picture. A change shows in the next frame.</summary>
public static class PictureSettings
{
    /// <summary>A setting that is read and written by its name.</summary>
    public sealed record Field(string Name, Type Type, Func<object> Get, Action<object> Set);

    /// <summary>The settings that stored options and presets address by name.</summary>
    public static IReadOnlyList<Field> Fields { get; } =
    [
        Of("m_MainLightShadowsSupported", static () => SunShadows, static value => SunShadows = value),
        Of("m_MainLightShadowmapResolution", static () => SunShadowSize, static value => SunShadowSize = value),
        Of("m_AdditionalLightShadowsSupported", static () => LampShadows, static value => LampShadows = value),
        Of("m_AdditionalLightsShadowmapResolution", static () => LampShadowSize, static value => LampShadowSize = value),
        Of("m_AdditionalLightsPerObjectLimit", static () => LampsOnObject, static value => LampsOnObject = value),
        Of("m_SoftShadowsSupported", static () => SoftShadows, static value => SoftShadows = value),
        Of("m_ShadowDistance", static () => ShadowDistance, static value => ShadowDistance = value),
        Of("m_MSAA", static () => Multisampling, static value => Multisampling = value),
        Of("m_RenderScale", static () => RenderScale, static value => RenderScale = value),
        Of("m_UpscalingFilter", static () => Upscaling, static value => Upscaling = value),
        Of("m_SupportsHDR", static () => HighDynamicRange, static value => HighDynamicRange = value),
        // Values that this renderer has no use for; they are only kept.
        Of("m_ShadowCascadeCount", static () => shadowCascades, static value => shadowCascades = value),
        Of("m_AdditionalLightsRenderingMode", static () => lampMode, static value => lampMode = value),
        Of("m_IntermediateTextureMode", static () => intermediateMode, static value => intermediateMode = value),
    ];

    static int sunShadowSize = 2048, lampShadowSize = 2048, lampsOnObject = 8, multisampling = 1, mipsSkipped;
    static int shadowCascades = 2, lampMode = 1, intermediateMode = 1;
    static float shadowDistance = 60, detailBias = 1, renderScale = 1;
    static bool anisotropic = true;

    public static bool SunShadows { get; set; } = true;
    public static bool LampShadows { get; set; } = true;

    /// <summary>Whether shadows have soft edges; hard ones cost less.</summary>
    public static bool SoftShadows { get; set; } = true;

    /// <summary>The width of the sun's shadow map, from 512 to 4096.</summary>
    public static int SunShadowSize
    {
        get => sunShadowSize;
        set => sunShadowSize = Math.Clamp(value, 512, 4096);
    }

    /// <summary>The width of the map that all lamps' shadows share, from 512 to 4096.</summary>
    public static int LampShadowSize
    {
        get => lampShadowSize;
        set => lampShadowSize = Math.Clamp(value, 512, 4096);
    }

    /// <summary>The distance from the camera up to which the sun's shadows are drawn, in metres.</summary>
    public static float ShadowDistance
    {
        get => shadowDistance;
        set => shadowDistance = Math.Clamp(value, 1, 1000);
    }

    /// <summary>The most lamps that light one thing, up to 8.</summary>
    public static int LampsOnObject
    {
        get => lampsOnObject;
        set => lampsOnObject = Math.Clamp(value, 0, LampList.Most);
    }

    /// <summary>Samples per pixel: 1, 2, 4 or 8, as far as the graphics card supports it.</summary>
    public static int Multisampling
    {
        get => multisampling;
        set => multisampling = Math.Clamp(value, 1, 8);
    }

    /// <summary>The size at which the world is drawn, relative to the window's, from 0.25 to 1. Canvases keep the full size.</summary>
    public static float RenderScale
    {
        get => renderScale;
        set => renderScale = float.IsNaN(value) ? 1 : Math.Clamp(value, 0.25f, 1);
    }

    public static Upscaling Upscaling { get; set; }

    /// <summary>Whether light is stored with full precision; otherwise in half the memory, in steps that are just fine enough.</summary>
    public static bool HighDynamicRange { get; set; } = true;

    /// <summary>
    /// How many of the largest mipmap levels are left out, from 0 to 2. At 2, shaders leave out their finest patterns too.
    /// </summary>
    public static int MipsSkipped
    {
        get => mipsSkipped;
        set => Change(ref mipsSkipped, Math.Clamp(value, 0, 2));
    }

    /// <summary>Whether textures that are seen at a slant stay sharp (anisotropic filtering).</summary>
    public static bool Anisotropic
    {
        get => anisotropic;
        set => Change(ref anisotropic, value);
    }

    /// <summary>The bias for levels of detail: above 1, finer meshes are kept for longer.</summary>
    public static float DetailBias
    {
        get => detailBias;
        set => detailBias = Math.Clamp(value, 0.01f, 100);
    }

    /// <summary>Counts the changes that textures must follow.</summary>
    [field: KeptOnReset("only tells that something has changed")]
    internal static int TextureVersion { get; private set; }

    /// <summary>The shader variants that the settings ask for.</summary>
    internal static Variant Shading => (SoftShadows && (SunShadows || LampShadows) ? Variant.Plain : Variant.HardShadows) | (mipsSkipped < 2 ? Variant.Plain : Variant.Coarse);

    /// <summary>The setting of that name, or null.</summary>
    public static Field? Find(string name)
    {
        foreach (var field in Fields)
            if (field.Name == name) return field;
        return null;
    }

    static Field Of<T>(string name, Func<T> get, Action<T> set) where T : struct =>
        new(name, typeof(T), () => get(), value => set(typeof(T).IsEnum
            ? (T)Enum.ToObject(typeof(T), value)
            : (T)Convert.ChangeType(value, typeof(T), System.Globalization.CultureInfo.InvariantCulture)));

    static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        TextureVersion++;
    }

    internal static void Reset()
    {
        SunShadows = LampShadows = SoftShadows = Anisotropic = HighDynamicRange = true;
        shadowCascades = 2;
        lampMode = 1;
        intermediateMode = 1;
        Upscaling = Upscaling.Smooth;
        sunShadowSize = 2048;
        lampShadowSize = 2048;
        lampsOnObject = 8;
        multisampling = 1;
        MipsSkipped = 0;
        shadowDistance = 60;
        detailBias = 1;
        renderScale = 1;
    }
}
