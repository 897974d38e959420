/*
 * Loads a small made-up stage with a sun, one lamp that is switched off and a fog, then checks
 * what night mode and the fog table made of them. Both are installed before the stage loads, and
 * ForceNight decides whether night may fall. Loading another scene afterwards has to end the
 * night.
 */
using KZ.Game.Tool;

namespace Tests.game.visuals;

/// <summary>Night, and the fog that a table gives a scene.</summary>
public sealed class NightTests : EngineTest
{
    /// <summary>
    /// Only the exact stage name brings night: "trucks" in lower case stays in daylight even when
    /// forced. The stage's own lamp starts disabled, so it counts only once something has switched
    /// it on.
    /// </summary>
    [Theory]
    [InlineData("Billboard", 1, true, 5)]
    [InlineData("Billboard", 0, false, 0)]
    [InlineData("Trucks", 1, true, 1)]
    [InlineData("trucks", 1, false, 0)]
    public void Night_falls_on_its_two_stages_over_the_overridden_fog_and_ends_with_them(string stage, int force, bool night, int lamps)
    {
        // By day the scattering must be 2. That shows that the disabled entry is passed over and
        // that the upper-case entry still matches the stage. At night 0.2 replaces it.
        BuiltIn.Register(KZSceneFogOverrides.ResourcePath, () => new KZSceneFogOverrides
        {
            entries = [new(stage, default, enabled: false), new(stage.ToUpperInvariant(), new() { fogLightScatterIntensity = 2 })],
        });
        Scenes.Register("Elsewhere", static () => { });
        Scenes.Register(stage, static () =>
        {
            new GameObject("Sun").Add<Light>(static sun =>
            {
                sun.Kind = LightKind.Directional;
                sun.Sun = true;
                sun.Intensity = 1;
            });
            new GameObject("A_TRUCK_LEFT_LIGHT").Add<Light>(static lamp => (lamp.Kind, lamp.Enabled) = (LightKind.Spot, false));
            new GameObject("Fog").Add<OpaqueSurfaceFogSceneSettings>();
        });
        KZNightMode.AutoInstall();
        KZSceneFogOverrides.Install();
        KZNightMode.ForceNight = force;
        Scenes.Load(stage);
        Frames(5);

        Assert.Equal((night, night ? 0.12f : 1), (KZNightMode.CurrentIsNight, Light.TheSun!.Intensity));
        Assert.Equal(lamps, Find.All<Light>().Count(static light => light is { Kind: LightKind.Spot, Enabled: true }));
        Assert.Equal(night ? 0.2f : 2, Find.First<OpaqueSurfaceFogSceneSettings>()!.settings.fogLightScatterIntensity, 1e-4);
        Scenes.Load("Elsewhere");
        Frames(5);
        Assert.False(KZNightMode.CurrentIsNight);
    }
}
