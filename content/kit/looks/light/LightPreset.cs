using KZ.Environment.PostProcessing;

namespace KZ.Content;

/// <summary>The light of a stage: sun, ambient light, sky, fog and colour grading. Use <c>with</c> to change single values.</summary>
public sealed record LightPreset
{
    public static LightPreset Dawn => new()
    {
        Sun = new(1, 0.85f, 0.76f),
        SunStrength = 1.65f,
        SunElevation = 28,
        SunAzimuth = 62,
        AmbientSky = new(0.64f, 0.63f, 0.82f),
        AmbientSides = new(0.65f, 0.57f, 0.70f),
        AmbientGround = new(0.60f, 0.50f, 0.58f),
        Zenith = new(0.47f, 0.53f, 0.84f),
        Horizon = new(1, 0.76f, 0.72f),
        Fog = new(0.93f, 0.77f, 0.80f),
        CloudColour = new(1, 0.86f, 0.86f),
        Stars = 0.15f,
    };

    public static LightPreset Morning => new()
    {
        Sun = new(1, 0.93f, 0.80f),
        SunStrength = 1.55f,
        SunElevation = 36,
        SunAzimuth = 55,
        AmbientSky = new(0.61f, 0.69f, 0.83f),
        AmbientSides = new(0.60f, 0.63f, 0.70f),
        AmbientGround = new(0.58f, 0.55f, 0.50f),
        Zenith = new(0.40f, 0.66f, 0.93f),
        Horizon = new(0.88f, 0.93f, 0.95f),
        Fog = new(0.82f, 0.92f, 0.96f),
    };

    public static LightPreset Noon => new();

    public static LightPreset Afternoon => new()
    {
        Sun = new(1, 0.90f, 0.73f),
        SunStrength = 1.7f,
        SunElevation = 38,
        SunAzimuth = -52,
        AmbientSky = new(0.58f, 0.65f, 0.81f),
        AmbientSides = new(0.60f, 0.59f, 0.65f),
        AmbientGround = new(0.60f, 0.53f, 0.45f),
        Zenith = new(0.33f, 0.58f, 0.88f),
        Horizon = new(0.93f, 0.89f, 0.80f),
        Fog = new(0.94f, 0.89f, 0.77f),
        CloudColour = new(1, 0.96f, 0.88f),
    };

    public static LightPreset Golden => new()
    {
        Sun = new(1, 0.84f, 0.58f),
        SunStrength = 2.05f,
        SunElevation = 28,
        SunAzimuth = -60,
        AmbientSky = new(0.57f, 0.59f, 0.76f),
        AmbientSides = new(0.61f, 0.54f, 0.60f),
        AmbientGround = new(0.62f, 0.49f, 0.38f),
        Zenith = new(0.42f, 0.55f, 0.80f),
        Horizon = new(1, 0.80f, 0.50f),
        Fog = new(0.95f, 0.77f, 0.56f),
        CloudColour = new(1, 0.87f, 0.68f),
        Vignette = 0.22f,
    };

    public static LightPreset Dusk => new()
    {
        Sun = new(1, 0.75f, 0.54f),
        SunStrength = 1.8f,
        SunElevation = 22,
        SunAzimuth = -64,
        AmbientSky = new(0.53f, 0.55f, 0.76f),
        AmbientSides = new(0.53f, 0.46f, 0.62f),
        AmbientGround = new(0.46f, 0.36f, 0.44f),
        Zenith = new(0.25f, 0.26f, 0.56f),
        Horizon = new(0.98f, 0.58f, 0.42f),
        Fog = new(0.60f, 0.43f, 0.54f),
        CloudColour = new(0.95f, 0.62f, 0.58f),
        Stars = 0.3f,
        Vignette = 0.25f,
    };

    public static LightPreset BlueHour => new()
    {
        Sun = new(0.86f, 0.84f, 1),
        SunStrength = 0.62f,
        SunElevation = 32,
        SunAzimuth = -50,
        AmbientSky = new(0.44f, 0.52f, 0.76f),
        AmbientSides = new(0.40f, 0.45f, 0.65f),
        AmbientGround = new(0.32f, 0.33f, 0.48f),
        Zenith = new(0.11f, 0.19f, 0.48f),
        Horizon = new(0.50f, 0.50f, 0.76f),
        Fog = new(0.27f, 0.35f, 0.60f),
        CloudColour = new(0.48f, 0.52f, 0.76f),
        Stars = 0.6f,
        SunDisc = false,
        Vignette = 0.28f,
    };

    /// <summary>A bright moon: dark, but light enough to tell all crews apart.</summary>
    public static LightPreset Night => new()
    {
        Sun = new(0.74f, 0.83f, 1),
        SunStrength = 0.62f,
        SunElevation = 48,
        SunAzimuth = 40,
        AmbientSky = new(0.29f, 0.34f, 0.53f),
        AmbientSides = new(0.28f, 0.31f, 0.46f),
        AmbientGround = new(0.20f, 0.21f, 0.32f),
        Zenith = new(0.04f, 0.06f, 0.19f),
        Horizon = new(0.15f, 0.21f, 0.40f),
        Fog = new(0.10f, 0.14f, 0.29f),
        CloudColour = new(0.22f, 0.27f, 0.44f),
        Clouds = 0.25f,
        Stars = 1,
        SunDisc = false,
        Vignette = 0.32f,
        FogDistance = 170,
    };

    /// <summary>A room by day, with the sun in its window.</summary>
    public static LightPreset Window => Room with
    {
        Sun = new(1, 0.92f, 0.77f),
        SunStrength = 1.6f,
        SunElevation = 42,
        SunAzimuth = 60,
        AmbientSky = new(0.66f, 0.69f, 0.78f),
        AmbientSides = new(0.69f, 0.67f, 0.69f),
        AmbientGround = new(0.62f, 0.56f, 0.47f),
        Zenith = new(0.78f, 0.80f, 0.82f),
        Horizon = new(0.86f, 0.83f, 0.77f),
        Fog = new(0.93f, 0.87f, 0.78f),
    };

    /// <summary>A room in the evening: warm from above, and dark in its corners.</summary>
    public static LightPreset Lamps => Room with
    {
        Sun = new(1, 0.86f, 0.66f),
        SunStrength = 1.4f,
        SunElevation = 60,
        SunAzimuth = 28,
        AmbientSky = new(0.49f, 0.44f, 0.50f),
        AmbientSides = new(0.50f, 0.43f, 0.46f),
        AmbientGround = new(0.48f, 0.37f, 0.31f),
        Zenith = new(0.13f, 0.09f, 0.14f),
        Horizon = new(0.25f, 0.16f, 0.19f),
        Fog = new(0.24f, 0.15f, 0.18f),
        FogDistance = 115,
        Vignette = 0.38f,
    };

    /// <summary>A dark room, and the beam of a torch on the stage.</summary>
    public static LightPreset Torch => Room with
    {
        Sun = new(0.70f, 0.78f, 1),
        SunStrength = 0.22f,
        SunElevation = 50,
        SunAzimuth = -50,
        Beam = 1.9f,
        AmbientSky = new(0.28f, 0.30f, 0.44f),
        AmbientSides = new(0.28f, 0.28f, 0.40f),
        AmbientGround = new(0.24f, 0.21f, 0.27f),
        Zenith = new(0.04f, 0.04f, 0.09f),
        Horizon = new(0.09f, 0.09f, 0.17f),
        Fog = new(0.08f, 0.08f, 0.16f),
        FogDistance = 110,
        Vignette = 0.42f,
    };

    static LightPreset Room => new() { Clouds = 0, SunDisc = false, Vignette = 0.14f };

    public Colour Sun { get; init; } = new(1, 0.96f, 0.87f);
    public float SunStrength { get; init; } = 1.35f;

    /// <summary>The sun's height above the horizon, in degrees.</summary>
    public float SunElevation { get; init; } = 54;

    /// <summary>The sun's direction in degrees: 0 is behind a camera that looks along z, 90 on its left.</summary>
    public float SunAzimuth { get; init; } = 56;

    /// <summary>
    /// The brightness of a warm spot light at <see cref="BeamTarget"/>, in the measure of <see cref="SunStrength"/>; 0 for none.
    /// </summary>
    public float Beam { get; init; }

    public Vector3 BeamPlace { get; init; } = new(-11, 13, -15);
    public Vector3 BeamTarget { get; init; }

    public Colour AmbientSky { get; init; } = new(0.57f, 0.67f, 0.85f);

    public Colour AmbientSides { get; init; } = new(0.58f, 0.62f, 0.72f);

    public Colour AmbientGround { get; init; } = new(0.58f, 0.55f, 0.54f);

    public Colour Zenith { get; init; } = new(0.28f, 0.56f, 0.92f);
    public Colour Horizon { get; init; } = new(0.74f, 0.87f, 0.97f);
    public Colour CloudColour { get; init; } = new(1, 0.99f, 0.97f);

    /// <summary>The cloud cover of the sky, from 0 to 1.</summary>
    public float Clouds { get; init; } = 0.5f;

    /// <summary>The brightness of the stars, from 0 to 1.</summary>
    public float Stars { get; init; }

    public bool SunDisc { get; init; } = true;

    /// <summary>The colour to which distant things fade.</summary>
    public Colour Fog { get; init; } = new(0.81f, 0.89f, 0.96f);

    /// <summary>The distance in metres at which only fog is visible.</summary>
    public float FogDistance { get; init; } = 270;

    /// <summary>The height below which ground mist lies. It is at its densest <see cref="MistDepth"/> lower. The default is none.</summary>
    public float MistTop { get; init; } = -1000;

    public float MistDepth { get; init; } = 30;

    /// <summary>The exposure correction, in stops.</summary>
    public float Exposure { get; init; }

    public float Vignette { get; init; } = 0.1f;

    /// <summary>The strength of the halo round whatever glows.</summary>
    public float Bloom { get; init; } = 0.7f;

    /// <summary>The distance in metres from which things are out of focus, as in a photograph of something small; 0 for none.</summary>
    public float BlurFrom { get; init; } = 42;

    /// <summary>Adds this light to the scene that is being built.</summary>
    /// <returns>The object that holds the sun, the fog settings and the post-processing volume.</returns>
    public GameObject Build()
    {
        var holder = new GameObject("Hour");
        var sun = new GameObject("Sun", holder.Transform).Add<Light>();
        sun.Sun = true;
        sun.CastsShadows = true;
        sun.Colour = Sun;
        sun.Intensity = SunStrength;
        sun.Transform.LocalEulerAngles = new Vector3(SunElevation, SunAzimuth, 0);
        if (Beam > 0) AddBeam(holder.Transform);
        Surroundings.AmbientSky = AmbientSky;
        Surroundings.AmbientSides = AmbientSides;
        Surroundings.AmbientGround = AmbientGround;
        Paint(Surroundings.Sky!);
        holder.Add<OpaqueSurfaceFogSceneSettings>(fog =>
            (fog.rendererFeature, fog.settings) = (OpaqueSurfaceFogRendererFeature.Installed, new()
            {
                skyColor = Horizon,
                fogColor = Fog,
                fogLightScatterIntensity = SunDisc ? 0.06f : 0,
                skyFogMaxDepth = FogDistance,
                skyFogElevation = 400,
                groundFogMaxDepth = MistDepth,
                groundFogElevation = MistTop,
            }));
        holder.Add<Volume>(volume => volume.SharedProfile = Grading());
        holder.Add<GlobalPostProcessController>(effects => (effects.defaultDOFStart, effects.defaultDOFEnd) = (BlurFrom, BlurFrom * 3));
        return holder;
    }

    void AddBeam(Transform holder)
    {
        var beam = new GameObject("Beam", holder).Add<Light>();
        var reach = Vector3.Distance(BeamPlace, BeamTarget);
        beam.Kind = LightKind.Spot;
        beam.CastsShadows = true;
        beam.Colour = new Colour(1, 0.92f, 0.76f);
        beam.SpotAngle = 50;
        beam.Range = reach * 4;
        beam.Intensity = Beam * reach * reach;
        beam.Transform.Position = BeamPlace;
        beam.Transform.LookAt(BeamTarget);
    }

    void Paint(Material sky)
    {
        sky.SetColour("_SkyTint", Zenith);
        sky.SetColour("_HorizonColor", Horizon);
        sky.SetColour("_GroundColor", Fog);
        sky.SetColour("_CloudColor", CloudColour);
        sky.SetFloat("_Clouds", Clouds);
        sky.SetFloat("_Stars", Stars);
        sky.SetFloat("_SunDisk", SunDisc ? 1 : 0);
    }

    VolumeProfile Grading()
    {
        var grading = new VolumeProfile { Name = "Hour" };
        grading.Add<Exposure>().Stops = Exposure;
        grading.Add<Vignette>().Intensity = Vignette;
        var halo = grading.Add<Bloom>();
        halo.Intensity = Bloom;
        halo.Threshold = 1.5f;
        var blur = grading.Add<DepthOfField>();
        (blur.Start, blur.End) = (BlurFrom, BlurFrom * 3);
        // Grain and colour fringes stay off until the player switches them on.
        grading.Effects.Add(new Grain { Intensity = 0.5f, Active = false });
        grading.Effects.Add(new ColourFringe { Intensity = 0.08f, Active = false });
        return grading;
    }
}
