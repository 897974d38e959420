using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A plush yeti who waves at the cars.</summary>
static class Yeti
{
    static Stuff Fur => Stuff.Plush.Dyed(White);
    static Stuff Skin => Stuff.Felt.Dyed(Sky);

    public static void Stand(Stage stage, Vector3 at)
    {
        stage.Cylinder("Lookout", at - Vector3.UnitY * 0.5f, 2.2f, 0.5f, Stuff.Planks);
        stage.Rod("Bracket", at - Vector3.UnitY * 0.4f, at + new Vector3(-6.5f, -5, 0), 0.35f, BigThings.Painted(Cocoa));
        var yeti = stage.Show("Yeti", at, Body).Turned(0, -15, 0).Scaled(0.9f);
        yeti.Show("Arm", new(1.25f, 2.7f, 0), Arm).Animated(static (arm, time) => arm.LocalEulerAngles = new(0, 0, -38 + 24 * MathF.Sin(time * 5)));
    }

    static StuffSet Arm() => new StuffSet().Egg(Fur, new(0, 0.9f, 0), new(0.48f, 1.25f, 0.48f)).Egg(Skin, new(0, 1.7f, -0.28f), new(0.28f, 0.32f, 0.14f));

    static StuffSet Body()
    {
        var (ink, wool) = (Stuff.Plastic.Dyed(Ink), Stuff.Knit.Dyed(Coral));
        var body = new StuffSet().Egg(Fur, new(0, 1.8f, 0), new(1.5f, 1.7f, 1.25f)).Egg(Fur, new(0, 3.75f, 0), new(1.25f, 1.15f, 1.1f))
            .Egg(Skin, new(0, 3.75f, -0.72f), new(0.85f, 0.68f, 0.5f)).Egg(ink, new(0, 3.5f, -1.13f), new(0.42f, 0.17f, 0.1f))
            .Add(wool, MeshKit.Ring(1.05f, 0.28f), new(0, 2.9f, 0)).Box(wool, new(0.55f, 2.25f, -1.2f), new(0.5f, 1.2f, 0.2f), new(8, 0, 8))
            .Add(Arm(), new(-1.25f, 2.7f, 0), new(0, 0, 155));
        foreach (var x in (float[])[-1, 1])
        {
            body.Ball(ink, new(x * 0.33f, 3.95f, -1.12f), 0.12f, 10).Egg(Skin, new(x * 0.7f, 0.25f, -0.6f), new(0.5f, 0.3f, 0.8f))
                .Add(Stuff.Felt.Dyed(White), MeshKit.Cone(0.08f, 0, 0.2f, 0, 8), new(x * 0.22f, 3.47f, -1.22f))
                .Add(Stuff.Felt.Dyed(Butter), MeshKit.Cone(0.22f, 0.04f, 0.7f, 0, 10), new(x * 0.85f, 4.8f, 0), new(0, 0, -x * 30));
        }
        return body;
    }
}
