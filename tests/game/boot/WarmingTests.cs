/*
 * Checks that the loading screen prepares the shaders a stage will need, so that none has to
 * compile during play. The test builds a stage from things that are not normally drawn at first,
 * loads it behind the loading screen, then brings them all into view and compares the compile
 * counter. Box gives each name its own shader, so that one thing cannot be covered by the warming
 * of another.
 */
using KZ.App;
using KZ.Content;
using KZ.Data.Loading;
using Wire;

namespace Tests.game.boot;

public class WarmingTests() : GameTest(GameStart.WithoutMenu() with { Offscreen = true, Width = 64, Height = 36 })
{
    static readonly Vector3 InView = new(0, 2, 0);

    [Fact]
    public void Nothing_that_a_stage_or_its_templates_hold_compiles_a_shader_after_the_loading_screen_has_opened()
    {
        // The template is not placed in the stage; it is reachable just through the spawn list in
        // the scene data.
        var toy = new Template("Toy", static () => Box("Toy", InView).Add<NetworkIdentity>().GameObject);
        new StageRow("Shed", static () =>
        {
            // Each thing is kept out of the first picture in its own way: inactive, 900 m away, or
            // a particle system with a rate of 0.
            Box("Hidden", InView).SetActive(false);
            Box("Far", new Vector3(0, 0, -900));
            new GameObject("Sparks").Add<ParticleSystem>(static sparks => (sparks.Rate, sparks.SharedMaterial) = (0, ParticleMaterials.Star));
            new GameObject("Lamp").Add<Light>().Transform.Position = InView + Vector3.UnitY;
        })
        {
            Data = () => new SceneData { SpawnList = new SpawnList { Spawnables = [new(SpawnType.Object, toy)] } },
        }.Register();
        LoadScreen.ShowLoadingScreen(0, static () => SceneLoader.LoadScene("Shed"));
        Until(static () => Scenes.Active.Name == "Shed");
        LoadScreen.HideLoadingScreen();
        Until(static () => !LoadScreen.LoadScreenActive);

        // Read after the loading screen has gone, so that whatever compiled behind it does not
        // count.
        var compiled = ShaderWarmup.ProgramsCompiled;
        foreach (var root in Scenes.Active.Roots) root.GameObject.SetActive(true);
        Find.ByName("Far")!.Transform.Position = InView;
        Find.First<ParticleSystem>()!.Emit(InView, 5);
        toy.Instantiate();
        Frames(3);
        Assert.Equal(compiled, ShaderWarmup.ProgramsCompiled);

        // A shader that was not warmed up still compiles now.
        Box("Stranger", InView);
        // This is the control: without it the test would also pass if the counter never moved.
        Frames(1);
        Assert.True(ShaderWarmup.ProgramsCompiled > compiled);
    }

    /// <summary>A thing with a shader that nothing else has.</summary>
    static GameObject Box(string name, Vector3 at)
    {
        using var text = new StreamReader(typeof(Engine).Assembly.GetManifestResourceStream(
            typeof(Engine).Assembly.GetManifestResourceNames().Single(static known => known.EndsWith(".lit.shader.glsl")))!);
        // A second box of the same name, such as an instantiated toy, reuses the registered
        // shader. The appended line makes the source text differ for each name.
        var shader = Shader.Find(name) ?? Shader.Register($"{text.ReadToEnd()}\n//! shader {name}\n");
        var box = new GameObject(name);
        box.Transform.Position = at;
        box.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (MeshKit.Box(Vector3.One), new Material(shader)));
        return box;
    }
}
