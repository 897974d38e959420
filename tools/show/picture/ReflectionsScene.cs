using KZ.Content;
using static ScreenSpaceReflections;

namespace KZ.Show;

/// <summary>The reflections that the game keeps switched off.</summary>
public sealed class ReflectionsScene : ShowScene
{
    const int Boards = 12;

    public override string Name => "reflections";
    public override string Shows => "toys on a polished floor that turns matt towards the right; -preset Lower..Overkill";

    public override void Build()
    {
        LightPreset.Noon.Build();
        Look(new(0, 2.6f, -9), new(0, 0.3f, 0), 34);
        var preset = Enum.Parse<ScreenSpaceReflectionPreset>(Given("-preset") ?? "Ultra", ignoreCase: true);
        RenderFeature.All.Add(new ScreenSpaceReflections { preset = preset, Active = true });
        for (var board = 0; board < Boards; board++)
        {
            var lacquer = Material.Lit(new Colour(0.2f, 0.26f, 0.42f));
            lacquer.SetFloat("_Smoothness", Math.Min(1.25f - board * 0.075f, 1));
            Put(MeshKit.Box(1.5f, 0.2f, 16, 0), lacquer, new((board - 5.5f) * 1.5f, -0.1f, 1));
        }
        Colour[] colours = [new(0.95f, 0.25f, 0.2f), new(1, 0.8f, 0.2f), new(0.3f, 0.8f, 0.35f), new(0.95f, 0.5f, 0.8f)];
        foreach (var (place, colour) in colours.Index())
        {
            var doll = new FigureDoll($"Toy {place}");
            ToyFigure.Dress(doll.Root);
            doll.Root.Transform.SetPose(new(place * 2.5f - 3.9f, 0, 0), Maths.FromEuler(0, 180, 0));
            Put(MeshKit.Box(0.8f, 0.8f, 0.8f), Material.Lit(colour), new(place * 2.5f - 2.7f, 0.4f, 1));
        }
        Put(MeshKit.Sphere(0.35f), Material.Lit(Colour.White), default).Add<Roller>();
    }

    static GameObject Put(Mesh mesh, Material material, Vector3 at)
    {
        var thing = new GameObject("Thing").Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (mesh, material));
        thing.Transform.Position = at;
        return thing.GameObject;
    }

    sealed class Roller : Component
    {
        protected override void OnFrame() => Transform.Position = new Vector3(MathF.Sin((float)Clock.Now * 1.5f - 0.7f) * 3.5f, 0.35f, -1.6f);
    }
}
