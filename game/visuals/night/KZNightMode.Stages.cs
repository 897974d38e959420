namespace KZ.Game.Tool;

// The two stages that get a night mode automatically.
public sealed partial class KZNightMode
{
    /// <summary>The positions and targets of the floodlights of "Billboard".</summary>
    public static List<Floodlight> BillboardFloodlights =>
    [
        new(new(-6, 3, -4), new(0, 8, -3)) { shadows = true },
        new(new(-6, 3, 4), new(0, 8, 3)),
        new(new(6, 3, -4), new(0, 8, -3)),
        new(new(6, 3, 4), new(0, 8, 3)) { shadows = true },
        new(new(0, 16, 0), new(0, 6, 0)) { color = new(0.7f, 0.8f, 1), intensity = 25, range = 22, spotAngle = 100 },
    ];

    /// <summary>Adds a night mode to these stages whenever they load, unless they have one.</summary>
    public static void AutoInstall()
    {
        Scenes.Loaded -= OnSceneLoaded;
        Scenes.Loaded += OnSceneLoaded;
    }

    internal static void ResetStatics() => (ForceNight, CurrentIsNight) = (-1, false);

    static void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (scene.Name is not ("Trucks" or "Billboard") || Find.First<KZNightMode>(scene, inactive: true) != null) return;
        var holder = new GameObject("KZ Night Mode");
        Scenes.Move(holder, scene);
        var night = holder.Add<KZNightMode>();
        if (scene.Name == "Billboard")
        {
            night.floodlights = BillboardFloodlights;
            return;
        }
        night.lightNameContains = ["_truck_left_light", "_truck_right_light"];
        night.sceneLightRangeMul = 3.5f;
        night.sceneLightIntensityMul = 30;
        night.sceneLightPitch = 6;
        night.sceneLightSpotAngle = 65;
    }
}
