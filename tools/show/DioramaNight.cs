/*
 * Takes the shared diorama and makes it night: the sun becomes a faint blue moon, surroundings,
 * sky and fog are darkened, and two warm lamps give most of the light.
 */
namespace KZ.Show;

/// <summary>The small stage at night, lit by lamps that cast shadows.</summary>
public sealed class DioramaNight : ShowScene
{
    public override string Name => "diorama-night";
    public override string Shows => "the same stage at night: a street lamp, a bulb";

    public override void Build()
    {
        Diorama.Stage();
        var moon = Diorama.Sun(new Colour(0.45f, 0.6f, 1), 0.12f);
        moon.Name = "Moon";
        // With the ambient light any higher, the lamps' shadows would wash out.
        Surroundings.AmbientIntensity = 0.18f;
        Surroundings.Sky!.SetFloat("_Exposure", 0.06f);
        GlobalValues.SetColour("_FogColor", new Colour(0.10f, 0.14f, 0.25f));
        GlobalValues.SetColour("_SkyColor", new Colour(0.05f, 0.08f, 0.18f));

        var lamp = new GameObject("Lamp").Add<Light>();
        lamp.Kind = LightKind.Spot;
        lamp.SpotAngle = 75;
        lamp.Range = 18;
        lamp.Intensity = 14;
        lamp.Colour = new Colour(1, 0.85f, 0.6f);
        lamp.CastsShadows = true;
        lamp.Transform.Position = new Vector3(-2, 3.6f, -0.5f);
        // The lamp hangs 3.6 high and looks down at a point about 4.2 away, well within its range
        // of 18. The position must be set first, since LookAt turns it from where it stands.
        lamp.Transform.LookAt(new Vector3(0, 0, 0.4f));

        var bulb = new GameObject("Bulb").Add<Light>();
        bulb.Kind = LightKind.Point;
        bulb.Range = 6;
        bulb.Intensity = 0.9f;
        bulb.Colour = new Colour(1, 0.45f, 0.3f);
        bulb.CastsShadows = true;
        bulb.Transform.Position = new Vector3(1.05f, 0.9f, 0.4f);
    }
}
