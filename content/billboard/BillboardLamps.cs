using KZ.Game.Tool;
using static KZ.Content.Billboard;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The tin floodlights of the billboard. By night real lights join them, so that crews can be told apart.</summary>
sealed class BillboardLamps : Component
{
    static readonly Colour Warm = new(1, 0.93f, 0.82f);

    GameObject lit = null!;

    public static void Build(Stage stage)
    {
        var lit = stage.Group("Lit by night");
        foreach (var flood in KZNightMode.BillboardFloodlights.Where(static flood => flood.position.Y < Level))
            Floodlight(stage, lit, flood);
        stage.Mirror(side =>
        {
            foreach (var x in (float[])[-5.5f, 0, 5.5f]) Lamp(lit, new(x, 10.8f, side * 5.6f), Warm, intensity: 22, range: 14);
            Lamp(lit, new(side * 22, 14, 20), new(0.5f, 0.6f, 1), intensity: 230, range: 60);
            Lamp(lit, new(side * 22, 14, -20), new(0.5f, 0.6f, 1), intensity: 230, range: 60);
        });
        stage.Group("Dusk switch").Add<BillboardLamps>().lit = lit.Object;
    }

    protected override void OnFrame() => lit.SetActive(KZNightMode.CurrentIsNight);

    static void Lamp(Piece lit, Vector3 at, Colour colour, float intensity, float range) => lit.Group("Lamp", at)
        .Add<Light>(lamp =>
        {
            lamp.Kind = LightKind.Point;
            lamp.Colour = colour;
            lamp.Intensity = intensity;
            lamp.Range = range;
        });

    /// <summary>Builds the look of a floodlight. Its shade ends behind the light, which it would block otherwise.</summary>
    static void Floodlight(Stage stage, Piece lit, KZNightMode.Floodlight flood)
    {
        var way = Vector3.Normalize(flood.target - flood.position);
        var turn = Maths.ToEuler(Maths.FromTo(Vector3.UnitY, way));
        var back = flood.position - way * 0.75f;
        var lamp = stage.Group("Floodlight", back, turn).Merged();
        lamp.Lathe("Shade", default, Stuff.Tin.Dyed(Slate), new(0, 0), new(0.25f, 0.03f), new(0.4f, 0.3f), new(0.62f, 0.62f),
            new(0.56f, 0.62f),
            new(0, 0.5f)).Shadowless();
        lamp.Egg("Glass", new(0, 0.56f, 0), new(0.5f, 0.12f, 0.5f), Stuff.China.Dyed(Butter).Glowing(0.7f)).Shadowless();
        lit.Egg("Glare", back + way * 0.58f, new(0.5f, 0.14f, 0.5f), Stuff.China.Dyed(Cream).Glowing(4)).Turned(turn).Shadowless();
        var foot = (back * 1.1f) with { Y = Ground };
        stage.Tube("Post", 0.09f, Stuff.Steel, foot, foot with { Y = 0.5f }, back - way * 0.5f - Vector3.UnitY * 0.3f, back);
        stage.Cylinder("Foot", foot, 0.7f, 0.3f, Stuff.Tin.Dyed(Slate), top: 0.4f);
        for (var i = 0; i < 3; i++)
        {
            lit.Egg("Moth", flood.position + way * 0.5f, new(0.11f, 0.03f, 0.06f), Stuff.Paper.Glowing(1)).Shadowless()
                .With<PositionalJitter>(static moth => moth.Range = new Vector3(0.8f));
        }
    }
}
