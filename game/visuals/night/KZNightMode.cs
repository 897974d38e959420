using Wire;

namespace KZ.Game.Tool;

/// <summary>
/// Decides at random whether it is night on this visit of a stage. At night it darkens the sun, the ambient light, the sky and the fog.
/// </summary>
/// <remarks>
/// Only the host decides. Its stage tells the clients, which call <see cref="ForceNightNow"/>. Emissive and unlit materials keep their
/// brightness.
/// </remarks>
public sealed partial class KZNightMode : Decoration
{
    const float NightReflections = 0.15f;

    /// <summary>Overrides the random choice: below 0 it does not, 1 is night, anything else is day.</summary>
    public static int ForceNight = -1;

    public float nightChance = 0.5f;
    public float sunIntensity = 0.12f;
    public Colour sunColor = new(0.55f, 0.65f, 1), ambientColor = new(0.045f, 0.06f, 0.11f);
    public float skyExposure = 0.08f;
    public Colour skyTint = new(0.25f, 0.3f, 0.55f), skyGround = new(0.02f, 0.02f, 0.04f);
    public bool darkenFog = true;
    public Colour fogColor = new(0.02f, 0.03f, 0.06f);

    /// <summary>Parts of the names of the stage's own lamps that are switched on and strengthened at night.</summary>
    public List<string> lightNameContains = [];

    public float sceneLightRangeMul = 1, sceneLightIntensityMul = 1;

    /// <summary>
    /// The degrees by which spot lights among these lamps are tilted down, and their new cone angle; 0 keeps the old one.
    /// </summary>
    public float sceneLightPitch, sceneLightSpotAngle;

    public List<Floodlight> floodlights = [];

    bool _decided;

    /// <summary>Whether it is night on the current stage.</summary>
    public static bool CurrentIsNight { get; set; }

    public bool IsNight { get; private set; }

    /// <summary>Makes it night, unless it already is.</summary>
    public void ForceNightNow()
    {
        if (!IsNight) Decide(night: true);
    }

    public bool MatchesName(string lightName) =>
        lightNameContains.Exists(part => !string.IsNullOrEmpty(part) && lightName.Contains(part, StringComparison.OrdinalIgnoreCase));

    protected override void OnStarted()
    {
        if (!_decided && (NetworkServer.active || !NetworkClient.active)) Decide(ForceNight < 0 ? Dice.Chance(nightChance) : ForceNight == 1);
    }

    protected override void OnDestroyed() => CurrentIsNight = false;

    void Decide(bool night)
    {
        _decided = true;
        IsNight = CurrentIsNight = night;
        if (!night) return;

        // Lights that persist across scenes, such as that of the scores, are left out: they would stay dark for good.
        var lights = Find.All<Light>(inactive: true).FindAll(static light => light.GameObject.Scene != Scenes.Kept);
        var sun = Light.TheSun;
        foreach (var light in lights.Where(static light => light.Kind == LightKind.Directional))
            (light.Colour, light.Intensity) = (sunColor, light == sun ? sunIntensity : 0);
        Surroundings.SetAmbient(ambientColor);
        Surroundings.ReflectionIntensity = NightReflections;
        if (Surroundings.Sky != null) Surroundings.Sky = NightSky(Surroundings.Sky);
        if (darkenFog) DarkenFog();
        Surroundings.LightMaps.Clear();
        Surroundings.Recompute();
        foreach (var light in lights.Where(light => light.Kind != LightKind.Directional && MatchesName(light.Name))) BoostLamp(light);
        for (var i = 0; i < floodlights.Count; i++) floodlights[i].CreateLight(new GameObject($"KZ Night Floodlight {i}", Transform));
    }

    Material NightSky(Material day)
    {
        var sky = new Material(day);
        if (sky.Has("_Exposure")) sky.SetFloat("_Exposure", skyExposure);
        if (sky.Has("_SkyTint")) sky.SetColour("_SkyTint", skyTint);
        if (sky.Has("_GroundColor")) sky.SetColour("_GroundColor", skyGround);
        if (!sky.Has("_SunDisk")) return sky;
        sky.SetFloat("_SunDisk", 0);
        sky.SetKeyword("_SUNDISK_HIGH_QUALITY", false);
        sky.SetKeyword("_SUNDISK_SIMPLE", false);
        sky.SetKeyword("_SUNDISK_NONE", true);
        return sky;
    }

    void DarkenFog()
    {
        foreach (var fog in Find.All<OpaqueSurfaceFogSceneSettings>(inactive: true))
        {
            (fog.settings.skyColor, fog.settings.fogColor) = (fogColor * 1.5f, fogColor);
            fog.settings.fogLightScatterIntensity *= 0.1f;
            fog.rendererFeature?.UpdateSettings(fog.settings);
        }
    }

    void BoostLamp(Light lamp)
    {
        lamp.Enabled = true;
        lamp.GameObject.SetActive(true);
        lamp.Range *= sceneLightRangeMul;
        lamp.Intensity *= sceneLightIntensityMul;
        if (lamp.Kind != LightKind.Spot) return;
        if (sceneLightSpotAngle > 0) lamp.SpotAngle = sceneLightSpotAngle;
        if (sceneLightPitch != 0) lamp.Transform.Rotation = Maths.AxisAngle(lamp.Transform.Right, sceneLightPitch) * lamp.Transform.Rotation;
    }

    /// <summary>An additional spot light at night, with its position and target in world space.</summary>
    public sealed record Floodlight(Vector3 position, Vector3 target)
    {
        public Colour color = new(1, 0.85f, 0.6f);
        public float intensity = 40, range = 18, spotAngle = 70;
        public bool shadows;

        internal void CreateLight(GameObject lamp)
        {
            lamp.Transform.Position = position;
            lamp.Transform.LookAt(target);
            lamp.Add<Light>(light =>
            {
                light.Kind = LightKind.Spot;
                light.Colour = color;
                light.Intensity = intensity;
                light.Range = range;
                light.SpotAngle = spotAngle;
                light.CastsShadows = shadows;
            });
        }
    }
}
